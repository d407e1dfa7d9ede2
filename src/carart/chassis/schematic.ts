/*
 * Paints a car's drivetrain from above and keeps the finished pictures for reuse. `draw` resolves
 * the layout, gets the base picture from `getEntry`, copies it into the caller's box and marks the
 * chosen part over it, so a new selection or accent needs no repaint of the base. Geometry arrives
 * as shares of the picture; `pointIn` and `rectIn` turn these into units of a 500 by 279 space,
 * which a scale then maps to pixels. The shape helpers leave their path current, so that it can be
 * stroked after it was filled.
 */
import type { Point, Rect } from '../../core/geometry';
import { middleOf } from '../../core/geometry';
import { clamp, clamp01 } from '../../core/math';
import { _L, _T } from '../../i18n/text';
import { cache } from '../../shell/cache';
import { boldFont, font, setFont } from '../../shell/fonts';
import { FONT_RDY } from '../../shell/state';
import { newSurface } from '../../shell/surface';
import { fillCircle, type Surface, strokeCircle } from '../surfaces';
import { buildGeometry, type Chassis, cylindersOf, hitTest, KEYS, type PartKey, resolve } from './geometry';
import { LAYOUTS, type Layout } from './layouts.data';

/** The space in which the schematic is drawn. */
const WIDTH = 500;
const HEIGHT = 279;
const MOST_KEPT = 4;

const OUTLINE = '#080e19';
export const SCHEMATIC_BACKGROUND = '#0e1420';
const DIM = '#405268';

const LABELS: Record<PartKey, string> = {
  radiator: _T('RADYATÖR'),
  intercooler: _T('INTERCOOLER'),
  engine: _T('MOTOR'),
  turbo: _T('TURBO'),
  clutch: _T('DEBRİYAJ'),
  gearbox: _T('ŞANZIMAN'),
  brakeDiscs: _T('FREN DİSKLERİ'),
  tyres: _T('LASTİKLER'),
};

const pointIn = ({ x, y }: Point): Point => ({ x: x * WIDTH, y: y * HEIGHT });
const rectIn = ({ x, y, w, h }: Rect): Rect => ({ x: x * WIDTH, y: y * HEIGHT, w: w * WIDTH, h: h * HEIGHT });

function stroke(g: Surface, colour: string, width: number): void {
  g.strokeStyle = colour;
  g.lineWidth = width;
  g.stroke();
}

function line(g: Surface, from: Point, to: Point, colour: string, width: number): void {
  g.beginPath();
  g.moveTo(from.x, from.y);
  g.lineTo(to.x, to.y);
  stroke(g, colour, width);
}

function polygon(g: Surface, fill: string, corners: readonly (readonly [x: number, y: number])[]): void {
  g.beginPath();
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
  for (const [x, y] of corners) g.lineTo(x, y);
  g.closePath();
  g.fillStyle = fill;
  g.fill();
}

function box(g: Surface, { x, y, w, h }: Rect, fill: string, outline = OUTLINE, width = 2.5): void {
  g.beginPath();
  g.roundRect(x, y, w, h, 3);
  g.fillStyle = fill;
  g.fill();
  stroke(g, outline, width);
}

function text(g: Surface, words: string, x: number, y: number, face: string, colour: string): void {
  setFont(g, face);
  g.fillStyle = colour;
  g.fillText(words, x, y);
}

/** A piece of shaft, with an arrow along the flow of power where there is room for one. */
function drawShaft(g: Surface, from: Point, to: Point): void {
  // The wide dark line goes first; the narrow one on top leaves 2 units of it showing on each side
  // as an outline.
  line(g, from, to, OUTLINE, 7);
  line(g, from, to, '#718196', 3);
  // Behind the mid engine of `huracan` the gearbox's middle is 0.022 from the rear axle, or 11
  // units, so that piece gets no arrow.
  if (Math.hypot(to.x - from.x, to.y - from.y) < 20) return;
  g.save();
  g.translate((from.x + to.x) / 2, (from.y + to.y) / 2);
  // Turns the x axis towards `to`, so the arrow's tip at [4, 0] points that way.
  g.rotate(Math.atan2(to.y - from.y, to.x - from.x));
  polygon(g, '#a1adba', [
    [4, 0],
    [-4, 3],
    [-4, -3],
  ]);
  g.restore();
}

