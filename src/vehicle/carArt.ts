/** Which pictures make up each car's side view. */

import { CAR_SPECS } from '../rules/carSpecs.data';
import { CARS_PENDING } from './carGates';
import { artPrefix } from './cars';
import type { SlotKey } from './fitted';

/** First size of the composite surfaces, and the width to which the schematic view scales. */
export const SIDE_W = 1376;
export const SIDE_H = 768;

/** In pixels of the side picture: cut from a layer and drawn at the same place. */
export type ArtRect = readonly [x: number, y: number, w: number, h: number];
/** 'fbumpTight' is the front bumper's area while a hood is fitted. */
export type ArtLayer = Exclude<SlotKey, 'wheels'> | 'fbumpTight' | 'wing' | 'exhaust' | 'popup';

export interface CarArt {
  /** What the names of the car's layers begin with. */
  prefix: string;
  /** Where each layer lies; of several rectangles the first is the main one. A layer without any is not drawn. */
  rects: Partial<Record<ArtLayer, ArtRect | readonly ArtRect[]>>;
  /** Image of the raised lamps, drawn while the engine runs. */
  popup?: string;
  /** Layers are merged where they differ from the base, instead of by rectangle. */
  diff?: boolean;
  /** Only wing and exhaust layers exist. */
  noLayers?: boolean;
  /** Left out of the preload. */
  readonly noPre?: boolean;
}

/** Every car is tuned by kits that replace its whole picture. */
const WHOLE_FRAME_KIT: CarArt['rects'] = { kit: [0, 0, 1408, 768] };

function artRecord(id: string): CarArt {
  return {
    prefix: artPrefix(id),
    rects: WHOLE_FRAME_KIT,
    get noPre() {
      return !!CAR_SPECS[id].pack && !!CARS_PENDING[id];
    },
  };
}

/** By car id. Missions add the cars that they lend. */
export const CAR_ART: Record<string, CarArt> = Object.fromEntries(
  Object.keys(CAR_SPECS).map((id) => [id, artRecord(id)]),
);
