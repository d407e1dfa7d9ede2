/** What a map's table says about its pictures. Lengths are design units unless said otherwise. */

/** The pitch of every tiled layer. */
export const TILE = 2000;

/** One scene, cut into one or more pictures. */
export interface Layer {
  /** Its name in the region's script, and the name of its job. */
  name: string;
  /** Its pictures from left to right. Without: one, called like the layer. */
  keys?: readonly string[];
  /** Of each picture, or one for each. Without: `TILE`. */
  width?: number | readonly number[];
  height: number;
  /** How the pictures repeat: the last joins the first (`ring`), or every one joins every other (`any`). */
  tiled?: 'ring' | 'any';
  /** Pixels per unit. Without: 2. */
  density?: number;
  /** Pixels per unit of the night pictures, `<key>N`. Without: there are none. */
  night?: number;
  /** Pixels per unit of the winter pictures, `<key>W`. Without: 1; 0 where the season makes no difference. */
  winter?: number;
  /** There are light pictures, `<key>L`, of 1 pixel per unit. */
  lights?: boolean;
  /** The key of one more picture in the same frame: what its lamps light, on black. */
  lamps?: string;
  /** Its files' quality as a share of the usual, where a region would grow too heavy. */
  quality?: number;
  /** It is meant to reach its upper edge. */
  towering?: boolean;
  /** So many of the lowest rows let nothing through. */
  solid?: number;
  /** Above so many of the lowest rows nothing touches a side edge, since the neighbour may be missing. */
  free?: number;
  /** A part that lets nothing through and bears no snow, as shares of the picture: left, top, right, bottom. */
  patch?: readonly [number, number, number, number];
  /** A sheet of cells this wide, none of which may reach into the next. */
  cell?: number;
  /** Where the game puts it; only the composer reads this. */
  place?: Place;
}

export interface Place {
  /** How fast it passes, as a share of the road's speed. */
  factor: number;
  /** Its lower edge above the horizon. */
  base: number;
  /** The metre of the region at which its middle stands 190 units from the screen's left edge. */
  anchor?: number;
  /** For a layer that neither repeats nor has an anchor: its left edge at the start of the region. */
  left?: number;
}

/** Things from a sheet, strewn along the road by the composer. */
export interface Roadside {
  sheet: string;
  /** Each slot draws one of these; -1 leaves it empty. */
  cells: readonly number[];
}

export interface Region {
  /** Its script is `art/maps/<map>/<name>.py`. */
  name: string;
  /** From far to near. */
  layers: readonly Layer[];
  /** Metres. A script that holds only sheets has none, and is not composed. */
  length?: number;
  /** Open water reaches this high above the horizon, behind all layers. */
  water?: number;
  roadside?: Roadside;
}

export interface MapTable {
  /** The folder here and under `assets/harita/`. */
  name: string;
  regions: readonly Region[];
}

/** One file of a layer. */
export interface Picture {
  key: string;
  /** What the script calls the strip that it is cut from. */
  strip: 'day' | 'night' | 'winter' | 'lights' | 'lamps';
  left: number;
  width: number;
  density: number;
}

/** A layer's files: the day pictures from left to right, then those of the night and of the winter, then the lights. */
export function picturesOf(layer: Layer): Picture[] {
  const { width = TILE, density = 2 } = layer;
  let right = 0;
  const days = (layer.keys ?? [layer.name]).map((key, i): Picture => {
    const left = right;
    right += typeof width === 'number' ? width : width[i];
    return { key, strip: 'day', left, width: right - left, density };
  });
  const variants = (suffix: string, strip: Picture['strip'], density: number | undefined): Picture[] =>
    density ? days.map((day) => ({ ...day, key: day.key + suffix, strip, density })) : [];
  const lamps: Picture[] = layer.lamps ? [{ ...days[0], key: layer.lamps, strip: 'lamps' }] : [];
  const lights = variants('L', 'lights', layer.lights ? 1 : undefined);
  return [
    ...days,
    ...variants('N', 'night', layer.night),
    ...variants('W', 'winter', layer.winter ?? 1),
    ...lights,
    ...lamps,
  ];
}

export const daysOf = (layer: Layer): Picture[] => picturesOf(layer).filter(({ strip }) => strip === 'day');

/** Of all its pictures side by side. */
export const widthOf = (layer: Layer): number => daysOf(layer).reduce((sum, { width }) => sum + width, 0);

/** A picture's name among the game's assets. */
export const assetOf = (map: MapTable, key: string): string => `harita/${map.name}/${key}`;