function engineDetail(g: Surface, block: Rect, layout: Layout): void {
  // The wider the angle, the further apart the banks: 0 degrees puts them 0.16 from the middle, 90
  // degrees 0.25 and 180 degrees 0.34.
  const spread = 0.16 + 0.18 * clamp01(layout.bankAngle / 180);
  const banks = /^(V|flat)/.test(layout.engineLayout) ? [0.5 - spread, 0.5 + spread] : [0.5];
  const perBank = cylindersOf(layout) / banks.length;
  const transverse = layout.engineOrientation === 'transverse';
  for (const across of banks) {
    for (let cylinder = 0; cylinder < perBank; cylinder++) {
      // Cylinders share the middle 70% of the block, each in the centre of its slot: four in a
      // bank stand at 0.2375, 0.4125, 0.5875 and 0.7625.
      const along = 0.15 + (0.7 * (cylinder + 0.5)) / perBank;
      const x = block.x + block.w * (transverse ? across : along);
      const y = block.y + block.h * (transverse ? along : across);
      if (layout.engineLayout === 'rotary')
        polygon(g, '#8190a0', [
          [x, y - 7],
          [x + 6, y + 4],
          [x - 6, y + 4],
        ]);
      else fillCircle(g, x, y, 2.7, '#8190a0');
    }
  }
  if (layout.airCooled) strokeCircle(g, middleOf(block).x, middleOf(block).y, 7, OUTLINE, 2);
}

function drawPart(g: Surface, key: PartKey, shape: Rect, layout: Layout): void {
  const inset = 0.01 * HEIGHT;
  const rib = (share: number, colour: string, width: number) => {
    const x = shape.x + shape.w * share;
    line(g, { x, y: shape.y + inset }, { x, y: shape.y + shape.h - inset }, colour, width);
  };
  box(g, shape, key === 'tyres' ? '#1c2939' : DIM);
  if (key === 'engine') {
    engineDetail(g, shape, layout);
  } else if (key === 'clutch') {
    rib(0.5, '#a7b1bb', 2);
  } else if (key === 'turbo') {
    // Without a new path the box's outline, still current, would be stroked again in this colour.
    g.beginPath();
    g.arc(middleOf(shape).x, middleOf(shape).y, 5, 0, 1.7 * Math.PI);
    stroke(g, '#9da9b6', 2);
  } else if (key !== 'brakeDiscs') {
    for (const share of [0.25, 0.5, 0.75]) rib(share, '#738297', 1);
  }
}

function paintBase(g: Surface, { car, parts, links, differentials }: Chassis): void {
  g.fillStyle = SCHEMATIC_BACKGROUND;
  g.fillRect(0, 0, WIDTH, HEIGHT);
  text(g, _L('◀ ÖN'), 16, 20, boldFont(11), '#b2bfcd');
  text(g, `${car.drive.toUpperCase()}  ·  ${car.gears}${_L(' İLERİ')}`, 355, 20, boldFont(11), '#b2bfcd');
  text(g, _L('ÜSTTEN MEKANİK ŞEMA'), 170, 20, font(10), '#788a9f');

  const shoulder = car.enginePosition === 'front' ? 315 : 270;
  // biome-ignore format: a list of points
  polygon(g, '#1b2a3c', [[35, 112], [52, 83], [180, 77], [shoulder, 77], [445, 85], [466, 113], [466, 168], [445, 196], [180, 202], [52, 194], [35, 165]]);
  // Strokes the body outline that `polygon` has left as the current path.
  stroke(g, OUTLINE, 4);
  box(g, rectIn({ x: 0.39, y: 0.34, w: 0.12, h: 0.3 }), '#152235', '#2b3d51', 2);
  // Shafts go down before differentials and parts, so that the boxes cover their ends.
  for (const link of links) for (let i = 1; i < link.length; i++) drawShaft(g, pointIn(link[i - 1]), pointIn(link[i]));
  for (const differential of differentials) box(g, rectIn(differential), '#63738a');
  // Later keys cover earlier ones. `hitTest` searches `KEYS` from the end to match, so a change of
  // order here must be made there too.
  for (const key of KEYS) for (const shape of parts[key].shapes) drawPart(g, key, rectIn(shape), car);
}

