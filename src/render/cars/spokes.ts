/** Spokes of each rim variant. */
export const WHEEL_SPOKES: readonly number[] = [5, 5, 10, 10, 8, 12, 11, 15, 10, 18, 10, 24, 3, 3, 15];
/** An unknown rim counts as having the most, so that it blurs earliest. */
export const WHEEL_SPOKES_DEF = 24;

export const wheelSpokes = (variant: number): number => WHEEL_SPOKES[variant] ?? WHEEL_SPOKES_DEF;

/** The turn per frame, in radians, above which a rim is drawn blurred: a little before its spokes seem to run backwards. */
export const wheelBlurGate = (variant: number): number => Math.min(0.35, (Math.PI / wheelSpokes(variant)) * 0.6);
