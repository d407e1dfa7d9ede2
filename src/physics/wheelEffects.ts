/** What the wheels show of their work: angles, smoke, spray, skid marks and a tremor in the hand. */

import { vib } from '../audio/sfx/haptics';
import { TAU } from '../core/math';
import { between, chance } from '../core/random';
import { ofMode } from '../drive/mode';
import { onlyWatching } from '../drive/watching';
import { weather, YAG } from '../drive/weather/state';
import { suParcaIzin } from '../render/fx/particles';
import { TS3 } from '../render/fx/smoke/puffs';
import { smkStep } from '../render/fx/smoke/smoke';
import { smkYon } from '../render/fx/smoke/version';
import { type Particle, particles, SKIDS, TSM } from '../render/fx/state';
import { laneView, ownFx } from '../render/lanes';
import { ROAD_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { GFX_SKID } from '../shell/tiers.data';
import { WHEEL_R } from '../vehicle/constants';
import { kmh } from '../vehicle/motion';
import { S } from '../vehicle/state';
import { approach, step } from './step';

/**
 * Eases the wheels' slip into two drawn values and turns them into smoke, rain spray, part angles
 * and skid marks. wheelEffectsStep has to move spinVis and dragVis first, because the spray, the
 * angles and the marks all read them. Spray and tyre smoke reach the shared particles list through
 * emit, while laySkid lengthens or adds to SKIDS and skidStep trims it. tyreHapticsStep stands
 * apart: it has its own timer and works from the raw S.spin.
 */
const LOCKUP_PULSE = [10, 50, 10];
const WHEELSPIN_PULSE = [6, 30, 6];
/** The crankshaft and the clutch disc are drawn at this share of their speed. */
const SLOW_MOTION = 0.2;
/** Skid marks are forgotten this far behind the car, m. */
const SKID_REACH = 110;

// Where the wheels of the drawn car meet the road, and where braked ones throw up water and smoke
const REAR_X = 134;
const FRONT_X = 226;
const BRAKED_REAR_X = 144;
const BRAKED_FRONT_X = 216;
const CONTACT_Y = ROAD_Y + 226;

type Range = readonly [low: number, high: number];

/** A kind of particle: how far below the contact line it starts, how fast it flies back and up, its life and size. */
interface Spray {
  drop: Range;
  back: Range;
  up: Range;
  life: Range;
  radius: Range;
  water: boolean;
}

const MIST: Spray = { drop: [0, 6], back: [40, 80], up: [4, 18], life: [0.35, 0.65], radius: [2.5, 6], water: true };
const JET: Spray = { drop: [3, 6], back: [70, 190], up: [30, 100], life: [0.3, 0.6], radius: [2, 5], water: true };
const SMOKE: Spray = { drop: [4, 8], back: [30, 60], up: [6, 16], life: [0.6, 1], radius: [3, 7], water: false };

const within = (range: Range): number => between(range[0], range[1]);

function emit(spray: Spray, x: number, col: string, headwind = 0): void {
  // Only water asks for leave here; the smoke of a skid is pushed regardless.
  if (spray.water && !suParcaIzin()) return;
  const at = ownFx(x, CONTACT_Y + within(spray.drop));
  const particle: Particle = {
    x: at.x,
    y: at.y,
    vx: -(within(spray.back) + headwind) * at.s * smkYon(),
    vy: -within(spray.up) * at.s,
    life: 0,
    max: within(spray.life),
    r: within(spray.radius) * at.s,
    col,
    sec: 'road',
  };
  if (spray.water) particle.wt = 1;
  particles.push(particle);
}

/** All-wheel drive takes turns, as its smoke does; only the generation in use counts them. */
function drivenWheelX(): number {
  const { drive } = step.setup.car;
  return drive === 'fwd' || (drive === 'awd' && (TSM.wheel + TS3.wheel) % 2 === 1) ? FRONT_X : REAR_X;
}

function brakedWheelX(): number {
  return chance(0.5) ? BRAKED_REAR_X : BRAKED_FRONT_X;
}

function sprayStep(): void {
  if (!weather.RAINY || Math.abs(S.speed) <= 6) return;
  const wetFrames = shell.FDT60 * YAG.w;
  // The share for speed is capped at 0.9, reached at 126 km/h; at 70 km/h it is 0.5. Half the
  // speed is added as headwind, so at 70 km/h mist flies back at 75 to 115 instead of 40 to 80.
  if (chance(Math.min(0.9, kmh() / 140) * wetFrames)) emit(MIST, REAR_X + between(0, 10), '190,208,228', 0.5 * kmh());

  const braking = S.brake > 0.35;
  const strength = S.lockup ? 1 : Math.max(S.spinVis, braking ? 0.8 * S.brake : 0);
  // Braking at 0.5 gives a strength of 0.4 and so a chance of 0.64 times wetFrames. Braking just
  // above 0.35 already gives 0.28, so this floor never stops it, only weak wheelspin.
  if (strength <= 0.2 || !chance(1.6 * strength * wetFrames)) return;
  const x = S.lockup || braking ? brakedWheelX() : drivenWheelX() + 8;
  emit(JET, x + between(-5, 5), '170,195,225');
  emit(JET, x + between(-5, 5), '215,228,245');
}

function drawnTurn(rpm: number, dt: number): number {
  // 3000 rpm is 50 turns a second, drawn as 10. A value that is not finite adds nothing, since a
  // NaN once added to an angle would stay there.
  return Number.isFinite(rpm) ? (rpm / 60) * TAU * dt * SLOW_MOTION : 0;
}

function anglesStep(dt: number): void {
  S.crank += drawnTurn(S.rpm, dt);
  S.discAng += drawnTurn(Math.abs(step.wheelEq), dt);
  S.spinAng += S.spinVis * 40 * dt;
  // Locked wheels stand still while the car slides; the crank, the clutch disc and the spin angle
  // have already moved on.
  if (S.lockup) return;
  const rolled = (S.speed / WHEEL_R) * dt;
  S.wheelAng += rolled;
  // At a dragVis of 1 this angle still gains 8% of the roll.
  S.wheelAngD += rolled * (1 - 0.92 * S.dragVis);
}

function closeSkid(): void {
  if (SKIDS.length > 0) SKIDS[SKIDS.length - 1].open = false;
}

function laySkid(): void {
  const k = S.lockup ? 1 : Math.max(S.dragVis, S.spinVis);
  const ln = laneView() ? Math.round(S.laneVis) : 0;
  const drv = !S.lockup;
  const last = SKIDS.at(-1);
  // A mark grows only while its cause and its lane stay the same; otherwise it is closed and a new
  // one starts with no length at S.dist.
  if (last?.open && last.drv === drv && last.ln === ln) {
    last.b = S.dist;
    last.k = Math.max(last.k ?? 0, k);
  } else {
    closeSkid();
    SKIDS.push({ a: S.dist, b: S.dist, open: true, drv, ln, k, awd: drv && step.setup.car.drive === 'awd' });
  }
  if (chance(0.5 * shell.FDT60)) {
    emit(SMOKE, (S.lockup ? brakedWheelX() : drivenWheelX() + 10) + between(-4, 4), '150,150,155');
  }
}

function skidStep(): void {
  if (S.lockup || S.dragVis > 0.45 || S.spinVis > 0.28) laySkid();
  else closeSkid();
  const most = GFX_SKID[shell.EQN];
  // Marks are added in driving order, so the oldest is first and testing the front is enough. With
  // S.dist at 500, a mark that ended at 389 goes and one that ended at 390 stays.
  while (SKIDS.length > most || (SKIDS.length > 0 && SKIDS[0].b < S.dist - SKID_REACH)) SKIDS.shift();
}

export function tyreHapticsStep(dt: number): void {
  if (S.spin <= 0.3 && !S.lockup) return;
  // The timer runs only during slip, and is set afresh below rather than added to, so a long frame
  // gives one pulse and not several.
  S.vibSp -= dt;
  if (S.vibSp > 0) return;
  S.vibSp = 0.24;
  vib(S.lockup ? LOCKUP_PULSE : WHEELSPIN_PULSE);
}

export function wheelEffectsStep(dt: number): void {
  S.spinVis = approach(S.spinVis, S.spin, 8 * dt);
  S.dragVis = approach(S.dragVis, S.dragLock, 8 * dt);
  if (!onlyWatching() && !ofMode('ownCar')?.rolling?.()) {
    smkStep(shell.FDT, step.setup.car.drive);
    sprayStep();
  }
  anglesStep(dt);
  skidStep();
}
