/** Each car's rev ceiling, and the rpm figures that scale with it. */
import { CARS } from './cars';
import { MAX_RPM, REDLINE } from './constants';
import { ownSetup } from './setup';
import { vehicle } from './state';

/** Rev ceiling of any car, rpm. */
export function revTop(id: string): number {
  return CARS[id]?.revCeil ?? MAX_RPM;
}

/** Rev ceiling of the active car, rpm. */
export function RTOP(setup = ownSetup()): number {
  return setup.car.revCeil ?? MAX_RPM;
}

/** The ceiling against the reference car's. */
export function revK(setup = ownSetup()): number {
  return RTOP(setup) / MAX_RPM;
}

export function redlineR(setup = ownSetup()): number {
  return REDLINE * revK(setup);
}

/** "Rev band": a band of the reference car, moved down in whole hundreds for a car that cannot rev that high. */
export function devirBandi(lo: number, hi: number, id = vehicle.CAR): [lo: number, hi: number] {
  const ceiling = CARS[id]?.revCeil;
  if (!ceiling || ceiling >= hi + 200) return [lo, hi];
  const scale = ceiling / MAX_RPM;
  return [Math.round((lo * scale) / 100) * 100, Math.min(Math.floor((hi * scale) / 100) * 100, ceiling - 200)];
}
