/** The title on the main menu: the brand's lettering over a slanted strip with the maker's line. */

import { _L } from '../../i18n/text';
import { MAKER_NAME, PRODUCT_NAME } from '../../shell/build';
import { box, polygon, withStops } from '../../shell/draw/shapes';
import { boldFont, font, setFont } from '../../shell/fonts';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';

/** The strip's two colours, its text's colour and size, its height, the slant of its end, and a line along its top. */
interface StripStyle {
  s0: string;
  s1: string;
  sTxt: string;
  ts: number;
  h: number;
  cut: number;
  hl?: string;
}

/** The colours of the strip under the menu's logo. */
export const ZQH_H1: StripStyle = {
  s0: 'rgba(78,205,196,0.92)',
  s1: 'rgba(78,163,205,0.8)',
  sTxt: '#0b0e13',
  ts: 11,
  h: 22,
  cut: 10,
};

const X = 60;
const BASELINE = 82;
const STRIP_TOP = 104;
const STRIP_W = 272;
const TITLE = { size: 50, widest: 540 };
/** The lettering's picture, and where it stands: below the money, which may reach far left. Until it has arrived, the name is written in chrome. */
export const LETTERING = 'logo';
const LETTERING_AT = { x: 38, y: 35, w: 298, h: 70 };
const CHROME = [
  [0, '#ffffff'],
  [0.38, '#d9ecff'],
  [0.5, '#6f8aa6'],
  [0.53, '#43566b'],
  [0.75, '#b4d3ee'],
  [1, '#f1f8ff'],
] as const;

function measured(text: string, face: string): number {
  setFont(shell.ctx, face);
  return shell.ctx.measureText(text).width;
}

function drawStrip(w: number, { s0, s1, h, cut, hl }: StripStyle): void {
  const [left, right] = [X - 20, X + w + 40];
  const fill = withStops(shell.ctx.createLinearGradient(left, 0, right, 0), [
    [0, s0],
    [0.82, s1],
    [1, 'rgba(78,163,205,0)'],
  ]);
  polygon(fill, [left, STRIP_TOP, right, STRIP_TOP, right - cut, STRIP_TOP + h, left, STRIP_TOP + h]);
  if (hl) box(hl, left, STRIP_TOP, 0.9 * w, 1);
}

function drawChrome(title: string, size: number): void {
  const { ctx } = shell;
  setFont(ctx, boldFont(size));
  ctx.lineJoin = 'round';
  ctx.save();
  Object.assign(ctx, { shadowColor: 'rgba(0,0,0,0.9)', shadowBlur: 12, shadowOffsetY: 4 });
  ctx.strokeStyle = '#141a22';
  ctx.lineWidth = 7;
  ctx.strokeText(title, X, BASELINE);
  ctx.restore();
  ctx.fillStyle = '#323a46';
  ctx.fillText(title, X, BASELINE + 3);
  ctx.fillStyle = withStops(ctx.createLinearGradient(0, BASELINE - 0.78 * size, 0, BASELINE + 2), CHROME);
  ctx.fillText(title, X, BASELINE);
  ctx.strokeStyle = 'rgba(255,255,255,0.5)';
  ctx.lineWidth = 1;
  ctx.strokeText(title, X, BASELINE);
}

/** The corners of a star that begins straight up, as x, y, x, y… */
export function starPoints(x: number, y: number, points: number, outer: number, inner: number): number[] {
  return Array.from({ length: 2 * points }, (_, corner) => {
    const [radius, angle] = [corner % 2 ? inner : outer, (corner * Math.PI) / points];
    return [x + radius * Math.sin(angle), y - radius * Math.cos(angle)];
  }).flat();
}

function drawMakerLine(w: number, { sTxt, ts, h }: StripStyle): void {
  const { ctx } = shell;
  const maker = `${MAKER_NAME.toUpperCase()}  — `;
  const slogan = _L('manuel vites & kavrama simülasyonu');
  const makerWidth = measured(maker, boldFont(ts));
  const squeeze = Math.min(1, (0.92 * w) / (makerWidth + measured(slogan, font(ts))));
  ctx.transform(squeeze, 0, 0, 1, X, STRIP_TOP + h / 2 + 0.36 * ts);
  ctx.fillStyle = sTxt;
  ctx.fillText(slogan, makerWidth, 0);
  setFont(ctx, boldFont(ts));
  ctx.fillText(maker, 0, 0);
}

function drawWrittenName(): void {
  const title = PRODUCT_NAME.toUpperCase();
  const size = Math.min(TITLE.size, Math.floor((TITLE.size * TITLE.widest) / measured(title, boldFont(TITLE.size))));
  const w = measured(title, boldFont(size));
  drawChrome(title, size);
  polygon('rgba(235,248,255,0.95)', starPoints(X + 0.83 * w, BASELINE - 0.62 * size, 4, 9, 0.22 * 9));
}

/** Draws the menu's logo with its strip. */
export function zqLogoH(style: StripStyle): void {
  const { ctx } = shell;
  const { x, y, w, h } = LETTERING_AT;
  ctx.save();
  ctx.textAlign = 'left';
  ctx.textBaseline = 'alphabetic';
  ctx.imageSmoothingQuality = 'high';
  drawStrip(STRIP_W, style);
  if (imgOk(LETTERING)) ctx.drawImage(img(LETTERING), x, y, w, h);
  else drawWrittenName();
  drawMakerLine(STRIP_W, style);
  ctx.restore();
}
