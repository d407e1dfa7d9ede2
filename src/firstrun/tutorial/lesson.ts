/** The tutorial's course: a lent car on an empty road, one exercise after the other. */

import { ev } from '../../account/events';
import { playNetRequire } from '../../account/hooks';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { isitSifirla } from '../../carart/peers/warmUp';
import { startFreeRide } from '../../career/free/freeDrive';
import { resetRun } from '../../career/run/reset';
import { LNS } from '../../drive/lanes';
import { clearLevel } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { closeLanes } from '../../drive/traffic';
import { weather } from '../../drive/weather/state';
import { dmgApply, dmgSnap } from '../../garage/damageStore';
import { forgetCarPictures } from '../../garage/variants';
import { _L } from '../../i18n/text';
import { haritaHavuz3D } from '../../maps/registry';
import { pedgFrenTutuluyor, takeHeldPedals } from '../../physics/controls/pedals';
import { TEAL, YELLOW } from '../../render/hud/style';
import { navReset } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { carGearOrder, gearNumber } from '../../vehicle/gears';
import { showMsg } from '../../vehicle/message';
import { kmh } from '../../vehicle/motion';
import { type Gear, S, vehicle } from '../../vehicle/state';
import { ilkSeciciyiAc, onbSet } from '../flags';
import { firstrun, ONB } from '../state';
import { onbLaunchTick, stallReason } from './launch';
import { LENT_CAR } from './lentCar';
import { LAST, LAUNCH, ONB_STEPS, STANDING } from './steps';
import { onbAtlaTick } from './stuck';

/** Its place in `MAPS`. */
const MIXED_ROUTE = 0;
/** Pauses, s. */
const PAUSE = { start: 0.8, between: 0.6, retry: 0.9, success: 1 };
const RESTART_RPM = 850;
const SOUND = { dmg: 0, dmgSavedAt: 0, pistonBroken: false, blockCracked: false, dmgWarned: false };

function beginStep(step: number, wait: number): void {
  Object.assign(ONB, { step, wait, ok: 0, sub: 0, subT: 0, fix: '', fixT: 0, cPrev: S.clutch, held: step === LAUNCH });
}

/** By day, since a night is gloomy under the overlay's dimming. */
function emptyTheRoad(): void {
  weather.RAINY = weather.KAPALI = weather.NIGHT = false;
  closeLanes();
}

function lendCar(): void {
  dmgSnap();
  ONB.on = true;
  ONB.carPrev = vehicle.CAR;
  vehicle.CAR = LENT_CAR;
  Object.assign(S, SOUND);
  forgetCarPictures();
}

function returnCar(): void {
  ONB.on = false;
  vehicle.CAR = ONB.carPrev ?? vehicle.CAR;
  dmgApply(vehicle.CAR);
  forgetCarPictures();
}

/** Over a slow line a new player gets here before the 3D maps do: then on the one route that needs no pictures. */
export function startDriving(): void {
  if (haritaHavuz3D().length === 0) maps.MAP_FORCE = MIXED_ROUTE;
  // Else the map might fetch its pictures for the night.
  maps.AG3D_GECE = false;
  startFreeRide();
  // The loading screen need not wait for traffic that never comes.
  isitSifirla();
  emptyTheRoad();
}

/** Starts the tutorial. */
export function onbStart(replay: boolean): void {
  if (ONB.on || !playNetRequire(() => onbStart(replay))) return;
  ev(replay ? 'onb_tekrar' : 'onb_basladi');
  firstrun.TEKRAR_OTURUMU = replay;
  lendCar();
  startDriving();
  beginStep(0, PAUSE.start);
  ONB.atlaAdim = -1;
}

/** Ends the tutorial; with `leaveRace` it also chooses the next screen. True when that is the choice of the first car. */
function onbEnd(leaveRace: boolean): boolean {
  returnCar();
  onbSet('zq_onbt');
  clearLevel();
  resetRun();
  LNS.lanes = 1;
  const picking = leaveRace && ilkSeciciyiAc();
  if (leaveRace && !picking) navReset('menu');
  firstrun.TEKRAR_OTURUMU = false;
  return picking;
}

