export type Correction = readonly [firingDb: number, doubleDb: number, trimDb: number];
