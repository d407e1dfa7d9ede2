/** The race that the host chooses. Everybody sees it; a guest's taps change nothing. */

import { inRect, type Point, type Rect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { mpIsHost } from '../../drive/seats';
import { _L } from '../../i18n/text';
import { mpCfgSend } from '../../multiplayer/hostSettings';
import { lig3RoomAuto } from '../../multiplayer/matches';
import { mpWxNorm } from '../../multiplayer/race/payload';
import { mpSeriesReset } from '../../multiplayer/race/series';
import { KOPRU_ACIK } from '../../render/fx/debris/jumps';
import { framed } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { drawChip } from './chip';
import {
  LANES_X,
  rmJumpRect,
  rmLaneRect,
  rmOptRect,
  rmSerRect,
  rmTrfRect,
  rmTypeRect,
  rmWxRect,
  SETTINGS,
  WEATHER_CAPTION,
} from './layout';
import { ag3dOdaCiz, tapMaps } from './maps';
import { isStraightRace, RM_TYPES } from './raceTypes.data';

/**
 * The place of the rolling starts in RM_TYPES; it must move along if that order changes.
 */
const ROLL = 2;
/**
 * The position in the list is the value of MPL.smode, so the order must stay. As functions, these
 * lists fetch their texts at each use rather than once on loading.
 */
const SERIES = () => [
  { label: _L('TEK MAÇ'), colour: '#aab6c8' },
  { label: _L('⚔ Bo3 — 2 GALİBİYET'), colour: INK.purple },
  { label: _L('🏆 TURNUVA — 3 AYAK'), colour: INK.gold },
];
/**
 * In the order of the weather index that the room keeps in MPL.wxIdx.
 */
const WEATHERS = () => [
  { label: _L('OTO'), colour: '#aab6c8' },
  { label: _L('KURU'), colour: INK.gold },
  { label: _L('YAĞMUR'), colour: INK.blue },
];
/**
 * In the order of MPL.trfIdx, where 0 means no traffic and anything above it forces the lanes
 * open.
 */
const TRAFFIC = () => [
  { label: _L('KAPALI'), colour: '#aab6c8' },
  { label: _L('AZ'), colour: INK.green },
  { label: _L('ORTA'), colour: INK.gold },
  { label: _L('YOĞUN'), colour: INK.red },
];

/** The kind of the race, by the room's index of its distance. */
export const rmTypeIdx = (): number =>
  RM_TYPES.findIndex(({ options }) => options.some(({ di }) => di === MPL.distIdx));

/** The league's room has a distance of its own, but for rolling starts. */
const serverChoosesDistance = (): boolean => lig3RoomAuto() && rmTypeIdx() !== ROLL;

const heading = (text: string, x: number, y: number, colour: string = INK.grey): void =>
  write(text, x, y, boldFont(11), colour);

function drawHeading(guest: boolean): void {
  const { x, y, w } = SETTINGS;
  const title = _L('🏁 YARIŞ AYARI') + (lig3RoomAuto() ? _L(' · 3 km') : '');
  write(title, x + 16, y + 15, boldFont(13), INK.white);
  if (!guest) return;
  // What the title leaves free, less the margins; the guest's note is fitted into it.
  const room = w - widthOf(title, boldFont(13)) - 44;
  writeFitted(_L('★ ev sahibi seçiyor — canlı görüyorsun'), x + w - 14, y + 15, 11, INK.gold, 'right', room, font);
}

function drawType(dim: boolean): void {
  const current = rmTypeIdx();
  // Relies on the distance being one of the listed indexes, 0 to 7. Index 4, for example, gives
  // type 1; an unlisted one would give -1, and there is no entry to take apart.
  const { options, colour } = RM_TYPES[current];
  for (const [i, type] of RM_TYPES.entries()) {
    drawChip(rmTypeRect(i), _L(type.label), { chosen: i === current, colour: type.colour, size: 14, dim });
  }
  // A single chip in place of the options, shown as chosen because there is nothing to choose.
  if (serverChoosesDistance()) {
    drawChip(rmOptRect(0, 1), _L('3 km · sunucu belirler'), { chosen: true, colour });
    return;
  }
  for (const [i, { di, label }] of options.entries()) {
    drawChip(rmOptRect(i, options.length), _L(label), { chosen: di === MPL.distIdx, colour, size: 13, dim });
  }
}

function drawRules(): void {
  const type = rmTypeIdx();
  const { rules } = RM_TYPES[type];
  // Straight races show their first rule only and higher up, as the traffic row begins at 353. The
  // others have no such row and list all rules at 344, 363 and 382.
  const [lines, top] = isStraightRace(type) ? [rules.slice(0, 1), 330] : [rules, 344];
  for (const [i, line] of lines.entries()) {
    writeFitted(_L(line), SETTINGS.x + 18, top + 19 * i, 11, '#9fb0c8', 'left', SETTINGS.w - 36, font);
  }
}

function drawTraffic(dim: boolean): void {
  const x = SETTINGS.x + 18;
  const on = MPL.trfIdx > 0;
  const caption = (text: string, left: number, room: number) =>
    writeFitted(text, left, 353, 11, INK.grey, 'left', room);
  caption(_L('🚗 TRAFİK'), x, 62);
  for (const [i, { label, colour }] of TRAFFIC().entries()) {
    drawChip(rmTrfRect(i), label, { chosen: i === MPL.trfIdx, colour, size: 10.5, dim });
  }
  caption(_L('↕ ŞERİT'), LANES_X.x, 50);
  // Dimmed for the host too while there is traffic, since tapping it would be refused.
  drawChip(rmLaneRect(0), _L('KAPALI'), { chosen: !MPL.laneOn, colour: '#aab6c8', size: 10.5, dim: dim || on });
  drawChip(rmLaneRect(1), on ? _L('AÇIK 🔒') : _L('AÇIK'), {
    chosen: MPL.laneOn > 0,
    colour: INK.teal,
    size: 10.5,
    dim,
  });
  // Without the bridges their row is not drawn at all.
  if (!KOPRU_ACIK) return;
  writeFitted(_L('🌉 KÖPRÜ'), x, 379, 11, INK.grey, 'left', 62);
  drawChip(rmJumpRect(0), _L('KAPALI'), { chosen: !MPL.jumpOn, colour: '#aab6c8', size: 10, dim });
  drawChip(rmJumpRect(1), _L('AÇIK'), { chosen: MPL.jumpOn > 0, colour: INK.orange, size: 10, dim });
  const note = _L('güverte sonunda uçarsın · havada çekiş yok · inişte kıvılcım');
  if (MPL.jumpOn) writeFitted(note, x + 236, 379, 10, INK.grey, 'left', SETTINGS.w - 260, font);
}

export function drawSettings(): void {
  const dim = !mpIsHost();
  const { x } = SETTINGS;
  framed(SETTINGS, 14, '#0e1521', INK.line, 1.4);
  drawHeading(dim);
  drawType(dim);
  heading(_L('SERİ:'), x + 18, 214);
  for (const [i, { label, colour }] of SERIES().entries()) {
    drawChip(rmSerRect(i), label, { chosen: i === MPL.smode, colour, size: 12, dim });
  }
  heading(_L('HARİTA:'), x + 18, 273);
  ag3dOdaCiz(dim);
  if (!lig3RoomAuto()) {
    writeFitted(_L('🌧 HAVA'), WEATHER_CAPTION.x, 273, 11, INK.grey, 'left', WEATHER_CAPTION.w);
    for (const [i, { label, colour }] of WEATHERS().entries()) {
      // The stored index is normalised before it is compared with the chip's.
      drawChip(rmWxRect(i), label, { chosen: i === mpWxNorm(MPL.wxIdx), colour, size: 10, dim });
    }
  }
  drawRules();
  // The only types for which tapRoad accepts a tap, so the chips and their taps appear together.
  if (isStraightRace(rmTypeIdx())) drawTraffic(dim);
}

/**
 * Puts the settings into one string to compare before and after. A setting that choose is to
 * change must be listed here, or its change alone would not be sent; bo3 can be absent because it
 * follows smode.
 */
const chosen = (): string => [MPL.distIdx, MPL.smode, MPL.wxIdx, MPL.trfIdx, MPL.laneOn, MPL.jumpOn].join();

/** Changes the race, and tells the others; nothing when it is so already. */
function choose(change: Partial<typeof MPL>): void {
  const before = chosen();
  // Written before sending, as mpCfgSend is handed nothing and has to find the new values in MPL.
  Object.assign(MPL, change);
  if (chosen() !== before) mpCfgSend();
}

/**
 * Gives the index of the first rectangle that holds the point, or -1 when none does.
 */
const hitIn = (at: Point, count: number, rectOf: (i: number) => Rect): number =>
  Array.from({ length: count }, (_, i) => rectOf(i)).findIndex((r) => inRect(at, r));

function tapType(at: Point): boolean {
  const type = hitIn(at, RM_TYPES.length, rmTypeRect);
  if (type >= 0) {
    // Another type starts with its first distance, so type 1 sets index 3. Tapping the current
    // type changes nothing, which keeps 8000 m from falling back to 5000 m.
    if (type !== rmTypeIdx()) choose({ distIdx: RM_TYPES[type].options[0].di });
    return true;
  }
  const { options } = RM_TYPES[rmTypeIdx()];
  // The fixed chip takes the tap but has no effect.
  if (serverChoosesDistance()) return inRect(at, rmOptRect(0, 1));
  // The rectangles depend on the number of options, so the same count as in the drawing has to be
  // passed.
  const option = hitIn(at, options.length, (i) => rmOptRect(i, options.length));
  if (option >= 0) choose({ distIdx: options[option].di });
  return option >= 0;
}

function tapSeries(at: Point): boolean {
  const smode = hitIn(at, SERIES().length, rmSerRect);
  if (smode >= 0 && smode !== MPL.smode) {
    // Only on a real change: tapping the current mode again must not wipe the series that is
    // running.
    mpSeriesReset();
    // The flag bo3 repeats what smode 1 says, so both are set together.
    choose({ smode, bo3: smode === 1 });
  }
  return smode >= 0;
}

function tapWeather(at: Point): boolean {
  // The league's room shows no weather chips, so the -1 lets taps in their place go on to the next
  // group.
  const wxIdx = lig3RoomAuto() ? -1 : hitIn(at, WEATHERS().length, rmWxRect);
  if (wxIdx >= 0) {
    MPL.err = '';
    choose({ wxIdx });
  }
  return wxIdx >= 0;
}

function tapRoad(at: Point): boolean {
  // On other types these chips are not drawn, and the tap is left to whatever comes next.
  if (!isStraightRace(rmTypeIdx())) return false;
  const trfIdx = hitIn(at, TRAFFIC().length, rmTrfRect);
  const lane = hitIn(at, 2, rmLaneRect);
  const jump = hitIn(at, 2, rmJumpRect);
  if (trfIdx >= 0) {
    MPL.err = '';
    // Spreading false adds nothing: index 2 gives trfIdx 2 with laneOn 1, while index 0 leaves
    // laneOn as it was.
    choose({ trfIdx, ...(trfIdx > 0 && { laneOn: 1 }) });
  } else if (lane >= 0) {
    // In traffic nobody gets through without them.
    const locked = lane === 0 && MPL.trfIdx > 0;
    // Set on either path, so an allowed tap also clears the refusal left by an earlier one.
    MPL.err = locked ? _L('🚗 Trafik açıkken şerit değiştirme kapatılamaz.') : '';
    if (!locked) choose({ laneOn: lane ? 1 : 0 });
  } else if (jump < 0) return false;
  else if (KOPRU_ACIK) choose({ jumpOn: jump ? 1 : 0 });
  // A refused tap counts as taken too, so it does not fall through to the controls tried later.
  return true;
}

/** True when the host has tapped one of the race's settings. */
export const tapSettings = (at: Point): boolean =>
  tapType(at) || tapSeries(at) || tapMaps(at) || tapWeather(at) || tapRoad(at);
