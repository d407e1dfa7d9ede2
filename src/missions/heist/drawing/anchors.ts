/** Where ropes, hooks and figures meet the cars, in camera space. */

import { TRAFFIC_SIZE } from '../../../carart/peers/laneScale';
import type { Point } from '../../../core/geometry';
import { jumpHeight } from '../../../drive/maps/current';
import { trfPos } from '../../../drive/traffic';
import { groundRow } from '../../../render/cars/parts';
import { laneGroundY, laneOwnS } from '../../../render/lanes';
import { roadX } from '../../../render/world/scene';
import { ANCHOR_HEIGHT, ART_SCALE, lanePeerS, OWN_X } from '../../../shell/raceLayout';
import { car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { ART_ANCHOR } from '../../chase/alignment';
import { modelOf } from '../../chase/cars';
import { MSN3 } from '../state';
import type { Anchor, Bot } from '../types';

type AnchorName = keyof typeof MSN3.anc;

/** Notes where this frame has drawn something. */
export function setAnchor(name: AnchorName, x: number, y: number, k = 1): void {
  MSN3.anc[name] ??= { x: 0, y: 0, k: 1, f: 0 };
  Object.assign(MSN3.anc[name], { x, y, k, f: MSN3.frame });
}

/** What has been drawn in this frame, or since `frames` before it. */
export function freshAnchor(name: AnchorName, frames = 0): Anchor | null {
  const anchor = MSN3.anc[name];
  return anchor && anchor.f >= MSN3.frame - frames ? anchor : null;
}

const ownPoint = { x: 0, y: 0, s: 1 };

/** A pixel of the own car's picture, and the car's scale. Always the same record. */
export function msn3OwnPt(column: number, row: number): Readonly<typeof ownPoint> {
  const own = car();
  const scale = laneOwnS(S.laneVis);
  const ground = (groundRow(own) - own.oy) * ART_SCALE;
  const height = ground + own.art * ((row - own.oy) * ART_SCALE - ground);
  ownPoint.s = scale * own.art;
  ownPoint.x = OWN_X + scale * ART_ANCHOR + ownPoint.s * ((column - own.ox) * ART_SCALE - ART_ANCHOR);
  ownPoint.y = laneGroundY(S.laneVis) + scale * (height - ANCHOR_HEIGHT - jumpHeight(S.dist, S.speed));
  return ownPoint;
}

/** A rope ends so far in front of a car's tail, and so high over its lane. */
const BUMPER = { x: 3, y: 13 };
const bumper: Point = { x: 0, y: 0 };

export function msn3OwnRearXY(): Readonly<Point> {
  const scale = laneOwnS(S.laneVis);
  bumper.x = msn3OwnPt(0, 0).x + BUMPER.x * scale;
  bumper.y = laneGroundY(S.laneVis) - (BUMPER.y + jumpHeight(S.dist, S.speed)) * scale;
  return bumper;
}

export function msn3BotRearXY({ tr }: Bot): Readonly<Point> {
  const model = modelOf(tr);
  const scale = lanePeerS(tr.lane) * TRAFFIC_SIZE * model.art;
  const position = trfPos(tr);
  bumper.x = roadX(position) - model.ox * scale + (BUMPER.x * scale) / ART_SCALE;
  bumper.y = laneGroundY(tr.lane) - (BUMPER.y * scale) / ART_SCALE - jumpHeight(position, tr.v, laneOwnS(tr.lane));
  return bumper;
}
