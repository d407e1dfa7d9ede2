/** The staged take-off's camera at one moment, and the three ridges that it passes. */

import { shell } from '../../../../shell/state';
import { type Keys, KU_SIN, KU_SIN_KAM, kuSinKey, kuSinT } from '../../flight/final/tracks';
import { kuSinPal } from './palette.data';

// biome-ignore format: a table
const TRACKS = {
  zoom: [[0, 0.86], [2, 1], [3.8, 1.5], [5.3, 1.42], [8, 0.78]],
  /** Shares of the screen's height. */
  horizon: [[0, 0.6], [2.2, 0.6], [3.8, 0.7], [8, 0.58]],
  rise: [[0, 0], [2.4, 0.34], [8, 0.34]],
  /** Radians by which the camera leans. */
  dutch: [[0, 0], [2.2, 0], [3.6, -0.065], [5.2, -0.03], [8, 0]],
} satisfies Record<string, Keys>;

/** Shares of the screen's width that are drawn, since a leaning picture must have no gaps. */
const SPAN = { from: -0.16, to: 1.16 };

/** Everything is drawn from this one record, which each frame fills anew. */
export const stage = {
  t: 0,
  W: 0,
  H: 0,
  /** The left and the right end of all that is drawn. */
  X0: 0,
  X1: 0,
  zoom: 1,
  horizon: 0,
  /** The world's x at the middle of the screen, and how far the road has slid down. */
  camX: 0,
  camY: 0,
  dutch: 0,
  pal: kuSinPal(),
};

export function readStage(): void {
  const t = kuSinT();
  const { DW: W, DH: H } = shell;
  Object.assign(stage, {
    ...{ t, W, H, X0: SPAN.from * W, X1: SPAN.to * W, pal: kuSinPal() },
    ...{ zoom: kuSinKey(TRACKS.zoom, t), horizon: H * kuSinKey(TRACKS.horizon, t), dutch: kuSinKey(TRACKS.dutch, t) },
    ...{ camX: kuSinKey(KU_SIN_KAM, t), camY: H * kuSinKey(TRACKS.rise, t) },
  });
}

/** The world's x under a place on the screen, for a layer that passes at `parallax` times the camera's speed. */
export const worldX = (x: number, parallax = 1): number => stage.camX * parallax + (x - stage.W / 2) / stage.zoom;

/** The profile of a ridge: 0 far, 1 middle, 2 near, over whose peak the plane goes. */
export function kuSinKr(x: number, ridge: 0 | 1 | 2): number {
  if (ridge === 0) return 56 + 26 * Math.sin(0.0012 * x + 0.5) + 13 * Math.sin(0.0031 * x + 1.7);
  if (ridge === 1) {
    const peaks = 7 * Math.abs(Math.sin(0.013 * x));
    return 66 + 40 * Math.sin(0.0021 * x + 1.3) + 20 * Math.sin(0.0057 * x + 0.4) + peaks;
  }
  const peak = 64 * Math.exp(-(((x - KU_SIN.zirve) / 340) ** 2));
  const teeth = 8 * Math.abs(Math.sin(0.024 * x + 0.3));
  return 34 + 22 * Math.sin(0.0042 * x + 0.7) + 13 * Math.sin(0.0113 * x + 2) + teeth + peak;
}

/** The near ridge's crest on the screen. */
export const nearCrestY = (x: number): number =>
  stage.horizon + 8 * stage.zoom + 14 - kuSinKr(worldX(x), 2) * 1.05 * stage.zoom;
