/** All of the cockpit's panel that never moves: plates, scales and names. It is painted once. */

import { grown, type Rect } from '../../../../core/geometry';
import { _L, _T } from '../../../../i18n/text';
import {
  across,
  aslant,
  brush,
  casting,
  darker,
  dialGlass,
  down,
  evenly,
  fillRounded,
  lighter,
  within,
} from '../../../../render/hud/materials';
import { arc, box, disc, line, radialGradient, strokePath } from '../../../../shell/draw/shapes';
import { fittedFont, label } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { keptPicture } from '../../../../shell/keptPicture';
import { shell } from '../../../../shell/state';
import { KU_RENK as INK, kuOkCiz, kuVidaCiz } from './layout';
import { COCKPIT, type Dial, LEVERS, PANEL, scaleAngle, THROTTLE } from './places';
import { radial, zone } from './strokes';

const SCREW_INSET = 6;
const RED_ZONE = 'rgba(255,77,63,0.75)';
const LEVER_NAMES = { kapak: _T('RAMPA'), takim: _T('TAKIM'), flap: _T('FLAP') } as const;
/** A scale's ticks: 41 on a dial, 9 on a gauge. */
const TICKS = { dial: 40, gauge: 8 };

/** From the top of the middle plate down to the joint between dials and gauges. */
const JOINT = 127;

/** The red zones of the small gauges, from one place on the scale to another. */
// biome-ignore format: a table
const GAUGE_ZONES: readonly (readonly [from: number, to: number] | null)[] = [
  null, [0.8, 1], [0, 0.1],
  ...Array<readonly [number, number]>(4).fill([0.9, 1]),
  ...Array<readonly [number, number]>(4).fill([0.77, 1]),
];

function gaugeName(i: number): string {
  if (i === 0) return _L('YAKIT');
  if (i === 1) return _L('YAĞ ISI');
  if (i === 2) return _L('YAĞ BAS');
  return i < 7 ? `RPM ${i - 2}` : `${_L('ISI')} ${i - 6}`;
}

/** Text as if engraved and filled with paint. */
function engraved(text: string, x: number, y: number, size: number, colour: string, room: number): void {
  const face = fittedFont(text, room, size, 0.6 * size);
  label(text, x, y + 0.8, face, 'rgba(0,0,0,0.6)');
  label(text, x, y, face, colour);
}

/** A painted metal plate on its frame, with its screws. */
function kuPlaka(r: Rect): void {
  casting('rgba(0,0,0,0.6)', 5, 2, () => fillRounded(grown(r, 2), 5, INK.kenar));
  const half = evenly(lighter(INK.plaka, 0.05), INK.plaka, INK.plaka2, darker(INK.plaka2, 0.12));
  fillRounded(r, 3.5, down(r, half));
  within(() => {
    brush(r, 0.035);
    box('rgba(255,255,255,0.06)', r.x, r.y, r.w, 2);
    box('rgba(0,0,0,0.22)', r.x, r.y + r.h - 1.5, r.w, 1.5);
  });
  for (const x of [r.x + SCREW_INSET, r.x + r.w - SCREW_INSET])
    for (const y of [r.y + SCREW_INSET, r.y + r.h - SCREW_INSET]) {
      disc('rgba(0,0,0,0.4)', x, y + 0.8, 3.6);
      kuVidaCiz(shell.ctx, x, y);
    }
}

/** A slot cut into a plate. */
function paintRail(x: number, top: number, bottom: number, width: number): void {
  const r = { x: x - width / 2, y: top, w: width, h: bottom - top };
  fillRounded(grown(r, 1.4), width / 2 + 1.4, down(r, evenly('#20241c', '#6b745f')));
  fillRounded(r, width / 2, across(r, evenly('#050604', INK.ray, '#1f2218')));
}

function paintThrottle(): void {
  const { x, full, idle } = THROTTLE;
  paintRail(x, full - 8, idle + 8, 16);
  for (let i = 0; i <= 10; i++) {
    const y = idle - ((idle - full) * i) / 10;
    const long = i % 5 === 0;
    line(INK.yazi, 1.5, x + 22, y, x + 22 + (long ? 13 : 7), y);
    if (long) label(`${i * 10}`, x + 48, y, boldFont(10), INK.cam);
  }
}

function paintWell({ x, y, r }: Dial, bezel: number): void {
  const square = { x: x - r, y: y - r, w: 2 * r, h: 2 * r };
  disc('rgba(0,0,0,0.45)', x, y + 1.6, r + bezel + 0.8);
  disc(aslant(square, evenly('#6c7562', INK.kenar, '#14170f')), x, y, r + bezel);
  arc('rgba(255,255,255,0.16)', 0.8, x, y, r + bezel - 0.6, 1.05 * Math.PI, 1.7 * Math.PI);
  disc(radialGradient(x, y, 0, r, [[0, lighter(INK.yuz, 0.07)], [0.8, INK.yuz], [1, '#030402']]), x, y, r); // biome-ignore format: one fill
}

