/** The player's own week, and his nitro. */

import { drawAvatar } from '../../account/avatars';
import { nickGos } from '../../account/name';
import { AVA } from '../../account/state';
import { clamp01 } from '../../core/math';
import { NITRO_MAX, nitroDailyCheck } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { gaugePercent, labelled } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { MPLB } from '../../league/state';
import { fittedFont, write } from '../../shell/draw/text';
import { textLine, titledPanel } from '../../shell/draw/textBlocks';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { lig3NosTube } from '../../shop/nitroTube';
import { lig2Geo } from './weekLayout';

/**
 * The avatar's radius, not its width: lig2DrawSelf puts the middle 62 from the panel's edge and
 * begins the text at 126, which is 16 beyond the picture.
 */
const AVATAR = 48;
const LINE = 18.5;

function standing(): string {
  const { you } = MPLB;
  // Staff are asked about first, so a rank that came with them is not shown. A rank of 0 counts as
  // none.
  if (you?.staff) return _L('GM — SIRALAMA DIŞI');
  return you?.rank ? `#${you.rank}` : _L('Henüz sıralaman yok');
}

function drawFigures(x: number, y: number, room: number): void {
  const { you } = MPLB;
  // A figure left out counts as 0, but an error turns every figure into a dash, so a failed load
  // does not look like a week without races.
  const count = (value = 0): string => (you?.err ? '—' : String(value));
  // A missing rate is a dash and not 0, which would read as having lost everything.
  const percent = you?.err || typeof you?.winRate !== 'number' ? '—' : gaugePercent(you.winRate);
  const lines = [
    { text: labelled(_L('Haftalık Puan'), count(you?.pts)), colour: INK.gold },
    { text: `${labelled(_L('Galibiyet'), count(you?.wins))} · ${labelled(_L('Kayıp'), count(you?.losses))}` },
    { text: `${labelled(_L('Beraberlik'), count(you?.draws))} · ${labelled(_L('DNF'), count(you?.dnf))}` },
    { text: labelled(_L('Galibiyet yüzdesi'), percent) },
  ];
  for (const [i, { text, colour = '#c8d2e0' }] of lines.entries()) {
    write(text, x, y + i * LINE, fittedFont(text, room, 13, 9), colour, 'left', room);
  }
}

function drawNitro(): void {
  const { tube, refill } = lig2Geo;
  // Has to run before NITROD is read, so that what it changes already shows in this frame.
  nitroDailyCheck();
  const { left } = NITROD;
  // Closes part of the gap in each frame: from 1 towards 3 with FDT 0.05 it moves 0.2 of the way,
  // to 1.4. The cap of 1 keeps a long frame from overshooting. The first drawing starts at the
  // true amount.
  MPLB.nosDisp = (MPLB.nosDisp ?? left) + (left - (MPLB.nosDisp ?? left)) * Math.min(1, 4 * shell.FDT);
  const empty = left < 1;
  // The tube's level follows the gliding value, the number the true one rounded down: 2.7 shows as
  // 2, and anything below 1 counts as empty.
  lig3NosTube(tube.x, tube.y, tube.w, tube.h, clamp01(MPLB.nosDisp / NITRO_MAX), Math.floor(left), empty);
  menuButton(refill, _L('DOLDUR'), empty ? INK.red : INK.blue, 12);
}

export function lig2DrawSelf(): void {
  const { self } = lig2Geo;
  const x = self.x + 2 * AVATAR + 30;
  const room = self.x + self.w - 12 - x;
  const place = standing();
  titledPanel(self, _L('SIRALAMAN'), INK.teal);
  drawAvatar(self.x + AVATAR + 14, self.y + 92, AVATAR, AVA.i, INK.teal);
  textLine(MPLB.you?.nick || nickGos(), x, self.y + 45, room, 15, INK.white, 'left', true);
  write(place, x, self.y + 64, fittedFont(place, room, 13, 8, 1), INK.teal, 'left', room);
  drawFigures(x, self.y + 84, room);
  drawNitro();
}
