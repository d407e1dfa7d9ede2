/** The pixels to the unit of a picture; and of a light layer, a winter picture, or a night picture kept at half size. */
const OS = 2;
const HALF_OS = 1;

interface FileList {
  layers: readonly string[];
  /** Layers whose night picture has half the density. */
  coarse?: readonly string[];
  /** Layers in which nothing shines. */
  unlit: readonly string[];
}

/** Every file of a route map with its density: each layer by day, by night (`N`), in winter (`W`) and its lights (`L`). */
export function filesOf({ layers, coarse = [], unlit }: FileList): Record<string, number> {
  const files: Record<string, number> = {};
  for (const key of layers) {
    files[key] = OS;
    files[`${key}N`] = coarse.includes(key) ? HALF_OS : OS;
    files[`${key}W`] = HALF_OS;
    if (!unlit.includes(key)) files[`${key}L`] = HALF_OS;
  }
  return files;
}

export const isLightLayer = (file: string): boolean => file.endsWith('L');
/** These have the lowest density already, and are never reduced. */
export const isWinterPicture = (file: string): boolean => file.endsWith('W');
export const isNightPicture = (file: string): boolean => file.endsWith('N');
/** A sheet of trees ("ağaç") and signs, which are drawn one by one: no cut may part it. */
export const isCellSheet = (file: string): boolean => /agac/i.test(file);
