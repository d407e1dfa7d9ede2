/** The career screen's icons, as paths in a square of side 1 around the origin. */
import { standAt } from '../../shell/draw/shapes';

const dot = (x: number, y: number, r: number): string =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`;
/** It runs against the outline around it, and so is a hole. */
const KEYHOLE = 'M.035 .21A.07 .07 0 1 0 -.035 .21V.34H.035z';
const LIST_ROWS = [-0.3, 0, 0.3];

const ICONS = {
  /** Padlock, tick, diamond, warning, branch. */
  kilit: {
    stroke: 'M-.21 -.05V-.22A.21 .21 0 0 1 .21 -.22V-.05',
    fill: `M-.28 -.05H.28Q.36 -.05 .36 .03V.4Q.36 .48 .28 .48H-.28Q-.36 .48 -.36 .4V.03Q-.36 -.05 -.28 -.05z${KEYHOLE}`,
  },
  tik: { stroke: 'M-.32 0L-.08 .26L.36 -.28' },
  elmas: { fill: 'M0 -.5L.4 0L0 .5L-.4 0z' },
  uyari: { stroke: 'M0 -.5L.5 .42H-.5zM0 -.16V.08', fill: dot(0, 0.26, 0.06) },
  dal: { stroke: 'M-.3 .45V-.3M-.3 .05Q-.3 -.25 .3 -.3', fill: dot(-0.3, -0.38, 0.12) + dot(0.34, -0.3, 0.12) },
  /** Chevrons: left, back, right, double. */
  sol: { stroke: 'M.2 -.38L-.2 0L.2 .38' },
  sag: { stroke: 'M-.2 -.38L.2 0L-.2 .38' },
  cift: { stroke: 'M-.4 -.3L-.1 0L-.4 .3M0 -.3L.3 0L0 .3' },
  /** The play triangle, and a list. */
  ucgen: { fill: 'M-.3 -.42L.4 0L-.3 .42z' },
  liste: {
    stroke: LIST_ROWS.map((y) => `M-.18 ${y}H.42`).join(''),
    fill: LIST_ROWS.map((y) => dot(-0.36, y, 0.07)).join(''),
  },
};

export type IconKind = keyof typeof ICONS;

const PATHS = new Map<string, Path2D>();

function pathOf(data: string): Path2D {
  const path = PATHS.get(data) ?? new Path2D(data);
  PATHS.set(data, path);
  return path;
}

/** Draws an icon of the career screen. */
export function karIkon(kind: IconKind, cx: number, cy: number, size: number, colour: string): void {
  const { stroke, fill }: { stroke?: string; fill?: string } = ICONS[kind];
  const ctx = standAt(cx, cy, size);
  ctx.strokeStyle = ctx.fillStyle = colour;
  ctx.lineWidth = Math.max(2 / size, 0.1);
  ctx.lineCap = ctx.lineJoin = 'round';
  if (stroke) ctx.stroke(pathOf(stroke));
  if (fill) ctx.fill(pathOf(fill));
  ctx.restore();
}
