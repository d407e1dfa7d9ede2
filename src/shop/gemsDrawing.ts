import { GEMS } from '../account/state';
import { monoNow } from '../core/clock';
import { own } from '../core/json';
import { TAU } from '../core/math';
import { garage } from '../garage/state';
import { fmtMoney } from '../i18n/figures';
import { SKIN_CLS } from '../rules/gems.data';
import { framed } from '../shell/draw/panels';
import { widthOf, write } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { gradG } from '../shell/gradients';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { cardSprites } from '../shell/uiSprites';

/** The icon's radius and the gaps around it, as shares of the text size. */
const ICON = 0.42;
const LABEL_GAP = 0.35;
const BALANCE_GAP = 0.3;
const COIN_GAP = 0.8;

/** Points as x, y in units of the radius. */
const OUTLINE = [-1, -0.25, -0.55, -0.8, 0.55, -0.8, 1, -0.25, 0, 0.9];
const FACETS = [
  [-1, -0.25, 1, -0.25],
  [-0.55, -0.8, -0.3, -0.25, 0, 0.9],
  [0.55, -0.8, 0.3, -0.25, 0, 0.9],
];

function trace(points: readonly number[], x: number, y: number, r: number): void {
  shell.ctx.moveTo(x + points[0] * r, y + points[1] * r);
  for (let i = 2; i < points.length; i += 2) shell.ctx.lineTo(x + points[i] * r, y + points[i + 1] * r);
}

export function drawGem(x: number, y: number, r: number, colour: string = INK.gem): void {
  const { ctx } = shell;
  ctx.save();
  ctx.lineJoin = 'round';
  ctx.beginPath();
  trace(OUTLINE, x, y, r);
  ctx.closePath();
  ctx.fillStyle = colour;
  ctx.fill();
  ctx.strokeStyle = 'rgba(0,0,0,0.45)';
  ctx.lineWidth = Math.max(1, 0.12 * r);
  ctx.stroke();

  ctx.beginPath();
  for (const facet of FACETS) trace(facet, x, y, r);
  ctx.strokeStyle = 'rgba(255,255,255,0.55)';
  ctx.lineWidth = Math.max(0.8, 0.09 * r);
  ctx.stroke();

  ctx.beginPath();
  ctx.ellipse(x - 0.35 * r, y - 0.55 * r, 0.16 * r, 0.09 * r, -0.5, 0, TAU);
  ctx.fillStyle = 'rgba(255,255,255,0.7)';
  ctx.fill();
  ctx.restore();
}

/** A gem and a text after it, aligned as one and made smaller where the room is short; returns their width. */
export function gemLabel(
  x: number,
  y: number,
  text: string,
  largest: number,
  colour: string = INK.white,
  align: 'left' | 'center' | 'right' = 'left',
  room = Number.POSITIVE_INFINITY,
): number {
  const widthAt = (size: number): number => (2 * ICON + LABEL_GAP) * size + widthOf(text, boldFont(size));
  const size = Math.min(largest, Math.floor((largest * room) / widthAt(largest)));
  const indent = (2 * ICON + LABEL_GAP) * size;
  const width = widthAt(size);
  const left = align === 'left' ? x : x - (align === 'right' ? width : width / 2);
  drawGem(left + ICON * size, y, ICON * size);
  write(text, left + indent, y, boldFont(size), colour);
  return width;
}

const coinText = (prefix: string): string => `${prefix}🪙 ${fmtMoney(garage.MONEY)}`;

/** The width that `drawMoneyGem` takes. */
export function moneyGemW(size = 16, prefix = ''): number {
  const face = boldFont(size);
  return (
    widthOf(coinText(prefix), face) + (COIN_GAP + 2 * ICON + BALANCE_GAP) * size + widthOf(fmtMoney(GEMS.bal), face)
  );
}

/** The coin and gem balances, ending at `right`. */
export function drawMoneyGem(right: number, y: number, size = 16, prefix = '', coinColour: string = INK.gold): void {
  const gems = fmtMoney(GEMS.bal);
  const iconRight = right - widthOf(gems, boldFont(size)) - BALANCE_GAP * size;
  write(gems, right, y, boldFont(size), INK.gem, 'right');
  drawGem(iconRight - ICON * size, y, ICON * size);
  write(coinText(prefix), iconRight - (2 * ICON + COIN_GAP) * size, y, boldFont(size), coinColour, 'right');
}

function legendaryFill(width: number): CanvasGradient {
  return gradG(`legendary|${width}`, () => {
    const gradient = shell.ctx.createLinearGradient(0, 0, width, 0);
    gradient.addColorStop(0, '#ff5a1f');
    gradient.addColorStop(1, '#d9142b');
    return gradient;
  });
}

/** The glow of a legendary badge swells and fades in so many steps each way. */
const GLOW_STEPS = 6;
const drawBadge = cardSprites(4 * GLOW_STEPS + 4, 16);

/** A skin's class badge with its top left corner at (x, y); returns its width, 0 for a skin without a class. */
export function drawSkinCls(skin: string, x: number, y: number, big = false): number {
  const skinClass = own(SKIN_CLS, skin);
  if (!skinClass) return 0;
  const legendary = skinClass === 'L';
  const text = legendary ? 'LEGENDARY' : 'EPIC';
  const face = boldFont(big ? 10 : 8);
  const padding = big ? 7 : 5;
  const pill = { x, y, w: widthOf(text, face) + 2 * padding, h: big ? 16 : 12 };
  const swell = legendary ? Math.round(GLOW_STEPS * Math.sin(monoNow() / 380)) / GLOW_STEPS : 0;
  drawBadge(`${text}|${big}|${swell}`, pill, () => {
    const { ctx } = shell;
    ctx.translate(x, y);
    ctx.shadowColor = legendary ? '#ff4a1f' : '#9a5cff';
    if (legendary) ctx.shadowBlur = (big ? 14 : 9) * (0.65 + 0.35 * swell);
    else ctx.shadowBlur = big ? 8 : 5;
    framed({ ...pill, x: 0, y: 0 }, pill.h / 2, legendary ? legendaryFill(pill.w) : '#7b3fe4');
    ctx.shadowBlur = 0;
    write(text, padding, pill.h / 2 + 0.5, face, '#ffffff');
  });
  return pill.w;
}
