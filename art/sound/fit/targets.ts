// What the profiles are fitted to: the figures of 19 kinds of engine, and each car's own simulated engine.
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { TIMBRES } from '../../../src/audio/profiles/timbres.data';
import { workDir } from '../../lib/paths';
import { analyse, distance, type Figures } from '../measure';
import { engine } from '../simulator/engines.data';
import { loop } from '../simulator/microphone';

export const KINDS: Record<string, Figures[]> = JSON.parse(
  readFileSync(new URL('./orders.json', import.meta.url), 'utf8'),
).kinds;

/** A timbre of this name is the second set of a morphing profile. */
export const secondSet = (car: string): string => `${car}_high`;

/** The cars whose timbres are fitted. */
export const FITTED_CARS = Object.keys(TIMBRES).filter((key) => !key.endsWith(secondSet('')));

export const kindOf = (car: string): string => engine(car).family;

/** The shares of the red line at which loudness is compared, at full throttle. */
export const FULL_LOAD = [0.5, 0.7, 0.9];

/** The kinds by their distance from a sound, nearest first. `hear` is asked for each kind's own speeds. */
export function nearestKinds(hear: (rpm: number, gas: number) => Figures): { kind: string; db: number }[] {
  const away = (rows: Figures[]) =>
    distance(
      rows.map(({ rpm, gas }) => hear(rpm, gas)),
      rows,
    );
  return Object.entries(KINDS)
    .map(([kind, rows]) => ({ kind, db: away(rows) }))
    .sort((a, b) => a.db - b.db);
}

/** The car's simulated engine at the speeds of its kind. Simulating is slow, so the figures are kept. */
export function ownEngine(car: string): Figures[] {
  const spec = engine(car);
  const file = join(workDir, 'engines', `${car}.json`);
  const kept = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : null;
  if (kept?.spec === JSON.stringify(spec)) return kept.rows;
  const rows = KINDS[spec.family].map(({ rpm, gas }) => analyse(loop(spec, rpm, gas, 1.2).wave, rpm, gas));
  mkdirSync(join(workDir, 'engines'), { recursive: true });
  writeFileSync(file, JSON.stringify({ spec: JSON.stringify(spec), rows }));
  return rows;
}
