/** The plane is drawn with 1.6 times its bank: the degrees to store for a bank as drawn, in radians. */
export const rollFor = (drawnBank: number): number => (drawnBank * 57.3) / 1.6;
