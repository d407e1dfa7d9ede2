/** Who gets a touch on the race screen. Each taker answers whether it has taken it. */

import { sfxApply } from '../../audio/buses';
import { grind } from '../../audio/sfx/chimes';
import { musAvail, musHiddenForRace, musRects, musSkip, musUiTap } from '../../audio/sfx/hooks';
import { TAPE } from '../../audio/sfx/state';
import { silenceEngine } from '../../audio/silence';
import { startFreeRide } from '../../career/free/freeDrive';
import { fdTap } from '../../career/free/panel';
import { mpLaneChange } from '../../career/hooks';
import { laneBtnHit } from '../../career/lanes/buttons';
import { mpRfnTap } from '../../career/lanes/reflexNitro';
import { lvlPassGosterilsin, passLeft, usePass } from '../../career/progress/progress';
import { lvlWatchX3 } from '../../career/result/adReward';
import { LVB_R1, LVB_R2, LVB_R3, lvlDoneBtns } from '../../career/result/cards';
import { spAdGoster } from '../../career/result/interstitial';
import { shareResult } from '../../career/result/share';
import { startLevel } from '../../career/run/start';
import { CHAPTERS, career, clearLevel, curLevel, LNS, LS, levelOver } from '../../career/state';
import { monoNow } from '../../core/clock';
import type { Point, Rect } from '../../core/geometry';
import { grown, inRect, middleOf } from '../../core/geometry';
import { ONB_SKIP, SKIP_BTN } from '../../firstrun/buttons';
import { ustaTap } from '../../firstrun/mentor/bubble';
import { ONB } from '../../firstrun/state';
import { retryBtn, retryBtnOn, skipBtnOn, skipTraining } from '../../firstrun/training/shortcuts';
import { onbSkip } from '../../firstrun/tutorial/lesson';
import { airkTap } from '../../garage/raceButtons';
import { AIRK } from '../../garage/state';
import { _L } from '../../i18n/text';
import { spdN, spdU } from '../../i18n/units';
import { gorevTekrar, kuTap, msn3Tap, msnTap } from '../../missions/hooks';
import { KU, MSN, MSN3 } from '../../missions/state';
import {
  mpBackToLobby,
  mpLobiTap,
  mpMenuKilit,
  mpRematchTap,
  mpSonucFaz,
  mpSonucMenuCik,
} from '../../multiplayer/hooks';
import { MP_LOBBTN, MP_REMBTN, MPR } from '../../multiplayer/state';
import { pfxTap } from '../../render/fx/skins/police';
import { nosTubeRect } from '../../render/hud/engine/nitroBottle';
import { muteRect } from '../../render/hud/muteButton';
import { testButtonTap } from '../../render/hud/testButtons';
import { menuBarHit } from '../../render/hud/topBar';
import { CHAIN_BTN } from '../../render/world/level/hud';
import { lvKaldigiYer } from '../../screens/career/navigation';
import { showMsg } from '../../shell/message';
import { navReset } from '../../shell/navigation';
import { pointerMap, shell } from '../../shell/state';
import { spAdGosterThen } from '../../shop/hooks';
import { LEVER, mpRfnBtn, paddleMode, START_BTN, TOW_BTN } from '../../vehicle/controlLayout';
import { seqShift } from '../../vehicle/controls/gearChange';
import { leverDown, leverMove, leverUp } from '../../vehicle/controls/lever';
import { grabPedal, pedalHit } from '../../vehicle/controls/pedals';
import { callTow, towOffered, tryStart } from '../../vehicle/physics/ignition';
import { fireNitro } from '../../vehicle/physics/nitro';
import { S } from '../../vehicle/state';
import { quitToMenu } from './raceExits';

type Taker = (g: Point, id: number) => boolean;

const RESULT_LOCK_SECONDS = 1.2;
/** A result card comes up over pedals and lever, just as a late thumb goes for them: for so long it is deaf there. */
const CARD_LOCK_MS = 600;

