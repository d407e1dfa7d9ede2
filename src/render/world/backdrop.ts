/** Everything between the sky and the road, far to near. The 3D maps bring most of these depths themselves. */

import { smoothstep } from '../../core/math';
import type { Region } from '../../drive/maps/baseMaps.data';
import type { KarmaBlend } from '../../drive/maps/karma';
import { karmaUntilFade } from '../../drive/maps/karma';
import type { MapEntry } from '../../drive/maps/state';
import { KOPRU_L, kopruListe } from '../../drive/maps/zones';
import { weather } from '../../drive/weather/state';
import { HORIZON, PXM, ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { hash } from '../hash';
import { drawBalloon, drawSheep, drawWindmill } from '../scenery/countryside';
import { drawFuji, drawJapanHouse } from '../scenery/japan';
import { drawLandmark } from '../scenery/landmarks';
import type { HillRow } from '../scenery/landscape';
import { BIG_RANGE, FOREST_BAND, HAZE_RANGE, hillStrip, MEADOW_DEPTH } from '../scenery/landscape';
import { drawCityBlocks, karmaCity, sehir2Ciz } from '../scenery/skyline';
import { STREET, STREET_MIRROR, STREET_PARALLAX } from '../scenery/street';
import { drawStrip, prepareStrip } from '../scenery/strips';
import { drawTree } from '../scenery/trees';
import { WAYSIDE, WAYSIDE_PARALLAX } from '../scenery/wayside';
import { scene } from '../state';
import { drawRow, type Row } from './rows';
import { ABSENT, band, drawMapLayer, has, isHilly, land } from './scene';
import { runTrain } from './train';
import { drawWater, openSeaFoot } from './water';

/** What stands behind the road is rooted a little below the horizon, so that no gap shows. */
const GROUND = HORIZON + 2;
const BIG_RANGE_PARALLAX = 0.04;
const FOREST_PARALLAX = 0.28;
const CITY_PARALLAX = 0.08;
const SKYLINE_HEIGHT = 100;

const treeType = () => land.blend?.tree ?? land.map.tree;

/** The far hills, the near ones and the meadow: their share of the road's scrolling, their start and their base line. */
const HILLS = [
  { parallax: 0.15, start: 0, base: GROUND },
  { parallax: 0.35, start: 500, base: GROUND },
  { parallax: 0.55, start: 0, base: HORIZON + MEADOW_DEPTH },
];

const hillOffset = (row: HillRow, px: number) => px * HILLS[row].parallax + HILLS[row].start;

/** Between two regions, the hills of the next fade in over those of this one. */
function drawHillRow(row: HillRow): void {
  const { blend, map } = land;
  const offset = hillOffset(row, scene.px);
  if (fadeIn(blend ? Math.min(1, 3 * (1 - blend.bl)) : 1))
    drawStrip(hillStrip(blend?.A ?? map, row), offset, HILLS[row].base);
  if (blend && fadeIn(Math.min(1, 1.5 * blend.bl))) drawStrip(hillStrip(blend.B, row), offset, HILLS[row].base);
  shell.ctx.globalAlpha = 1;
}

/** Has the next region baked between frames, so that it is there when it fades in. */
function prepareNextRegion({ A, B }: KarmaBlend): void {
  const ahead = karmaUntilFade(A);
  if (ahead <= 0) return;
  const px = scene.px + ahead * PXM;
  prepareStrip(hillStrip(B, 0), hillOffset(0, px));
  prepareStrip(hillStrip(B, 1), hillOffset(1, px));
  if (B.bigMountain) prepareStrip(BIG_RANGE, px * BIG_RANGE_PARALLAX);
  if (A.city && !scene.LOQ) prepareStrip(WAYSIDE, px * WAYSIDE_PARALLAX);
  if (B.forest) prepareStrip(FOREST_BAND, px * FOREST_PARALLAX);
  if (!B.city) return;
  prepareStrip(karmaCity(!scene.DAY, SKYLINE_HEIGHT), px * CITY_PARALLAX);
  prepareStrip(STREET, px * STREET_PARALLAX);
  if (scene.RAIN) prepareStrip(STREET_MIRROR, px * STREET_PARALLAX);
}

/** A level's first slope must find the meadow ready, in this region and in the next. */
function prepareMeadows(): void {
  if (!isHilly()) return;
  prepareStrip(hillStrip(land.blend?.A ?? land.map, 2), 0);
  if (land.blend) prepareStrip(hillStrip(land.blend.B, 2), 0);
}

/** Whether the plain hills and ranges are drawn. */
const plainLand = () => !scene.JPR && !land.module.ownLand;
/** Leaves the bridge's start and end in `KOPRU_L`. */
const onBridge = () => kopruListe(scene.viewDist, scene.viewDist) > 0;

const BALLOONS: Row = {
  parallax: 0.06,
  spacing: 1500,
  gaps: { share: 0.4, salt: 71 },
  reach: 360,
  draw(i, x) {
    const y = ROAD_Y + 32 + hash(i + 5) * 40 + 6 * Math.sin(S.time * 0.6 + i);
    drawBalloon(x + 200 + hash(i + 3) * 140, y, 0.78 + hash(i + 2) * 0.4);
  },
};

const FUJI: Row = { parallax: 0.1, spacing: 1300, reach: 330, draw: (_, x) => drawFuji(x + 210, GROUND, 1) };

const LANDMARKS: Row = {
  parallax: 0.12,
  spacing: 1500,
  reach: 180,
  draw: (_, x) => drawLandmark(land.map.land ?? '', x + 120, GROUND, 0.88, scene.DAY),
};

const TURBINES: Row = {
  parallax: 0.2,
  spacing: 470,
  gaps: { share: 0.4, salt: 88 },
  reach: 115,
  draw: (i, x) => drawWindmill(x + 90, GROUND, 0.7 + hash(i + 2) * 0.3, S.time * 2.2 + i),
};

/** They graze just above the horizon: below it the road would cover them. */
const SHEEP: Row = {
  parallax: 0.42,
  spacing: 240,
  gaps: { share: 0.5, salt: 55 },
  reach: 90,
  draw: (i, x) => drawSheep(x + hash(i + 3) * 80, HORIZON - 2.5 - hash(i + 7) * 3, 0.7 + hash(i + 1) * 0.3),
};

const FAR_CHERRIES: Row = {
  parallax: 0.42,
  spacing: 86,
  gaps: { share: 0.12, salt: 61 },
  reach: 65,
  draw: (i, x) => drawTree(x + hash(i + 5) * 44, HORIZON - 5, 0.42 + hash(i + 4) * 0.26, hash(i + 11), 'sakura'),
};

const FAR_PINES: Row = {
  parallax: 0.44,
  spacing: 84,
  gaps: { share: 0.18, salt: 91 },
  reach: 65,
  draw: (i, x) => drawTree(x + hash(i + 5) * 44, HORIZON - 4, 0.42 + hash(i + 4) * 0.24, hash(i + 11), 'pine'),
};

/** One village of five houses on every kilometre. */
const VILLAGES: Row = {
  parallax: 0.5,
  spacing: 1000 * PXM * 0.5,
  reach: 380,
  draw(village, x) {
    for (let house = 0; house < 5; house++) {
      const houseX = x + 200 + (house - 2) * 64 + hash(7 * village + house) * 18;
      drawJapanHouse(houseX, HORIZON + 4, 0.72 + hash(village + house) * 0.22, hash(3 * village + house));
    }
  },
};

/** The row nearest the road, at its full density and thinned for the low tier. */
function roadsideTrees(type: string, fullSpacing: number, gapShare: number): Row[] {
  return [fullSpacing, 2 * fullSpacing].map((spacing) => ({
    parallax: 0.55,
    spacing,
    gaps: { share: gapShare, salt: 31 },
    reach: spacing / 2 + 35,
    draw: (i, x) => drawTree(x + (hash(i) * spacing) / 2, GROUND, 0.7 + hash(i + 4) * 0.5, hash(i + 11), type),
  }));
}

const ROADSIDE_TREES = {
  sakura: roadsideTrees('sakura', 80, 0.08),
  forest: roadsideTrees('pine', 74, 0.08),
  pine: roadsideTrees('pine', 120, 0.28),
  green: roadsideTrees('green', 120, 0.28),
};

function treeRowOf({ dense, tree = 'green' }: Region | MapEntry): Row {
  return ROADSIDE_TREES[dense ? 'forest' : tree][scene.LOQ ? 1 : 0];
}

/** Between two regions with different trees, the new ones come before the old ones go. */
function drawRoadsideTrees(weight: number): void {
  const { blend, map } = land;
  const row = treeRowOf(blend?.A ?? map);
  if (!blend || treeRowOf(blend.B) === row) {
    drawRow(row, weight);
    return;
  }
  drawRow(row, weight * smoothstep((0.8 - blend.bl) / 0.35));
  drawRow(treeRowOf(blend.B), weight * smoothstep((blend.bl - 0.2) / 0.35));
}

/** Makes a feature's weight the opacity; false when there is too little of it to draw. */
function fadeIn(weight: number): boolean {
  shell.ctx.globalAlpha = weight;
  return weight > ABSENT;
}

function drawDistance(): void {
  const { px, DAY, JPR } = scene;
  const { map } = land;
  if (plainLand()) drawStrip(HAZE_RANGE, px * 0.045, GROUND);
  if (fadeIn(has('bigMountain'))) drawStrip(BIG_RANGE, px * BIG_RANGE_PARALLAX, GROUND);
  if (!land.module.ownLand && !map.bridge && !JPR && fadeIn(has('city'))) {
    if (map.karma) sehir2Ciz(px * CITY_PARALLAX, HORIZON, !DAY, SKYLINE_HEIGHT);
    else drawCityBlocks(px * CITY_PARALLAX, HORIZON, !DAY);
  }
  shell.ctx.globalAlpha = 1;
  if (!scene.isNight && !scene.RAIN && !weather.KAPALI && !land.module.ownLand) drawRow(BALLOONS);
  if (map.mountain === 'fuji' && !JPR) drawRow(FUJI);
  drawMapLayer('far');
  if (map.land && !scene.WIN && !JPR) drawRow(LANDMARKS);
}

function drawCountry(): void {
  const { ctx } = shell;
  const { px } = scene;
  const lively = !scene.WIN && !scene.LOQ;
  if (plainLand()) drawHillRow(0);
  if (lively) drawRow(TURBINES, has('turb'));
  if (fadeIn(has('forest'))) drawStrip(FOREST_BAND, px * FOREST_PARALLAX, HORIZON + 3);
  ctx.globalAlpha = 1;
  if (land.blend) runTrain();
  if (plainLand() && !onBridge()) drawHillRow(1);
  else if (plainLand()) prepareStrip(hillStrip(land.map, 1), hillOffset(1, KOPRU_L[1] * PXM));
  // A road on a grade dips under the horizon at one end: the land must go on below it.
  if (S.grade !== 0 && !land.module.ownLand && !onBridge()) {
    if (scene.JPR) band(openSeaFoot(), HORIZON + 1, ROAD_H / 2);
    else drawHillRow(2);
  }
  if (lively) drawRow(SHEEP, has('animals'));
}

/** How much shows of the houses across the road. The coast of Japan has its water there. */
export function streetWeight(): number {
  const { map, module } = land;
  if (module.ownLand || scene.DRG) return 0;
  return module.townWeight?.(scene.viewDist) ?? (map.karma ? has('city') : 0);
}

/** How much of the tree rows shows: none over the sea. */
function treeWeight(): number {
  const { module } = land;
  if (module.ownLand) return 0;
  return module.townWeight?.(scene.viewDist) ?? (treeType() === 'sakura' ? Math.max(0, 1 - 1.4 * has('water')) : 1);
}

function drawNearby(): void {
  const { px, LOQ } = scene;
  const { map } = land;
  const cherry = treeType() === 'sakura';
  const trees = treeWeight();
  if (fadeIn(streetWeight())) drawStrip(STREET, px * STREET_PARALLAX, GROUND);
  shell.ctx.globalAlpha = 1;
  if (cherry && !LOQ) drawRow(FAR_CHERRIES, trees);
  if (!LOQ) drawRow(FAR_PINES, has('dense'));
  drawMapLayer('middle');
  if (map.village && !scene.JPR) drawRow(VILLAGES);
  drawRoadsideTrees(trees);
  if (land.blend && !LOQ && fadeIn(1 - has('city'))) drawStrip(WAYSIDE, px * WAYSIDE_PARALLAX, GROUND);
  shell.ctx.globalAlpha = 1;
  drawMapLayer('near');
}

export function drawBackdrop(): void {
  drawDistance();
  drawCountry();
  if (land.module.layers?.water) drawMapLayer('water');
  else if (has('water') > ABSENT) drawWater(has('water'), treeType() === 'sakura');
  drawNearby();
  if (land.blend) prepareNextRegion(land.blend);
  if (plainLand()) prepareMeadows();
}
