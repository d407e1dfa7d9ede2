/** The police chapter: get clear of every patrol car and stay so, without ever slowing down among them. */

import { thunk } from '../../audio/sfx/chimes';
import { LNS, LONG_AGO } from '../../drive/lanes';
import { LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import type { Level } from '../../drive/types/level';
import type { Cop, Pursuit } from '../../drive/types/police';
import { _L } from '../../i18n/text';
import { spdK } from '../../i18n/units';
import { impactFx } from '../../render/fx/debris/impact';
import { blackPuff } from '../../render/fx/exhaust/misfire';
import { particles } from '../../render/fx/state';
import { ownFx } from '../../render/lanes';
import { HORIZON } from '../../shell/raceLayout';
import { KMH_PER_MS } from '../../vehicle/constants';
import { carStats } from '../../vehicle/estimator';
import { showMsg } from '../../vehicle/message';
import { kmh, shakeAtLeast } from '../../vehicle/motion';
import { powerScore } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { speedOfScore } from '../race/botPace';
import { levelFail } from '../run/failure';
import { ASPHALT, driveUnits, isDirt, onDirt, polisCopSpawn, radio } from './units';

/** The escape counts while every car is this far behind, starts anew below the second gap, and takes this long. */
const OUT_OF_SIGHT = 90;
const IN_SIGHT = 75;
const ESCAPE_T = 5;
/** Seconds until the arrest: standing still, and crawling with a car on the bumper. */
const STILL_T = 3;
const CATCH_T = 4;
/**
 * Places the first car and is also the gap against which the first duel is measured.
 */
const FIRST_GAP = 50;

/** Prepares the pursuit of a level in which the police are after the player. */
export function polisSetup(level: Level): void {
  const { cop = 0.9, pack = 1 } = level.polis ?? {};
  const pace = 0.72 * speedOfScore(powerScore());
  // Time for the distance at 72 per cent of the car's rated pace, plus margins, and at least 45 s.
  // For 6000 m at a pace of 30 that is (200 + 8) × 1.7 + 12, rounded to 366.
  level.tlim = Math.max(45, Math.round(((level.goalDist ?? 0) / pace + 8) * 1.7 + 12));
  // A copy, so that changing the level's lanes cannot alter the shared ASPHALT.
  LNS.asp = { ...ASPHALT };
  S.lane = S.laneVis = 2;
  // The higher of two speeds, so a low cop factor still leaves the police 93 per cent of the car's
  // own top speed.
  const vmax = Math.max(speedOfScore(powerScore() * cop) * 1.05, (carStats(null).vmax / KMH_PER_MS) * 0.93);
  // biome-ignore format: one concern a line
  LS.pol = {
    cops: [], pack: Math.max(1, pack), vmax, started: false, heli: 0, dirtCop: -1, dustA: 0,
    catchT: 0, stillT: 0, esc: 0, escT: 0, contact: false, warnT: LONG_AGO, escMsgT: LONG_AGO, yieldT: LONG_AGO,
    atk: -1, atkCd: 0, pressT: 3, backT: 2.5, duelT: 0, duelD: FIRST_GAP, wary: 0,
  };
  // Needs LS.pol in place, as the spawn adds to its list. Three cars start at -50, -80 and -110 m
  // in lanes 1, 2 and 3; a fifth would begin again at lane 1.
  for (let i = 0; i < LS.pol.pack; i++) polisCopSpawn(-FIRST_GAP - 30 * i, ASPHALT.lo + (i % 4));
  showMsg(_L('📻 TELSİZ: Ekip peşinde — hamlesini oku, ŞERİT DEĞİŞTİRİP at (▲▼) ve arayı aç!'), TONE.warn, 3.6);
}

function raiseDust(): void {
  const { x, y } = ownFx(120 + 40 * Math.random(), HORIZON + 66);
  // Both speeds are negative, so the dust flies back and up, and further back the faster the car
  // goes.
  const vx = -(30 + 1.5 * S.speed + 40 * Math.random());
  const vy = -(4 + 14 * Math.random());
  particles.push({
    x,
    y,
    vx,
    vy,
    life: 0,
    max: 0.7 + 0.6 * Math.random(),
    r: 4 + 6 * Math.random(),
    col: '168,138,96',
    sec: 'road',
  });
}

/** The drag and the dust of the dirt shoulder; true while the car is on it. */
export function polisDirtTick(dt: number): boolean {
  const { pol } = LS;
  if (!pol || !isDirt(S.laneVis)) return false;
  // A car standing on dirt still counts as on it, but gets no drag, shaking or dust.
  if (S.speed < 0.5) return true;
  S.speed = onDirt(S.speed, dt);
  shakeAtLeast(Math.min(0.5, 0.012 * S.speed));
  // Carries fractions of a puff from frame to frame. At 20 m/s it gains 15 a second, so at 60
  // frames a second one puff appears every fourth frame.
  for (pol.dustA += Math.min(30, 4 + 0.55 * S.speed) * dt; pol.dustA >= 1; pol.dustA--) raiseDust();
  return true;
}

/** The police have caught the player. */
export function polisBust(reason: string): void {
  S.flashT = 2;
  shakeAtLeast(2);
  impactFx(1);
  S.speed = Math.min(S.speed, 6);
  thunk();
  blackPuff(9);
  levelFail(reason);
}

function alarm(pursuit: Pursuit, text: string, pause: number): void {
  // Both warnings share this clock, so one holds the other back too; the pause is that of the
  // warning now asking to speak.
  if (S.time - pursuit.warnT <= pause) return;
  pursuit.warnT = S.time;
  showMsg(text, TONE.danger, 2.2);
}

function caughtStanding(pursuit: Pursuit, gap: number, dt: number): boolean {
  // Moving at 8 km/h or more runs the clock down at double speed, so 2 s of standing take 1 s to
  // clear. Standing with the nearest car 55 m or more away clears it at once.
  if (kmh() >= 8) pursuit.stillT = Math.max(0, pursuit.stillT - 2 * dt);
  else if (gap >= 55) pursuit.stillT = 0;
  else {
    pursuit.stillT += dt;
    if (pursuit.stillT > 0.7) alarm(pursuit, _L('🚨 HAREKETSİZSİN — ekip üstüne geliyor, HAREKET ET!'), 4);
  }
  return pursuit.stillT > STILL_T;
}

function caughtCrawling(pursuit: Pursuit, nearest: Cop, dt: number): boolean {
  // A car a lane or more to the side counts at 0.45, which stretches the 4 s to almost 9. Outside
  // these conditions the clock runs down at 1.5 times the frame time instead of dropping to zero.
  if (S.dist - nearest.d < 12 && kmh() < spdK(45)) {
    pursuit.catchT += Math.abs(nearest.lane - S.laneVis) >= 1 ? 0.45 * dt : dt;
    alarm(pursuit, _L('🚨 POLİS DİBİNDE — HIZLAN yoksa kelepçe!'), 6);
  } else pursuit.catchT = Math.max(0, pursuit.catchT - 1.5 * dt);
  return pursuit.catchT > CATCH_T;
}

function countEscape(pursuit: Pursuit, gap: number, dt: number): void {
  // esc is 0 while the police have contact, 1 while the escape counts and 2 once it is done.
  // Between 75 and 90 m neither branch applies, so the time stands still and small swings of the
  // gap cost nothing.
  if (gap >= OUT_OF_SIGHT) {
    if (pursuit.esc === 0)
      showMsg(radio(`"${_L('görsel temas kayıp')}"${_L(' — 5 sn uzak kal, kaçış tamam!')}`), TONE.success, 3);
    pursuit.escT += dt;
    pursuit.esc = pursuit.escT >= ESCAPE_T ? 2 : 1;
  } else if (pursuit.esc === 1 && gap < IN_SIGHT) {
    pursuit.esc = 0;
    pursuit.escT = 0;
    // Only the message is held back here; the count has already been reset.
    if (S.time - pursuit.escMsgT <= 5) return;
    pursuit.escMsgT = S.time;
    showMsg(_L('🚨 EKİP SENİ BULDU — mesafeyi aç!'), TONE.danger, 2.2);
  }
}

/** True when the player has got away. */
export function polisTick(dt: number): boolean {
  const { pol } = LS;
  if (!pol) return false;
  // Runs before the start check, so dirt slows the car even while the police are still waiting.
  polisDirtTick(dt);
  if (!pol.started) {
    // The units stay put until the player has gone more than 25 m or exceeds 6 m/s.
    if (S.dist <= 25 && S.speed <= 6) return false;
    pol.started = true;
    showMsg(_L('🚨 SİREN! Ekip arkanda — hamlesini oku, şerit değiştirip at.'), TONE.warn, 3);
  }
  // The cars move first, so the gaps below belong to this frame.
  driveUnits(pol, dt);

  // The nearest car is the one furthest along the road. There is always a first one, since the
  // setup makes the pack at least 1.
  let nearest = pol.cops[0];
  for (const cop of pol.cops) if (cop.d > nearest.d) nearest = cop;
  const gap = S.dist - nearest.d;
  if (gap < 60) pol.contact = true;
  // The conditions advance the arrest clocks themselves, so their order matters: a frame that ends
  // in an arrest never adds to the escape.
  if (caughtStanding(pol, gap, dt)) polisBust(_L('Araç durdu, ekip yetişti — YAKALANDIN!'));
  else if (caughtCrawling(pol, nearest, dt)) polisBust(_L('Polis yakaladı — kaçamadın!'));
  else if (pol.contact && pol.esc !== 2) countEscape(pol, gap, dt);
  return pol.esc === 2;
}
