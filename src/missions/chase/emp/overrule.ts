/** A stun and a breakdown take the wheel from the thief's brain, and must then keep him off the car ahead. */

import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { setSpeed } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { Brain, ChaseCar } from '../types';

const LOOK_AHEAD = 80;
const BRAKING = 12;

/** Brakes him, by one frame's worth, for the nearest car that he could not stop behind. */
export function p2KacakSivilSinir(thief: ChaseCar, dt: number): void {
  const own = MSN.emp?.ai?.p.tr;
  const position = trfPos(thief);
  let limit = Number.POSITIVE_INFINITY;
  for (const car of LNS.trf) {
    const ahead = trfPos(car) - position;
    if (car === thief || car === own || ahead <= 0 || ahead > LOOK_AHEAD) continue;
    if (Math.abs(car.lane - thief.lane) >= 0.75) continue;
    const room = Math.max(0, ahead - C.carLen - C.civMin);
    limit = Math.min(limit, Math.max(0, car.v) + Math.sqrt(2 * C.civDec * room));
  }
  if (thief.v > limit) setSpeed(thief, Math.max(limit, thief.v - BRAKING * dt));
}

/** Takes back what he has decided in this frame. */
export function silenceBrain(thief: ChaseCar, th: Brain | null): void {
  Object.assign(thief, { tgt: null, sig: 0, nit: 0 });
  if (!th) return;
  // biome-ignore format: one concern a line
  Object.assign(th, {
    sig: 0, sigDir: 0, sigFake: false, pend: null, nitOn: 0, burstOn: 0,
    dodge: null, dodgeReq: 0, evadeOn: 0, evadeMode: '', evadeReq: 0,
  } satisfies Partial<Brain>);
  th.lcCool = Math.max(th.lcCool, 0.5);
}
