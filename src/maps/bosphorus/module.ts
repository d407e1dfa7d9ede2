/** The base Bosphorus map: the plain renderer's city, with a suspension bridge on every third kilometre. */

import { smoothstep } from '../../core/math';
import { emptyModuleState, type MapModule } from '../../drive/maps/module';
import type { Route } from '../../drive/maps/route';
import { MPR } from '../../drive/netRace';
import { _nite } from '../../drive/weather/darkness';
import { clipToDeck, tiltWithGrade } from '../../render/world/road/roadway';
import { ABSENT } from '../../render/world/scene';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { bridgeAt } from '../bridgeState';
import { BOGAZ_LEN, BOGAZ_LOOP, BOGAZ_START, BOGAZ_TOWERS, BOGAZ_YAKLASIM } from '../state';
import { BOGAZ_JOINTS } from '../traits.data';
import { drawBridgeDeck, drawBridgeFront, drawBridgeNear } from './bridge';
import { drawGirder, drawLeg, drawPier, drawWedge } from './concrete';
import { bogazGeo, inSight } from './geometry';
import { bogazSehir, drawBridgeBack } from './shore';
import { drawViaducts } from './viaduct';

/** Metres over which the city gives way to the sea. */
const SEA_FADE = 50;

const ROUTE: Route = {
  period: BOGAZ_LOOP,
  periodStart: (d) => Math.floor(d / BOGAZ_LOOP) * BOGAZ_LOOP,
  sections: [{ tip: 'kopru', a: BOGAZ_START, b: BOGAZ_START + BOGAZ_LEN }],
};

/** How much of the sea has taken the city's place, 0..1. */
function seaWeight(px: number): number {
  const shown = px / PXM;
  const { startM, endM } = bridgeAt(shown);
  return smoothstep((BOGAZ_YAKLASIM - Math.max(startM - shown, shown - endM)) / SEA_FADE);
}

function drawStrait(px: number, horizon: number): void {
  const { ctx } = shell;
  const sea = seaWeight(px);
  ctx.globalAlpha = 1 - sea;
  if (1 - sea > ABSENT) bogazSehir(px, horizon, _nite());
  ctx.globalAlpha = 1;
  drawBridgeBack(px, horizon, sea);
  drawBridgeNear(px, horizon);
}

function clipToSpan(px: number): void {
  const { x0, x1 } = bogazGeo(px);
  if (inSight(x0, x1, 24)) clipToDeck(x0, x1);
}

/** A level's slope may reach onto the bridge, which must lean with the road that it carries. */
function drawLeaningFront(px: number, horizon: number): void {
  shell.ctx.save();
  tiltWithGrade();
  drawBridgeFront(px, horizon);
  shell.ctx.restore();
}

export const bosphorus: MapModule = {
  state: { ...emptyModuleState(), route: ROUTE },
  routeKind: { tip: 6, bridges: ['kopru'], tunnels: [], joints: BOGAZ_JOINTS, towers: BOGAZ_TOWERS },
  layers: {
    water: drawStrait,
    behindRoad: drawBridgeDeck,
    roadClip: clipToSpan,
    verge: drawViaducts,
    front: drawLeaningFront,
  },
  townWeight: (viewDist) => 1 - seaWeight((viewDist + MPR.rollVis) * PXM),
  props: [drawWedge, drawLeg, drawPier, drawGirder],
};
