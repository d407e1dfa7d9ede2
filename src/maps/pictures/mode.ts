import { hexA, lerpCol } from '../../core/color';
import { activeLevel } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { _nite } from '../../drive/weather/darkness';
import { weather } from '../../drive/weather/state';

/** The light in which a map is shown: `g` day, `d` dull (rain or overcast), `n` night, `w` moonlit snow. */
export type MapMode = 'g' | 'd' | 'n' | 'w';

/** What rain and overcast lay over the land. It is dark enough to make nothing brighter. */
const GLOOM = { colour: '#2e384a', share: 0.46 };

/** Land that stands far off: more rain lies before it, and as pale as by day it would shine under the dark sky. */
const FAR = { layers: /^fuji$|Uz?\d*$/, tint: hexA(GLOOM.colour, 0.68) };

/** The tints that all maps but the fjord lay over what they show. */
export const USUAL_TINTS = {
  g: null,
  d: hexA(GLOOM.colour, GLOOM.share),
  n: 'rgba(14,22,46,0.66)',
  w: 'rgba(14,24,52,0.7)',
} as const;

/** The same for a layer's picture. */
export const layerTint = (key: string, mode: MapMode): string | null =>
  mode === 'd' && FAR.layers.test(key) ? FAR.tint : USUAL_TINTS[mode];

/** Snow by moonlight, where it lies in the open. */
export const SNOW = '#8c9dbf';

const DULLED = new Map<string, string>();

/** A '#rrggbb' as rain and overcast leave it: like a picture under their tint. */
export function dulled(colour: string): string {
  const known = DULLED.get(colour);
  if (known) return known;
  const dull = lerpCol(colour, GLOOM.colour, GLOOM.share);
  DULLED.set(colour, dull);
  return dull;
}

/** Whether lamps and windows are lit. */
export const isDark = (mode: MapMode): boolean => mode === 'n' || mode === 'w';

/** The light of this run; while a map preloads, that of the coming one. */
export function mapMode(): MapMode {
  const level = (maps.HARITA_YUKLE_GECE !== null && maps.KOPRU_SONRAKI) || activeLevel();
  // A winter sky is dark by day and by night alike.
  if (level?.winter) return 'w';
  if (_nite()) return 'n';
  return weather.RAINY || weather.KAPALI ? 'd' : 'g';
}

/** Whether the moon shines: a night or a winter sky without rain or overcast. */
export const moonlit = (): boolean => isDark(mapMode()) && !weather.RAINY && !weather.KAPALI;
