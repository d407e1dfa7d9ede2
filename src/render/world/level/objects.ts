/** What a career level puts along the road. The rules that act on these things are the career's. */

import { LNS } from '../../../drive/lanes';
import { activeLevel, LS } from '../../../drive/level';
import { MPR } from '../../../drive/netRace';
import type { Level } from '../../../drive/types/level';
import { spdN } from '../../../i18n/units';
import { HORIZON } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { giSonra } from '../../lights/lampQueue';
import { scene } from '../../state';
import { drawRadarPost, radarPostX } from './cameraPost';
import { drawCrossings } from './crossings';
import { drawIce } from './ice';
import { inView } from './placing';
import { drawFuelPocket, drawTaxiStand } from './pockets';
import { drawZones } from './zones';

/** A camera stands this far before its zone, clear of the mast of a gate at the same distance. */
const POST_LEAD = 62;

function drawCameraPosts(level: Level, horizon: number): void {
  if (!level.lanes || !LNS.on || MPR.on) return;
  for (const { a, b, lim } of LS.radar) {
    const x = radarPostX(a, scene.viewDist) - POST_LEAD;
    if (inView(x - 60, x + 60)) drawRadarPost(x, horizon, spdN(lim), S.time, S.dist >= a && S.dist <= b);
  }
}

/** Draws the level's large buildings beside the car, so that they are baked before the drive and not as they come by. */
export function rehearseBuildings(): void {
  const level = activeLevel();
  if (level?.stations) drawFuelPocket(S.dist, HORIZON);
  if (level?.taxi) drawTaxiStand(S.dist, HORIZON);
}

export function drawLevelObjects(horizon: number): void {
  const level = activeLevel();
  if (!level) return;
  if (level.stations) for (const station of level.stations) drawFuelPocket(station, horizon);
  drawCameraPosts(level, horizon);
  const fare = level.taxi?.fares[LS.fare];
  if (fare && LS.phase === 'pick') drawTaxiStand(fare.pick, horizon);
  if (level.ice) for (const { a, b } of level.ice) drawIce(a, b, horizon);
  giSonra(drawZones);
  drawCrossings(level, horizon);
}
