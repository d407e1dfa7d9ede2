/** The fjord map: a loop along a Norwegian coast, through two tunnels and over two bridges. */

import type { MapCode } from '../../drive/maps/module';
import { ROAD_Y } from '../../shell/raceLayout';
import { ROCK_TUNNEL } from '../acoustics';
import { onOwnGrid } from '../pictures/draw';
import { FJ } from '../state';
import { fjordClipFront, fjordKopruArka, fjordKopruDeck, fjordKopruKlip, fjordKopruOn, fjordPaved } from './bridge';
import { fjordOrta, fjordUzak } from './far';
import { fjordYakin } from './near';
import { FJ_AY_R, FJ_AY_Y, fjordAy } from './night';
import { fjordPictures, forgetWorkedOut } from './pictures';
import { FJORD_ROUTE, fjordEkoHedef } from './route';
import { FJ_GUNES_Y } from './sunbeam';
import { fjordTunelArka, fjordTunelIsik } from './tunnel';
import { fjIsitHazirla } from './warmUp';

/**
 * The order is that of covering: bridge and tunnel parts go over the coast, trees and signs.
 */
function drawNear(px: number, horizon: number): void {
  fjordYakin(px, horizon);
  fjordKopruArka(px, horizon);
  fjordTunelArka(px, horizon);
}

/**
 * Loading is requested first, then the warm-up is prepared. The far layer prepares it again
 * whenever beginFrame returns true.
 */
export function fjordOnYukle(): void {
  fjordPictures.preload();
  fjIsitHazirla();
}

/**
 * The drawing hooks wrapped in onOwnGrid take a position and a horizon; the road clip and the
 * front are handed over unwrapped. The moon's height is the same sum that fjordAy and the halo
 * use, so the three have to change together.
 */
const fjord: MapCode = {
  layers: {
    far: onOwnGrid(fjordUzak),
    middle: onOwnGrid(fjordOrta),
    near: onOwnGrid(drawNear),
    behindRoad: onOwnGrid(fjordKopruDeck),
    roadClip: fjordKopruKlip,
    light: onOwnGrid(fjordTunelIsik),
    front: fjordKopruOn,
  },
  pavedStretches: fjordPaved,
  clipFront: fjordClipFront,
  sky: { sunY: FJ_GUNES_Y, moonY: ROAD_Y + FJ_AY_Y, moonRadius: FJ_AY_R, drawWinterMoon: fjordAy },
  // It has no night pictures.
  nightVeil: 3.6,
  echo: { acoustics: ROCK_TUNNEL, hedef: fjordEkoHedef },
  preload: fjordOnYukle,
  busy: fjordPictures.busy,
  ready: fjordPictures.ready,
  // Glints and the window halo are worked out from the loaded pictures, so what is derived goes
  // before its sources.
  releaseOwn() {
    forgetWorkedOut();
    fjordPictures.release();
  },
};

/** Publishes the route, and gives the map's code. */
export function openFjord(): MapCode {
  // Every call returns the same object, so the map's pictures and state are shared between
  // openings.
  FJ.route = FJORD_ROUTE;
  return fjord;
}
