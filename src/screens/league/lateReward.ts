/** The notice of a league reward that came after the race had been left. */

import { wallNow } from '../../core/clock';
import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { LIG_ODUL_TOAST } from '../../league/settlement/reward';
import { framed } from '../../shell/draw/panels';
import { writeCentred } from '../../shell/draw/text';
import { onScreen } from '../../shell/navigation';
import type { Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { lig2Geo } from './weekLayout';

const FADE_MS = 400;

/** On the league's screen it lies over the table, above the search button. */
function place(): Rect {
  const { DW, DH } = shell;
  if (onScreen('mplb')) {
    const { table, search } = lig2Geo;
    const w = Math.min(420, table.w - 32);
    return { x: table.x + (table.w - w) / 2, y: search.y - 51, w, h: 26 };
  }
  const w = Math.min(360, DW - 32);
  return { x: (DW - w) / 2, y: DH - 76 - 15, w, h: 30 };
}

function drawLigOdulToast(): void {
  const { txt, col, until } = LIG_ODUL_TOAST;
  const left = until - wallNow();
  if (!txt || left <= 0) {
    LIG_ODUL_TOAST.txt = '';
    return;
  }
  const r = place();
  shell.ctx.globalAlpha = Math.min(1, left / FADE_MS);
  framed(r, 9, 'rgba(9,13,21,0.95)', col, 1.6);
  writeCentred(txt, r, 13, col);
  shell.ctx.globalAlpha = 1;
}

export const lateRewardWindow: Window = { draw: () => guard(drawLigOdulToast) };