function paintScale(dial: Dial, most: number, name: string): void {
  const { x, y, r } = dial;
  for (let i = 0; i <= TICKS.dial; i++) {
    const share = i / TICKS.dial;
    const angle = scaleAngle(share);
    const long = i % 4 === 0;
    radial(INK.yazi, long ? 1.6 : 1, dial, angle, r - 3, r - (long ? 11 : 7));
    if (i % 8) continue;
    const reach = r - 19;
    label(
      `${Math.round(most * share)}`,
      x + reach * Math.cos(angle),
      y + reach * Math.sin(angle),
      boldFont(9),
      INK.yazi,
    );
  }
  label(name, x, y + 0.47 * r, fittedFont(name, 0.6 * r, 7.5, 5), INK.cam);
}

function paintGloss({ x, y, r }: Dial): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  dialGlass(r);
  ctx.restore();
}

function paintGauge(dial: Dial, i: number): void {
  const { x, y, r } = dial;
  paintWell(dial, 3);
  const red = GAUGE_ZONES[i];
  if (red) zone(RED_ZONE, 2.2, dial, r - 4, ...red);
  for (let t = 0; t <= TICKS.gauge; t++) {
    const long = t % 4 === 0;
    radial(INK.yazi, long ? 1.3 : 0.8, dial, scaleAngle(t / TICKS.gauge), r - 3, r - (long ? 7.5 : 5.4));
  }
  paintGloss(dial);
  engraved(gaugeName(i), x, y + r + 11, 8, INK.cam, COCKPIT.slot - 2);
}

/** The joint between two sheets of metal. */
function paintJoint(x0: number, y0: number, x1: number, y1: number): void {
  line('rgba(0,0,0,0.38)', 1.2, x0, y0, x1, y1);
  line('rgba(255,255,255,0.1)', 0.8, x0 + 1, y0 + 1, x1 + 1, y1 + 1);
}

/** The dials have a sheet each, and the gauges one together. */
function paintJoints({ x, y, w }: Rect): void {
  const under = y + JOINT;
  paintJoint(x + 8, under, x + w - 8, under);
  for (const share of [1, 2]) paintJoint(x + (w * share) / 3, y + 8, x + (w * share) / 3, under);
}

function paintDials(): void {
  const { altitude, horizon, speed, gauges, middle } = COCKPIT;
  paintJoints(middle);
  for (const dial of [altitude, horizon, speed]) paintWell(dial, 5);
  paintScale(altitude, 100, _L('İRTİFA'));
  paintScale(speed, 350, _L('HAVA HIZI'));
  for (const dial of [altitude, speed]) paintGloss(dial);
  gauges.forEach(paintGauge);
}

/** The metal base on which a lever turns. */
function paintLeverBase({ x, y, w, h }: Rect, name: string): void {
  const { ctx } = shell;
  const middle = x + w / 2;
  engraved(name, middle, y + 14, 13, INK.yazi, w - 26);
  const r = { x: middle - 23, y: y + h / 2 - 45, w: 46, h: 74 };
  fillRounded({ ...r, x: r.x + 2, y: r.y + 3 }, 8, 'rgba(0,0,0,0.45)');
  fillRounded(r, 8, down(r, evenly('#5d6658', '#2c3128')));
  strokePath('rgba(255,255,255,0.18)', 1);
  for (const at of [r.y + 7, r.y + r.h - 7]) kuVidaCiz(ctx, middle, at);
  const hub = r.y + r.h / 2;
  disc(radialGradient(middle - 3, hub - 3, 0, 14, evenly('#d9dde0', '#7d848a', '#3a3f44')), middle, hub, 12);
  disc('#14170f', middle, hub, 5);
}

function paintStick({ x, y, w, h }: Rect): void {
  const { ctx } = shell;
  const middle = x + w / 2;
  paintRail(middle, y + 30, y + h - 30, 20);
  engraved(_L('BURUN AŞAĞI'), middle, y + 13, 10, INK.cam, w - 24);
  engraved(_L('BURUN YUKARI'), middle, y + h - 12, 10, INK.cam, w - 24);
  for (const [i, alpha] of [0.75, 0.55, 0.35].entries()) {
    kuOkCiz(ctx, middle, y + 38 + 14 * i, 24, 1, alpha);
    kuOkCiz(ctx, middle, y + h - 38 - 14 * i, 24, -1, alpha);
  }
}

function paintFace(): void {
  const { throttle, middle, stick } = COCKPIT;
  box(down(PANEL, evenly(lighter(INK.zemin, 0.06), INK.zemin, darker(INK.zemin, 0.35))), 0, PANEL.y, PANEL.w, PANEL.h);
  box('rgba(255,255,255,0.08)', 0, PANEL.y, PANEL.w, 1);
  for (const r of [throttle, middle, stick, ...Object.values(LEVERS)]) kuPlaka(r);
  paintThrottle();
  paintDials();
  for (const id of ['kapak', 'takim', 'flap'] as const) paintLeverBase(LEVERS[id], _L(LEVER_NAMES[id]));
  paintStick(stick);
}

export const kuPanelStatik = keptPicture(PANEL, paintFace);
