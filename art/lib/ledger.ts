import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import type { Job } from './job';

/** Files that lie among sources without being one. */
const BYSTANDER = /(\.test\.ts|\.md|\.pyc|^__pycache__)$/;

/** Remembers what each job of one set was last made from, so that only what changed is made again. */
export class Ledger {
  private readonly file: string;
  private readonly root: string;
  private readonly digests = new Map<string, string>();

  /** `file` holds the ledger; it and the jobs' paths count from `root`. */
  constructor(root: string, file: string) {
    this.root = root;
    this.file = resolve(root, file);
  }

  /** True when the job's outputs exist and were made from the sources as they are now. */
  isCurrent(job: Job): boolean {
    const present = job.outputs.every((output) => existsSync(resolve(this.root, output)));
    return present && this.read().get(job.name) === this.stamp(job);
  }

  /** Notes the job as made. Throws if an output is missing, so that a failure never counts as done. */
  record(job: Job): void {
    const missing = job.outputs.find((output) => !existsSync(resolve(this.root, output)));
    if (missing) throw new Error(`${job.name} did not write ${missing}`);
    // Read afresh: another run may be working on other jobs of the set.
    const entries = [...this.read().set(job.name, this.stamp(job))].sort(([a], [b]) => (a < b ? -1 : 1));
    mkdirSync(dirname(this.file), { recursive: true });
    writeFileSync(this.file, `${JSON.stringify(Object.fromEntries(entries), null, 2)}\n`);
  }

  /** The job's sources and data in a few characters. A source is read once, so an edit during a long run shows next time. */
  stamp(job: Job): string {
    const hash = createHash('sha1').update(JSON.stringify(job.data ?? null));
    for (const source of job.sources) hash.update(this.digest(resolve(this.root, source)));
    return hash.digest('hex').slice(0, 12);
  }

  private read(): Map<string, unknown> {
    return new Map(existsSync(this.file) ? Object.entries(JSON.parse(readFileSync(this.file, 'utf8'))) : []);
  }

  private digest(path: string): string {
    let digest = this.digests.get(path);
    if (digest === undefined) {
      const hash = createHash('sha1');
      if (statSync(path).isDirectory()) {
        for (const name of readdirSync(path).sort()) {
          if (!BYSTANDER.test(name)) hash.update(name).update(this.digest(resolve(path, name)));
        }
      } else hash.update(readFileSync(path));
      digest = hash.digest('hex');
      this.digests.set(path, digest);
    }
    return digest;
  }
}
