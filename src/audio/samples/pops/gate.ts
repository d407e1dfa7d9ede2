// The synthesiser's own salvos give way to the planner's: only that and the pattern of a downshift may fire the pop voice.

/** Pops fired by the planner, and requests refused (ret). */
export const popSay = { v3: 0, ret: 0 };

let gated = false;
/** How many permits (izin) are open. */
let _popIzin = 0;

export const mayPop = (): boolean => !gated || _popIzin > 0;

/** A function that holds a permit for pops for as long as it runs. */
export function permitted<A extends unknown[]>(step: (...args: A) => void): (...args: A) => void {
  return (...args) => {
    _popIzin++;
    try {
      step(...args);
    } finally {
      _popIzin--;
    }
  };
}

/** From now on pops need a permit. */
export function startPopGate(): void {
  gated = true;
}
