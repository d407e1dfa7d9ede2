export const TAU = Math.PI * 2;

export function clamp(value: number, low: number, high: number): number {
  return value < low ? low : value > high ? high : value;
}

export function clamp01(value: number): number {
  return value < 0 ? 0 : value > 1 ? 1 : value;
}

export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}

/** Eases 0..1 in and out; values outside are clamped. */
export function smoothstep(share: number): number {
  const t = clamp01(share);
  return t * t * (3 - 2 * t);
}

/** The remainder that is never negative. */
export function mod(value: number, period: number): number {
  const rest = value % period;
  return rest > 0 ? rest : (rest + period) % period;
}

/** Rounds to a number of decimals. */
export function roundTo(value: number, decimals: number): number {
  const factor = 10 ** decimals;
  return Math.round(value * factor) / factor;
}
