/** The dashboard that the controls are set in: stitched leather, a carbon console and the instruments' binnacle. */

import { grown, type Rect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { box, disc, line, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { CTRL_Y, ENG_W } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { ENGBOX, PEDALS } from '../../vehicle/controlLayout';
import { hash } from '../hash';
import { PANEL_LAYOUT } from './engine/panelLayout';
import { across, carbon, casting, down, evenly, fillRounded, ROD, tiled, traceRect, well, within } from './materials';

/** One more each way, as the canvas may end a fraction of a pixel beyond the design space. */
export const DASHBOARD = R(() => ({ x: 0, y: CTRL_Y, w: shell.DW + 1, h: shell.DH - CTRL_Y + 1 }));

/** Where the padded roll along the top ends. */
const ROLL_END = CTRL_Y + 23;
/** The console reaches this far beyond the outer pedals. */
const CONSOLE_MARGIN = 9;
const GRAINS = 900;
const STITCH = [4, 2.6];

function paintGrain(): void {
  for (let i = 0; i < GRAINS; i++) {
    const shade = i % 2 ? 'rgba(255,255,255,0.035)' : 'rgba(0,0,0,0.14)';
    disc(shade, hash(i + 0.1), hash(i + 0.7), 0.008 + 0.012 * hash(i + 0.4));
  }
}

function paintPerforation(): void {
  for (const at of [0.25, 0.75]) {
    disc('rgba(255,255,255,0.07)', at, at + 0.04, 0.11);
    disc('rgba(0,0,0,0.7)', at, at, 0.1);
  }
}

const paintShades = (r: Rect, ...shades: string[]) => box(down(r, evenly(...shades)), r.x, r.y, r.w, r.h);
const paintLeather = (r: Rect) => tiled(r, 48, paintGrain);

function paintConsole(): void {
  const x = PEDALS.clutch.x - CONSOLE_MARGIN;
  const face = { x, y: CTRL_Y + 14, w: PEDALS.gas.x + PEDALS.gas.w + CONSOLE_MARGIN - x, h: DASHBOARD.h + 20 };
  casting('#000', 10, 0, () => fillRounded(grown(face, 2), 0, down(face, evenly('#566172', '#9aa6b6', '#2a313c'))));
  traceRect(face, 0);
  within(() => {
    carbon(face);
    const gloss = evenly('rgba(170,200,240,0.1)', 'rgba(170,200,240,0.01)', 'rgba(0,0,0,0.25)', 'rgba(0,0,0,0.6)');
    box(down(face, gloss), face.x, face.y, face.w, face.h);
  });
  traceRect(face, 0);
  strokePath('#04060a', 1);
}

function paintRoll(): void {
  const { ctx } = shell;
  const { w } = DASHBOARD;
  box(verticalGradient(ROLL_END, ROLL_END + 12, evenly('rgba(0,0,0,0.75)', 'rgba(0,0,0,0)')), 0, ROLL_END, w, 12);
  const roll = { ...DASHBOARD, h: ROLL_END - CTRL_Y };
  paintShades(roll, '#3d4552', '#2b313b', '#20252e', '#191d25', '#101319');
  paintLeather(roll);
  box('#04060a', 0, CTRL_Y - 1, w, 1.6);
  box(across(DASHBOARD, evenly('#39424f', '#aab6c6', '#39424f')), 0, CTRL_Y + 0.6, w, 0.8);
  ctx.setLineDash(STITCH);
  line('rgba(0,0,0,0.6)', 1.4, 0, ROLL_END - 2.7, w, ROLL_END - 2.7);
  line('#a8703a', 0.8, 0, ROLL_END - 3, w, ROLL_END - 3);
  ctx.setLineDash([]);
}

/** Slats of an air vent: from one to the next, and the fewest that make one. */
const SLATS = { pitch: 6.5, fewest: 3 };

function paintVent(): void {
  const { vent } = PANEL_LAYOUT;
  const { x, y, s } = ENGBOX;
  const r = { x: x + vent.x * s, y: y + vent.y * s, w: vent.w * s, h: vent.h * s };
  const slats = Math.floor(r.h / SLATS.pitch);
  if (slats < SLATS.fewest) return;
  well(r, 6, () => {
    for (let i = 0; i < slats; i++) {
      const slat = { ...r, y: r.y + ((i + 0.3) * r.h) / slats, h: 3 };
      fillRounded(slat, 0, down(slat, evenly('#6b7788', '#2a313c', '#12161c')));
    }
  });
  const slider = { x: r.x + r.w / 2 - 9, y: r.y + r.h / 2 - 3, w: 18, h: 6 };
  casting('#000', 3, 1, () => fillRounded(slider, 2, down(slider, ROD)));
}

function paintBinnacle(): void {
  // It runs off the foot of the screen.
  well({ x: ENGBOX.x - 1, y: CTRL_Y + 4, w: ENG_W * ENGBOX.s + 3, h: DASHBOARD.h + 20 }, 14);
  paintVent();
}

/** Its painters, from the ground up. */
export const DASHBOARD_PARTS = [
  () => paintShades(DASHBOARD, '#222833', '#171b23', '#0b0d12'),
  () => paintLeather(DASHBOARD),
  () => tiled(DASHBOARD, 9, paintPerforation),
  paintConsole,
  paintRoll,
  paintBinnacle,
];