/** A taker that acts when its test holds. */
function when(test: Taker, act: (g: Point, id: number) => void): Taker {
  return (g, id) => {
    if (!test(g, id)) return false;
    act(g, id);
    return true;
  };
}

function near(g: Point, r: Rect, reach: number): boolean {
  return inRect(g, grown(r, reach));
}

function tapeWindowTap(g: Point, id: number): boolean {
  if (musHiddenForRace()) TAPE.ui = false;
  if (!TAPE.ui) return false;
  musUiTap(g, id);
  return true;
}

function tapeButtonsTap(g: Point): boolean {
  if (!musAvail() || ONB.on || musHiddenForRace()) return false;
  const { btn, prev, next } = musRects();
  if (inRect(g, btn)) Object.assign(TAPE, { ui: true, page: 0, nT: -9 });
  else if (inRect(g, prev)) musSkip(-1);
  else if (inRect(g, next)) musSkip(1);
  else return false;
  return true;
}

function laneTap(g: Point): boolean {
  const direction = LNS.btns ? laneBtnHit(g) : 0;
  if (direction) mpLaneChange(direction);
  return direction !== 0;
}

const reflexNitroReady = () => MPR.on && MPR.green && MPR.rfn?.st === 2;

function networkedRaceTap(g: Point): boolean {
  if (!MPR.on) return false;
  if (mpSonucFaz() && menuBarHit(g)) {
    if (!mpMenuKilit()) mpSonucMenuCik();
    return true;
  }
  const done = MPR.fin !== null || Boolean(MPR.elim);
  if (done && MPR.resT > RESULT_LOCK_SECONDS) {
    if (MP_REMBTN.on && near(g, MP_REMBTN, 4)) mpRematchTap();
    else if (MP_LOBBTN.on && near(g, MP_LOBBTN, 4)) mpLobiTap();
    else if (!MPR.over) mpBackToLobby();
    return true;
  }
  // Who is eliminated only watches.
  if (done) return Boolean(MPR.elim);
  if (laneTap(g)) return true;
  if (MPR.mode !== 'elim' || !reflexNitroReady()) return false;
  const { cx, cy, r } = mpRfnBtn();
  if (Math.hypot(g.x - cx, g.y - cy) > r + 10) return false;
  mpRfnTap();
  return true;
}

function toLevelList(): void {
  clearLevel();
  shell.SCREEN = 'levels';
  silenceEngine();
}

const cardIsFresh = (): boolean => monoNow() - LS.doneAt < CARD_LOCK_MS;

/** A thumb that was on its way to a pedal or the lever when the card came up over them. */
function lateThumb(g: Point): boolean {
  const fresh = career.LEVEL !== null && levelOver() && cardIsFresh();
  return fresh && (near(g, LEVER, 8) || pedalHit(g.x, g.y) !== null);
}

function levelDoneTap(g: Point): boolean {
  if (!career.LEVEL || career.lvlDoneT <= 0) return false;
  const { ch, idx } = career.LEVEL;
  const { menu, x3, share, next } = lvlDoneBtns();
  if (inRect(g, menu)) {
    clearLevel();
    navReset('menu');
    silenceEngine();
    spAdGoster();
  } else if (x3 && inRect(g, x3)) lvlWatchX3();
  else if (share && inRect(g, share)) shareResult();
  else if (!inRect(g, next)) return true;
  else if (idx + 1 < CHAPTERS[ch].levels.length) spAdGosterThen(() => startLevel(ch, idx + 1));
  else {
    spAdGoster();
    toLevelList();
    lvKaldigiYer();
  }
  return true;
}

function levelFailTap(g: Point): boolean {
  if (!career.LEVEL || career.lvlFailT <= 0) return false;
  const { ch, idx } = career.LEVEL;
  const chapter = CHAPTERS[ch].key;
  if (inRect(g, LVB_R1)) startLevel(ch, idx);
  else if (lvlPassGosterilsin() && inRect(g, LVB_R3)) {
    if (cardIsFresh() || !usePass(chapter, idx)) return true;
    toLevelList();
    showMsg(
      _L('🎫 Bu bölüm geçildi — kalan hak: ') + passLeft(chapter) + _L('  (tamamlanmış sayılmaz)'),
      '#c86bd8',
      3.5,
    );
  } else if (inRect(g, LVB_R2)) toLevelList();
  return true;
}

