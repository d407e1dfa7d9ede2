import { SND_PROF } from '../../audio/profiles/table';
import { attempt } from '../../core/guard';
import { own } from '../../core/json';
import { CARS } from '../../vehicle/cars';
import { engineLayoutOf } from '../../vehicle/engineLayout';
import { gearCountKey } from '../../vehicle/gears';
import { vehicle } from '../../vehicle/state';
import type { Chassis } from './geometry';
import { LAYOUTS, type Layout } from './layouts.data';
import { SASI } from './schematic';

/** What the rest of the game says of a car's drivetrain; it holds over the schematic's own table. */
export function sasiCarSpec(car: string): Partial<Layout> {
  const row = own(LAYOUTS, car);
  const spec: Partial<Layout> = { drive: CARS[car]?.drive ?? 'rwd', gears: gearCountKey(car) };

  const engine = engineLayoutOf(car);
  if (engine) {
    spec.engineLayout = engine.type === 'V' ? `V${engine.n}` : `inline-${engine.n}`;
    spec.bankAngle = engine.bank ?? 0;
  }

  // A car has the turbo that can be heard.
  const sound = own(SND_PROF, car);
  if (sound) spec.factoryTurbo = (sound.turbo?.[0] ?? 0) > 0;
  if (spec.factoryTurbo && (row?.intercooler ?? 'none') === 'none') {
    spec.intercooler = row?.enginePosition === 'rear' ? 'rearSides' : 'front';
  }

  // Its oil cooler is upgraded as other cars' radiators are, so it is shown as one.
  return car === 'p993' ? { ...spec, airCooled: false, radiator: 'front' } : spec;
}

let known = { car: '', gears: 0, chassis: null as Chassis | null };

/** The chassis of the player's car; null when it has no schematic. */
export function sasiGeo(): Chassis | null {
  const car = vehicle.CAR;
  const gears = gearCountKey(car);
  if (known.car !== car || known.gears !== gears) {
    known = { car, gears, chassis: attempt(() => SASI.geometry(car, { car: sasiCarSpec(car) }), null) };
  }
  return known.chassis;
}
