// The front and the back of a car, which its side view doesn't tell. Millimetres: z out from the middle, h above the road.
import type { SKRSContext2D } from '@napi-rs/canvas';
import { FIELD, type Material, type Skin } from './skin';

/** `classic`: round lamps and a chrome bumper; `rings`: four round tail lamps; `blades`: lines of light. */
export type Style = 'classic' | 'blocks' | 'rings' | 'blades';

/** One end of a car. Whatever is drawn on its right half is mirrored on the left. */
export class End {
  /**
   * `groundRow` is the pixel row where h is 0, and `pxPerMm` scales both axes alike.
   */
  constructor(
    private readonly skin: Skin,
    private readonly groundRow: number,
    private readonly pxPerMm: number,
    /** Half the car's width. */
    readonly half: number,
  ) {}

  /**
   * A `z0` of 0 means a box across the middle: 0 to 232 is drawn from -232 to 232, so its rounded
   * corners lie only at the outer ends. Other boxes stay on their own side and appear twice.
   */
  box(material: Material, z0: number, z1: number, h0: number, h1: number, radius = 0): void {
    this.mirrored(material, (ctx) => ctx.roundRect(z0 || -z1, h0, z1 - (z0 || -z1), h1 - h0, radius));
  }

  disc(material: Material, z: number, h: number, radius: number): void {
    this.mirrored(material, (ctx) => ctx.arc(z, h, radius, 0, 2 * Math.PI));
  }

  /**
   * On an empty path the first `lineTo` only sets the start, so no `moveTo` is needed.
   */
  shape(material: Material, ...corners: [z: number, h: number][]): void {
    this.mirrored(material, (ctx) => {
      for (const [z, h] of corners) ctx.lineTo(z, h);
    });
  }

  grille(z0: number, z1: number, h0: number, h1: number): void {
    this.box('black', z0, z1, h0, h1, 24);
    // `z0 &&` keeps a 0 as 0, so that the slats cross the middle as the black box does. A grille
    // 196 high gets five, starting 26, 58, 90, 122 and 154 above its lower edge.
    for (let h = h0 + 26; h < h1 - 20; h += 32) this.box('slat', z0 && z0 + 14, z1 - 14, h, h + 9);
  }

  /** A number plate with marks in place of letters. */
  plate(h: number): void {
    this.box('black', 0, 232, h - 12, h + 112, 14);
    this.box('plate', 0, 215, h, h + 100, 8);
    // Mirroring makes six marks of these three. None may start at 0, or `box` would join it with
    // its mirror image.
    for (const z of [10, 62, 138]) this.box('slat', z, z + 36, h + 22, h + 78, 8);
  }

  /**
   * Runs `trace` once for each side, so it must give the same path both times and keep to z and h.
   */
  private mirrored(material: Material, trace: (ctx: SKRSContext2D) => void): void {
    for (const side of [1, -1]) {
      this.skin.fill(material, (ctx) => {
        // Replaces the transform in force: z counts from the middle column, mirrored when `side`
        // is -1, and the negative scale makes h grow upward from the ground row.
        ctx.setTransform(side * this.pxPerMm, 0, 0, -this.pxPerMm, FIELD.w * 1.5, this.groundRow);
        trace(ctx);
      });
    }
  }
}

/** `h` is the height of the headlamps' middle. */
export function paintFront(end: End, style: Style, h: number): void {
  const w = end.half;
  // Shapes go from the outermost to the innermost, so that each leaves a rim of the one before:
  // here 14 of chrome above and below the grille.
  if (style === 'classic') {
    end.box('chrome', 0, w * 0.86, h - 112, h + 112, 24);
    end.grille(0, w * 0.845, h - 98, h + 98);
    for (const z of [0.55, 0.74]) {
      end.disc('chrome', w * z, h, 78);
      end.disc('headlight', w * z, h, 62);
    }
    end.box('chrome', 0, w, h - 215, h - 145, 20);
    end.grille(0, w * 0.5, h - 330, h - 240);
    return;
  }
  end.box('black', 0, w, 0, 205);
  // The upper limit keeps the grille at least 150 below the lamps' middle: 420 for an `h` of 600,
  // but 400 for 550.
  end.grille(0, w * 0.52, 235, Math.min(420, h - 150));
  end.grille(w * 0.59, w * 0.84, 245, Math.min(400, h - 160));
  if (style !== 'blades') end.grille(0, w * 0.42, h - 62, h + 50);
  end.shape('black', [w * 0.43, h - 62], [w * 0.9, h - 50], [w * 0.92, h + 72], [w * 0.49, h + 46]);
  end.shape('headlamp', [w * 0.46, h - 48], [w * 0.88, h - 38], [w * 0.9, h + 58], [w * 0.5, h + 34]);
  if (style === 'blades')
    end.shape('headlight', [w * 0.48, h - 40], [w * 0.87, h - 4], [w * 0.88, h + 26], [w * 0.5, h - 14]);
  else for (const z of [0.6, 0.75]) end.disc('headlight', w * z, h, 37);
  // The plate's black rim ends 112 above the height given, so at least 88 below the lamps' middle
  // and clear of the upper grille, which starts at 62 below.
  if (style !== 'blades') end.plate(Math.min(400, h - 200));
}