/** Enter takes a result card's main button, but not a press that was meant for the ignition. True under a card. */
export function resultCardEnter(): boolean {
  if (!career.LEVEL || !levelOver()) return false;
  if (TAPE.ui || cardIsFresh()) return true;
  return levelDoneTap(middleOf(lvlDoneBtns().next)) || levelFailTap(middleOf(LVB_R1));
}

function toggleChains(): void {
  if (Math.abs(S.speed) > 0.5) {
    showMsg(_L('Zincir için önce DUR!'), '#ff9f43', 1.5);
    return;
  }
  S.chain = !S.chain;
  grind();
  const limit = curLevel().chainMax;
  if (!S.chain) showMsg(_L('Zincir çıkarıldı'), '#9aa5b1', 2);
  else if (!limit) showMsg(_L('Zincir takıldı: tutuş arttı. Hız sınırı yok; 55 km/s üstünde sarsar.'), '#4ecdc4', 2.8);
  else {
    const warning = _L('Tutuş arttı! Bu bölümde zincir sınırını aşarsan kaybedersin. Sınır:');
    showMsg(`${warning} ${spdN(limit)} ${spdU()}`, '#4ecdc4', 2.8);
  }
}

function retry(): void {
  const level = career.LEVEL ?? (KU.on ? KU.sp : null);
  if (level) startLevel(level.ch, level.idx);
  else if (MSN.on || MSN3.on) gorevTekrar();
  else startFreeRide();
}

function toggleMute(): void {
  S.muted = !S.muted;
  sfxApply();
}

function grabLever(g: Point, id: number): void {
  if (paddleMode()) {
    const up = g.y < LEVER.y + LEVER.h / 2;
    seqShift(up ? 1 : -1);
    pointerMap.set(id, { type: 'paddle', key: up ? 'up' : 'down' });
    return;
  }
  pointerMap.set(id, { type: 'lever', move: leverMove, release: leverUp });
  leverDown(g);
}

function pedalTap({ x, y }: Point, id: number): boolean {
  const pedal = pedalHit(x, y);
  if (pedal) grabPedal(pedal, y, id);
  return pedal !== null;
}

/** From what lies on top down to the pedals. */
const TAKERS: Taker[] = [
  ustaTap,
  tapeWindowTap,
  when((g) => ONB.on && inRect(g, ONB_SKIP), onbSkip),
  tapeButtonsTap,
  networkedRaceTap,
  (g, id) => MSN.on && msnTap(g, id),
  (g, id) => MSN3.on && msn3Tap(g, id),
  (g, id) => KU.on && kuTap(g, id),
  pfxTap,
  (g, id) => AIRK.on && airkTap(g, id),
  (g) => !MPR.on && LNS.on && laneTap(g),
  lateThumb,
  levelDoneTap,
  levelFailTap,
  () => S.tow > 0,
  when((g) => Boolean(career.LEVEL && curLevel().chainOk) && inRect(g, CHAIN_BTN), toggleChains),
  when((g) => towOffered() && inRect(g, TOW_BTN), callTow),
  testButtonTap,
  when((g) => retryBtnOn() && inRect(g, retryBtn()), retry),
  when(menuBarHit, quitToMenu),
  when((g) => !ONB.on && !musHiddenForRace() && near(g, muteRect(), 4), toggleMute),
  fdTap,
  when(
    (g) => inRect(g, START_BTN),
    () => tryStart(),
  ),
  when((g) => near(g, LEVER, 8), grabLever),
  when((g) => skipBtnOn() && inRect(g, SKIP_BTN), skipTraining),
  when(
    (g) => inRect(g, nosTubeRect()),
    () => (reflexNitroReady() ? mpRfnTap() : fireNitro()),
  ),
  pedalTap,
];

export function raceDown(g: Point, id: number): void {
  TAKERS.some((take) => take(g, id));
}
