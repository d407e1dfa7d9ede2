import type { Point } from '../core/geometry';
import { hook } from '../core/hook';
import type { PeerComposite, WheelGeo } from './state';

/** A picture has loaded: stock rims are refreshed, and a composite that uses it is marked for rebuilding. */
export const imgArrived = hook((_name: string): void => {});

/** One step a frame of warming other cars' composites. */
export const isitTick = hook((): void => {});

/** One step a frame of painting traffic cars. */
export const pcdTick = hook((): void => {});

/** The garage's photo of the car, with a part highlighted. */
export const drawSidePhoto = hook((_part: string | null): void => {});

/** The garage's chassis view, with a part highlighted. */
export const drawMechPhoto = hook((_part: string | null): void => {});

/** The vector car that stands in for the photo. */
export const drawGarageCar = hook((_x: number, _y: number, _scale: number, _part: string | null): void => {});

/** The caliper row of the garage's paint tab. */
export const kaliperSatirCiz = hook((): void => {});

/** A press on the paint tab; true when it was on a caliper colour. */
export const kaliperTap = hook((_g: Point): boolean => false);

/** Frees all sprite sets, other cars' composites, traffic bases and the paint queue; tells how many went. */
export const releaseCarSprites = hook((): number => 0);

/** Frees only those that the race has left behind (sprites 256 uses old, composites 600). */
export const releaseStaleCarSprites = hook((): number => 0);

/** The names of the pictures that the player's car needs now, the stock rims included. */
export const ownCarPictures = hook((): string[] => []);
