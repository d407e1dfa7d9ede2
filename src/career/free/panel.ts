/** Free drive's settings, beside the ignition button while the car stands with its engine off. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { FD } from '../../drive/lanes';
import { levelOver } from '../../drive/level';
import { froCtxOk } from '../../drive/plainDrive';
import { FRO } from '../../drive/racers';
import { _L, _T, upperCase } from '../../i18n/text';
import { glassPanel, pushKey } from '../../render/hud/materials';
import { LEGEND, LIGHT, YELLOW } from '../../render/hud/style';
import { changeWeather } from '../../render/world/weather/change';
import { R } from '../../shell/canvas';
import { label, writeCentred } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { setSegRects } from '../../shell/widgets/neonButton';
import { START_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { fdSet } from './freeDrive';
import { froSetMode } from './online';

/**
 * A value is a label's position counted from 0: choose() gets the index of the tapped segment and
 * chosen() must return the same index for that segment to light, so reordering labels changes what
 * the stored numbers mean.
 */
interface Setting {
  title: string;
  labels: string[];
  chosen(): number;
  choose(value: number): void;
}

/**
 * The order counts: fdRects() takes the first two or three entries, so the mode has to stay last
 * to drop out when FRO.flag is off.
 */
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
const ON_LIT_KEY = '#1a1206';

interface SettingBox {
  setting: Setting;
  box: Rect;
  segments: Rect[];
}

/**
 * The empty list never matches a count of 2 or 3, so the first fdRects() call always builds the
 * boxes.
 */
let layout = { width: 0, boxes: [] as SettingBox[] };

/** Whether free drive's settings show: while the car stands with its engine off. */
export function fdOn(): boolean {
  return froCtxOk() && !S.running && !S.cranking && Math.abs(S.speed) < 0.5 && !levelOver() && !S.tow;
}

/** The boxes of free drive's settings. */
export function fdRects(): SettingBox[] {
  const count = FRO.flag ? 3 : 2;
  if (layout.width === shell.DW && layout.boxes.length === count) return layout.boxes;
  const { y, h } = START_BTN;
  const left = START_BTN.x + START_BTN.w + GAP;
  // The boxes share the room between the ignition button and the right margin. With left at 200
  // and a screen 1280 wide, three boxes get (1280 - 212 - 24 - 200) / 3, floored to 281; two would
  // get 426 and are held at 292. On a narrow screen the minimum of 120 or 150 wins over the
  // margin.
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
  return boxes;
}

function paintSetting({ setting, box, segments }: SettingBox): void {
  glassPanel(box, 10);
  label(_L(setting.title), box.x + 10, box.y + 16, boldFont(11), LEGEND, 'left');
  segments.forEach((key, i) => {
    const chosen = i === setting.chosen();
    // pushKey() gives the line on which the text is centred, so the rectangle passed on is shifted
    // up by half the key's height.
    const y = pushKey(key, 7, chosen ? YELLOW : INK.dim, chosen ? 'lit' : 'ready');
    writeCentred(
      upperCase(_L(setting.labels[i])),
      { ...key, y: y - key.h / 2 },
      LABEL_SIZE,
      chosen ? ON_LIT_KEY : LIGHT,
    );
  });
}

const PANEL = R(() => ({ ...START_BTN, w: shell.DW - RIGHT_MARGIN - START_BTN.x }));
const drawSettings = keptPicture(PANEL, () => fdRects().forEach(paintSetting));

/** Draws free drive's settings, if they show. */
export function drawFdPanel(): void {
  // These are the values that paintSetting() reads through chosen() to pick the lit keys; null
  // stands in while the mode has no box.
  if (fdOn()) drawSettings(FD.trf, FD.wx, FRO.flag ? FRO.mode : null);
}

/** True when the panel has taken the tap, be it only with its body. */
export function fdTap(point: Point): boolean {
  const tapped = fdOn() ? fdRects().find(({ box }) => inRect(point, box)) : undefined;
  if (!tapped) return false;
  // A tap on the title strip or between segments gives -1: nothing is chosen, yet the tap still
  // counts as taken and goes no further.
  const value = tapped.segments.findIndex((segment) => inRect(point, segment));
  if (value >= 0) {
    tapped.setting.choose(value);
    upgradeBlip();
  }
  return true;
}