/** Ends the tutorial. */
export function onbSkip(): void {
  ev(`onb_atlandi_${ONB.step}`);
  showMsg(onbEnd(true) ? _L('Öğretici atlandı — ilk aracını seç.') : _L('Öğretici kapatıldı.'), YELLOW, 3);
}

function graduate(): void {
  const picking = onbEnd(true);
  showMsg(
    picking ? _L('🎓 Öğretici tamam — şimdi ilk aracını seç!') : _L('🎓 Öğretici tamam — iyi sürüşler!'),
    TEAL,
    4,
  );
}

function succeed(): void {
  ONB.ok = PAUSE.success;
  ONB.sub = ONB.subT = 0;
  upgradeBlip();
}

function putIn(gear: Gear): void {
  S.gear = gear;
  S.leverPos = carGearOrder().indexOf(gear);
}

/** After a stall: back to the launch at most, with the engine running again. */
function onbRetry(): void {
  const reason = stallReason();
  const step = Math.min(ONB.step, LAUNCH);
  Object.assign(S, SOUND, {
    running: true,
    cranking: 0,
    keyOff: false,
    launchStalled: false,
    rpm: RESTART_RPM,
    speed: 0,
  });
  takeHeldPedals();
  putIn(step === LAUNCH ? '1' : 'N');
  beginStep(step, PAUSE.retry);
  showMsg(`${reason} ${_L('Kalkışı tekrar deneyelim.')}`, YELLOW, 3);
}

function pauseAfterSuccess(dt: number): void {
  ONB.ok -= dt;
  if (ONB.ok > 0) return;
  if (ONB.step + 1 < ONB_STEPS.length) beginStep(ONB.step + 1, PAUSE.between);
  else graduate();
}

function watchDeadEngine(): void {
  if (ONB_STEPS[ONB.step].stallOk) {
    // The car still has to roll out.
    if (kmh() >= STANDING) return;
    succeed();
    showMsg(_L('Stop etti ama durdun — sayılır ✔'), TEAL, 2);
    // A starter that is turned while time stands still would never finish.
  } else if (S.cranking <= 0 || onbFrozen()) onbRetry();
}

/** The car stands out of gear, and the exercises after the launch don't speak of the first one. */
const lostItsGear = (): boolean => ONB.step >= LAUNCH && ONB.step < LAST && !gearNumber(S.gear) && kmh() < STANDING;

function watchExercise(dt: number): void {
  // In gear the engine would not start, and the first exercise speaks of nothing but the key.
  if (ONB.step === 0) putIn('N');
  if (ONB.step > 0 && !S.running) watchDeadEngine();
  else if (lostItsGear()) beginStep(LAUNCH - 1, PAUSE.between);
  else {
    if (ONB.step === LAUNCH) onbLaunchTick(dt);
    if (ONB_STEPS[ONB.step].goal()) succeed();
  }
}

export function lessonTick(dt: number): void {
  if (shell.SCREEN !== 'game') {
    onbEnd(false);
    return;
  }
  // The quick retry starts an ordinary free ride, with its traffic and weather.
  if (LNS.on) emptyTheRoad();
  // The physics step, which ages the message line, is not running.
  if (onbFrozen()) S.msgT = Math.max(0, S.msgT - dt);
  // A brake that stays where it was left would hold the car, and only the last exercise speaks of it.
  if (ONB.step !== LAST && !pedgFrenTutuluyor()) S.brake = 0;
  onbAtlaTick();
  if (ONB.wait > 0) ONB.wait -= dt;
  else if (ONB.ok > 0) pauseAfterSuccess(dt);
  else watchExercise(dt);
}

/** Whether the tutorial holds time still. */
export function onbFrozen(): boolean {
  return ONB.on && (ONB.ok > 0 || ONB.wait > 0 || ONB.held || ONB_STEPS[ONB.step].freeze === true);
}