function paintSelection(g: Surface, { parts }: Chassis, key: PartKey, accent: string): void {
  for (const shape of parts[key].shapes) {
    const { x, y, w, h } = rectIn(shape);
    g.beginPath();
    g.roundRect(x - 2, y - 2, w + 4, h + 4, 4);
    stroke(g, accent, 2);
    fillCircle(g, x + w / 2, y + h / 2, 3, accent);
  }
  // A part the car lacks has no shapes to mark, so the selection shows as a line of text instead.
  if (parts[key].available) return;
  // The alignment is not reset here; `draw` calls this between `save` and `restore`, which undo
  // it.
  g.textAlign = 'center';
  g.textBaseline = 'alphabetic';
  text(g, _L(LABELS[key]) + _L('  ·  BU ARAÇTA YOK'), WIDTH / 2, 232, boldFont(12), accent);
}

/** Painted schematics, least recently used first. */
const schematics = cache<string, { canvas: HTMLCanvasElement; chassis: Chassis }>({ scope: 'menus', limit: MOST_KEPT });

function getEntry(layout: Layout, width: number, height: number) {
  // The layout goes in by content, so equal layouts in different objects share a picture. The font
  // flag keeps one painted before the fonts were ready from being used afterwards.
  const id = JSON.stringify([layout, width, height, FONT_RDY.ok]);
  let entry = schematics.use(id);
  if (!entry) {
    const g = newSurface(width, height);
    entry = { canvas: g.canvas, chassis: buildGeometry(layout) };
    g.scale(width / WIDTH, height / HEIGHT);
    paintBase(g, entry.chassis);
  }
  return schematics.keep(id, entry);
}

interface SchematicOptions {
  carKey: string;
  /** Replaces fields of the car's own layout. */
  car?: Partial<Layout>;
  /** Device pixels for each unit, 1 to 2. */
  pixelRatio?: number;
  selectedPart?: PartKey;
  accent?: string;
}

function draw(g: Surface, x: number, y: number, w: number, h: number, options: SchematicOptions): void {
  // Zero, negative, NaN or infinite sizes end here, before the layout is resolved, so even an
  // unknown car does not throw then.
  if (!(w > 0 && h > 0 && Number.isFinite(w + h))) return;
  const { carKey, car, pixelRatio = 1, selectedPart, accent = '#35e0cf' } = options;
  // A width of 300 at a ratio of 3 counts as ratio 2 and gives 600 pixels. The upper limits hold a
  // picture to 2000 by 1116; a larger box gets it stretched.
  const pixels = (length: number, most: number) => clamp(Math.round(length * clamp(pixelRatio, 1, 2)), 1, most);
  const { canvas, chassis } = getEntry(resolve(carKey, car), pixels(w, 4 * WIDTH), pixels(h, 4 * HEIGHT));
  g.save();
  g.drawImage(canvas, x, y, w, h);
  // Added to the caller's own transform, and only after the picture is copied, since `x`, `y`, `w`
  // and `h` are in the caller's units while the selection is in schematic units.
  g.transform(w / WIDTH, 0, 0, h / HEIGHT, x, y);
  if (selectedPart) paintSelection(g, chassis, selectedPart, accent);
  g.restore();
}

/** The chassis ("şasi") schematic. `geometry` and `draw` throw for a car without a valid layout. */
export const SASI = {
  CARS: LAYOUTS,
  // Builds a new chassis at each call, outside the cache, so a caller that asks often should keep
  // the result.
  geometry: (car: string, options: { car?: Partial<Layout> } = {}): Chassis => buildGeometry(resolve(car, options.car)),
  draw,
  hitTest,
  clearCache: (): void => schematics.clear(),
};
