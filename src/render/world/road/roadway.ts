/** The road with all that leans with it on a grade: tunnels and decks, the surface, the roadside, a level's objects. */
import { clamp01 } from '../../../core/math';
import { bogazGeo, inSight } from '../../../maps/bosphorus/geometry';
import { bridgeAt } from '../../../maps/bridgeState';
import {
  b3Egim,
  b3KenarOk,
  b3KopruDeck,
  b3TunelArka,
  drawBridgeDeck,
  euTunelArka,
  fjordKopruDeck,
  fjordKopruKlip,
  jpTunelArka,
  usTunelArka,
} from '../../../maps/hooks';
import { B3 } from '../../../maps/state';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { hash } from '../../hash';
import { GRADE_TILT, HORIZON, OWN_MID_X, PXM, ROAD_H, ROAD_Y } from '../../layout';
import { drawBusStop, drawFountain, drawRoadSign, drawStreetLight } from '../../scenery/roadside';
import { render, scene } from '../../state';
import { drawDragStrip } from '../level/dragStrip';
import { drawLevelBadges, drawLevelGuides } from '../level/hud';
import { drawLevelObjects } from '../level/objects';
import { drawRow, type Row } from '../rows';
import { has, land, rightEdge } from '../scene';
import { drawRoad } from './surface';

const TILT_PIVOT_Y = HORIZON + 66;
/** On a bridge the road ends at this girder, and the sea shows below it. */
const DECK_Y = HORIZON + 82;
const PROP_SPACING = 300;
/** How far right of its post a lamp lights the road. */
const LAMP_REACH = 170;
/** The city's weight from which its bus stops and fountains fade in. */
const TOWN_FROM = 0.4;

const overWater = (slot: number): boolean => !!land.map.bridge && !!bridgeAt((slot * PROP_SPACING) / PXM).on;

const PROPS: Row = {
  parallax: 1,
  spacing: PROP_SPACING,
  reach: LAMP_REACH,
  draw(slot, x) {
    if (land.map.bogaz3d && !b3KenarOk((slot * PROP_SPACING) / PXM)) return;
    const pick = hash(3.7 * slot);
    if (pick > 0.44 && pick <= 0.6) drawRoadSign(x, HORIZON, slot);
    else if (pick > 0.3) drawStreetLight(x, HORIZON);
    else if (pick > 0.15 && has('city') > TOWN_FROM && !overWater(slot)) {
      shell.ctx.globalAlpha = clamp01((has('city') - TOWN_FROM) / 0.3);
      (pick > 0.2 ? drawBusStop : drawFountain)(x, HORIZON);
      shell.ctx.globalAlpha = 1;
    }
  },
};

/** They light a drag strip at night, from behind its stands. */
const FLOODLIGHTS: Row = {
  parallax: 1,
  spacing: PROP_SPACING,
  reach: LAMP_REACH,
  draw: (_, x) => drawStreetLight(x, HORIZON),
};

export function tiltWithGrade(): void {
  const { ctx } = shell;
  const grade = S.grade + B3.egA;
  if (grade === 0) return;
  ctx.translate(OWN_MID_X, TILT_PIVOT_Y);
  ctx.rotate(-grade * GRADE_TILT);
  ctx.translate(-OWN_MID_X, -TILT_PIVOT_Y);
}

function drawBehindRoad(): void {
  const { map } = land;
  const { px } = scene;
  if (map.jp3d) jpTunelArka(px, HORIZON);
  if (map.us3d) usTunelArka(px, HORIZON);
  if (map.eu3d) euTunelArka(px, HORIZON);
  if (map.bogaz3d) {
    b3TunelArka(px, HORIZON);
    b3KopruDeck(px, HORIZON);
  } else if (map.bridge) drawBridgeDeck(px, HORIZON);
  if (map.fjord) fjordKopruDeck(px, HORIZON, scene.viewDist);
}

function clipToDeck(): void {
  const { ctx } = shell;
  if (land.map.fjord) fjordKopruKlip(scene.px, HORIZON, scene.viewDist);
  if (!land.map.bridge) return;
  const left = -render.MSN3_BGX;
  const right = rightEdge() + 120;
  // The plain bridge's ends pass through the view; the 3D one brings its own.
  const span = land.map.bogaz3d ? null : bogazGeo(scene.px);
  if (span ? !inSight(span.x0, span.x1, 24) : !bridgeAt(scene.viewDist).on) return;
  const top = ROAD_Y - 400;
  ctx.beginPath();
  ctx.rect(left, top, right - left, DECK_Y - top);
  if (span && span.x0 > left) ctx.rect(left, DECK_Y, span.x0 - left, ROAD_H);
  if (span && span.x1 < right) ctx.rect(span.x1, DECK_Y, right - span.x1, ROAD_H);
  ctx.clip();
}

export function drawRoadway(): void {
  const { ctx } = shell;
  B3.egA = land.map.bogaz3d ? b3Egim(scene.px / PXM) : 0;
  ctx.save();
  tiltWithGrade();
  drawBehindRoad();

  ctx.save();
  clipToDeck();
  drawRoad();
  if (scene.DRG) {
    if (scene.isNight) drawRow(FLOODLIGHTS);
    drawDragStrip();
  } else if (!land.is3D || land.map.bogaz3d) drawRow(PROPS);
  ctx.restore();
  ctx.restore();

  // A traffic light stands in front of the chip that announces it; the badges lie over the road's zones.
  drawLevelGuides();
  ctx.save();
  tiltWithGrade();
  drawLevelObjects(HORIZON);
  ctx.restore();
  drawLevelBadges();
}
