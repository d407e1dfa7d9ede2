/** What each level allows, in the order low, middle, high. */

// By the tier, `shell.GQN`.

/** Cap on the pixel ratio while the resolution is automatic. */
export const GFX_DPR = [1.5, 2, 2] as const;
/** Smoothing of pictures, and of the player's car ("araç"). */
export const GFX_SMOOTH = ['low', 'low', 'low'] as const;
/** How finely cars ("araç") are scaled on each tier. */
export const GFX_SMOOTH_ARAC = ['low', 'low', 'high'] as const;

// By the effects level, `shell.EQN`.

/** Streaks of rain over the road. */
export const GFX_RAIN = [24, 32, 80] as const;
/** Drops on the windscreen. */
export const GFX_DROPS = [10, 12, 35] as const;
/** Pieces of skid mark kept behind the car. */
export const GFX_SKID = [16, 28, 40] as const;
/** Layers of light in the underglow. */
export const GFX_NEON = [1, 2, 3] as const;
