/** The road with all that leans with it on a grade: tunnels and decks, the surface, the roadside, a level's objects. */

import { clamp01 } from '../../../core/math';
import { kopruListe } from '../../../drive/maps/zones';
import { GRADE_TILT, HORIZON, OWN_MID_X, PXM, ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { drawPart } from '../../../shell/rehearse';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { hash } from '../../hash';
import { drawBusStop, drawFountain, drawRoadSign, drawStreetLight, picksSign } from '../../scenery/roadside';
import { scene } from '../../state';
import { drawDragStrip } from '../level/dragStrip';
import { drawLevelBadges, drawLevelGuides } from '../level/hud';
import { drawLevelObjects } from '../level/objects';
import { drawRow, type Row } from '../rows';
import { drawMapLayer, has, land, leftEdge, rightEdge } from '../scene';
import { drawRoad } from './surface';

const TILT_PIVOT_Y = HORIZON + 66;
/** On a bridge the road ends at this girder, and the sea shows below it. */
const DECK_Y = HORIZON + 82;
const PROP_SPACING = 300;
/** How far right of its post a lamp lights the road. */
const LAMP_REACH = 170;
/** The city's weight from which its bus stops and fountains fade in. */
const TOWN_FROM = 0.4;

const overWater = (dist: number): boolean => kopruListe(dist, dist) > 0;

/** Chance picks what stands in a slot. */
const pickOf = (slot: number): number => hash(3.7 * slot);
/** Of signs in neighbouring slots, every second one is left out. */
const hasSign = (slot: number): boolean => picksSign(pickOf(slot)) && !hasSign(slot - 1);

const PROPS: Row = {
  parallax: 1,
  spacing: PROP_SPACING,
  reach: LAMP_REACH,
  draw(slot, x) {
    const dist = (slot * PROP_SPACING) / PXM;
    if (land.module.allowsProp?.(dist) === false) return;
    const pick = pickOf(slot);
    if (picksSign(pick)) {
      if (hasSign(slot)) drawRoadSign(x, HORIZON, slot);
    } else if (pick > 0.3) drawStreetLight(x, HORIZON);
    else if (pick > 0.15 && has('city') > TOWN_FROM && !overWater(dist)) {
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

/** Leans what is drawn from now on as a road of that grade leans. */
export function leanBy(grade: number): void {
  const { ctx } = shell;
  if (grade === 0) return;
  ctx.translate(OWN_MID_X, TILT_PIVOT_Y);
  ctx.rotate(-grade * GRADE_TILT);
  ctx.translate(-OWN_MID_X, -TILT_PIVOT_Y);
}

export const tiltWithGrade = (): void => leanBy(S.grade + land.module.state.egA);

/** Ends the road at a bridge's girder between two x of camera space; without them, all across. */
export function clipToDeck(from = -Infinity, to = Infinity): void {
  const { ctx } = shell;
  const left = leftEdge();
  const right = rightEdge() + 120;
  const top = ROAD_Y - 400;
  ctx.beginPath();
  ctx.rect(left, top, right - left, DECK_Y - top);
  if (from > left) ctx.rect(left, DECK_Y, from - left, ROAD_H);
  if (to < right) ctx.rect(to, DECK_Y, right - to, ROAD_H);
  ctx.clip();
}

export function drawRoadway(): void {
  const { ctx } = shell;
  const { module } = land;
  module.state.egA = module.grade?.(scene.px / PXM) ?? 0;
  ctx.save();
  tiltWithGrade();
  drawMapLayer('behindRoad');

  ctx.save();
  drawMapLayer('roadClip');
  drawRoad();
  if (scene.DRG) {
    if (scene.isNight) drawRow(FLOODLIGHTS);
    drawDragStrip();
  } else if (!module.ownLand || module.allowsProp) drawRow(PROPS);
  ctx.restore();
  ctx.restore();

  // A traffic light stands in front of the chip that announces it; the badges lie over the road's zones.
  drawPart(drawLevelGuides);
  ctx.save();
  tiltWithGrade();
  drawLevelObjects(HORIZON);
  ctx.restore();
  drawLevelBadges();
}
