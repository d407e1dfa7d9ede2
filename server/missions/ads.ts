/** A reward is doubled on the ad network's word, never on the game's. */

import { dayAt } from '../../src/rules/day';
import type { Ok } from '../../src/rules/wire/common';
import { AdConfirmationBody, MissionAdBody, type MissionAdReply } from '../../src/rules/wire/missions';
import { addCredit } from '../coins/credits';
import { HOUR, MINUTE } from '../frame/clock';
import { lockAccounts } from '../frame/database/transaction';
import { Refusal } from '../frame/refusal';
import { openRoute, playerRoute } from '../frame/routes';
import { isSameSecret, newId } from '../frame/secrets';
import type { Work } from '../frame/service';
import { allowanceOf, changeRun, type Run, runOf, unknownRun } from './runs';
import { AD_FACTOR } from './terms';

const OFFER_LASTS = HOUR;
/** An ad that begins in the offer's last moment has this long to end and be confirmed. */
const CONFIRMATION_GRACE = 10 * MINUTE;

export const bonusOf = (run: Run): number => run.reward * (AD_FACTOR - 1);

/** What a paid win is offered: nothing when the day's doublings are used up. */
export async function newOffer(work: Work, run: Run): Promise<Partial<Run>> {
  const { reklam_hak } = await allowanceOf(work, run.uid);
  return reklam_hak > 0 ? { nonce: newId(work.server.draw, 16), offerEnds: work.now + OFFER_LASTS } : {};
}

/** Books the bonus for an ad that the network has confirmed, once, whether or not the game asks after it. */
async function confirmAd(work: Work, uid: string, custom: string): Promise<void> {
  const { db, now } = work;
  await lockAccounts(db, [uid]);
  const run = await runOf(db, uid, custom.split('|')[1] ?? '');
  if (!run.nonce || !run.offerEnds || !isSameSecret(custom, `g2x|${run.sid}|${run.nonce}`)) throw unknownRun();
  if (run.doubledOn) return;
  if (now > run.offerEnds + CONFIRMATION_GRACE) throw new Refusal(410, 'suresi_doldu');
  if ((await allowanceOf(work, uid)).reklam_hak <= 0) throw new Refusal(409, 'hak');
  await changeRun(db, run, { doubledOn: dayAt(now) });
  await addCredit(work, { uid, cause: `mission ad:${run.sid}`, kind: 'gorev', amount: bonusOf(run) });
}

/** Where the stand-in for an ad network confirms. A real network's callback must prove its sender before `confirmAd`. */
export const standInConfirmation = openRoute({
  method: 'POST',
  path: 'gorevssv',
  body: AdConfirmationBody,
  perMinute: 30,
  async handle(call): Promise<Ok> {
    if (!call.settings.standIns) throw new Refusal(503, 'disabled');
    await confirmAd(call, call.body.uid, call.body.custom);
    return { ok: 1 };
  },
});

export const adPoll = playerRoute({
  method: 'POST',
  path: 'gorevreklam',
  body: MissionAdBody,
  transaction: false,
  async handle(call): Promise<MissionAdReply> {
    const run = await runOf(call.db, call.player.uid, call.body.sid);
    return {
      durum: run.doubledOn ? 'onaylandi' : 'bekliyor',
      odul: run.state === 'won' ? run.reward : 0,
      odul2x: run.doubledOn ? bonusOf(run) : 0,
      ...(await allowanceOf(call, run.uid)),
    };
  },
});
