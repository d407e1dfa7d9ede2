import { hook } from '../core/hook';

/** A picture has loaded: stock rims are refreshed, and a composite that uses it is marked for rebuilding. */
export const imgArrived = hook((_name: string): void => {});

/** One step a frame of warming other cars' composites. */
export const isitTick = hook((): void => {});

/** One step a frame of painting traffic cars. */
export const pcdTick = hook((): void => {});

/** Frees all sprite sets, other cars' composites, traffic bases and the paint queue; tells how many went. */
export const releaseCarSprites = hook((): number => 0);

/** Frees only those that the race has left behind (sprites 256 uses old, composites 600). */
export const releaseStaleCarSprites = hook((): number => 0);

/** The names of the pictures that the player's car needs now, the stock rims included. */
export const ownCarPictures = hook((): string[] => []);
