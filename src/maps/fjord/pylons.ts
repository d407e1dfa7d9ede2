/** The concrete of the fjord's bridges, painted once for each mode. */

import { bake } from '../../render/bake';
import { box } from '../../shell/draw/shapes';
import { HORIZON, ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { castShadow, shade, stain } from '../pictures/finishes';
import { fjordPalette, fjSpr, lowTier } from './pictures';

/** What stands on the far side of the deck is seen this much further right. */
export const FAR_DX = 48;
/** The cross-beam sticks out this far. */
const BEAM_OVERHANG = 4;
const JOINT_STEP = 40;

export interface Leg {
  key: string;
  near: boolean;
  dx: number;
  w: number;
  top: number;
  bottom: number;
  paint(): HTMLCanvasElement;
}

const density = (): number => (lowTier() ? 1 : 2);

function paintLeg({ near, w, top, bottom }: Leg): HTMLCanvasElement {
  const { beton, betonG, betonK } = fjordPalette();
  const body = near ? beton : betonG;
  const beamY = HORIZON - 34;
  const wide = w + 2 * BEAM_OVERHANG;
  return bake(wide * density(), (bottom - top) * density(), density(), (c) => {
    c.translate(BEAM_OVERHANG, -top);
    box(body, 0, top, w, bottom - top);
    box(near ? betonG : betonK, 0.7 * w, top, 0.3 * w, bottom - top);
    box('rgba(255,255,255,0.2)', 0, top, 1.5, bottom - top);
    box('rgba(255,255,255,0.12)', 0.7 * w - 1.5, top, 1.5, bottom - top);
    for (let y = top + 28; !lowTier() && y < HORIZON + 60; y += JOINT_STEP) {
      box('rgba(0,0,0,0.14)', 0, y - 0.5, w, 1);
      box('rgba(255,255,255,0.1)', 0, y + 0.5, w, 0.5);
      shade(0, y, w, 14, castShadow(0.06));
    }
    shade(0, beamY + 10, w, 12, castShadow(0.35));
    box(body, -BEAM_OVERHANG, beamY, wide, 10);
    box('rgba(255,255,255,0.25)', -BEAM_OVERHANG, beamY, wide, 1);
    box('rgba(6,12,22,0.25)', 0.7 * w + 2, beamY, 0.3 * w + 2, 10);
    shade(-BEAM_OVERHANG, top, wide, bottom - top, [
      [0.3, 'rgba(14,26,36,0)'],
      [1, 'rgba(14,26,36,0.28)'],
    ]);
    stain(-BEAM_OVERHANG, top, wide, bottom - top, 0.2);
  });
}

function legOf(shape: Omit<Leg, 'paint'>): Leg {
  const leg: Leg = { ...shape, paint: () => paintLeg(leg) };
  return leg;
}

/** The near leg passes in front of the cars. */
export const NEAR_LEG = legOf({ key: 'nearLeg', near: true, dx: 0, w: 56, top: 6, bottom: ROAD_Y + ROAD_H + 10 });
export const FAR_LEG = legOf({ key: 'farLeg', near: false, dx: FAR_DX, w: 40, top: 14, bottom: HORIZON + 12 });

export const legSprite = (leg: Leg): HTMLCanvasElement => fjSpr(leg.key, leg.paint);

/** One leg of the pylon that stands at `pylonX`. */
export function fjKopruPilon(pylonX: number, horizon: number, leg: Leg): void {
  const { w, top, bottom } = leg;
  const { halatU, isik } = fjordPalette();
  const x = pylonX + leg.dx - w / 2;
  if (leg.near) box(halatU, x + w, horizon - 32, FAR_DX - 0.3 * w, 6);
  shell.ctx.drawImage(legSprite(leg), x - BEAM_OVERHANG, top, w + 2 * BEAM_OVERHANG, bottom - top);
  box(isik, x + w / 2 - 3, top - 2.5, 6, 5);
}
