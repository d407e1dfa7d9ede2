/** The cost of the drivetrain: one physics step, and the estimator's simulation. */
import { getHeapStatistics } from 'node:v8';
import { physics } from '../../src/physics/physics';
import { seat } from '../../src/physics/testKit';
import { CARSHOP_ALL } from '../../src/rules/carTables';
import { carStats } from '../../src/vehicle/estimator';
import { S } from '../../src/vehicle/state';
import { type Figure, median } from './figure';

const STEPS = 200_000;
/** Few enough steps that no collection of garbage is likely to fall among them. */
const HEAP_STEPS = 1000;

/** Holds the car at the bite point, where a step has the most to work out. */
function slipClutch(steps: number): void {
  for (let i = 0; i < steps; i++) {
    S.speed = 2.5;
    S.waterT = 85.5;
    physics(1 / 60);
  }
}

function millisecondsOf(work: () => unknown): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

function bytesPerStep(): number {
  const before = getHeapStatistics().used_heap_size;
  slipClutch(HEAP_STEPS);
  return (getHeapStatistics().used_heap_size - before) / HEAP_STEPS;
}

export function measure(): Figure[] {
  seat('hatch');
  Object.assign(S, { gear: '1', gas: 0.5, clutch: 0.65, rpm: 3000 });
  slipClutch(STEPS);
  const step = (millisecondsOf(() => slipClutch(STEPS)) * 1000) / STEPS;
  const garbage = median(Array.from({ length: 9 }, bytesPerStep));

  const firstSights = CARSHOP_ALL.map((id) => {
    seat(id);
    return millisecondsOf(carStats);
  });
  return [
    { name: 'physics step, clutch slipping', value: step, unit: 'µs', reference: 'under 20' },
    { name: 'garbage of that step', value: garbage, unit: 'bytes', reference: 'no objects; boxed numbers only' },
    { name: 'carStats of a car not seen before', value: median(firstSights), unit: 'ms', reference: 'under 5' },
  ];
}
