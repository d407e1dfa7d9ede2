/*
 * Joins Japan's course, pictures, regions, tunnels and bridge into one `RouteMap`, and exports the
 * map code made from it. What depends on speed, graphics tier or region is passed as a function,
 * so it is worked out when asked for and not when the module loads. Petals and the tunnel echo are
 * added on top, and both follow the same course.
 */
import type { MapCode } from '../../drive/maps/module';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { fromPortalToPortal, ROCK_TUNNEL } from '../acoustics';
import { RouteMap } from '../routes/routeMap';
import { stage } from '../routes/stage';
import { BRIDGE_SPRITES, jpAnkraj } from './bridge';
import outlines from './outlines.json';
import { JP_SRC, jpCozF } from './pictures';
import { JP_REGIONS, jpSu } from './regions';
import { ROADSIDE_SPRITES } from './roadside';
import { JP_BOLGE_K, JP_COURSE, jpTunelU } from './route';
import { JP_BUILT, jpPortal, jpTunelKaro } from './tunnel';

/** A region goes to the graphics chip so many seconds before it comes into view, and at least so many metres. */
const JP_ISIT = { sn: 2, minM: 60 };

export const JP_MAP = new RouteMap({
  course: JP_COURSE,
  pictures: { folder: 'japan', files: JP_SRC, outlines, scale: jpCozF },
  // The route's `tunel` legs have no row in the table, so they get an empty list.
  kat: (tip) => JP_BOLGE_K[tip] ?? [],
  tight: () => shell.GQUAL !== 'hi',
  // At a speed of 50 this gives 100 m; at 20 the product is 40, so the minimum of 60 holds.
  lookAhead: () => Math.max(JP_ISIT.minM, JP_ISIT.sn * Math.abs(S.speed)),
  regions: JP_REGIONS,
  lining: jpTunelKaro,
  tunelOrt: 'rgba(30,16,4,0.14)',
  portal: jpPortal,
  bridge: 'kopru',
  ankraj: jpAnkraj,
  built: JP_BUILT,
  sprites: () => [...ROADSIDE_SPRITES, ...BRIDGE_SPRITES, jpSu],
});

/** Cherry petals ("yaprak") fall in the countryside. */
const jpYaprakA = (raining: boolean): number => (!raining && JP_COURSE.sec(stage.px / PXM) === 'kir' ? 1 : 0);

export const japan: MapCode = {
  ...JP_MAP.code(),
  petals: jpYaprakA,
  echo: { acoustics: ROCK_TUNNEL, hedef: fromPortalToPortal(jpTunelU) },
};
