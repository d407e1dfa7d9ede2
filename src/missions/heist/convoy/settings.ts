/** How the container looks and the trailer sways. */

import { TAU } from '../../../core/math';

export const VARSAYILAN = {
  /** Depth of the painted container's top and end (design units, 0 for a flat side), and how steeply it recedes. */
  derin: 16,
  egim: 0.55,
  /** Height over length of the painted container, and its length as a share of the trailer's. */
  kontOran: 0.31,
  kontGenislik: 0.92,
  /** The end with the doors. */
  kapi: 'L' as 'L' | 'R',
  txt: 'KESTRUNE LOGISTIC',
  hue: 18,
  sat: 62,
  /** Corrugations of its side, and whether it is rusty. */
  oluk: 22,
  hasar: false,
  /** A wheel is drawn larger than its tyre was measured, or fills its arch. */
  tekerBuyut: 1.05,
  tekerYuva: false,

  /** Seconds by which the trailer follows the tractor. */
  gecikme: 0.5,
  /** Degrees of sway: a lane's worth, the steps of its target, the most; and the lean of light and of full braking. */
  kDeg: 18,
  kademe: 5,
  aciMax: 25,
  frenEgilim: [3, 5],
  /** Seconds in which the tractor changes lane, and a lane's width in the sway's own unit. */
  seritSure: 0.6,
  laneW: 40,
  /** The sway's spring: rad/s, and its damping. */
  omega: TAU * 0.9,
  zeta: 0.35,
};

export type ConvoySettings = typeof VARSAYILAN;

/** Fills in what the caller leaves open. */
export function ayar(own: Partial<ConvoySettings> = {}): ConvoySettings {
  const given = Object.entries(own).filter(([, value]) => value !== undefined);
  return { ...VARSAYILAN, ...Object.fromEntries(given) };
}

export type ContainerMode = 'sprite' | 'kod';

/** The picture of the container's side, once it has loaded, and whether it is wanted; "kod" paints the container. */
export const KONVOY = { konteyner: 'sprite' as ContainerMode, sprite: null as HTMLImageElement | null };

/** How a container that is wanted so can be shown. */
export const konteynerKip = (wanted = KONVOY.konteyner): ContainerMode =>
  wanted === 'sprite' && KONVOY.sprite ? 'sprite' : 'kod';
