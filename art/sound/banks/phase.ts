// A pulse takes its time through the pipes, so at each speed it reaches the microphone at another crank angle.
// These find where a cycle, as heard, begins in each loop, or turn the loops until all begin with one.
import { RATE } from '../measure';
import { around, CROSSOVER, filteredLoop, type Take } from './takes';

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

/** How many steps later a cycle must begin to be most like `wanted`. */
function lateness(wanted: Float64Array, shape: Float64Array): number {
  const likeness = shape.map((_, turn) => wanted.reduce((sum, x, step) => sum + x * shape[(step + turn) % STEPS], 0));
  return likeness.indexOf(Math.max(...likeness));
}

const samplesOf = (steps: number, { wave, cycles }: Take): number => (steps / STEPS) * (wave.length / cycles);

function turnedTo(model: Take, take: Take): Take {
  const late = lateness(meanCycle(model), meanCycle(take));
  return { ...take, wave: around(take.wave, Math.round(samplesOf(late, take))) };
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

/** How far into each loop, s, a cycle begins like that of the loop below it. Only what is below the crossover counts. */
export function cycleStarts(takes: Take[]): number[] {
  const last: (Float64Array | undefined)[] = [];
  return takes.map((take) => {
    const shape = meanCycle({ ...take, wave: filteredLoop(take.wave, [CROSSOVER, CROSSOVER]) });
    const late = lateness(last[take.gas] ?? last[1 - take.gas] ?? shape, shape);
    last[take.gas] = shape.map((_, step) => shape[(step + late) % STEPS]);
    return samplesOf(late, take) / RATE;
  });
}
