/*
 * Turns each car's ladder, and two recipes of their own, into jobs that each write one bank file.
 * Recipes are plain data, handed to the job as well; the sound is made only when a job's `make`
 * calls bankFile.
 */
import { writeFileSync } from 'node:fs';
import type { Job } from '../../lib/job';
import { target } from '../../lib/paths';
import { bankFile } from './file';
import { CAR_LADDERS, ladder } from './ladders.data';
import type { Recipe } from './takes';

/** Mostly heard below 300 Hz, under the synthesiser. */
const carBank = (car: string, rpms: number[]): Recipe => ({
  car,
  versions: ['a6a', 'a6b', 'a6c'],
  engine: `C_${car}`,
  rpms,
  seconds: 1.2,
  cruising: 3,
  level: -11,
  quality: 2,
});

function recipes(): Recipe[] {
  const cars = [...CAR_LADDERS].map(([car, rpms]) => carBank(car, rpms));
  // Spread after carBank, so its quality of 5 replaces 2. A presence also keeps bankFile from
  // evening out the closed loops.
  const heardWhole = { quality: 5, presence: 15 };
  return [
    ...cars.map((bank) => (bank.car === 'demon170' ? { ...bank, ...heardWhole, level: -9 } : bank)),
    { ...carBank('rs6c8', ladder(14, 6800)), ...heardWhole, versions: ['v5e'], engine: 'rs6', level: -13.3 },
    {
      ...carBank('camaro69', ladder(19, 5600)),
      ...heardWhole,
      versions: ['v7t'],
      seconds: 2.04,
      level: -18,
      inPhase: true,
    },
  ];
}

export const bankJobs = (): Job[] =>
  recipes().map((recipe) => {
    // Only the first version names the file, as in `v5e__rs6`; bankFile writes them all into its
    // head.
    const name = `${recipe.versions[0]}__${recipe.engine}`;
    const output = `public/assets/es/${name}.bank`;
    return {
      name,
      sources: ['art/sound/banks', 'art/sound/simulator'],
      data: recipe,
      outputs: [output],
      make: (run) => writeFileSync(target(output, run), bankFile(recipe)),
    };
  });
