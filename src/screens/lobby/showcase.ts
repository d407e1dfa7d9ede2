/** The player's car, with what it can do. */

import { guard } from '../../core/guard';
import { own } from '../../core/json';
import { clamp } from '../../core/math';
import { NITRO_AD_GAIN, NITRO_DAILY, NITRO_MAX } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { TIERS } from '../../rules/rating';
import { framed, slab } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { C_LABEL, CARS } from '../../vehicle/cars';
import { carStats } from '../../vehicle/estimator';
import { myTier, myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { drawSidePhoto, photoPlace } from '../garage/photo/sidePhoto';
import { MPL_VIT } from './layout';

/**
 * Worked out once, when the module loads, so it does not follow later changes to MPL_VIT, unlike
 * the bars and the caption, which read it at each draw.
 */
const PLACE = photoPlace(MPL_VIT, 0.78);
const BAR_W = 150;
/** What fills a bar: top speed (km/h), the seconds to 100 km/h that empty it and how many fewer fill it, and grip. */
const FULL = { speed: 325, slow: 11.5, gain: 7.5, pull: 2.35 };

/**
 * fill is a plain ratio that may fall below 0 or rise above 1; drawBars limits it.
 */
interface Bar {
  name: string;
  fill: number;
  value: string;
}

function bars(): Bar[] {
  const { vmax, t100 } = carStats();
  // A car without an entry in CARS, or an entry without these values, counts as 1 for both, which
  // fills the grip bar to 1 / 2.35, about 0.43.
  const { tq = 1, grip = 1 } = own(CARS, vehicle.CAR) ?? {};
  // Fewer seconds mean a longer bar: 4 s gives 7.5 / 7.5, full, and 7.75 s gives half. Without a
  // time the ratio is 0 and a dash stands for the number. A top speed of 260 fills 260 / 325, or
  // 0.8.
  return [
    { name: _L('SON HIZ'), fill: vmax / FULL.speed, value: spdN(vmax) + _L(' km/h') },
    {
      name: _L('HIZLANMA'),
      fill: (FULL.slow - (t100 ?? FULL.slow)) / FULL.gain,
      value: t100 ? decimalText(t100, 1) + _L(' sn') : '—',
    },
    { name: _L('ÇEKİŞ'), fill: (tq * grip) / FULL.pull, value: '' },
  ];
}

function drawBars(): void {
  const x = MPL_VIT.x + 14;
  const y = MPL_VIT.y + 14;
  slab(x, y, 350, 70, 10, 'rgba(9,13,21,0.78)');
  for (const [i, { name, fill, value }] of bars().entries()) {
    const middle = y + 15 + 20 * i;
    writeFitted(name, x + 12, middle, 11, INK.grey, 'left', 84);
    slab(x + 100, middle - 4, BAR_W, 8, 4, 'rgba(133,147,168,0.22)');
    // The lower limit leaves 9 of the 150 pixels, so even the weakest car shows a bar with both
    // round ends, and the upper one keeps a very strong car inside the track.
    slab(x + 100, middle - 4, BAR_W * clamp(fill, 0.06, 1), 8, 4, INK.teal);
    write(value, x + 338, middle, boldFont(11), INK.white, 'right');
  }
}

function drawCaption(): void {
  const { x, y, w, h } = MPL_VIT;
  const [tier, , colour] = TIERS[myTier()];
  const line = y + h + 20;
  const nitro =
    `${_L('🔵 NİTRO: ')}${NITROD.left}/${NITRO_MAX}${_L(' · her gün +')}${NITRO_DAILY}` +
    _L(' · reklamla +') +
    NITRO_AD_GAIN;
  write(C_LABEL(vehicle.CAR), x + 4, line, boldFont(18), INK.white, 'left', 0.55 * w);
  write(`${tier} · ZQR ${myZQR()}`, x + 4, line + 23, boldFont(13), colour);
  // Right-aligned on the line of the tier and rating; the 150 taken off its width is left to that
  // text.
  write(nitro, x + w - 4, line + 23, font(12), INK.blue, 'right', w - 150);
}

export function drawShowcase(): void {
  // When the guarded photo call yields nothing, a plain frame fills its place. The bars come
  // afterwards because they lie on top of the picture.
  if (!guard(drawSidePhoto, null, PLACE)) framed(MPL_VIT, 10, '#12182a');
  guard(drawBars);
  drawCaption();
}
