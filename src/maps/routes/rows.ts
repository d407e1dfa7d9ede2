/** The roadside: rows of trees and signs at two depths, and what stands at the road's edge at fixed metres. */

import { lerp, mod, smoothstep } from '../../core/math';
import { hash } from '../../render/hash';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { ANCHOR_X } from '../pictures/draw';
import { type Cells, drawCell } from './layers';
import { drawRepeated, drawSprite, type Sprite, shine } from './sprites';
import { type Span, stage } from './stage';

export const EMPTY = -1;
/** The distance of a row's slots; the low tier doubles it. */
const KSP = 46;
/** Groves and gaps are so many slots long. */
const GROVE = 9;
/** No cell reaches further from its slot. */
const REACH = 120;

export const FRONT_ROW = { p: 0.55, spacing: KSP, size: 1, footY: HORIZON + 3, salt: 0 };
const BACK_ROW = { p: 0.45, spacing: 1.2 * KSP, size: 0.62, footY: HORIZON - 1, salt: 50 };

/** The density of the grove ("koru") at a slot, 0..1. `arka` is the back row. */
export function koru(i: number, arka: boolean): number {
  const group = Math.floor(i / GROVE) + (arka ? 311 : 0);
  return lerp(hash(group * 2.11 + 13), hash((group + 1) * 2.11 + 13), smoothstep(mod(i, GROVE) / GROVE));
}

/** A slot's dice, each 0..1: whether anything grows, which plant, what kind of grove it is in, and which sign. */
export const growthDie = (i: number, arka: boolean): number => hash(i * 1.37 + (arka ? 777 : 501));
export const plantDie = (i: number): number => hash(i * 0.91 + 33);
export const groveDie = (i: number, arka: boolean): number => hash(Math.floor(i / GROVE) * 3.7 + (arka ? 91 : 7));
export const signDie = (i: number): number => hash(i * 0.53 + 71);

/** Whether a plant stands in a slot: only in groves at least so dense, and the likelier the denser they are. */
export function grows(i: number, arka: boolean, least: number, chance: number, perDensity: number): boolean {
  const density = koru(i, arka);
  return density >= least && growthDie(i, arka) <= chance + perDensity * density;
}

/** Cells by a die: the first whose bound lies above the throw. */
export type Odds = readonly (readonly [below: number, cell: number])[];

export function cellBy(die: number, odds: Odds): number {
  for (const row of odds) if (die < row[0]) return row[1];
  return EMPTY;
}

/** Gives the cell in a slot, or `EMPTY`. */
type Picker = (i: number, arka: boolean) => number;

/** Picks among plants wherever one `grows`. */
export function groves(least: number, chance: number, perDensity: number, plants: Odds): Picker {
  return (i, arka) => (grows(i, arka, least, chance, perDensity) ? cellBy(plantDie(i), plants) : EMPTY);
}

/** So many slots hold no sign twice: more than a view shows. */
const SIGNS_APART = 40;

function isRepeated(i: number, sign: number, signs: Odds): boolean {
  for (let before = 1; before <= SIGNS_APART; before++) if (cellBy(signDie(i - before), signs) === sign) return true;
  return false;
}

/** In the front row a sign takes the place of what would grow. */
export function withSigns(signs: Odds, plants: Picker): Picker {
  return (i, arka) => {
    const sign = arka ? EMPTY : cellBy(signDie(i), signs);
    return sign === EMPTY || isRepeated(i, sign, signs) ? plants(i, arka) : sign;
  };
}

export interface RoadsideSheet extends Cells {
  /** Signs ("levha") and other things that are built: they keep their size, and the low tier leaves them out. */
  levhaMi(cell: number): boolean;
}

export interface Roadside {
  sheet: RoadsideSheet;
  /** Chooses ("seç") what stands in each slot of the roadside ("kenar"). */
  kenarSec: Picker;
  /** How far a cell may stand from its slot, as a share of their distance. Without: `STRAY`. */
  stray?(cell: number): number;
  /** A plant's size where it is not the usual. */
  size?(cell: number, i: number): number | null;
  /** Whether a thing that passes the car at that run distance is left out. */
  absent?(metre: number, B: Span): boolean;
  /** May take a slot of the front row for something else. */
  takes?(i: number, cell: number, spacing: number, B: Span): boolean;
}

export const STRAY = 0.8;

/** How far from its slot a thing stands. */
export const strayOf = (i: number, room: number): number => (hash(i + 7) - 0.5) * room;

/** Draws a row of the countryside ("kır"). The low tier has no back row. */
export function kirKenar(roadside: Roadside, B: Span, arka = false): void {
  const low = shell.GQUAL === 'lo';
  const { sheet } = roadside;
  const picture = !(arka && low) && stage.store.kat(sheet.key);
  if (!picture) return;
  const row = arka ? BACK_ROW : FRONT_ROW;
  const spacing = low ? 2 * row.spacing : row.spacing;
  const scrolled = stage.px * row.p;
  const last = Math.floor((scrolled + B.xb + REACH) / spacing) + 1;
  for (let i = Math.floor((scrolled + B.xa - REACH) / spacing) - 1; i <= last; i++) {
    const cell = roadside.kenarSec(i, arka);
    if ((!arka && roadside.takes?.(i, cell, spacing, B)) || cell === EMPTY) continue;
    const built = sheet.levhaMi(cell);
    if (built && low) continue;
    const x = i * spacing - scrolled + strayOf(i + row.salt, spacing * (roadside.stray?.(cell) ?? STRAY));
    const scale = row.size * (built ? 1 : (roadside.size?.(cell, i) ?? 0.7 + 0.5 * hash(i + 3 + row.salt)));
    const half = (sheet.width * scale) / 2;
    if (x + half < B.xa || x - half > B.xb) continue;
    if (!roadside.absent?.((x - ANCHOR_X + scrolled) / (PXM * row.p), B)) {
      drawCell(sheet, picture, cell, x, row.footY, scale);
    }
  }
}

export function bothRows(roadside: Roadside, B: Span): void {
  kirKenar(roadside, B, true);
  kirKenar(roadside, B);
}

/** Things that pass at the road's speed, one at every multiple of some metres. */
export interface Posts {
  every: number;
  /** None stands within so many metres of the region's ends. */
  clear: number;
  /** Each stands at its metre less the scroll, and so many units further right. */
  shift: number;
  /** How far it reaches to either side. */
  reach: number;
  draw(x: number, metre: number, B: Span): void;
}

export function drawPosts({ every, clear, shift, reach, draw }: Posts, B: Span): void {
  const scrolled = stage.px - shift;
  const from = Math.max(B.a + clear, (B.xa - reach + scrolled) / PXM);
  const to = Math.min(B.b - clear, (B.xb + reach + scrolled) / PXM);
  for (let n = Math.ceil(from / every); n * every <= to; n++) draw(n * every * PXM - scrolled, n * every, B);
}

/** Posts that are all one sprite, with a glow at night. */
export function litPosts(sprite: Sprite, glow: Sprite, place: Omit<Posts, 'reach' | 'draw'>): Posts {
  const reach = Math.max(-sprite.left, sprite.left + sprite.w, -glow.left, glow.left + glow.w);
  const draw = (x: number) => {
    drawSprite(sprite, x);
    shine(glow, x);
  };
  return { ...place, reach, draw };
}

/** The length of a kerb's, a barrier's or a railing's sprite. */
export const STRIP_W = 880;

/** Draws such a strip ("şerit") along a region. */
export const seritCiz = (strip: Sprite, B: Span): void => drawRepeated(strip, -stage.px, B.xa, B.xb);
