// Short drives of the simulated engines: the drag runs of the menu, and the two sounds of the brand.
import { lerp, smoothstep } from '../../src/core/math';
import { filtered, RATE } from './measure';
import type { Path } from './simulator/engine';
import { engine } from './simulator/engines.data';
import { drive } from './simulator/microphone';
import { gauss, random } from './simulator/pipes';
import { faded, highPass, lowPass, mixed, toPeak, toRms, wave } from './waves';

const LAUNCH = 3.2;
const SPEED_OF_SOUND = 343;

/** Straight lines through moments; the throttle holds from one moment to the next. */
function through(...moments: [t: number, rpm: number, gas: number][]): Path {
  return (t) => {
    const index = Math.max(
      0,
      moments.findLastIndex(([at]) => at <= t),
    );
    const [[from, rpm, gas], [to, nextRpm]] = [
      moments[index],
      moments[index + 1] ?? [Number.POSITIVE_INFINITY, moments[index][1]],
    ];
    return [lerp(rpm, nextRpm, (t - from) / (to - from)) * (1 + 0.005 * Math.sin(23 * t)), gas];
  };
}

/** Brings quiet passages nearer to the loud ones, as a recorder's automatic level does. */
function ridden(input: Float32Array, share: number): Float32Array {
  let power = input.subarray(0, 9600).reduce((sum, x) => sum + (x * x) / 9600, 0);
  const even = input.map((x) => {
    power += (x * x - power) * (x * x > power ? 0.0004 : 0.00006);
    return x * power ** (-share / 2);
  });
  return toPeak(even, 1.6).map(Math.tanh);
}

/** Idle, a blip, the revs held at the line, and from the launch three gears. */
export function dragRun(car: string): Float32Array {
  const spec = engine(car);
  const { idle, redline: red } = spec;
  const path = through(
    [0, idle, 0],
    [0.9, idle, 0.8],
    [1.2, 0.62 * red, 0],
    [1.95, 1.25 * idle, 0],
    [2.25, idle, 0.6],
    [2.65, 0.56 * red, 0.25],
    [LAUNCH, 0.58 * red, 1],
    [LAUNCH + 0.15, 0.52 * red, 1],
    [LAUNCH + 0.95, 0.98 * red, 0],
    [LAUNCH + 1.09, 0.66 * red, 1],
    [LAUNCH + 2.1, 0.98 * red, 0],
    [LAUNCH + 2.23, 0.73 * red, 1],
    [LAUNCH + 3, 0.88 * red, 1],
  );
  return toPeak(faded(ridden(filtered(drive(spec, LAUNCH + 3, path), highPass(50)), 0.45), 0.05, 0.12), 0.89);
}

/** One blip of a twelve-cylinder, in time with the logo's arrival. */
export function brandRev(): Float32Array {
  const path = through([0, 2400, 1], [0.36, 7600, 0], [0.52, 6100, 1], [0.66, 8000, 0], [1.5, 2600, 0]);
  return toPeak(faded(ridden(drive(engine('f50'), 1.5, path), 0.3), 0.03, 0.7), 0.8);
}

/** The same car passing close by: its sound and its wind, heard as late and as faint as its distance makes them. */
export function passingCar(): Float32Array {
  const [length, passesAt, speed, aside, lead] = [1.2, 0.24, 62, 6, 0.3];
  const chance = random(5);
  const motor = toRms(drive(engine('f50'), length + lead, through([0, 6900, 1], [length + lead, 7700, 1])), 1);
  const wind = toRms(
    filtered(
      wave(length + lead, () => gauss(chance)),
      highPass(250),
      lowPass(2600),
    ),
    0.75,
  );
  const source = mixed(motor, wind);
  let dull = 0;
  const heard = wave(length, (t) => {
    const metres = Math.hypot(speed * (t - passesAt), aside);
    const at = (t + lead - metres / SPEED_OF_SOUND) * RATE;
    const sample = lerp(source[Math.floor(at)], source[Math.floor(at) + 1], at % 1);
    dull += (sample - dull) * lerp(0.9, 0.15, smoothstep(metres / 50));
    return dull / metres;
  });
  return toPeak(faded(heard, 0.06, 0.5), 0.8);
}
