/** The engines' small gauges. What they show is only for the eye. */

import { lerp } from '../../../../core/math';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { KU } from '../../state';
import { KU_RENK as INK } from './layout';
import { COCKPIT, scaleAngle } from './places';
import { hand } from './strokes';

const ENGINES = 4;
/** Exhausts hotter than this, °C, turn their needle red. */
const HOT = 760;
const LEAST_FUEL = 0.05;
const LONGEST_FRAME = 0.1;

function showGauge(i: number, share: number, colour = INK.yazi): void {
  const dial = COCKPIT.gauges[i];
  hand(colour, 1.8, dial, scaleAngle(share), dial.r - 5, 2.6);
}

/** Moves the engines' readings on by a frame, and shows them. */
export function drawGauges(power: number): void {
  KU.motor ??= { egt: Array<number>(ENGINES).fill(380), yag: 62, yb: 40, yakit: 0.78 };
  const { motor } = KU;
  const { time } = S;
  const dt = Math.min(LONGEST_FRAME, shell.FDT);
  motor.yag = lerp(motor.yag, 60 + 28 * power, Math.min(1, 0.08 * dt));
  motor.yb = 38 + 30 * power + 1.5 * Math.sin(2.3 * time);
  motor.yakit = Math.max(LEAST_FUEL, motor.yakit - 0.0006 * power * dt);
  showGauge(0, motor.yakit);
  showGauge(1, (motor.yag - 40) / 70);
  showGauge(2, motor.yb / 80);
  for (let i = 0; i < ENGINES; i++) {
    const revs = 700 + 1100 * power + 12 * Math.sin((3 + i) * time + i);
    motor.egt[i] = lerp(motor.egt[i], 380 + 420 * power + 6 * i, Math.min(1, 0.25 * dt));
    showGauge(3 + i, revs / 1900);
    showGauge(7 + i, (motor.egt[i] - 300) / 600, motor.egt[i] > HOT ? INK.kirmizi : INK.yazi);
  }
}
