/** The number of a gear as the sound knows it, by any text; 0 for neutral, reverse and none. */
export const heardGear = (gear: string): number => (gear === 'N' || gear === 'R' ? 0 : Number(gear) || 0);
