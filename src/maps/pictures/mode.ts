import { activeLevel } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { _nite } from '../../drive/weather/darkness';
import { weather } from '../../drive/weather/state';

/** The light in which a map is shown: `g` day, `d` dull (rain, overcast or winter), `n` night. */
export type MapMode = 'g' | 'd' | 'n';

/** The tints that all maps but the fjord lay over a picture. */
export const USUAL_TINTS = { g: null, d: 'rgba(74,82,94,0.46)', n: 'rgba(14,22,46,0.66)' } as const;

/** The light of this run; while a map preloads, that of the coming one. */
export function mapMode(): MapMode {
  if (_nite()) return 'n';
  const level = (maps.HARITA_YUKLE_GECE !== null && maps.KOPRU_SONRAKI) || activeLevel();
  // A winter sky is dark even by day, so no sunlit picture may stand under it.
  return weather.RAINY || weather.KAPALI || level?.winter ? 'd' : 'g';
}

/** Whether the moon shines: a night without rain or overcast. */
export const moonlit = (): boolean => _nite() && !weather.RAINY && !weather.KAPALI;
