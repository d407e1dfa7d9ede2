/** A uniform draw from the game's general source of chance. */
export const between = (low: number, high: number): number => low + Math.random() * (high - low);

/** A source of draws in 0..1 of its own (mulberry32), for sounds that must not disturb the general sequence. */
export { mulberry32 as seededChance } from '../core/random';
