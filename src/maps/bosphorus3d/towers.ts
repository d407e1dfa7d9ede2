/** The bridges' towers ("kule") and anchorages. */

import { box, fillPath, standAt } from '../../shell/draw/shapes';
import { HORIZON } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { BOGAZ_FAR_DX, DECK_DROP, SADDLE_HEIGHT } from '../bosphorus/geometry';
import { pictureOf } from '../pictures/sheet';
import { b3LedRenk, type Design } from './designs';
import { B3_ANKRAJ } from './layers.data';
import { atNight, b3Kat } from './pictures';

const DECK = HORIZON + DECK_DROP;
/** In its picture a leg's belts stick out this far. */
const OVERHANG = 6;
/** The tip of the anchorage in its picture. */
const TIP = { x: 52, y: 18 };
/** How deep its footing is. */
const FOOTING = 90;
/** The size of the far anchorage. */
const FAR_SIZE = 0.72;

const topOf = (design: Design, near: boolean): number => design.top - (near ? 22 : 4);

/** The beam over the road, from the near leg to the far one. */
function drawPortalBeam(towerX: number, design: Design): void {
  const { ctx } = shell;
  const nearX = towerX + design.w / 2;
  const farX = towerX + BOGAZ_FAR_DX + design.wf / 2;
  ctx.beginPath();
  ctx.moveTo(nearX, topOf(design, true) + 6);
  ctx.lineTo(farX, topOf(design, false) + 6);
  ctx.lineTo(farX, topOf(design, false) + 18);
  ctx.lineTo(nearX, topOf(design, true) + 18);
  fillPath(atNight() ? 'rgba(90,102,114,0.85)' : 'rgba(190,200,206,0.9)');
}

function lightLeg(x: number, w: number, top: number, near: boolean, colour: string): void {
  const { ctx } = shell;
  ctx.globalAlpha = near ? 0.4 : 0.3;
  box(colour, x + 3, top + 22, 2, DECK - top - 40);
  box(colour, x + w - 5, top + 22, 2, DECK - top - 40);
  ctx.globalAlpha = 1;
  box('rgba(255,90,90,0.55)', x + w / 2 - 6, top - 5.5, 12, 11);
}

export function b3Kule(towerX: number, design: Design, near: boolean): void {
  const w = near ? design.w : design.wf;
  const top = topOf(design, near);
  const x = towerX - w / 2 + (near ? 0 : BOGAZ_FAR_DX);
  const leg = b3Kat(design.kule);
  const size = w / design.w;
  if (leg) shell.ctx.drawImage(pictureOf(leg), x - OVERHANG * size, top, leg.w * size, leg.h * size);
  if (near) drawPortalBeam(towerX, design);
  box('#f04a4a', x + w / 2 - 3, top - 2.5, 6, 5);
  if (atNight()) lightLeg(x, w, top, near, b3LedRenk(design));
}

/** Adds what a near leg hides to the path. */
export const traceKule = (towerX: number, design: Design): void =>
  shell.ctx.rect(towerX - design.w / 2, topOf(design, true), design.w, 2 * DECK);

/** The anchorage's outline, seen from its tip: it stands under the cable's saddle. */
// biome-ignore format: a table
const OUTLINE = [[-20, -14], [20, -14], [20, 14], [146, 160], [-46, 160], [-20, 14]] as const;

/** The same for a near anchorage. */
export function traceAnkraj(endX: number, facesRight: boolean): void {
  const { ctx } = shell;
  const side = facesRight ? 1 : -1;
  const tipY = DECK - SADDLE_HEIGHT;
  ctx.moveTo(endX + side * OUTLINE[0][0], tipY + OUTLINE[0][1]);
  for (const [x, y] of OUTLINE) ctx.lineTo(endX + side * x, tipY + y);
}

/** Its long slope faces the span. */
export function b3Ankraj(endX: number, facesRight: boolean, near: boolean): void {
  const block = b3Kat(B3_ANKRAJ);
  if (!block) return;
  const size = near ? 1 : FAR_SIZE;
  const ctx = standAt(near ? endX : endX + BOGAZ_FAR_DX, DECK - SADDLE_HEIGHT * size, size);
  ctx.scale(facesRight ? 1 : -1, 1);
  const picture = pictureOf(block);
  ctx.drawImage(picture, -TIP.x, -TIP.y, block.w, block.h);
  // Its lowest row goes on as the footing, which shows where a rising road lifts it.
  ctx.drawImage(picture, 0, picture.height - 2, picture.width, 1, -TIP.x, block.h - TIP.y - 1, block.w, FOOTING);
  ctx.restore();
}
