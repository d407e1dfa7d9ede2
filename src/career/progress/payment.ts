/** Pays and records a won level. */

import { cloudPush } from '../../account/hooks';
import { CLOUD } from '../../account/state';
import { spAdSampSay } from '../../ads/cadence';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { guard } from '../../core/guard';
import { career, curChapterKey, LS } from '../../drive/level';
import type { Level } from '../../drive/types/level';
import { saveShop } from '../../garage/saves';
import { earnCoins } from '../../garage/wallet';
import type { ChapterKey } from '../../rules/rewards';
import { storeTogether } from '../../shell/storage';
import { lvEvDone } from '../run/telemetry';
import { openPick, spDailyClaimed } from './daily';
import { lvlDone, markDone } from './progress';
import { lvrYaz } from './ranks';
import { replayGated, spReplayQueue, spReplayUse } from './replays';

/** After a push that was in flight, the next waits this long, ms. */
const PUSH_PAUSE = 60;

function claimReplay(key: ChapterKey, idx: number, taxiEarnings: number): void {
  // It may be past midnight, or no longer drawn. What became one only on the way counts too.
  const dailyId = LS.pick && !spDailyClaimed(LS.pick) ? LS.pick : openPick(key, idx);
  LS.daily = dailyId !== undefined;
  LS.rxYok = !LS.daily && replayGated(key, idx);
  LS.replayLimit = !LS.daily && (LS.rxYok || !spReplayUse());
  LS.replayPending = !LS.replayLimit;
  if (LS.replayPending) LS.replayClaim = spReplayQueue(key, idx, LS.perfect, taxiEarnings, dailyId);
}

/** The player is looking at the card, so the claim goes out as soon as the line is free. */
function sendClaim(): void {
  if (!CLOUD.busy) {
    cloudPush();
    return;
  }
  const earlier = CLOUD.after;
  CLOUD.after = () => {
    if (earlier) guard(earlier);
    setTimeout(() => {
      if (LS.replayPending) cloudPush();
    }, PUSH_PAUSE);
  };
}

/** Pays (öde) the running level (seviye): a first win at once, a replay through a claim on the server. */
export function spSeviyeOde(level: Level, bonus: number): void {
  const key = curChapterKey();
  if (!key || !career.LEVEL) return;
  const { idx } = career.LEVEL;
  const taxiEarnings = level.taxi ? Math.trunc(LS.taxiEarn) : 0;
  LS.replay = lvlDone(key, idx);
  LS.adBase = level.r + bonus + taxiEarnings;
  const pay = LS.replay ? 0 : LS.adBase;
  LS.pay = pay;
  storeTogether(() => {
    earnCoins(pay);
    if (LS.replay) claimReplay(key, idx, taxiEarnings);

    lvrYaz(key, idx, LS.rank);
    markDone(key, idx);
    guard(lvEvDone);
    guard(spAdSampSay, key);
    saveShop();
  });
  upgradeBlip();
  if (LS.replayPending) sendClaim();
}
