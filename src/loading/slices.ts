import { guard } from '../core/guard';
import { type Job, workFor } from '../core/job';
import { ML } from '../drive/loading';

/** Makes a step that works on a job for `ms` of each frame and tells when it has ended. Each loading screen begins anew. */
export function inSlices(begin: () => Job, ms: number): () => boolean {
  let job = begin();
  let opened = Number.NaN;
  return () => {
    if (opened !== ML.t0) {
      opened = ML.t0;
      job = begin();
    }
    // One that throws is over.
    return guard(workFor, job, ms)?.done !== false;
  };
}
