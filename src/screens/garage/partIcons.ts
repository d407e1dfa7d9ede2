/** The parts' line drawings, as SVG paths on a square of 24. */
import { own } from '../../core/json';
import { standFrom } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';

const SIDE = 24;

/**
 * A full circle as two half arcs, starting at its leftmost point: ring(12, 12, 1.5) moves to 10.5
 * 12, goes 3 across and 3 back. Its own move lets it follow any other path.
 */
const ring = (x: number, y: number, r: number): string =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;

const BODY_PANEL = `M4 16H2v-4l4-1 3-4h7l3 4 3 1v4h-2M9 16h6${ring(6.5, 16, 2.5)}${ring(17.5, 16, 2.5)}`;

const PART_ICON: Readonly<Record<string, string>> = {
  motor: 'M8 5h7M11.5 5v3M5 10h2l2-2h6l2 3h2V9h3v9h-3v-2h-2l-2 3H9l-2-3H5zM2 10v6M2 13h3',
  turbo: `M11 5a8 8 0 1 0 7.4 5H22V5zM22 3.5v8${ring(11, 13, 3.6)}${ring(11, 13, 0.5)}`,
  clutch: `${ring(12, 12, 9.5)}${ring(12, 12, 5.5)}${ring(12, 12, 1.5)}M12 2.5v4M12 17.5v4M2.5 12h4M17.5 12h4M5.3 5.3 8 8M16 16l2.7 2.7M18.7 5.3 16 8M8 16l-2.7 2.7`,
  tires: 'M9 2h6a3 4 0 0 1 3 4v12a3 4 0 0 1-3 4H9a3 4 0 0 1-3-4V6a3 4 0 0 1 3-4zM9 8l3-2 3 2M9 13l3-2 3 2M9 18l3-2 3 2',
  radiator: 'M3 7h18v13H3zM10 7V4h4v3M7.5 10v7M10.5 10v7M13.5 10v7M16.5 10v7',
  exhaust:
    'M1 13h3M6 9h8a2 2 0 0 1 2 2v4a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2v-4a2 2 0 0 1 2-2zM16 11.5h3v3h-3M21.5 10l1.5-1M21.5 13H23M21.5 16l1.5 1',
  brakes: `${ring(11, 13, 8.5)}${ring(11, 13, 2.5)}M13 2a11 11 0 0 1 9 9l-4.5 1A6.5 6.5 0 0 0 12 6.5zM6 11v.1M7 16.5v.1M12 18.5v.1`,
  inter: 'M5 7h14v10H5zM5 10.3h14M5 13.7h14M5 9l-3 2v8M19 9l3 2v8',
  gearbox: `M5 7v10M12 7v10M19 7v5H5${ring(5, 5, 2)}${ring(12, 5, 2)}${ring(19, 5, 2)}${ring(5, 19, 2)}${ring(12, 19, 2)}`,
  airk: 'M12 1v3M12 20v3M7 4h10M7 20h10M7 7l10 2-10 2.5 10 2L7 16l10 1.5',
};

/**
 * Filled on first use, so each key's path is parsed once; a key without a drawing keeps the body
 * panel under its own name.
 */
const paths = new Map<string, Path2D>();

/** A part's drawing around a point, `size` across. */
export function drawPartIcon(key: string, x: number, y: number, size: number, colour: string): void {
  const path = paths.get(key) ?? new Path2D(own(PART_ICON, key) ?? BODY_PANEL);
  paths.set(key, path);
  const { ctx } = shell;
  const { lineCap, lineJoin } = ctx;
  const before = ctx.getTransform();
  // The scale applies to the stroke as well: at size 48 it is 2, and the line of 1.5 comes out 3
  // wide.
  standFrom(before, x - size / 2, y - size / 2, size / SIDE);
  ctx.lineCap = ctx.lineJoin = 'round';
  ctx.lineWidth = 1.5;
  ctx.strokeStyle = colour;
  ctx.stroke(path);
  // Goes back to the transform read before the drawing, for whatever is drawn next. Line width and
  // stroke colour keep the values set here.
  standFrom(before, 0, 0, 1);
  Object.assign(ctx, { lineCap, lineJoin });
}
