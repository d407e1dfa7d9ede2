/*
 * Paints a rim from circles and lines alone, in one of three designs. `drawPlainRim` moves the
 * origin to the hub and scales the surface until the rim's radius is 1, so the designs give
 * lengths as shares of that radius. Each design then works from back to front through the pen, and
 * the order of its calls is the order of the layers. Spoke angles come from one shared list, and
 * the saved surface state is restored at the end.
 */
import { TAU } from '../core/math';
import { withStops } from '../shell/draw/shapes';
import { fillCircle, type Surface, strokeCircle } from './surfaces';

/** Super sport, classic and normal. */
export type RimClass = 's' | 'k' | 'n';

/** A point by its distance from the hub and its angle from a spoke. */
type Polar = readonly [radius: number, angle: number];
type Shades = readonly [light: string, middle: string, dark: string];

/**
 * Canvas y grows downwards, so a negative quarter turn points up; the spokes follow clockwise, 72
 * degrees apart.
 */
const UP = -Math.PI / 2;
const SPOKES = [0, 1, 2, 3, 4].map((spoke) => UP + (spoke * TAU) / 5);
/**
 * Half a step, 36 degrees: bolts turned by this sit in the gaps.
 */
const BETWEEN_SPOKES = TAU / 10;

/** Draws in a frame whose unit is the rim's radius. `line` is the width of an ordinary line in it. */
class RimPen {
  constructor(
    private readonly g: Surface,
    readonly line: number,
    private readonly pixel: number,
  ) {}

  shaded([light, middle, dark]: Shades): CanvasGradient {
    // The highlight lies up and to the left of the hub. The gradient spans the whole rim whatever
    // shape it fills, so a plate of radius 0.29 gets only about half way through the stops and
    // never shows its dark shade.
    return withStops(this.g.createRadialGradient(-0.3, -0.4, 0.05, 0, 0, 1), [
      [0, light],
      [0.6, middle],
      [1, dark],
    ]);
  }

  disc(radius: number, fill: string): void {
    fillCircle(this.g, 0, 0, radius, fill);
  }

  ring(radius: number, width: number, colour: string): void {
    strokeCircle(this.g, 0, 0, radius, colour, width);
  }

  plate(radius: number, ...shades: Shades): void {
    fillCircle(this.g, 0, 0, radius, this.shaded(shades));
    this.ring(radius, 0.8 * this.line, 'rgba(8,9,12,0.85)');
  }

  dots(angles: readonly number[], radius: number, size: number, colour: string): void {
    for (const angle of angles) fillCircle(this.g, radius * Math.cos(angle), radius * Math.sin(angle), size, colour);
  }

  /**
   * A bolt's radius is at least one unit of the caller's surface: at a rim radius of 20, a size of
   * 0.03 would be 0.6 and is raised to 0.05, which is 1.
   */
  bolts(radius: number, size: number, colour: string, turn: number): void {
    this.dots(
      SPOKES.map((spoke) => spoke + turn),
      radius,
      Math.max(this.pixel, size),
      colour,
    );
  }

  /** The same line on every spoke; with a `fill`, a closed shape. */
  onSpokes(points: readonly Polar[], colour: string, width: number, fill?: string | CanvasGradient): void {
    const { g } = this;
    for (const spoke of SPOKES) {
      g.beginPath();
      // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is
      // needed.
      for (const [radius, angle] of points)
        g.lineTo(radius * Math.cos(spoke + angle), radius * Math.sin(spoke + angle));
      if (fill) {
        g.closePath();
        g.fillStyle = fill;
        g.fill();
      }
      g.strokeStyle = colour;
      g.lineWidth = width;
      g.stroke();
    }
  }
}

// biome-ignore format: one layer a line
const DESIGNS: Record<RimClass, (pen: RimPen) => void> = {
  k(pen) {
    pen.ring(1.13, 0.05, 'rgba(214,219,226,0.55)');
    pen.plate(1, '#ffffff', '#c3cad3', '#6f7884');
    pen.ring(0.9, 0.6 * pen.line, 'rgba(255,255,255,0.55)');
    pen.plate(0.78, '#6a717b', '#454b54', '#2c3138');
    // The round caps add half the width at both ends, so these slots reach from 0.385 to 0.705.
    pen.onSpokes([[0.47, 0], [0.62, 0]], '#0c0e12', 0.17);
    pen.bolts(0.39, 0.045, '#d9dee5', BETWEEN_SPOKES);
    pen.plate(0.29, '#ffffff', '#cdd3db', '#7a838f');
    pen.disc(0.1, '#8a929d');
  },
  s(pen) {
    pen.plate(1, '#7a818b', '#3b4049', '#1a1d22');
    pen.disc(0.91, '#0a0b0e');
    pen.ring(0.79, 0.075, '#2a2e34');
    pen.ring(0.755, 0.4 * pen.line, 'rgba(170,180,192,0.35)');
    pen.disc(0.7, '#3a3e45');
    pen.ring(0.48, 0.2, '#2f3339');
    pen.dots(Array.from({ length: 12 }, (_, hole) => (hole * TAU) / 12), 0.58, 0.025, '#25292f');
    // The mirrored halves leave a gap along the middle of each spoke, where the layers below show
    // through.
    for (const side of [-1, 1]) {
      pen.onSpokes([[0.21, 0.2 * side], [0.92, 0.2 * side], [0.92, 0.08 * side], [0.32, 0.02 * side]], '#0a0b0e', 0.7 * pen.line, '#6b727c');
    }
    pen.onSpokes([[0.26, -0.17], [0.88, -0.17]], 'rgba(200,208,220,0.55)', 0.5 * pen.line);
    pen.plate(0.24, '#5b626c', '#30353d', '#1c1f24');
    pen.bolts(0.15, 0.03, '#9aa2ad', 0);
    pen.disc(0.07, '#5b626c');
  },
  n(pen) {
    pen.plate(1, '#f5f7fa', '#bcc4cf', '#77808d');
    pen.disc(0.87, '#1d2026');
    pen.onSpokes([[0.22, -0.36], [0.89, -0.21], [0.89, 0.21], [0.22, 0.36]], 'rgba(10,11,14,0.9)', 0.7 * pen.line, pen.shaded(['#eef1f5', '#b9c1cc', '#8a93a0']));
    pen.onSpokes([[0.26, -0.26], [0.85, -0.14]], 'rgba(255,255,255,0.7)', 0.6 * pen.line);
    pen.ring(0.87, 0.8 * pen.line, 'rgba(8,9,12,0.9)');
    pen.plate(0.27, '#f2f4f7', '#bfc6d0', '#808997');
    pen.bolts(0.18, 0.04, '#3a4150', BETWEEN_SPOKES);
    pen.disc(0.09, '#2b3039');
  },
};

/** A stock rim that needs no picture. */
export function drawPlainRim(g: Surface, cx: number, cy: number, radius: number, rimClass: RimClass): void {
  g.save();
  g.translate(cx, cy);
  g.scale(radius, radius);
  g.lineJoin = g.lineCap = 'round';
  // Keeps ordinary lines at least 1.2 units wide on small rims: radius 20 gives 0.06, while from
  // about 35 up the share of 0.035 wins. The radius must not be zero.
  DESIGNS[rimClass](new RimPen(g, Math.max(1.2 / radius, 0.035), 1 / radius));
  g.restore();
}
