/** A picture of the plane once it is decoded, perhaps smaller than its nominal size `w` × `h`. */
interface PlaneImage {
  surface: HTMLCanvasElement;
  w: number;
  h: number;
}

/** Null while a picture is on its way. */
export const KU_SPR_IMG = new Map<string, PlaneImage | null>();
