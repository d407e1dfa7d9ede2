/** One frame of the wrecks, their parts and their fire. A tumble is told by curves over time, not simulated. */

import { lerp } from '../../core/math';
import { kuEv, shakeStage } from '../state';
import { fewEffects } from '../view';
import { kuPlSes, kuPlTemasSes, scatter, thinned } from './effects';
import { kuPlAtesPatla, kuPlAtesTick } from './fire';
import { restingHeight } from './ground';
import { kuPlParcala, stepLoosePart } from './looseParts';
import { KU_KAZA, KU_PL_CFG } from './settings.data';
import { kuPlEzTick } from './squash';
import { KU_PL, kuKazaSerit, type Wreck } from './state';

/**
 * After a longer frame the wrecks fall behind real time instead of leaping ahead.
 */
const LONGEST_STEP = 0.05;
/** Factors on the road's friction. */
const GRIP = { spinning: 0.9, tumbling: 0.55, lying: 1.6 };
const SECOND_BLAST = { after: 0.5, size: 0.55 };

/**
 * Whole quarter turns of the larger of roll and pitch, whatever their sign: 3.5 rad gives 2.
 */
const quartersOf = ({ rx, rz }: Wreck): number => Math.floor(Math.max(Math.abs(rx), Math.abs(rz)) / (Math.PI / 2));

/**
 * While the car spins, `eased` is still 0, so only the first term turns it. The second adds yaw
 * during the roll: from a `spinRy` of 1.75 it ends at 2.175.
 */
function spin(w: Wreck, eased: number, dt: number): void {
  const share = Math.min(1, w.t / w.spinT);
  w.ry = w.spinRy * (1 - (1 - share) ** 1.8) + (KU_KAZA.spinRyS - w.spinRy) * eased * 0.5;
  w.dumanT -= dt;
  if (share >= 1 || w.dumanT > 0) return;
  w.dumanT = fewEffects() ? 0.08 : 0.035;
  scatter(w, 'lastik', 1, 1, 0.15);
}

/**
 * With `thz` the car goes end over end, and its sideways lean is back at 0 after about 77% of the
 * tumble. Otherwise it rolls, with a wobble in pitch that dies out by the end.
 */
function turnOver(w: Wreck, share: number, eased: number): void {
  if (w.thz) {
    w.rz = w.thz * eased;
    w.rx = w.thx * Math.sin(Math.min(1, 1.3 * share) * Math.PI) * (1 - 0.5 * share);
    return;
  }
  w.rx = w.th * eased;
  w.rz = share > 0 ? 0.16 * Math.sin(4.1 * (w.t - w.spinT) + w.sec) * (1 - share) ** 2 : 0;
  if (w.tirRy) w.ry = w.tirRy * (1 - (1 - share) ** 1.6);
}

function hitRoad(w: Wreck, quarter: number): void {
  w.temas++;
  scatter(w, 'kivilcim', thinned(4), 0.8, 0.15);
  // An odd quarter is a landing on a side or an end, not on wheels or roof.
  if (quarter % 2) {
    scatter(w, 'cam', fewEffects() ? 1 : 3, 0.7, 0.4, 0.8);
    scatter(w, 'toz', 1, 0, 0.1);
  }
  kuPlTemasSes(w, quarter);
  shakeStage(0.35 * KU_KAZA.shk);
}

function explode(w: Wreck): void {
  w.patladi = true;
  kuPlAtesPatla(w);
  kuPlParcala(w);
  w.y = restingHeight(w);
  kuEv('cop_patlama');
  kuPlSes(w, 'patlama', 1);
  shakeStage(1.3 * KU_KAZA.shk, 0.8 + 0.4 * KU_KAZA.shk);
  if (KU_KAZA.ikinci) w.ikiT = w.t + SECOND_BLAST.after;
}

function explodeAgain(w: Wreck): void {
  w.ikiT = -1;
  kuPlAtesPatla(w, SECOND_BLAST.size);
  kuPlSes(w, 'patlama', 0.6);
  shakeStage(0.7 * KU_KAZA.shk);
}

/**
 * `share` stays 0 until the spin is over. `eased` starts fast and slows down: half the time gives
 * about 78% of the turn.
 */
function tumble(w: Wreck, dt: number): void {
  const share = Math.min(1, Math.max(0, w.t - w.spinT) / w.T);
  const eased = 1 - (1 - share) ** 2.2;
  // Taken before the angles change, so that a quarter passed in this step counts as a landing.
  const before = quartersOf(w);
  if (w.spinT) spin(w, eased, dt);
  turnOver(w, share, eased);
  w.y = restingHeight(w);
  const grip = w.t < w.spinT ? GRIP.spinning : share < 1 ? GRIP.tumbling : GRIP.lying;
  w.vx = Math.max(0, w.vx - KU_PL_CFG.mu * grip * dt);
  w.x += w.vx * dt;
  if (share < 1 && quartersOf(w) > before) hitRoad(w, quartersOf(w));
  if (!w.patladi && w.t >= w.patlaT) explode(w);
  else if (w.ikiT > 0 && w.t >= w.ikiT) explodeAgain(w);
  if (w.laneT === null) return;
  // After a spin the drift runs evenly over spin and roll together; without one it follows the
  // roll.
  w.lane = kuKazaSerit(lerp(w.lane0, w.laneT, w.spinT ? Math.min(1, w.t / (w.spinT + w.T)) : eased));
}

export function kuPlTick(frameTime: number): void {
  const dt = Math.min(frameTime, LONGEST_STEP);
  for (const w of KU_PL.W) {
    if (!w.on) continue;
    // A wreck with its own step gets the uncapped frame time, and its `t` isn't advanced here.
    if (w.drive) w.drive(w, frameTime);
    else {
      w.t += dt;
      (w.tip === 'ez' ? kuPlEzTick : tumble)(w, dt);
    }
  }
  // Parts and fire come after the wrecks, so those thrown off in this frame already move in it.
  for (const part of KU_PL.D) if (part.on) stepLoosePart(part, dt);
  kuPlAtesTick(dt);
}
