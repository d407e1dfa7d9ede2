/** The pixels to the unit of a picture; and of a light layer, most winter pictures, or a night picture kept at half size. */
const OS = 2;
const HALF_OS = 1;

interface FileList {
  layers: readonly string[];
  /** Those that stand by the road, beside signs that the game letters: their winter picture is as fine as that of the day. */
  near: readonly string[];
  /** Layers whose night picture has half the density. */
  coarse?: readonly string[];
  /** Layers in which nothing shines. */
  unlit: readonly string[];
}

/** Every file of a route map with its density: each layer by day, by night (`N`), in winter (`W`) and its lights (`L`). */
export function filesOf({ layers, near, coarse = [], unlit }: FileList): Record<string, number> {
  const files: Record<string, number> = {};
  for (const key of layers) {
    files[key] = OS;
    files[`${key}N`] = coarse.includes(key) ? HALF_OS : OS;
    files[`${key}W`] = near.includes(key) ? OS : HALF_OS;
    if (!unlit.includes(key)) files[`${key}L`] = HALF_OS;
  }
  return files;
}

/** Light layers and most winter pictures have the lowest density already, and are never reduced. */
export const isCoarse = (file: string, files: Readonly<Record<string, number>>): boolean =>
  /[LW]$/.test(file) && files[file] === HALF_OS;
export const isNightPicture = (file: string): boolean => file.endsWith('N');
/** A sheet of trees ("ağaç") and signs, which are drawn one by one: no cut may part it. */
export const isCellSheet = (file: string): boolean => /agac/i.test(file);
