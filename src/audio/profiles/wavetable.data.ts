/*
 * Holds one wavetable as plain data; importers share the same object.
 */
import type { Wavetable } from './profile';

export const VIPER_WAVETABLE: Wavetable = { r: 0.1, a: [-20], b: [-20], n: [0.5, 0.9], g: [0.2, 0.2, 0.2] };
