/** Free drive's settings, beside the ignition button while the car stands with its engine off. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { _L, _T, upperCase } from '../../i18n/text';
import { changeWeather } from '../../render/world/weatherChange';
import { roundRect } from '../../shell/canvas';
import { boldFont } from '../../shell/fonts';
import { setNeon, setSegRects } from '../../shell/neonButton';
import { FONT_RDY, shell } from '../../shell/state';
import { START_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { FD, FRO, levelOver } from '../state';
import { TONE } from '../tone';
import { fdSet } from './freeDrive';
import { froCtxOk, froSetMode } from './online';

interface Setting {
  title: string;
  labels: string[];
  chosen(): number;
  choose(value: number): void;
}

const SETTINGS: Setting[] = [
  {
    title: _T('🚗 TRAFİK'),
    labels: [_T('AZ'), _T('NORMAL'), _T('YOĞUN')],
    chosen: () => FD.trf,
    choose: (value) => fdSet('trf', value),
  },
  {
    title: _T('🌧 HAVA'),
    labels: [_T('OTO'), _T('KURU'), _T('YAĞMUR')],
    chosen: () => FD.wx,
    choose: (value) => changeWeather(() => fdSet('wx', value)),
  },
  {
    title: _T('🌐 MOD'),
    labels: [_T('ÇEVRİMDIŞI'), _T('ÇEVRİMİÇİ')],
    chosen: () => FRO.mode,
    choose: (value) => froSetMode(value),
  },
];
const GAP = 8;
/** Left free for gear and speed at the right edge. */
const RIGHT_MARGIN = 212;
const LABEL_SIZE = 12;

interface SettingBox {
  setting: Setting;
  box: Rect;
  segments: Rect[];
}

let layout = { width: 0, boxes: [] as SettingBox[] };
/** Font sizes by label, for the present layout and font. */
const sizes = new Map<string, number>();
let sizedWithFont = false;

export function fdOn(): boolean {
  return froCtxOk() && !S.running && !S.cranking && Math.abs(S.speed) < 0.5 && !levelOver() && !S.tow;
}

export function fdRects(): SettingBox[] {
  const count = FRO.flag ? 3 : 2;
  if (layout.width === shell.DW && layout.boxes.length === count) return layout.boxes;
  const { y, h } = START_BTN;
  const left = START_BTN.x + START_BTN.w + GAP;
  const w = clamp(Math.floor((shell.DW - RIGHT_MARGIN - GAP * count - left) / count), count === 3 ? 120 : 150, 292);
  const boxes = SETTINGS.slice(0, count).map((setting, i) => {
    const x = left + i * (w + GAP);
    return {
      setting,
      box: { x, y, w, h },
      segments: setSegRects({ x: x + 6, y: y + 30, w: w - 12, h: 28 }, setting.labels.length),
    };
  });
  layout = { width: shell.DW, boxes };
  sizes.clear();
  return boxes;
}

/** The font size at which a label, in spaced capitals, fits a width. */
export function fdFs(label: string, room: number): number {
  const capitals = upperCase(label);
  shell.ctx.font = boldFont(LABEL_SIZE);
  const width = shell.ctx.measureText(capitals).width + 1.5 * capitals.length + 10;
  return width > room ? Math.max(9, Math.floor((LABEL_SIZE * room) / width)) : LABEL_SIZE;
}

function drawSegment(rect: Rect, label: string, chosen: boolean): void {
  const size = sizes.get(label) ?? fdFs(label, rect.w);
  sizes.set(label, size);
  setNeon(rect, label, chosen ? TONE.info : TONE.success, size, { dim: !chosen });
}

export function drawFdPanel(): void {
  if (!fdOn()) return;
  if (sizedWithFont !== FONT_RDY.ok) sizes.clear();
  sizedWithFont = FONT_RDY.ok;
  const { ctx } = shell;
  ctx.save();
  for (const { setting, box, segments } of fdRects()) {
    roundRect(box.x, box.y, box.w, box.h, 10);
    ctx.fillStyle = 'rgba(10,14,22,0.88)';
    ctx.fill();
    ctx.lineWidth = 1.5;
    ctx.strokeStyle = '#3a465c';
    ctx.stroke();
    ctx.font = boldFont(11);
    ctx.fillStyle = TONE.muted;
    ctx.textAlign = 'left';
    ctx.textBaseline = 'middle';
    ctx.fillText(_L(setting.title), box.x + 10, box.y + 16);
    for (let i = 0; i < segments.length; i++) drawSegment(segments[i], _L(setting.labels[i]), i === setting.chosen());
  }
  ctx.restore();
}

/** True when the panel has taken the tap, be it only with its body. */
export function fdTap(point: Point): boolean {
  const tapped = fdOn() ? fdRects().find(({ box }) => inRect(point, box)) : undefined;
  if (!tapped) return false;
  const value = tapped.segments.findIndex((segment) => inRect(point, segment));
  if (value >= 0) {
    tapped.setting.choose(value);
    upgradeBlip();
  }
  return true;
}
