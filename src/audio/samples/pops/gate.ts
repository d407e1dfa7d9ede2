// The synthesiser's own salvos give way to the planner's: only that and the pattern of a downshift may fire the pop voice.
import { egzPopFx, mfdTick, pvAt } from '../../hooks';

/** Pops fired by the planner, and requests refused (ret). */
export const popSay = { v3: 0, ret: 0 };

/** How many permits (izin) are open. */
let _popIzin = 0;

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

export function startPopGate(): void {
  mfdTick.wrap(permitted);
  pvAt.wrap((fire) => (P, t, level, tick) => {
    if (_popIzin) fire(P, t, level, tick);
    else popSay.ret++;
  });
  // Other cars' flames are not the planner's business, nor are those of the random pops on the overrun.
  egzPopFx.wrap(
    (flame) => (level, kind, peer) => (_popIzin || kind === 'pv' || peer !== undefined ? flame(level, kind, peer) : 0),
  );
}
