/** Smoke and flames of the own car. They are born in the caller's frame, so they don't turn with the car. */

import { crackle } from '../../../audio/sfx/chimes';
import { lerp } from '../../../core/math';
import { pickOne } from '../../../drive/traffic';
import { OWN_X } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { dizelMi } from '../../../vehicle/cars';
import { S, UPG, vehicle } from '../../../vehicle/state';
import { yanEgzNok } from '../../fx/exhaust/mouths';
import { laneGroundY, laneOwnS, laneView } from '../../lanes';
import { EXH_PTS } from '../../roadUsers.data';
import { addParticle, happens, OIL_SMOKE, STEAM, vary } from '../parts';

/** Heights of the hatchback's twin pipes. */
const TWIN_PIPES = [38.5, 43.5];
const TWIN_PIPE_LEVEL = 2;
/** A diesel blackens above this throttle, and throws soot above that. */
const DIESEL_BLACK = 0.4;
const DIESEL_SOOT = 0.45;
/** A tuned engine crackles on the overrun from this level and engine speed on. */
const CRACKLE = { level: 2, rpm: 3200 };
const SMOKING_DAMAGE = 0.55;

/** The outlet of this frame. A side outlet blows down at the road, and is scaled to the car's lane. */
const outlet = { x: 0, y: 0, side: false, scale: 1 };

function findOutlet(C: Car, x: number, y: number): void {
  const side = yanEgzNok();
  const point = side ?? C.exhP ?? EXH_PTS[UPG.exhaust];
  const twin = vehicle.CAR === 'hatch' && UPG.exhaust === TWIN_PIPE_LEVEL;
  outlet.x = x + point[0];
  outlet.y = y + (twin ? pickOne(TWIN_PIPES, Math.random()) : point[1]);
  outlet.side = !!side;
  outlet.scale = side && laneView() ? laneOwnS(S.laneVis) : 1;
}

/** One puff, born a little behind and above the outlet. */
function blow(back: number, up: number, vx: number, vy: number, life: number, radius: number, colour: string): void {
  const { scale } = outlet;
  const ground = laneGroundY(S.laneVis);
  const x = lerp(OWN_X, outlet.x - back, scale);
  addParticle(x, lerp(ground, outlet.y - up, scale), vx * scale, vy * scale, life, radius, colour);
}

function idleSmoke(gas: number, level: number): void {
  const broken = S.pistonBroken;
  const diesel = dizelMi();
  if (!happens(broken ? 0.55 : diesel ? 0.16 + 0.55 * gas : 0.07 + 0.14 * gas + 0.04 * level)) return;
  const vx = outlet.side ? -3 - 8 * gas : -24 - 36 * gas - 7 * level;
  const vy = outlet.side ? vary(22, 14) : vary(-3, -6);
  const tuned = 0.3 * level;
  if (broken) blow(0, 0, vx, vy, vary(0.7, 0.25), vary(4.5 + tuned, 3), '38,40,45');
  else if (diesel) {
    const colour = gas > DIESEL_BLACK ? '26,27,31' : '58,60,66';
    blow(0, 0, vx, vy, vary(0.55 + 0.25 * gas, 0.25), vary(2.6 + 2.4 * gas + tuned, 1.6), colour);
  } else blow(0, 0, vx, vy, vary(0.45, 0.25), vary(2.1 + tuned, 1.6), '110,115,125');
}

function dieselSoot(gas: number): void {
  if (!happens(((shell.EQN === 0 ? 0.22 : 0.42) * (gas - DIESEL_SOOT)) / (1 - DIESEL_SOOT))) return;
  const vx = outlet.side ? vary(-4 - 8 * gas, -4) : vary(-28 - 36 * gas, -12);
  blow(2, 1, vx, outlet.side ? vary(20, 10) : vary(-6, -8), vary(0.8, 0.5), vary(5, 5), '16,17,20');
}

function pistonSmoke(gas: number): void {
  if (!happens((shell.EQN === 0 ? 0.45 : 0.9) * (0.7 + 0.6 * gas))) return;
  const vx = outlet.side ? vary(-4 - 8 * gas, -6) : vary(-30 - 40 * gas, -20);
  blow(2, 1, vx, outlet.side ? vary(26, 16) : vary(-9, -12), vary(0.9, 0.6), vary(6, 6), OIL_SMOKE);
}

function overrunFlames(level: number): void {
  if (!happens(0.05 * level)) return;
  const { side } = outlet;
  const nearVx = side ? vary(-10, -10) : vary(-55, -45);
  const farVx = side ? vary(-8, -8) : vary(-40, -30);
  blow(2, 0, nearVx, side ? vary(40, 30) : vary(-5, 10), vary(0.12, 0.1), vary(3, 3.5), '255,150,60');
  blow(6, 0, farVx, side ? vary(30, 25) : vary(-4, 8), vary(0.18, 0.1), vary(2.5, 2.5), '255,210,120');
  crackle();
}

function bonnetSmoke({ hoodP }: Car, x: number, y: number): void {
  if (!happens(S.blockCracked ? 0.34 : 0.18)) return;
  const vx = vary(-5, 10) - 0.8 * S.speed;
  const colour = S.blockCracked ? STEAM : '150,152,158';
  addParticle(
    x + hoodP[0] + vary(-4, 12),
    y + hoodP[1] + vary(0, 3),
    vx,
    vary(-22, -14),
    vary(0.7, 0.4),
    vary(3, 4),
    colour,
  );
}

/** Emits this frame's particles of a car whose origin is at (x, y). */
export function emitOwnSmoke(C: Car, x: number, y: number): void {
  if (S.running) {
    const { gas } = S;
    findOutlet(C, x, y);
    idleSmoke(gas, UPG.motor);
    if (S.pistonBroken) pistonSmoke(gas);
    else if (dizelMi() && gas > DIESEL_SOOT) dieselSoot(gas);
    if (UPG.motor >= CRACKLE.level && gas < 0.1 && S.rpm > CRACKLE.rpm) overrunFlames(UPG.motor);
  }
  if (S.blockCracked || S.dmg > SMOKING_DAMAGE) bonnetSmoke(C, x, y);
}
