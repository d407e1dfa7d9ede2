/** The engine's repair without leaving online play: for coins, and in a room also for an ad. */

import { ADS_OFF, adCdKalan, adInFlight } from '../../account/ads';
import { gemUcusta } from '../../account/gems';
import { fixAdLeft, fixApply, fixWatchAd } from '../../career/repair';
import { monoNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { mpMe } from '../../drive/seats';
import { fixHasar } from '../../garage/damageStore';
import { fixCost } from '../../garage/repairPrice';
import { garage } from '../../garage/state';
import { spendCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L, upperCase } from '../../i18n/text';
import { ligEndActive } from '../../league/match/end';
import { fading, framed, slab } from '../../shell/draw/panels';
import { label, widthOf, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { TOAST } from '../../shell/toast';
import { menuButton } from '../../shell/widgets/buttons';
import { justArrived } from '../../shop/arrival';
import { S } from '../../vehicle/state';
import { autoStartRuns } from './autoStart';
import { RM_FIX } from './layout';
import { inPrizeRoom, roomIsQuiet } from './quiet';
import { RSTART } from './state';

/** The gap between the button's two parts, and the least width of the ad's. */
const RMFA_ARA = 6;
const RMFA_MIN = 64;
const LETTER_GAP = 1.5;

/** Until when (monotonic ms) the outcome of an ad is shown in the room, which has no message line. */
const MPFA = { until: 0 };
const OUTCOME_MS = 120_000;

/** Repairs the engine for coins. */
export function mpRepair(): void {
  // A press that ends a race's results would pay here with its second half.
  if (!fixHasar() || justArrived()) return;
  const cost = fixCost();
  const missing = cost - garage.MONEY;
  if (gemUcusta()) MPL.err = '⏳ …';
  else if (missing > 0) MPL.err = _L('Tamir için 🪙{n} eksik.').replace('{n}', fmtMoney(missing));
  else {
    storeTogether(() => {
      spendCoins('mp_tamir', cost);
      fixApply();
    });
    MPL.err = '';
  }
}

/** Whether a repair by ad is on offer. */
const mpFixAdGoster = (): boolean => !ADS_OFF && !inPrizeRoom() && fixHasar() && fixAdLeft() > 0;

/** Whether an ad would disturb something ("kilit": lock). */
const mpFixAdKilit = (): boolean =>
  !onScreen('mproom') ||
  !roomIsQuiet() ||
  adInFlight() ||
  gemUcusta() ||
  autoStartRuns() ||
  RSTART.on ||
  ligEndActive() ||
  Boolean(mpMe()?.rdy);

function mpFixAd(): void {
  if (!mpFixAdGoster() || mpFixAdKilit()) return;
  MPFA.until = monoNow() + OUTCOME_MS;
  MPL.err = '';
  S.msgT = 0;
  fixWatchAd();
}

const coinLabel = (): string => upperCase(_L('🔧 TAMİR 🪙') + fmtMoney(fixCost()));

/** The button's parts for coins ("para") and for an ad ("reklam"), which is null when there is none. */
export function rmFixBol(): { para: Rect; rek: Rect | null } {
  if (!mpFixAdGoster()) return { para: RM_FIX, rek: null };
  const { x, w } = RM_FIX;
  const text = coinLabel();
  const wanted = widthOf(text, boldFont(12)) + LETTER_GAP * [...text].length + 14;
  const coins = Math.max((w - RMFA_ARA) / 2, Math.min(wanted, w - RMFA_ARA - RMFA_MIN));
  return {
    para: { ...RM_FIX, w: coins },
    rek: { ...RM_FIX, x: x + coins + RMFA_ARA, w: w - coins - RMFA_ARA },
  };
}

function drawAdPart(r: Rect): void {
  const { ctx } = shell;
  const waits = adCdKalan() > 0;
  const locked = mpFixAdKilit();
  const text = upperCase(_L('BEDAVA TAMİR'));
  const middle = r.x + r.w / 2;
  let size = 10;
  while (size > 8 && widthOf(text, boldFont(size)) > r.w - 10) size--;
  ctx.globalAlpha = locked ? 0.45 : 1;
  framed(r, 10, fading(r, '#16263a'), locked || waits ? INK.grey : INK.blue, 1.6);
  label(waits ? '⏳' : '📺', middle, r.y + 11, font(13), INK.white);
  write(text, middle, r.y + r.h - 9, boldFont(size), INK.white, 'center', r.w - 6);
  write(String(fixAdLeft()), r.x + r.w - 6, r.y + 9, boldFont(9), INK.grey, 'right');
  ctx.globalAlpha = 1;
}

/** The room's button, while the engine needs a repair. */
export function drawRepair(): void {
  if (!fixHasar()) return;
  const { para, rek } = rmFixBol();
  menuButton(para, coinLabel(), garage.MONEY >= fixCost() ? INK.red : INK.grey, 12);
  if (rek) drawAdPart(rek);
}

/** True when the button has taken the tap. */
export function tapRepair(at: Point): boolean {
  if (!fixHasar()) return false;
  const { para, rek } = rmFixBol();
  if (rek && inRect(at, rek)) mpFixAd();
  else if (inRect(at, para)) mpRepair();
  else return false;
  return true;
}

/** What has become of the ad. */
export function drawAdOutcome(): void {
  if (monoNow() >= MPFA.until || S.msgT <= 0 || !S.msg) return;
  // The notice at the top would say the same.
  if (TOAST.note === S.msg) TOAST.ttl = 0;
  const { ctx, DW, DH } = shell;
  const colour = S.msgCol || INK.grey;
  const w = Math.min(DW - 30, widthOf(S.msg, boldFont(14)) + 36);
  S.msgT = Math.max(0, S.msgT - shell.FDT);
  ctx.globalAlpha = Math.min(1, S.msgT / 0.4);
  slab((DW - w) / 2, DH / 2 - 18, w, 36, 10, 'rgba(10,13,19,0.94)', colour, 1.5);
  write(S.msg, DW / 2, DH / 2, boldFont(14), colour, 'center', DW - 50);
  ctx.globalAlpha = 1;
}
