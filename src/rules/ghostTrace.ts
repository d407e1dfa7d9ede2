/** A recorded drag run ("ghost"): the metres driven, at fixed steps of time from green on. */

/** Seconds between two samples. */
export const SAMPLE_S = 0.2;

/** The second at which a run reaches `dist` metres, as far as its samples tell. */
export function ghostCross(trace: readonly number[], dist: number): number {
  const last = trace.length - 1;
  if (last < 1) return 0;
  const reached = trace.findIndex((metres, sample) => sample > 0 && metres >= dist);
  if (reached > 0) {
    const step = trace[reached] - trace[reached - 1];
    return (reached - 1 + (step ? (dist - trace[reached - 1]) / step : 0)) * SAMPLE_S;
  }
  const speed = (trace[last] - trace[last - 1]) / SAMPLE_S;
  return last * SAMPLE_S + (speed > 0.01 ? (dist - trace[last]) / speed : 0);
}
