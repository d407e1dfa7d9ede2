/*
 * Joins Europe's course, pictures, regions, portals and bridge in one `RouteMap`, then offers it
 * as the `MapCode` that the loader in code.ts imports on demand. The route map supplies the seeded
 * code itself, and the tunnels' echo is added to that here.
 */
import type { MapCode } from '../../drive/maps/module';
import { shell } from '../../shell/state';
import { EUROPE_TUNNEL, fromPortalToPortal } from '../acoustics';
import { tunelKaro } from '../routes/lining';
import { RouteMap } from '../routes/routeMap';
import { BRIDGE_SPRITES } from './bridge';
import { EU_LVL } from './namedSigns';
import outlines from './outlines.json';
import { EU_SRC, euTemel } from './pictures';
import { canalEdge, EU_REGIONS, euSu } from './regions';
import { ROADSIDE_SPRITES } from './roadside';
import { EU_BOLGE, EU_COURSE, euTunelU } from './route';
import { EU_BUILT, euAnkraj, euPortal, euUst } from './transitions';

const euTunelKaro = tunelKaro({
  glow: 'rgba(255,214,150,0.20)',
  tube: '#fff0d2',
  stripe: '#c8a040',
  sign: '#1d6b3f',
  reflector: '#f2f2ee',
});

export const EU_MAP = new RouteMap({
  course: EU_COURSE,
  pictures: { folder: 'europe', files: EU_SRC, outlines, scale: euTemel, decodes: 2, patient: true },
  kat: (tip) => EU_BOLGE[tip].kat,
  regions: EU_REGIONS,
  lining: euTunelKaro,
  portal: euPortal,
  bridge: 'rkp',
  ankraj: euAnkraj,
  ust: euUst,
  built: EU_BUILT,
  // A function, so the quality tier is read when the list is asked for. On the low tier the named
  // signs are left out, just as `takeForNamedSign` leaves their slots empty.
  sprites: () => [...(shell.GQUAL === 'lo' ? [] : EU_LVL), ...ROADSIDE_SPRITES, ...BRIDGE_SPRITES, euSu, canalEdge],
});

export const europe: MapCode = {
  ...EU_MAP.seededCode(),
  echo: { acoustics: EUROPE_TUNNEL, hedef: fromPortalToPortal(euTunelU) },
};
