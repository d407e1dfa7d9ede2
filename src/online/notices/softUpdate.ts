/** The notice that a newer app is recommended. It gives way to everything, and keeps quiet for an hour once closed. */

import { AD_RET } from '../../account/ads';
import { NOTE, ONLINE } from '../../account/inbox';
import { GPG, UPDN } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { inRect, middleOf, type Point } from '../../core/geometry';
import { numberFrom } from '../../core/json';
import { ML } from '../../drive/loading';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { firstrun } from '../../firstrun/state';
import { _L } from '../../i18n/text';
import { ligEndActive } from '../../league/match/end';
import { INV, LIG_ONAY, LIG3Q, league, PRIZE_END } from '../../league/state';
import { MENTOR } from '../../mentor/state';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { lsGet, lsSet } from '../../shell/storage';
import { txtOpen } from '../../shell/widgets/textEntry';
import { sertKapiGerekli } from '../gates/hardUpdate';
import { measured } from '../layout';
import { GATE, SERT, SOFTK } from '../state';
import { callStore, canUpdateTo, storeStayedShut } from '../updates/store';
import { actionButton, drawUpdateNotice, updateNoticeLayout } from './style';
import { anyNoticeFirst } from './turns';

/**
 * Decides at each step whether the recommendation is up, so it hides by itself when something gets
 * in its way and returns when the way is free. The flag SOFTK.on is worked out afresh each time
 * from an available update, a launch not yet silenced, an hour gone since the last closing, and
 * nothing in its way. Closing it stores the time; choosing the update calls the store and notes
 * the moment in basT, which later steps hand to storeStayedShut. If the store cannot be called or
 * stays shut, the notice is silenced through oturum.
 */
const SOFTK_MS = 3_600_000;
const SOFTK_LS = 'zq_softkapi_t';
const CLOSE_SIZE = 44;

const softKapiEski = (): boolean => canUpdateTo(UPDN.apkoner);

function inOnlinePlay(): boolean {
  if (LIG3Q.on || LIG_ONAY.on || league.LIG_DAMAGE || PRIZE_END.on || ligEndActive()) return true;
  return MP.active || MP.searching || MPR.on || ONLINE.on || NOTE.pop !== null || INV.list.length > 0;
}

/** Whether anything is in its way ("engel"). */
function softKapiEngel(): boolean {
  if (GATE.kapi || (sertKapiGerekli() && !SERT.muaf) || anyNoticeFirst() || inOnlinePlay()) return true;
  return ML.on || AD_RET.on || firstrun.ONB_BEKLE || GPG.conf !== null || MENTOR.on || txtOpen();
}

/** When it was last closed; 0 for never. */
function softKapiKapT(): number {
  // A negative kapT means that storage has not been read yet. The lower bound of 0 turns a
  // negative stored value into "never closed", so the read is not repeated at each step.
  if (SOFTK.kapT < 0) SOFTK.kapT = Math.max(0, numberFrom(lsGet(SOFTK_LS)));
  return SOFTK.kapT;
}

/** Whether it keeps quiet ("susuk"). A time in the future, left by a wrong clock, does not count. */
function softKapiSusuk(): boolean {
  // Closed at 10:00:00, it is still quiet at 10:59:59 (3,599,000 ms) and may come back at
  // 11:00:00, when the difference is no longer below 3,600,000.
  const since = wallNow() - softKapiKapT();
  return since >= 0 && since < SOFTK_MS;
}

function silenceForLaunch(): void {
  Object.assign(SOFTK, { on: false, oturum: true, basT: 0 });
}

function softKapiCheck(): void {
  // Has to come before the last line, which works out `on` anew: clearing `on` would not last, and
  // it is oturum that keeps the notice down.
  if (SOFTK.on && storeStayedShut(SOFTK, wallNow())) silenceForLaunch();
  // Once the page is visible again after gizlendi was set, the visit to the store is over. A basT
  // of 0 lets the update button work again.
  if (SOFTK.gizlendi && !document.hidden) Object.assign(SOFTK, { basT: 0, gizlendi: false });
  SOFTK.on = !SOFTK.oturum && softKapiEski() && !softKapiSusuk() && !softKapiEngel();
}

function softKapiKapat(): void {
  Object.assign(SOFTK, { on: false, basT: 0, gizlendi: false, kapT: wallNow() });
  lsSet(SOFTK_LS, String(SOFTK.kapT));
  // Reads the time back to learn whether it was really stored. If not, the hour would be forgotten
  // at a restart, and the notice at least stays away for the rest of this launch.
  if (lsGet(SOFTK_LS) !== String(SOFTK.kapT)) silenceForLaunch();
}

export const softKapiGeo = measured(() => {
  const text = _L("Gerçek korna sesleri ve son düzeltmeler için oyunu Play Store'dan güncelle.");
  // The title is centred, so the cross at the right needs its width kept free on both sides: in a
  // box 520 wide, 520 - 48 - 88 leaves 384 for the title.
  const layout = updateNoticeLayout(520, _L('Yeni sürüm hazır! 🚗'), 2 * CLOSE_SIZE, text, 4);
  const { x, y, w, h } = layout.box;
  const buttonWidth = Math.min(240, w - 80);
  return {
    ...layout,
    git: { x: x + (w - buttonWidth) / 2, y: y + h - 64, w: buttonWidth, h: 46 },
    close: { x: x + w - 48, y: y + 4, w: CLOSE_SIZE, h: CLOSE_SIZE },
  };
});

function drawSoftKapi(): void {
  const layout = softKapiGeo();
  const cross = middleOf(layout.close);
  drawUpdateNotice(layout);
  label('✕', cross.x, cross.y, boldFont(18), INK.grey);
  actionButton(layout.git, _L('GÜNCELLE'));
}

function softKapiTap(g: Point): void {
  const { git, close } = softKapiGeo();
  if (inRect(g, close)) softKapiKapat();
  else if (inRect(g, git) && !SOFTK.basT) {
    upgradeBlip();
    // Set before the store is called, because silenceForLaunch puts basT back to 0 when the call
    // fails. Clearing gizlendi keeps an earlier hiding of the page from ending this attempt at the
    // next step.
    Object.assign(SOFTK, { basT: wallNow(), gizlendi: false });
    if (!callStore()) silenceForLaunch();
  }
}

export const softGateWindow: Window = {
  over: ['menu'],
  open: () => SOFTK.on,
  step: softKapiCheck,
  draw: drawSoftKapi,
  tap: taking(softKapiTap),
  back: taking(softKapiKapat),
};
