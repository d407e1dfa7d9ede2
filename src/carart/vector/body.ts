import { TAU } from '../../core/math';
import { type PaintShades, paint } from '../../garage/paint';
import { bodyVar } from '../../garage/variants';
import { cache } from '../../shell/cache';
import { framedArc, framedDisc, slab } from '../../shell/draw/panels';
import { withStops } from '../../shell/draw/shapes';
import { write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { shell } from '../../shell/state';
import { lines, shape } from './pen';

export const CARBON = '#23272f';
const TRIM = '#1a1e26';
const BLACK_TRIM = '#0d1117';
const RED = '#c0392b';
const CREASE = 'rgba(0,0,0,0.4)';
const WEAVE = 'rgba(255,255,255,0.06)';
/** The variant of rear quarter and bonnet that is bare carbon. */
const IN_CARBON = 2;

/** The gradients of the last few paints. */
export const GK_PNT = cache<PaintShades, CanvasGradient>({ scope: 'lasting', limit: 4 });

function paintGrad(P: PaintShades): CanvasGradient {
  const known = GK_PNT.get(P);
  if (known) return known;
  const gradient = withStops(shell.ctx.createLinearGradient(0, -18, 0, 36), [
    [0, P.c[0]],
    [0.45, P.c[1]],
    [0.75, P.c[2]],
    [1, P.c[3]],
  ]);
  return GK_PNT.keep(P, gradient);
}

const makeGlass = () =>
  withStops(shell.ctx.createLinearGradient(0, -14, 0, 2), [
    [0, '#b9d8f2'],
    [0.5, '#6f92b8'],
    [1, '#3d5878'],
  ]);

function panel(outline: string, P: PaintShades, carbon = false): void {
  shape(outline, carbon ? CARBON : paintGrad(P), carbon ? BLACK_TRIM : P.line, 1.5);
}

function wheelArch(x: number, radius: number): void {
  framedArc(x, 33, radius, Math.PI, TAU, 'rgba(10,10,14,0.9)');
}

/** Cabin and doors; from variant 1 with a skirt, from 2 with a roof stripe and a racing number. */
export function gcShell(variant: number, P: PaintShades): void {
  panel('M24 3 Q30 -14 44 -17 H82 Q94 -14 100 1 V34 H24 Z', P);
  lines('M46 -15 H80', 'rgba(255,220,200,0.45)', 2);
  shape('M33 0 Q35 -11 46 -13 H58 V0 Z M64 -13 H80 Q90 -11 95 0 H64 Z', gradG('vectorGlass', makeGlass));
  shape('M58 -13 h6 v13 h-6 Z', P.line);
  lines('M61 0 L60 32 M96 2 V32', 'rgba(0,0,0,0.45)', 1.2);
  slab(66, 8, 13, 3.5, 1.5, P.c[3]);
  shape('M26 30 h74 v4 h-74 Z', 'rgba(0,0,0,0.3)');
  shape('M93 -2 L101 -6 V-1 Z', P.c[2]);
  if (variant >= 1) slab(26, 31, 74, 3.5, 1.5, TRIM);
  if (variant < 2) return;
  shape('M44 -17.5 h38 v2 h-38 Z', 'rgba(255,255,255,0.85)');
  framedDisc(72, 16, 9, '#e8ecf4');
  write('7', 72, 16, boldFont(10), '#10151f', 'center');
}

/** The rear quarter: 1 wide, 2 carbon. */
export function gcTrunkQ(variant: number, P: PaintShades): void {
  panel('M-4 7 L24 3 L27 34 H-4 Z', P, variant === IN_CARBON);
  if (variant === IN_CARBON) lines('M-2 6 l6 28 M4 6 l6 28 M10 6 l6 28 M16 6 l6 28 M22 6 l6 28', WEAVE);
  lines('M-2 9 L20 6', CREASE);
  if (variant === 1) framedArc(22, 33, 21, Math.PI, TAU, '', P.c[0], 3);
  wheelArch(22, variant === 1 ? 20 : 19);
}

/** Bonnet and front quarter: 1 vented, 2 carbon. */
export function gcHoodF(variant: number, P: PaintShades): void {
  panel('M97 1 L118 6 L120 14 V34 H97 Z', P, variant === IN_CARBON);
  if (variant === IN_CARBON) lines('M99 2 l4 32 M105 2 l4 32 M111 2 l4 32 M117 2 l4 32', WEAVE);
  if (variant === 1) shape('M101 4 h4 v1.8 h-4 Z M106.5 5.2 h4 v1.8 h-4 Z M112 6.4 h4 v1.8 h-4 Z', 'rgba(0,0,0,0.55)');
  lines('M99 3.5 L117 8', CREASE);
  wheelArch(96, 19);
}

/** The front bumper; from variant 1 with grille and splitter, from 2 with a long splitter and a canard. */
export function gcFBump(variant: number, P: PaintShades): void {
  panel('M116 6 H118 Q128 10 128 22 Q128 32 120 34 H116 Z', P);
  slab(120, 10, 8, 6, 2, '#ffe9a8');
  if (variant < 1) return;
  slab(118, 25, 9, 5, 1.5, TRIM);
  slab(119, 33, 11, 2.5, 1, TRIM);
  if (variant < 2) return;
  slab(118, 34, 16, 3, 1, BLACK_TRIM);
  shape('M126 18 L133 16 V19 Z', RED);
}

/** The rear bumper; from variant 1 with a diffuser, from 2 with a wide one and a tow hook. */
export function gcRBump(variant: number, P: PaintShades): void {
  panel('M1 7 H-4 Q-12 12 -10 26 Q-11 32 -4 34 H1 Z', P);
  slab(-10, 13, 5, 9, 2, '#7a1d14');
  if (variant < 1) return;
  slab(-9, 31, 11, 4, 1, TRIM);
  lines('M-6 31.5 v3 M-3 31.5 v3 M0 31.5 v3', 'rgba(255,255,255,0.15)');
  if (variant < 2) return;
  slab(-13, 31, 16, 4.5, 1, BLACK_TRIM);
  framedDisc(-7, 24, 2.2, RED);
}

/** The panels by their slot, back to front. */
export const PANELS = [
  { slot: 'shell', draw: gcShell },
  { slot: 'trunk', draw: gcTrunkQ },
  { slot: 'hood', draw: gcHoodF },
  { slot: 'rbump', draw: gcRBump },
  { slot: 'fbump', draw: gcFBump },
] as const;

/** The body of the player's car, for when its picture is missing. */
export function gcBody(): void {
  const P = paint();
  for (const { slot, draw } of PANELS) draw(bodyVar(slot), P);
}
