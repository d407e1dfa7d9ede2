import { lanePeerS } from '../../shell/raceLayout';
import { shell } from '../../shell/state';

/** Traffic is drawn a little smaller than opponents. */
export const TRAFFIC_SIZE = 0.92;

/** The scale of another car's sprites in a lane. */
export const laneSpriteScale = (lane: number, art: number, traffic: boolean): number =>
  (traffic ? lanePeerS(lane) * TRAFFIC_SIZE : lanePeerS(lane)) * art * shell.RSD;

/** The sprite scale for a car drawn at `scale`. Between two lanes it is a lane's, so that a change of lane bakes nothing. */
export function sprKq(scale: number, lane: number, art: number, traffic: boolean): number {
  if (!Number.isFinite(lane) || Number.isInteger(lane)) return scale;
  const arrived = Math.round(laneSpriteScale(Math.round(lane), art, traffic) * 1000) === Math.round(scale * 1000);
  return arrived ? scale : laneSpriteScale(Math.floor(lane), art, traffic);
}
