/** Works out, at the start of a frame, what the world looks like. */

import { activeLevel } from '../../drive/level';
import { curMap, moduleOf } from '../../drive/maps/current';
import { type KarmaBlend, karmaBlend } from '../../drive/maps/karma';
import type { MapModule, MapSlot } from '../../drive/maps/module';
import type { MapEntry, SceneFlag } from '../../drive/maps/state';
import { tunnelsBetween } from '../../drive/maps/zones';
import { MPR } from '../../drive/netRace';
import { RACE_VIEW } from '../../drive/racers';
import { nightRun } from '../../drive/weather/darkness';
import { weather } from '../../drive/weather/state';
import { box } from '../../shell/draw/shapes';
import { HORIZON, OWN_X, PXM } from '../../shell/raceLayout';
import { shell, type Tier } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { render, scene } from '../state';

/** The map of this frame; `blend` is the Karma route's mix of two regions, which winter switches off. */
export const land = { map: null! as MapEntry, module: null! as MapModule, blend: null as KarmaBlend | null };

export function readScene(tier: Tier): void {
  const level = activeLevel();
  const map = curMap();
  scene.viewDist = RACE_VIEW.on ? RACE_VIEW.dist : S.dist;
  scene.viewSpeed = RACE_VIEW.on ? RACE_VIEW.speed : S.speed;
  scene.kmhF = Math.abs(scene.viewSpeed) * KMH_PER_MS;
  scene.px = (scene.viewDist + MPR.rollVis) * PXM;
  scene.WIN = level?.winter ?? 0;
  scene.RAIN = weather.RAINY;
  scene.DRG = !!level?.drag;
  scene.NIGHT_ON = nightRun() && !scene.WIN;
  scene.isNight = scene.NIGHT_ON || !!level?.night;
  scene.DAY = !scene.WIN && map.day && !scene.NIGHT_ON;
  scene.JPR = scene.RAIN && map.key === 'jp';
  scene.LOQ = tier === 'lo';
  scene.nightNow = nightRun() || scene.RAIN;

  land.map = map;
  land.module = moduleOf(map);
  land.blend = map.karma && !scene.WIN ? karmaBlend() : null;
  scene.atMouth = (scene.RAIN || scene.WIN > 0) && isMouthInSight();
}

function isMouthInSight(): boolean {
  const left = -leftReach();
  const right = rightEdge();
  const [entry, exit] = tunnelsInSight(left, right);
  return routeX(entry) > left || routeX(exit) < right;
}

/** Whether the road rises or falls somewhere. */
export function isHilly(): boolean {
  const level = activeLevel();
  return !!(land.module.grade || level?.profile || level?.grade);
}

/** Lets the map paint its layer for one of the picture's places, if it has one. */
export function drawMapLayer(slot: MapSlot): void {
  land.module.layers?.[slot]?.(scene.px, HORIZON, scene.viewDist);
}

/** How much of a feature the scenery has here, 0..1. */
export function has(feature: SceneFlag): number {
  if (land.blend) return land.blend.alpha(feature);
  return land.map[feature] ? 1 : 0;
}

/** At this weight or less a feature is not drawn. */
export const ABSENT = 0.01;

/** Where a distance along the road (m) stands in camera space. */
export function roadX(distance: number): number {
  return OWN_X + (distance - scene.viewDist) * PXM;
}

/** Where a metre of the map's route stands in camera space. */
export const routeX = (metre: number): number => (land.module.roadOrigin ?? OWN_X) + metre * PXM - scene.px;

/** The tunnels that touch the stretch between two x, as flat pairs of their metres. */
export function tunnelsInSight(left: number, right: number): readonly number[] {
  const origin = routeX(0);
  return tunnelsBetween((left - origin) / PXM, (right - origin) / PXM);
}

/** How far left of the camera's origin the view reaches, and the right end of the view. */
export const leftReach = (): number => render.MSN3_BGL + render.FOVL;
export const rightEdge = (): number => shell.DW + render.FOVR;

/** Where what lies all across camera space begins. */
export const leftEdge = (): number => -render.MSN3_BGX;

/** Fills a band across the whole of camera space. */
export function band(paint: string | CanvasGradient, top: number, height: number): void {
  box(paint, leftEdge(), top, rightEdge() + 120 - leftEdge(), height);
}
