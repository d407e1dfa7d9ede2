import type { TrafficSettings } from '../drive/types/traffic';

interface TrafficTuning {
  trfV0: number;
  trfVx: number;
  trfGap: number;
  trfPair: number;
  trfCap: number;
}

/** A mission's traffic, which follows every change of its tuning at once. */
export const liveTraffic = (tuning: TrafficTuning, cap = () => tuning.trfCap): TrafficSettings => ({
  solo: true,
  get v0() {
    return tuning.trfV0;
  },
  get vx() {
    return tuning.trfVx;
  },
  get gap() {
    return tuning.trfGap;
  },
  get pair() {
    return tuning.trfPair;
  },
  get cap() {
    return cap();
  },
});
