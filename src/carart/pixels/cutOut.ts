import { boxIn, forBox, type Pixels, type Rgb } from './image';
import { spread } from './masks';
import { kenarStd } from './outline';
import { kenarYumusat } from './softEdge';

/** A pixel is background within this distance of a corner's colour, on every channel. */
const TOLERANCE = 10;
/** Base pixels that are cleared on every side. */
const BORDER = 8;
/** The corner of the studio floor where a picture may carry a mark: its rows, and its distances from the right edge. */
const RESIDUE = { top: 595, bottom: 710, fromRight: 175, toRight: 55 };

export interface CutOptions {
  /** The same picture before painting. Its light body stops the fill where a dark paint would not. */
  unpainted?: Pixels | null;
  /** Clear what is light in the floor's corner. */
  residue?: boolean;
  /** The picture's pixels per base pixel. */
  scaleX?: number;
  scaleY?: number;
  outline?: boolean;
}

/** Makes a car's studio background transparent, in place. */
export function cutOut(image: Pixels, options: CutOptions = {}): void {
  const { unpainted, residue, scaleX = 1, scaleY = 1, outline = true } = options;
  const { data, width, height } = image;
  const corners = [0, width - 1, (height - 1) * width, height * width - 1];
  const backgrounds = corners.map((index): Rgb => [data[index * 4], data[index * 4 + 1], data[index * 4 + 2]]);
  const stops = clearBackground(
    image,
    (at) => matches(data, at, backgrounds) && (!unpainted || matches(unpainted.data, at, backgrounds)),
  );
  kenarYumusat(image, backgrounds, stops);
  if (residue) clearResidue(image, scaleX, scaleY);
  clearBorder(image, Math.max(1, Math.round(BORDER * scaleX)), Math.max(1, Math.round(BORDER * scaleY)));
  if (outline) kenarStd(image);
}

function matches(data: Uint8ClampedArray, at: number, colours: readonly Rgb[]): boolean {
  for (let i = 0; i < colours.length; i++) {
    const colour = colours[i];
    const near =
      Math.abs(data[at] - colour[0]) <= TOLERANCE &&
      Math.abs(data[at + 1] - colour[1]) <= TOLERANCE &&
      Math.abs(data[at + 2] - colour[2]) <= TOLERANCE;
    if (near) return true;
  }
  return false;
}

/** Fills from the border inwards. Returns the pixels at which the fill stopped. */
function clearBackground({ data, width, height }: Pixels, isBackground: (at: number) => boolean): number[] {
  const seen = new Uint8Array(width * height);
  const stops: number[] = [];
  const claim = (index: number) => {
    if (seen[index]) return false;
    seen[index] = 1;
    if (!isBackground(index * 4)) {
      stops.push(index);
      return false;
    }
    data[index * 4 + 3] = 0;
    return true;
  };
  const border: number[] = [];
  for (let x = 0; x < width; x++) border.push(x, (height - 1) * width + x);
  for (let y = 0; y < height; y++) border.push(y * width, (y + 1) * width - 1);
  spread(border.filter(claim), width, height, claim);
  return stops;
}

function clearResidue(image: Pixels, scaleX: number, scaleY: number): void {
  const { data, width } = image;
  const { top, bottom, fromRight, toRight } = RESIDUE;
  forBox(
    boxIn(image, width - fromRight * scaleX, top * scaleY, width - toRight * scaleX, bottom * scaleY),
    width,
    (index) => {
      if (data[index * 4] > 60 || data[index * 4 + 1] > 60) data[index * 4 + 3] = 0;
    },
  );
}

function clearBorder(image: Pixels, columns: number, rows: number): void {
  const { data, width, height } = image;
  const clear = (index: number) => {
    data[index * 4 + 3] = 0;
  };
  forBox(boxIn(image, 0, 0, width, rows), width, clear);
  forBox(boxIn(image, 0, height - rows, width, height), width, clear);
  forBox(boxIn(image, 0, 0, columns, height), width, clear);
  forBox(boxIn(image, width - columns, 0, width, height), width, clear);
}
