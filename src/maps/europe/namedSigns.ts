/** Europe's signs with names: of places, at fixed shares of their region, and of destinations. */

import { polygon } from '../../shell/draw/shapes';
import { OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { pole } from '../routes/brushes';
import { FRONT_ROW, STRAY, strayOf } from '../routes/rows';
import { paintBoard, yazi } from '../routes/signs';
import { drawSprite, lettered, panel, type Sprite } from '../routes/sprites';
import { ink, type Span, stage } from '../routes/stage';
import { EU_ADL, EU_DE_SARI, EU_LVR, type Named, type SignPlan, type SignStyle } from './signs.data';

/** The cells of the roadside's sheet that are direction signs. */
const DIRECTION_CELLS = [7, 9];
const MOST_IN_A_ROW = 8;

function euLvRenk(style: SignStyle): { board: string; letters: string } {
  const [board, letters, nightBoard, nightLetters] = EU_LVR[style === 'de' && !EU_DE_SARI ? 'deB' : style];
  return { board: ink(board, nightBoard), letters: ink(letters, nightLetters) };
}

const postColour = () => ink('#9a9ea2', '#3a3c40');

const placeSign = (style: SignStyle, name: string): Sprite =>
  panel(`lv:${style}:${name}`, 92, 62, 46, () => {
    const { board, letters } = euLvRenk(style);
    pole(postColour(), 44.5, 30, 3, 32);
    paintBoard(board, letters, [4, 4, 84, 28], 2.5, 1.6);
    yazi(name, letters, 46, 18.5, 14, 74);
  });

const directionSign = (style: SignStyle, name: string): Sprite =>
  panel(`lv:${style}:${name}`, 104, 100, 52, () => {
    const { board, letters } = euLvRenk(style);
    for (const x of [25, 76]) pole(postColour(), x, 48, 3, 52);
    paintBoard(board, letters, [2, 2, 100, 48], 3, 2);
    polygon(letters, [90, 12, 97, 22, 93, 22, 93, 40, 87, 40, 87, 22, 83, 22]);
    yazi(name, letters, 44, 27, 15, 72);
  });

/** The signs of one region. */
interface RegionSigns {
  plan: SignPlan;
  /** Those at fixed shares of it: the places, then the directions. */
  fixed: { share: number; sign: Sprite }[];
  /** Every destination's direction sign. */
  towards: Map<string, Sprite>;
}

function signsOf(plan: SignPlan): RegionSigns {
  const { yer, yon, y, d, son } = plan;
  const names = [...d, ...y].map(([, name]) => name).concat(son ?? []);
  const towards = new Map(yon ? names.map((name) => [name, lettered(directionSign(yon, name))]) : []);
  const places = y.map(([share, name]) => ({ share, sign: lettered(placeSign(yer, name)) }));
  const direction = ([share, name]: Named) => {
    const sign = towards.get(name);
    return sign ? [{ share, sign }] : [];
  };
  return { plan, fixed: [...places, ...d.flatMap(direction)], towards };
}

const SIGNS = new Map(Object.entries(EU_ADL).map(([tip, plan]) => [tip, signsOf(plan)]));

/** Every named sign ("levha"), once. */
export const EU_LVL: readonly Sprite[] = [
  ...new Set(
    [...SIGNS.values()].flatMap(({ fixed, towards }) => [...fixed.map(({ sign }) => sign), ...towards.values()]),
  ),
];

/** What a direction sign says at a share of its region: the next place ahead. */
export function euYonAd({ y, son = '' }: SignPlan, share: number): string {
  for (const place of y) if (place[0] > share) return place[1];
  return son;
}

/** The fixed sign whose slot ("yuva") this is: the one that passes the car nearest to the sign's metre. */
function euAdYuva({ fixed }: RegionSigns, i: number, spacing: number, { a, b }: Span): Sprite | undefined {
  for (const { share, sign } of fixed) {
    if (Math.round(((a + share * (b - a)) * PXM * FRONT_ROW.p + OWN_X) / spacing) === i) return sign;
  }
  return undefined;
}

/** A random sign stands so many metres from every other, and from the overpass before its region. */
const APART = 150;

/** Tells what a slot of the row holds. */
type CellOf = (i: number, arka: boolean) => number;

function followsAnother(i: number, spacing: number, cellOf: CellOf): boolean {
  for (let before = 1; before * spacing < APART * FRONT_ROW.p * PXM; before++) {
    if (DIRECTION_CELLS.includes(cellOf(i - before, false))) return true;
  }
  return false;
}

function destinationAt({ plan, fixed, towards }: RegionSigns, along: number, { a, b }: Span): Sprite | undefined {
  const metre = (along - OWN_X) / (FRONT_ROW.p * PXM) - a;
  for (const { share } of fixed) if (Math.abs(metre - share * (b - a)) < APART) return undefined;
  return metre < APART ? undefined : towards.get(euYonAd(plan, metre / (b - a)));
}

/** The signs that wait until their row has been drawn. */
const waiting = { n: 0, x: [] as number[], signs: [] as Sprite[] };

/** Takes a slot of the front row if a named sign stands in it. The low tier leaves such a slot empty. */
export function takeForNamedSign(i: number, cell: number, spacing: number, B: Span, cellOf: CellOf): boolean {
  const signs = SIGNS.get(B.tip);
  if (!signs) return false;
  const fixed = euAdYuva(signs, i, spacing, B);
  const random = !fixed && DIRECTION_CELLS.includes(cell) && !followsAnother(i, spacing, cellOf);
  const sign = fixed ?? (random ? destinationAt(signs, i * spacing, B) : undefined);
  if (!sign) return false;
  const x = i * spacing - stage.px * FRONT_ROW.p + (fixed ? 0 : strayOf(i, spacing * STRAY));
  const seen = x + sign.w / 2 >= B.xa && x - sign.w / 2 <= B.xb;
  if (seen && shell.GQUAL !== 'lo' && waiting.n < MOST_IN_A_ROW) {
    waiting.x[waiting.n] = x;
    waiting.signs[waiting.n++] = sign;
  }
  return true;
}

export function drawNamedSigns(): void {
  for (let i = 0; i < waiting.n; i++) drawSprite(waiting.signs[i], waiting.x[i], FRONT_ROW.footY);
  waiting.n = 0;
}
