/** A career level's own readouts. They belong to the world: the night veil and the cars are drawn over them. */

import type { Rect } from '../../../core/geometry';
import { clamp01 } from '../../../core/math';
import { faultKinds } from '../../../drive/faults';
import { activeLevel, LS } from '../../../drive/level';
import { careerHazard } from '../../../drive/signals';
import type { Fault, Level } from '../../../drive/types/level';
import { percentText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { R } from '../../../shell/canvas';
import { box, plate, standAt } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont, setFont } from '../../../shell/fonts';
import { keptPicture } from '../../../shell/keptPicture';
import { UIM } from '../../../shell/margins';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { CAREER_HAZARD_WARN_D, PED_SAFE } from '../../../vehicle/constants';
import { type Passenger, S } from '../../../vehicle/state';
import { embossed, keptPanel, pushKey } from '../../hud/materials';
import { blink, GREY, LEGEND, TRACK } from '../../hud/style';
import { SIGNAL_COLOURS } from './crossings';
import { drawGradeBadge, drawLevelMap } from './routeMap';

/** The snow chains' button. */
export const CHAIN_BTN: Rect = { x: 14 + UIM, y: ROAD_Y + 160, w: 100, h: 32 };

const GREEN = '#54c47a';
const TEAL = '#4ecdc4';
const RED = '#ff6b6b';

const BANNER = R(() => ({ x: shell.DW / 2 - 90, y: ROAD_Y + 46, w: 180, h: 26 }));
/** The chip and the comfort bar are drawn from their own corner. */
const drawChipGlass = keptPanel({ x: 0, y: 0, w: 148, h: 28 }, 8);
const drawComfortGlass = keptPanel({ x: 0, y: 0, w: 144, h: 26 }, 7);
const drawBannerGlass = keptPanel(BANNER, 8);
const FAULT_BADGE = { x: 14, y: ROAD_Y + 196, w: 0, h: 24 };
const drawFaultGlass = keptPanel(FAULT_BADGE, 7);

function drawFuellingBanner(): void {
  drawBannerGlass(blink(8) ? GREEN : '#357a4d');
  label(_L('⛽ DOLUYOR — 🪙30/litre'), shell.DW / 2, ROAD_Y + 59.5, boldFont(12), GREEN, 'center', 170);
}

/** The next light or crossing, with a bar that fills as it nears. */
function drawHazardChip(level: Level): void {
  const hazard = careerHazard(level, S.dist);
  if (!hazard) return;
  const isLight = hazard.type === 'light';
  const colour = isLight ? SIGNAL_COLOURS[hazard.state] : (hazard.progress ?? 0) >= PED_SAFE ? GREEN : '#ff9f43';
  const ctx = standAt(shell.DW / 2 - 74, ROAD_Y + (LS.elev ? 52 : 40));
  drawChipGlass(colour);
  box(TRACK, 7, 22, 134, 3);
  box(colour, 7, 22, Math.max(5, 134 * (1 - hazard.gap / CAREER_HAZARD_WARN_D)), 3);
  label(`${isLight ? '🚦' : '🚶'} ${Math.max(0, Math.round(hazard.gap))} m`, 74, 12.5, boldFont(15), colour);
  ctx.restore();
}

function measureBadge(fault: Fault): void {
  const faults = faultKinds(fault);
  setFont(shell.ctx, boldFont(10));
  LS.fltK = faults.length;
  LS.fltT = _L('🔧 ARIZA: ') + faults.map(({ name }) => _L(name)).join('+');
  LS.fltW = shell.ctx.measureText(LS.fltT).width + 20;
}

function drawFaultBadge(fault: Fault): void {
  if (LS.fltK < 0) measureBadge(fault);
  FAULT_BADGE.w = LS.fltW;
  drawFaultGlass('#e05548');
  label(LS.fltT, 24, ROAD_Y + 208.5, boldFont(10), '#ff8a80', 'left');
}

/** Chains can be fitted or taken off only at a standstill. */
const standing = (): boolean => Math.abs(S.speed) < 0.5;

const drawChainButton = keptPicture(CHAIN_BTN, () => {
  const { x, w } = CHAIN_BTN;
  const y = pushKey(CHAIN_BTN, 8, TEAL, S.chain ? 'down' : standing() ? 'ready' : 'off');
  const text = S.chain ? _L('⛓ ZİNCİR TAKILI') : _L('⛓ ZİNCİR TAK');
  embossed(text, x + w / 2, y + 0.5, 11, S.chain || standing() ? '#fff' : GREY, w - 10);
});

function drawComfortBar({ hp, min }: Passenger): void {
  const critical = hp < min;
  const ctx = standAt(14, ROAD_Y + 124);
  drawComfortGlass(critical ? RED : undefined);
  label(_L('KONFOR'), 5, 13.5, boldFont(9), LEGEND, 'left', 39);
  plate('#232b38', 46, 8, 62, 10, 3);
  if (hp > 1) plate(critical ? RED : hp >= 90 ? TEAL : '#ffd166', 47, 9, 60 * clamp01(hp / 100), 8, 2);
  label(percentText(Math.round(hp)), 138, 13.5, boldFont(10), critical ? RED : '#c8d2e0', 'right');
  ctx.restore();
}

/** Leaves camera space for the screen's, with none of the road's tilt: a climb would push the map under the top bar. */
function ontoScreen(): CanvasRenderingContext2D {
  const { ctx, RSD } = shell;
  ctx.save();
  ctx.setTransform(RSD, 0, 0, RSD, 0, 0);
  return ctx;
}

/** What tells the way ahead, at the top. */
export function drawLevelGuides(): void {
  const level = activeLevel();
  if (!level) return;
  const ctx = ontoScreen();
  if (LS.fueling) drawFuellingBanner();
  drawLevelMap(level);
  drawGradeBadge(level);
  drawHazardChip(level);
  ctx.restore();
}

/** What tells of the car and its passenger, at the left. */
export function drawLevelBadges(): void {
  const level = activeLevel();
  if (!level) return;
  const ctx = ontoScreen();
  if (level.fault) drawFaultBadge(level.fault);
  if (level.chainOk) drawChainButton(S.chain, standing());
  if (S.cargo) drawComfortBar(S.cargo);
  ctx.restore();
}
