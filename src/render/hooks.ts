import type { Disc } from '../carart/state';
import type { Traffic, TrafficSource } from '../career/types';
import type { Point, Rect } from '../core/geometry';
import { hook } from '../core/hook';
import type { Peer } from '../multiplayer/state';
import type { Car } from '../vehicle/cars';
import type { StormSky } from './state';

/** Draws the player's car with its body anchor at a point of the current transform. */
export const drawCar = hook((_x: number, _y: number): void => {});
/** Push the entry of a traffic car, and of an opponent, to `RCARS`; the view stands in `scene`. */
export const trfRcEkle = hook((_traffic: Traffic, _index: number): void => {});
export const peerRcEkle = hook((_uid: string, _peer: Peer): void => {});
/** Draws the own car's entry of `RCARS`. */
export const ownRcCiz = hook((): void => {});
/** The race screen's top bar. */
export const drawMissionBar = hook((): void => {});
/** The buttons of the developer's style switches. */
export const testAltBtnDraw = hook((): void => {});
/** The engine panel, in its own space. */
export const drawEngineSection = hook((): void => {});
/** The gauges on the road band; a mission may wrap them. */
export const drawSpeedo = hook((): void => {});
export const drawFuelThermo = hook((): void => {});
export const drawIgnition = hook((): void => {});
/** Everything that a multiplayer race shows over the picture. */
export const drawMpOverlay = hook((): void => {});
/** The lane buttons and the lane strip, with the traffic chip at `chipY`. */
export const drawLaneControls = hook((_chipY: number): void => {});
/** The cloud ceiling of rain and overcast; the 3D maps wrap it to repaint it less often. */
export const drawStormSky = hook((_sky: StormSky): void => {});

/** Paints one race frame. */
export const draw = hook((): void => {});

/** May turn a car that has just been spawned into a lorry. */
export const tirTrfBelirle = hook(
  (_entry: Traffic, _source: TrafficSource, _chance: () => number, _fast: boolean): void => {},
);

/** Following and overtaking among lorries and the cars behind them. */
export const tirTrfTick = hook((_dt: number): void => {});

/** True when the player touches this lorry's side and that has been dealt with. */
export const tirYanTemas = hook((_lorry: Traffic, _gap: number): boolean => false);

/** Asks the visual suspension to start afresh in its next tick (`tsusTick`). */
export const restartSuspension = hook((): void => {});

/** How strongly the active car's engine rocks its body; 0 for not at all. */
export const trqK = hook((): number => 0);

/** Whether a mission hides the fuel gauge and its warnings. */
export const polisYakitGizli = hook((): boolean => false);

/** The body's vertical scale under the engine's torque; sets its pivot `TRQ_A`. */
export const trqRoll = hook((_car: Car, _scale: number): number => 1);

/** Splits the red caliper off a skin's own rim disc and returns it as a layer; null when there is none. */
export const kalAyir = hook((_rim: Disc): Disc | null => null);

/** Whether a point lies on the top bar's menu button. */
export const menuBarHit = hook((_g: Point): boolean => false);

/** The nitro bottle, which is its button. */
export const nosTubeRect = hook((): Rect => ({ x: 0, y: 0, w: 0, h: 0 }));

/** A car's row of `ENG_LAYOUT`: inline or V, its cylinders and its bank angle; undefined for a car without one. */
export const engineLayoutOf = hook(
  (_car: string): { type: 'I' | 'V'; n: number; bank?: number } | undefined => undefined,
);

/** The tachometer; a mission may wrap it. */
export const drawTach = hook((_x: number, _y: number, _r: number): void => {});

/** A temperature gauge that is red from `warnFrom`; a mission may wrap it. */
export const drawMiniGauge = hook((_x: number, _y: number, _r: number, _name: string, _value: number, _lo: number, _hi: number, _warnFrom: number): void => {});
