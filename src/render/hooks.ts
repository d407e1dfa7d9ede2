import { hook } from '../core/hook';
import type { StormSky } from './state';

/** The gauges on the road band; a mission may wrap them. */
export const drawSpeedo = hook((): void => {});
/** Draws the panel of fuel and temperatures. */
export const drawFuelThermo = hook((): void => {});
/** The cloud ceiling of rain and overcast; the 3D maps wrap it to repaint it less often. */
export const drawStormSky = hook((_sky: StormSky): void => {});

/** The tachometer; a mission may wrap it. */
export const drawTach = hook((_x: number, _y: number, _r: number): void => {});

/** A temperature gauge that is red from `warnFrom`; a mission may wrap it. */
export const drawMiniGauge = hook(
  (
    _x: number,
    _y: number,
    _r: number,
    _name: string,
    _value: number,
    _lo: number,
    _hi: number,
    _warnFrom: number,
  ): void => {},
);
