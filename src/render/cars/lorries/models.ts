/** The lorries (tır) that there are, their size in a lane, and their pictures. */

import { TRAFFIC_SIZE } from '../../../carart/peers/laneScale';
import { clipCircle } from '../../../carart/surfaces';
import { guard } from '../../../core/guard';
import { curModule, jumpHeight } from '../../../drive/maps/current';
import type { Traffic } from '../../../drive/types/traffic';
import { cache } from '../../../shell/cache';
import { img, imgOk } from '../../../shell/images';
import { ART_SCALE, lanePeerS, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { bake } from '../../bake';
import { jmpNpcH } from '../../fx/debris/jumps';
import { JMP } from '../../fx/state';
import { laneGroundY, laneOwnS } from '../../lanes';
import type { LorryMeasures } from '../../lorries.data';
import { LORRY_MEASURES } from '../../lorries.data';
import { TIR_AST, TIR_JANT } from '../../roadUsers.data';

export const TRACTOR_TRAILER = 1;
export const BOX_LORRY = 2;

export interface LorryModel extends LorryMeasures {
  /** The name of its picture, and of that picture's small copy, among the assets. */
  picture: string;
  smallPicture: string;
  /** Where it drives, its type, and its drawn width at scale 1. */
  set: 'us' | 'eu';
  tip: typeof TRACTOR_TRAILER | typeof BOX_LORRY;
  w0: number;
}

function model(
  name: keyof typeof LORRY_MEASURES,
  set: LorryModel['set'],
  tip: LorryModel['tip'],
  w0: number,
): LorryModel {
  return { ...LORRY_MEASURES[name], picture: TIR_AST + name, smallPicture: `${TIR_AST}${name}_lo`, set, tip, w0 };
}

/** The lorries ("tır") that have pictures. */
export const TIR_SPR: readonly LorryModel[] = [
  model('us_tir_1_uzunburun', 'us', TRACTOR_TRAILER, 338),
  model('us_tir_2_frigo', 'us', TRACTOR_TRAILER, 338),
  model('us_kamyon_kutu', 'us', BOX_LORRY, 208),
  model('eu_tir_tenteli', 'eu', TRACTOR_TRAILER, 299),
  model('eu_tir_tanker', 'eu', TRACTOR_TRAILER, 285.93),
  model('eu_kamyon_kutu', 'eu', BOX_LORRY, 208),
];

export const modelOf = ({ spr }: Traffic): LorryModel | undefined => (spr === null ? undefined : TIR_SPR[spr]);

/** Whether the road is in the USA (ABD). */
export function tirAbdMi(): boolean {
  return !!curModule().americanLorries;
}

/** A lorry's scale (ölçek) in a lane: that of the traffic's cars. */
export const tirOlcek = (lane: number): number => (lanePeerS(lane) * TRAFFIC_SIZE) / ART_SCALE;

/** A lorry's drawn length. One without a model is as long as the European of its type. */
export function lorryWidth(lorry: Traffic): number {
  return (modelOf(lorry)?.w0 ?? (lorry.tir === BOX_LORRY ? 208 : 299)) * tirOlcek(lorry.lane);
}

/** The y of the ground (zemin) under a lorry at a road position. */
export function tirZemin({ lane, v }: Traffic, position: number): number {
  const depth = laneOwnS(lane);
  return laneGroundY(lane) - (JMP.on ? jmpNpcH(position) * PXM * depth : 0) - jumpHeight(position, v, depth);
}

/** The rims cut from each picture, by its name. */
const rimDiscs = cache<string, HTMLCanvasElement[]>({ scope: 'lasting' });

const pictureName = (lorry: LorryModel): string => (shell.GQN === 0 ? lorry.smallPicture : lorry.picture);

/** A model's picture for the graphics tier, once it has loaded. Asking starts the load. */
export function tirSprImg(lorry: LorryModel): HTMLImageElement | null {
  const name = pictureName(lorry);
  return imgOk(name) ? img(name) : null;
}

function cutRims({ tek }: LorryModel, picture: HTMLImageElement): HTMLCanvasElement[] {
  const { naturalWidth: width, naturalHeight: height } = picture;
  return tek.map(([x, y, share]) => {
    const radius = share * width * TIR_JANT;
    const side = Math.max(4, Math.ceil(2 * radius));
    return bake(side, side, side / (2 * radius), (c) => {
      clipCircle(c, radius, radius, radius);
      c.drawImage(picture, radius - x * width, radius - y * height);
    });
  });
}

/** The turning middle of each wheel (teker); none if they cannot be cut. */
export function tirSprTeker(lorry: LorryModel, picture: HTMLImageElement): readonly HTMLCanvasElement[] {
  const name = pictureName(lorry);
  let rims = rimDiscs.get(name);
  if (!rims) {
    rims = guard(cutRims, lorry, picture) ?? [];
    rimDiscs.set(name, rims);
  }
  return rims;
}
