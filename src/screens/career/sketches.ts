/** Small drawn scenes that stand in for a chapter's picture until it has arrived. */

import { box, disc, line, plate, polygon, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { starPoints } from '../menu/logo';
import { HUE } from './colours';

/** The sketch's area, which begins at the origin: its size, its shorter side and its centre. */
interface Sheet {
  w: number;
  h: number;
  /**
   * Shapes are sized by this side, so that cars and stars keep their proportions on a wide or tall
   * sheet, while places are mostly shares of `w` and `h`.
   */
  s: number;
  cx: number;
  cy: number;
}

type Sketch = (sheet: Sheet) => void;

const { night, track, dim, grey, pale, white, teal, green, blue, purple, red } = HUE;

function times(count: number, draw: (i: number) => void): void {
  for (let i = 0; i < count; i++) draw(i);
}

/**
 * The context is shared, so the pattern must go back to solid or later strokes would come out
 * dashed. It is reset, not restored, so calls cannot be nested.
 */
function dashed(on: number, off: number, draw: () => void): void {
  shell.ctx.setLineDash([on, off]);
  draw();
  shell.ctx.setLineDash([]);
}

/** A "vehicle" that is `s` long. */
function karArac(cx: number, cy: number, s: number, colour: string, glass: string = night): void {
  // The body reaches from 0.12 s above `cy` to 0.18 s below it. The cabin ends 0.08 s above,
  // overlapping the body so that no gap shows, and with the wheels a car of length 100 spans from
  // cy - 32 to cy + 30.
  plate(colour, cx - 0.5 * s, cy - 0.12 * s, s, 0.3 * s, 0.06 * s);
  plate(colour, cx - 0.28 * s, cy - 0.32 * s, 0.5 * s, 0.24 * s, 0.06 * s);
  plate(glass, cx - 0.22 * s, cy - 0.28 * s, 0.38 * s, 0.14 * s, 0.03 * s);
  for (const side of [-0.3, 0.3]) disc(night, cx + side * s, cy + 0.2 * s, 0.1 * s);
}

/** A winding "road" through the band from `y` that is `h` high. */
function karYol(y: number, w: number, h: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.lineCap = 'round';
  ctx.beginPath();
  // The road starts and ends 10 units outside the sheet, which keeps its ends out of view. Where
  // the two curves meet, the control points on either side lie nearly on one line, so there is no
  // visible kink.
  ctx.moveTo(-10, y + 0.92 * h);
  ctx.bezierCurveTo(0.45 * w, y + 0.95 * h, 0.2 * w, y + 0.35 * h, 0.55 * w, y + 0.4 * h);
  ctx.bezierCurveTo(0.85 * w, y + 0.45 * h, 0.75 * w, y + 0.05 * h, w + 10, y + 0.1 * h);
  strokePath(track, 0.22 * h);
  // Stroking leaves the current path in place, so the centre line follows the very curve just
  // drawn. Beginning a new path in between would lose it.
  dashed(9, 9, () => strokePath(pale, 2));
  ctx.restore();
}

/** "Mountains". */
function karDaglar(y: number, w: number, h: number, colour: string, snow: boolean): void {
  // The lists alternate across and down: even places are shares of the width, odd ones shares of
  // the band's height below `y`. With w 200, y 10 and h 100, the pair 0.22, 0.38 becomes (44, 48).
  const placed = (shares: number[]) => shares.map((share, i) => (i % 2 ? y + share * h : share * w));
  polygon(colour, placed([0, 1, 0.22, 0.38, 0.4, 0.72, 0.58, 0.22, 0.8, 0.64, 1, 0.4, 1, 1]));
  if (!snow) return;
  // The snow caps repeat the two peaks (0.58, 0.22) and (0.22, 0.38) of the outline above; move a
  // peak and its cap has to follow.
  polygon(white, placed([0.58, 0.22, 0.64, 0.36, 0.52, 0.36]));
  polygon(white, placed([0.22, 0.38, 0.27, 0.5, 0.17, 0.5]));
}

// biome-ignore format: left, top and width, as shares
const BLOCKS = [[0.02, 0.45, 0.14], [0.18, 0.25, 0.12], [0.32, 0.55, 0.1], [0.44, 0.15, 0.16], [0.62, 0.4, 0.12], [0.76, 0.3, 0.2]];

/** "Buildings". */
function karBinalar(y: number, w: number, h: number): void {
  for (const [i, [along, down, share]] of BLOCKS.entries()) {
    const [left, top, width] = [along * w, y + down * h, share * w];
    // The height is measured back from the band's lower edge, so that the blocks share one ground
    // line however far down their roofs begin.
    box(i % 2 ? track : dim, left, top, width, y + h - top);
    for (let row = top + 8; row < y + h - 10; row += 12) {
      for (let column = left + 5; column < left + width - 6; column += 10) {
        // Which windows are dark follows from their position, not from chance, so a redraw at the
        // same size gives the same picture. A sum of 80 is lit and the next column's 90 is dark. A
        // step down adds 12, which leaves the remainder alone, so dark windows line up in columns.
        if (Math.trunc(row + column) % 3) box(i % 3 === 1 ? teal : pale, column, row, 4, 5);
      }
    }
  }
}

const windingRoad: Sketch = ({ w, h }) => karYol(0, w, h);

/**
 * Puts the winding road beneath a sketch. Wrapping draws nothing yet; the road is painted first
 * each time the result is called, so the sketch lies on top.
 */
const onRoad =
  (sketch: Sketch): Sketch =>
  (sheet) => {
    windingRoad(sheet);
    sketch(sheet);
  };

/**
 * The cones climb to the right as the road does: at 0.22, 0.50 and 0.78 of the width, and 0.78,
 * 0.52 and 0.26 of the height.
 */
const cones = onRoad(({ w, h, s }) =>
  times(3, (i) => {
    const [x, y] = [(0.22 + 0.28 * i) * w, (0.78 - 0.26 * i) * h];
    polygon(red, [x, y - 0.12 * s, x + 0.07 * s, y + 0.04 * s, x - 0.07 * s, y + 0.04 * s]);
    box(white, x - 0.035 * s, y - 0.04 * s, 0.07 * s, 0.025 * s);
  }),
);

const city: Sketch = ({ w, h, s, cx }) => {
  karBinalar(4, w, 0.72 * h);
  box(track, 0, 0.74 * h, w, 0.26 * h);
  dashed(10, 8, () => line(pale, 2, 0, 0.87 * h, w, 0.87 * h));
  karArac(cx + 0.15 * w, 0.84 * h, 0.34 * s, white);
};

const limousine = onRoad(({ s, cx, cy }) => {
  karArac(cx, cy + 0.08 * s, 0.6 * s, pale, blue);
  polygon(purple, starPoints(cx + 0.3 * s, cy - 0.3 * s, 5, 0.14 * s, 0.06 * s));
});

const parking: Sketch = ({ w, h, s }) => {
  times(5, (i) => line(pale, 3, (0.1 + 0.2 * i) * w, 0.3 * h, (0.1 + 0.2 * i) * w, 0.9 * h));
  karArac(0.5 * w, 0.62 * h, 0.5 * s, teal);
  label('P', 0.85 * w, 0.22 * h, boldFont(Math.round(0.26 * s)), white);
};

const mountains =
  (snow: boolean): Sketch =>
  ({ w, h }) => {
    karDaglar(0.1 * h, w, 0.7 * h, snow ? dim : track, snow);
    karYol(0.45 * h, w, 0.55 * h);
    // Remainders scatter the flakes without randomness and keep their centres within the sheet's
    // width and its upper 80%. On a 200 by 100 sheet flake 4 lands at 229 % 200 = 29 across and
    // 157 % 80 = 77 down.
    if (snow) times(14, (i) => disc(white, (53 * i + 17) % w, (37 * i + 9) % (0.8 * h), i % 3 ? 2 : 3));
  };

const storm: Sketch = ({ w, h, s, cx }) => {
  disc(dim, 0.3 * w, 0.3 * h, 0.16 * s);
  disc(dim, 0.42 * w, 0.24 * h, 0.2 * s);
  disc(dim, 0.56 * w, 0.3 * h, 0.16 * s);
  disc(dim, 0.68 * w, 0.36 * h, 0.12 * s);
  box(dim, 0.2 * w, 0.34 * h, 0.58 * w, 0.1 * h);
  times(9, (i) => {
    const [x, y] = [(0.18 + 0.08 * i) * w, (0.52 + 0.08 * (i % 3)) * h];
    line(blue, 2, x, y, x - 5, y + 14);
  });
  // Across, the bolt is given in plain units from the centre; down, in shares of the height. On a
  // taller sheet it grows longer but no wider. Its tip at 0.42 h starts just inside the cloud,
  // whose base ends at 0.44 h.
  const bolt = [6, 0.42, -8, 0.66, 2, 0.66, -6, 0.9, 12, 0.6, 2, 0.6].map((value, i) =>
    i % 2 ? value * h : cx + value,
  );
  polygon(teal, bolt);
};

const breakdown: Sketch = ({ s, cx, cy }) => {
  karArac(cx - 0.1 * s, cy + 0.1 * s, 0.62 * s, grey);
  disc(red, cx + 0.3 * s, cy - 0.22 * s, 0.15 * s);
  // The dark disc turns the red one into a ring. The line below starts inside the ring's lower
  // rim, so that the two join without reaching the hole.
  disc(night, cx + 0.3 * s, cy - 0.22 * s, 0.07 * s);
  shell.ctx.lineCap = 'round';
  line(red, Math.max(3, 0.05 * s), cx + 0.3 * s, cy - 0.1 * s, cx + 0.3 * s, cy + 0.24 * s);
  times(3, (i) => disc(pale, cx - 0.42 * s + 8 * i, cy - 0.42 * s + 4 * i, 3 + i));
};

const taxi = onRoad(({ s, cx, cy }) => {
  const [left, top] = [cx - 0.16 * s, cy - 0.44 * s];
  karArac(cx, cy + 0.1 * s, 0.62 * s, white);
  plate(teal, left, top, 0.32 * s, 0.1 * s, 2);
  // Odd squares take the upper half of the sign and even ones the lower, which makes a two-row
  // chequer; six of 0.053 s fill its width of 0.32 s.
  times(6, (i) => box(night, left + 0.053 * s * i, top + (i % 2 ? 0 : 0.05 * s), 0.053 * s, 0.05 * s));
});

/** The player is the police, or the one who flees from them. */
const chase = (fleeing: boolean) =>
  onRoad(({ s, cx, cy }) => {
    karArac(cx - 0.22 * s, cy + 0.16 * s, 0.5 * s, fleeing ? red : white);
    karArac(cx + 0.24 * s, cy - 0.1 * s, 0.46 * s, fleeing ? white : pale);
    // The left car is the player's in both versions. The red and blue lights go above whichever
    // car is the police: the right one when the player flees, otherwise the left.
    const [x, y] = fleeing ? [cx + 0.24 * s, cy - 0.3 * s] : [cx - 0.22 * s, cy - 0.04 * s];
    box(red, x - 0.1 * s, y - 0.06 * s, 0.09 * s, 0.05 * s);
    box(blue, x + 0.01 * s, y - 0.06 * s, 0.09 * s, 0.05 * s);
  });

const flag = onRoad(({ s, cx, cy }) => {
  const [x, y, side] = [cx - 0.26 * s, cy - 0.36 * s, 0.09 * s];
  line(pale, 3, x, y, x, y + 0.78 * s);
  times(4, (row) => times(6, (i) => box((row + i) % 2 ? night : white, x + 3 + i * side, y + row * side, side, side)));
});

const startTree: Sketch = ({ w, h, s, cx }) => {
  box(track, 0, 0.78 * h, w, 0.22 * h);
  line(pale, 3, 0, 0.89 * h, w, 0.89 * h);
  plate(dim, cx - 0.1 * s, 0.08 * h, 0.2 * s, 0.7 * h, 6);
  for (const [i, lamp] of [teal, teal, teal, green, red].entries()) disc(lamp, cx, (0.16 + 0.13 * i) * h, 0.055 * s);
  karArac(cx - 0.42 * s, 0.84 * h, 0.34 * s, purple);
  karArac(cx + 0.42 * s, 0.84 * h, 0.34 * s, blue);
};

/**
 * Lines at each quarter make four lanes, whose centres are at 0.125, 0.375, 0.625 and 0.875 of the
 * width. The cars stand on these centres, the player's in the second lane.
 */
function traffic({ w, h, s }: Sheet, player: string): void {
  box(track, 0, 0, w, h);
  dashed(12, 10, () => times(3, (i) => line(pale, 2, ((i + 1) * w) / 4, 0, ((i + 1) * w) / 4, h)));
  karArac(0.125 * w, 0.3 * h, 0.3 * s, grey);
  karArac(0.625 * w, 0.7 * h, 0.3 * s, grey);
  karArac(0.875 * w, 0.35 * h, 0.3 * s, grey);
  karArac(0.375 * w, 0.78 * h, 0.34 * s, player);
}

const weaving: Sketch = (sheet) => traffic(sheet, red);

const laneChange: Sketch = (sheet) => {
  const { ctx } = shell;
  const { w, h } = sheet;
  traffic(sheet, teal);
  ctx.beginPath();
  // The trail starts above the player's car in the second lane and bends to 0.6 w, close to the
  // third lane's centre at 0.625 w. It depends on where traffic puts that car.
  ctx.moveTo(0.375 * w, 0.62 * h);
  ctx.quadraticCurveTo(0.4 * w, 0.3 * h, 0.6 * w, 0.15 * h);
  strokePath(teal, 3);
};

const longRoad: Sketch = ({ w, h, s, cx }) => {
  box(night, 0, 0, w, 0.55 * h);
  disc(pale, 0.8 * w, 0.22 * h, 0.11 * s);
  // A disc in the sky's colour bites the crescent out of the moon, so it has to change together
  // with the sky.
  disc(night, 0.84 * w, 0.19 * h, 0.09 * s);
  times(12, (i) => box(white, (61 * i + 7) % w, (23 * i + 5) % (0.45 * h), 2, 2));
  // The road narrows from 1.2 w at the bottom, past both edges, to 0.16 w at the horizon, which
  // gives the depth.
  polygon(track, [0.42 * w, 0.55 * h, 0.58 * w, 0.55 * h, 1.1 * w, h, -0.1 * w, h]);
  dashed(8, 10, () => line(pale, 2, cx, 0.56 * h, cx, h));
};

const star = onRoad(({ s, cx, cy }) => {
  polygon(teal, starPoints(cx, cy - 0.04 * s, 5, 0.3 * s, 0.13 * s));
  polygon(night, starPoints(cx, cy - 0.04 * s, 5, 0.16 * s, 0.07 * s));
});

const trophy = (colour: string, text: string) =>
  onRoad(({ s, cx, cy }) => {
    const { ctx } = shell;
    const [rim, foot] = [cy - 0.34 * s, cy + 0.02 * s];
    polygon(colour, [cx - 0.22 * s, rim, cx + 0.22 * s, rim, cx + 0.14 * s, foot, cx - 0.14 * s, foot]);
    box(colour, cx - 0.04 * s, foot, 0.08 * s, 0.14 * s);
    box(colour, cx - 0.16 * s, foot + 0.14 * s, 0.32 * s, 0.06 * s);
    for (const side of [-1, 1]) {
      ctx.beginPath();
      // Both arcs run from top to bottom; the left one goes anticlockwise, so that each handle
      // bulges away from the cup.
      ctx.arc(cx + side * 0.2 * s, cy - 0.2 * s, 0.09 * s, -Math.PI / 2, Math.PI / 2, side < 0);
      strokePath(colour, Math.max(3, 0.04 * s));
    }
    label(text, cx, cy - 0.17 * s, boldFont(Math.round(0.14 * s)), night);
  });

/**
 * The sketches do not paint the background themselves; it is handed out beside them for the caller
 * to fill in first.
 */
type Theme = readonly [background: string, sketch: Sketch];

/**
 * The factories run once, when the module loads, and only build functions; the context is not
 * touched until a sketch is called.
 */
const KAR_TEMA: Readonly<Record<string, Theme | undefined>> = {
  egitim: ['#1a2a3a', cones],
  sehir: ['#1b2235', city],
  kargo: ['#22202e', limousine],
  manevra: ['#1c2a2a', parking],
  dag: ['#1e2a24', mountains(false)],
  kis: ['#223040', mountains(true)],
  firtina: ['#1f2430', storm],
  ariza: ['#2a2024', breakdown],
  taksi: ['#1f2a2c', taxi],
  takip: ['#1a1f2e', chase(false)],
  yaris: ['#1a2430', flag],
  drag: ['#20202a', startTree],
  serit: ['#1b2630', laneChange],
  sokak: ['#201e2c', weaving],
  kacak: ['#2a1c22', chase(true)],
  polis: ['#1a1f2e', chase(false)],
  uzun: ['#1b1f2c', longRoad],
  usta: ['#22262e', star],
  yuz: ['#1c2a30', trophy(teal, '100')],
  yuz2: ['#261e30', trophy(purple, 'II')],
};

/**
 * A key that the table lacks still gets a picture, the bare road, so callers need not check for
 * undefined.
 */
export const themeOf = (key: string): Theme => KAR_TEMA[key] ?? ['#1b2230', windingRoad];
