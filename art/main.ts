/*
 * Goes through the sets in order, or just the one named, and makes the jobs that are due. For each
 * set it opens a ledger, loads the module, narrows its jobs by name and asks the ledger which are
 * out of date; what was made is then recorded. A failing job is reported while the rest go on, and
 * the exit code becomes 1.
 */
import { availableParallelism } from 'node:os';
import { known, readArguments, refuse } from '../tools/usage';
import type { ArtSet, Job } from './lib/job';
import { Ledger } from './lib/ledger';
import { previewDir, root } from './lib/paths';

/** Every set, in the order of making. */
const SETS: Record<string, () => Promise<ArtSet>> = {
  // Imported on demand, so a run for one set does not load the others' modules. The key also names
  // the set's ledger file.
  font: () => import('./font/set'),
  brand: () => import('./brand/set'),
  models: () => import('./scenes/models/set'),
  cars: () => import('./cars/set'),
  wreck: () => import('./wreck/set'),
  plane: () => import('./plane/set'),
  clouds: () => import('./clouds/set'),
  structures: () => import('./structures/set'),
  scenes: () => import('./scenes/set'),
  objects: () => import('./objects/set'),
  characters: () => import('./characters/set'),
  maps: () => import('./maps/set'),
  sound: () => import('./sound/set'),
};

const USAGE = `npm run art -- [set] [names] [options]

Makes the pictures and sounds whose sources have changed. A name may hold * for any text.
Sets: ${Object.keys(SETS).join(', ')}

  --list       only say what would be made
  --force      make it even if nothing changed
  --preview    a quick look, written to ${previewDir}
  --adopt      note the files as they are as current, after an edit that changes no result
  --threads N  cores to use`;

function pick(jobs: readonly Job[], names: string[]): readonly Job[] {
  if (!names.length) return jobs;
  const picked = names.flatMap((name) => {
    const pattern = new RegExp(`^${name.replace(/[^\w*]/g, '\\$&').replaceAll('*', '.*')}$`);
    const found = jobs.filter((job) => pattern.test(job.name));
    if (!found.length)
      throw new Error(`Nothing is called ${name}. There are: ${jobs.map((job) => job.name).join(' ')}`);
    return found;
  });
  // Overlapping patterns may find a job twice; it is made once.
  return [...new Set(picked)];
}

async function main(): Promise<void> {
  const flag = { type: 'boolean', default: false } as const;
  const options = { list: flag, force: flag, preview: flag, adopt: flag, threads: { type: 'string' } } as const;
  const { values, positionals } = readArguments(USAGE, options);
  const [only, ...names] = positionals;
  known(USAGE, positionals.slice(0, 1), Object.keys(SETS));
  const threads = Number(values.threads ?? availableParallelism());
  // Text that is not a number becomes NaN and is refused here too.
  if (!Number.isInteger(threads) || threads < 1) refuse(USAGE, `Threads cannot be ${values.threads}.`);
  const run = { preview: values.preview, threads };

  for (const [set, load] of Object.entries(SETS)) {
    if (only && set !== only) continue;
    const ledger = new Ledger(root, `art/ledger/${set}.json`);
    const jobs = pick(await (await load()).jobs(), names);
    const due = jobs.filter((job) => values.force || run.preview || !ledger.isCurrent(job));
    console.log(`${set}: ${due.length} of ${jobs.length} to make`);
    for (const job of due) {
      const start = performance.now();
      try {
        // Fixes the source digests before the work starts, so that an edit made meanwhile leaves
        // the job due. `isCurrent` may not have read them: `--force` skips it, and it stops early
        // at a missing output.
        ledger.stamp(job);
        if (!values.list && !values.adopt) await job.make(run);
        // A preview is not recorded, since the game's own files were not written; `--adopt`
        // records without making.
        if (!values.list && !run.preview) ledger.record(job);
        console.log(`  ${job.name}`, values.list ? '' : `${((performance.now() - start) / 1000).toFixed(1)} s`);
      } catch (error) {
        // One broken job should not cost a night's rendering.
        console.error(`  ${job.name} failed:`, error);
        process.exitCode = 1;
      }
    }
  }
}

// Errors outside a single job's making land here, such as a name that fits nothing, and end the
// run.
main().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
});
