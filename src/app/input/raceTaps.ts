/** Who gets a touch on the race screen. Each taker answers whether it has taken it. */

import { spAdGoster } from '../../ads/cadence';
import { spAdGosterThen } from '../../ads/levelBreak';
import { setMuted } from '../../audio/buses';
import { grind } from '../../audio/sfx/chimes';
import { silenceEngine } from '../../audio/silence';
import { musHiddenForRace } from '../../audio/stereo/player';
import { startFreeRide } from '../../career/free/freeDrive';
import { fdTap } from '../../career/free/panel';
import { lvlPassGosterilsin, passLeft, usePass } from '../../career/progress/progress';
import { lvlWatchX3 } from '../../career/result/adReward';
import { LVB_R1, LVB_R2, LVB_R3, lvlDoneBtns } from '../../career/result/cards';
import { shareResult } from '../../career/result/share';
import { startLevel } from '../../career/run/start';
import { monoNow } from '../../core/clock';
import type { Point, Rect } from '../../core/geometry';
import { grown, inRect } from '../../core/geometry';
import { CHAPTERS, career, clearLevel, curLevel, LS, levelOver } from '../../drive/level';
import { modeHas, modesTap, ofMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { SKIP_BTN } from '../../firstrun/buttons';
import { retryBtn, retryBtnOn, skipBtnOn, skipTraining } from '../../firstrun/training/shortcuts';
import { AIRK } from '../../garage/state';
import { _L } from '../../i18n/text';
import { spdN, spdU } from '../../i18n/units';
import { ustaTap } from '../../mentor/bubble';
import { ustaDismiss } from '../../mentor/speech';
import { seqShift } from '../../physics/controls/gearChange';
import { leverDown, leverMove, leverUp } from '../../physics/controls/lever';
import { grabPedal, pedalHit } from '../../physics/controls/pedals';
import { callTow, towOffered, tryStart } from '../../physics/ignition';
import { laneButtonTap } from '../../physics/lanes/laneChange';
import { mpRfnTap, reflexNitroReady } from '../../physics/lanes/reflexNitro';
import { fireNitro } from '../../physics/nitro';
import { pfxTap } from '../../render/fx/skins/police';
import { airkTap } from '../../render/hud/accessoryButtons';
import { menuBarHit } from '../../render/hud/barKeys';
import { nosTubeRect } from '../../render/hud/engine/nitroBottle';
import { testButtonTap } from '../../render/hud/testButtons';
import { CHAIN_BTN } from '../../render/world/level/hud';
import { lvKaldigiYer } from '../../screens/career/navigation';
import { muteRect } from '../../screens/race/soundButtons';
import { musUiTap, stereoButtonsTap } from '../../screens/race/tapeDeck';
import { go, navReset } from '../../shell/navigation';
import { pointerMap } from '../../shell/state';
import { LEVER, paddleMode, START_BTN, TOW_BTN } from '../../vehicle/controlLayout';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { quitToMenu } from './raceExits';

type Taker = (g: Point, id: number) => boolean;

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

function toLevelList(): void {
  clearLevel();
  go('levels');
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
  const level = ofMode('level')?.();
  if (level) startLevel(level.ch, level.idx);
  else (ofMode('retry') ?? startFreeRide)();
}

function sendForTow(): void {
  // The mentor's bubble stands where the truck arrives.
  ustaDismiss();
  callTow();
}

const toggleMute = () => setMuted(!S.muted);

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
  musUiTap,
  stereoButtonsTap,
  modesTap,
  pfxTap,
  (g, id) => AIRK.on && airkTap(g, id),
  (g) => !MPR.on && laneButtonTap(g),
  lateThumb,
  levelDoneTap,
  levelFailTap,
  () => S.tow > 0,
  when((g) => Boolean(career.LEVEL && curLevel().chainOk) && inRect(g, CHAIN_BTN), toggleChains),
  when((g) => towOffered() && inRect(g, TOW_BTN), sendForTow),
  testButtonTap,
  when((g) => retryBtnOn() && inRect(g, retryBtn()), retry),
  when(menuBarHit, quitToMenu),
  when((g) => !modeHas('lesson') && !musHiddenForRace() && near(g, muteRect(), 4), toggleMute),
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