/**
 * `w` is half the car's width, so the factors are shares of it, while heights are millimetres from
 * the lamps' middle. The record type demands an entry for each style.
 */
const TAIL_LAMPS: Record<Style, (end: End, w: number, h: number) => void> = {
  classic(end, w, h) {
    end.box('chrome', 0, w * 0.85, h - 84, h + 84, 30);
    end.box('black', 0, w * 0.835, h - 72, h + 72, 24);
    end.box('taillamp', w * 0.14, w * 0.8, h - 46, h + 46, 16);
    for (const z of [0.17, 0.38, 0.59]) end.box('taillight', w * z, w * (z + 0.18), h - 20, h + 20, 8);
  },
  blocks(end, w, h) {
    end.shape('black', [w * 0.36, h - 46], [w * 0.96, h - 76], [w * 0.96, h + 72], [w * 0.42, h + 62]);
    end.shape('taillamp', [w * 0.385, h - 36], [w * 0.95, h - 64], [w * 0.95, h + 60], [w * 0.43, h + 50]);
    end.box('taillight', w * 0.46, w * 0.92, h + 16, h + 38, 8);
    end.box('taillight', w * 0.6, w * 0.92, h - 38, h - 18, 8);
  },
  rings(end, w, h) {
    for (const [z, radius] of [
      [0.72, 88],
      [0.5, 72],
    ]) {
      // Three discs, each smaller than the last, leave a lit ring: for 88 the radii are 98, 82 and
      // 60, so the ring is 22 wide.
      end.disc('black', w * z, h, radius + 10);
      end.disc('taillight', w * z, h, radius - 6);
      end.disc('taillamp', w * z, h, radius - 28);
    }
  },
  blades(end, w, h) {
    end.box('black', 0, w * 0.92, h - 62, h + 50, 30);
    end.box('taillight', 0, w * 0.88, h + 8, h + 26, 8);
    end.shape('taillight', [w * 0.5, h - 22], [w * 0.88, h - 22], [w * 0.86, h - 42], [w * 0.54, h - 42]);
  },
};

/** `h` is the height of the tail lamps' middle. */
export function paintBack(end: End, style: Style, h: number): void {
  const w = end.half;
  TAIL_LAMPS[style](end, w, h);
  if (style === 'classic') {
    end.box('chrome', 0, w, h - 205, h - 135, 20);
    end.plate(h - 325);
    return;
  }
  // Top of the diffuser, held 73 below the plate's black rim, which reaches down to `h - 297`: an
  // `h` of 700 gives 330, while 800 meets the cap of 420.
  const diffuser = Math.min(420, h - 370);
  end.box('black', 0, w, h - 138, h - 130);
  end.plate(h - 285);
  // Starts at -1 so that the two mirrored halves overlap and no seam shows in the middle.
  end.shape(
    'black',
    [-1, 0],
    [w, 0],
    [w, diffuser - 110],
    [w * 0.8, diffuser - 90],
    [w * 0.72, diffuser],
    [-1, diffuser],
  );
  for (const z of [0.08, 0.24, 0.4]) end.box('slat', w * z, w * z + 14, 100, diffuser - 30);
  end.box('taillamp', w * 0.66, w * 0.84, diffuser + 40, diffuser + 66, 8);
  // One exhaust a side for `blocks`, two for the other styles that get here. The smaller black
  // disc leaves 12 of chrome as a rim.
  for (const z of style === 'blocks' ? [0.6] : [0.53, 0.65]) {
    end.disc('chrome', w * z, diffuser - 62, 46);
    end.disc('black', w * z, diffuser - 62, 34);
  }
}
