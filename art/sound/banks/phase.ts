// A pulse takes its time through the pipes, so at each speed it reaches the microphone at another crank angle.
// These turn the loops until their cycles, as heard, begin together.
import { around, type Take } from './takes';

/** One for each degree of the crankshaft. */
const STEPS = 720;

/** The mean of a loop's cycles. */
function meanCycle({ wave, cycles }: Take): Float64Array {
  const shape = new Float64Array(STEPS);
  const counts = new Float64Array(STEPS);
  wave.forEach((x, i) => {
    const step = Math.floor((i * cycles * STEPS) / wave.length) % STEPS;
    shape[step] += x;
    counts[step]++;
  });
  return shape.map((sum, step) => sum / counts[step]);
}

function turnedTo(model: Take, take: Take): Take {
  const [wanted, shape] = [meanCycle(model), meanCycle(take)];
  const likeness = shape.map((_, turn) => wanted.reduce((sum, x, step) => sum + x * shape[(step + turn) % STEPS], 0));
  const best = likeness.indexOf(Math.max(...likeness));
  return { ...take, wave: around(take.wave, Math.round((best * take.wave.length) / take.cycles / STEPS)) };
}

/** Each open loop follows the one below it, each closed loop its open one, and the idle loop the lowest. */
export function inStep([idle, first, ...others]: Take[]): Take[] {
  let open = first;
  const turned = others.map((take) => {
    const next = turnedTo(open, take);
    if (take.gas) open = next;
    return next;
  });
  return [first, ...turned, turnedTo(first, idle)];
}
