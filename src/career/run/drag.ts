/** The drag strip: a race from a light tree against the player's own car. */

import { clamp01, TAU } from '../../core/math';
import { LS } from '../../drive/level';
import { GREEN_LAMP, lampsAfter } from '../../drive/startLamps';
import { TONE } from '../../drive/tone';
import type { Level } from '../../drive/types/level';
import type { DragBot } from '../../drive/types/run';
import { _L } from '../../i18n/text';
import { car } from '../../vehicle/cars';
import { BOOST_GAIN, BOT_SHIFT_X, KMH_PER_MS, MASS, TRACTION, WHEEL_R } from '../../vehicle/constants';
import { CS_SHIFT_T, csLaunchT } from '../../vehicle/estimator';
import {
  driveLaunch,
  driveLoss,
  fxClutchMax,
  fxTurboMax,
  mixPower,
  psiGrip,
  psiRoll,
  torqueCurve,
  tracRel,
  upgEff,
} from '../../vehicle/factors';
import { carFinal, carGears, forwardGears } from '../../vehicle/gears';
import { showMsg } from '../../vehicle/message';
import { powerCapF, realPeakW } from '../../vehicle/power';
import { RTOP } from '../../vehicle/revs';
import { S, UPG, vehicle } from '../../vehicle/state';
import { levelFail, lose } from './failure';
import { lightLamps, START_SLACK } from './startLights';

const GREEN_AFTER = 3.3;
const BOT_REACTION = 0.18;
/** The opponent's share of the car's force, and once more on a slippery strip. */
const DRAG_BOT_K = 0.97;
const DRAG_BOT_SLICK = 0.93;

/** Torque at the clutch under full throttle, Nm. */
function botTorque(rpm: number, ceiling: number): number {
  if (rpm > ceiling) return 0;
  const tuned = (car().tq ?? 1) * (1 + (UPG.motor * 0.1 + UPG.exhaust * 0.02) * upgEff()) * mixPower() * driveLoss();
  const boost = vehicle.CAR === 'sahin' ? 0 : fxTurboMax() * BOOST_GAIN * clamp01((rpm - 1800) / 2600);
  return Math.min(1.8 * fxClutchMax(), torqueCurve(rpm, ceiling) * tuned * (1 + boost) - (7 + 0.006 * rpm));
}

function botTraction(v: number, mass: number): number {
  const model = car();
  const kmh = v * KMH_PER_MS;
  const tyres = (TRACTION + UPG.tires * 700 + UPG.wing * 350 * Math.min(1, v / 25)) * psiGrip();
  return (
    tyres *
    (mass / MASS) *
    (model.tq ?? 1) ** 0.8 *
    tracRel(kmh) *
    (model.grip ?? 1) *
    (S.grip || 1) *
    driveLaunch(kmh, model)
  );
}

/** The opponent's drive force in this frame, N; it changes up when it is time. */
function botDrive(bot: DragBot, mass: number): number {
  const gears = forwardGears();
  const ratio = carGears()[gears[Math.min(bot.gi, gears.length - 1)]] * carFinal();
  const rpm = Math.max(1400, (bot.v / (TAU * WHEEL_R)) * 60 * ratio);
  const ceiling = RTOP();
  if (rpm > BOT_SHIFT_X * ceiling && bot.gi < gears.length - 1) {
    bot.gi++;
    bot.shiftT = CS_SHIFT_T;
    return 0;
  }
  let force = (botTorque(rpm, ceiling) * ratio) / WHEEL_R;
  const traction = botTraction(bot.v, mass);
  if (force > traction) force = traction * (bot.v * KMH_PER_MS < 90 ? 0.72 : 1);
  const peak = realPeakW(UPG.motor, UPG.exhaust, UPG.turbo) * (car().vcal ?? 1);
  force = powerCapF(force, rpm, bot.v, peak, ceiling) * Math.min(1, bot.t / csLaunchT(mass, peak));
  return force * DRAG_BOT_K * (S.grip < 0.95 ? DRAG_BOT_SLICK : 1);
}

export function botStep(dt: number): void {
  const { bot } = LS;
  if (!bot) return;
  bot.shiftT = Math.max(0, bot.shiftT - dt);
  bot.t += dt;
  const mass = car().mass ?? MASS;
  const drive = bot.shiftT > 0 ? 0 : botDrive(bot, mass);
  const air = 0.38 * (1 + 0.0016 * bot.v * KMH_PER_MS) * bot.v ** 2;
  const rolling = bot.v > 0.05 ? 160 * psiRoll() : 0;
  bot.v = Math.max(0, bot.v + ((drive - air - rolling) / mass) * dt);
  bot.x += bot.v * dt;
}

function stage(): void {
  if (S.dist > START_SLACK) levelFail(_L('Işıklar yanmadan hareket etme!'));
  else if (S.running) {
    LS.stageT = LS.t;
    showMsg(_L('IŞIKLARA BAK — yeşilde bas!'), TONE.info, 2.2);
  }
}

function countDown(staged: number): void {
  if (staged < GREEN_AFTER) {
    lightLamps(Math.min(GREEN_LAMP - 1, lampsAfter(staged)));
    if (S.dist > START_SLACK) levelFail(_L('ERKEN ÇIKIŞ — FOUL! Yeşili bekle.'));
    return;
  }
  lightLamps(GREEN_LAMP);
  LS.dragGo = LS.t;
  LS.bot = { v: 0, x: 0, gi: 0, shiftT: BOT_REACTION, t: 0 };
  showMsg(_L('YEŞİL! BAS BAS BAS!'), TONE.go, 1.4);
}

export function dragTick(dt: number, { dist, target }: NonNullable<Level['drag']>): boolean {
  if (LS.stageT === null) stage();
  else if (LS.dragGo === null) countDown(LS.t - LS.stageT);
  if (LS.dragGo === null || !LS.bot) return false;

  const elapsed = LS.t - LS.dragGo;
  botStep(dt);
  LS.botD = LS.bot.x;
  // The player is tested first: a dead heat is theirs.
  if (S.dist >= dist) {
    LS.dragEl = elapsed;
    return true;
  }
  if (LS.botD >= dist)
    return lose(_L('RAKİP KAZANDI! Aynı araç — daha GEÇ (yüksek devir) vites atarsan geçebilirsin.'));
  if (elapsed > 3 * target) return lose(_L('Çok yavaş kaldın — kalkışı ve vitesleri topla.'));
  return false;
}
