/*
 * Puts the USA map together: the route, pictures, regions and transitions go into one `RouteMap`,
 * whose seeded code is then completed with the road line and the tunnel echo.
 */
import type { MapCode } from '../../drive/maps/module';
import { band } from '../../render/world/scene';
import { fromPortalToPortal, USA_TUNNEL } from '../acoustics';
import { RouteMap } from '../routes/routeMap';
import { ink } from '../routes/stage';
import { BRIDGE_SPRITES } from './bridge';
import outlines from './outlines.json';
import { US_SRC, usLoF } from './pictures';
import { US_REGIONS, usSu } from './regions';
import { ROADSIDE_SPRITES } from './roadside';
import { US_BOLGE, US_COURSE, usTunelU } from './route';
import { US_BUILT, usAnkraj, usPortal, usTunelKaro, usUst } from './transitions';

export const US_MAP = new RouteMap({
  course: US_COURSE,
  pictures: { folder: 'usa', files: US_SRC, outlines, scale: usLoF, decodes: 2 },
  // There is no fallback, so a region that is asked for here needs an entry in `US_BOLGE`.
  kat: (tip) => US_BOLGE[tip].kat,
  regions: US_REGIONS,
  lining: usTunelKaro,
  portal: usPortal,
  bridge: 'gg',
  ankraj: usAnkraj,
  ust: usUst,
  built: US_BUILT,
  sprites: () => [usSu, ...BRIDGE_SPRITES, ...ROADSIDE_SPRITES],
});

/** The double yellow ("sarı") line. */
function usSariCizgi(y: number): void {
  // The ink is chosen at each call, so the line follows a change between day and night.
  const yellow = ink('#e2bb24', '#b89a2a');
  band(yellow, y, 2.2);
  band(yellow, y + 3.6, 2.2);
}

/**
 * The spread comes first, so that the two members below it win over any of the same name.
 */
export const usa: MapCode = {
  ...US_MAP.seededCode(),
  drawRoadLine: usSariCizgi,
  echo: { acoustics: USA_TUNNEL, hedef: fromPortalToPortal(usTunelU) },
};
