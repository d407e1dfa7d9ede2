/** Where things lie on the weekly league's view. */

import type { Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { MPLB } from '../../league/state';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';

/** The rows of the table: ten places, and the player's own below them. */
export const ROWS = 11;

export const lig2Geo = R(() => {
  const { DW, DH } = shell;
  const wide = DW >= 1200;
  const [margin, gap, base] = wide ? [24, 16, 336] : [20, 12, 292];
  const left = base + 0.1 * (DW - 2 * margin - base - gap);
  const [top, bottom] = [96, DH - 34];

  const self: Rect = { x: margin, y: top, w: left, h: 206 };
  const prizes: Rect = { x: margin, y: top + 214, w: left, h: bottom - top - 214 };
  const tableX = margin + left + gap;
  const table: Rect = { x: tableX, y: top, w: DW - margin - tableX, h: bottom - top };
  const search: Rect = { x: table.x + 16, y: bottom - 44, w: table.w - 32, h: 34 };

  const half = (prizes.w - 28) / 2;
  const rules: Rect = { x: prizes.x + 10, y: bottom - 30, w: half, h: 24 };
  const garage: Rect = { ...rules, x: rules.x + half + 8 };
  const clock: Rect = { x: prizes.x + 10, y: rules.y - 32, w: prizes.w - 20, h: 26 };

  const rowsTop = top + 56;
  const rowH = (search.y - 24 - rowsTop) / ROWS;
  const scope: Rect = { x: table.x + table.w - 126, y: top + 5, w: 116, h: 22 };

  const box = { w: Math.min(760, DW - 48), h: Math.min(430, DH - 40) };
  const page: Rect = { x: (DW - box.w) / 2, y: (DH - box.h) / 2, ...box };
  const turn = { y: page.y + page.h - 44, w: 90, h: 30 };

  const tubeW = Math.round(0.62 * (self.w - 32));
  const tube: Rect = { x: self.x + 12, y: self.y + 158, w: tubeW, h: 32 };
  const refillX = tube.x + tube.w + 8;
  return {
    self,
    /** The nitro tube, and the button that refills it. */
    tube,
    refill: { ...tube, x: refillX, w: self.x + self.w - 12 - refillX },
    prizes,
    clock,
    rules,
    garage,
    table,
    /** The header's middle; the middle of the first row; the rows' height. */
    head: top + 43,
    row0: rowsTop + rowH / 2,
    rowH,
    /** The width of the cars' column. */
    carW: Math.floor(0.36 * table.w),
    scope,
    search,
    /** The rules' window. */
    page,
    close: { x: page.x + page.w - 46, y: page.y + 8, w: 34, h: 30 },
    before: { ...turn, x: page.x + 16 },
    after: { ...turn, x: page.x + page.w - 106 },
  };
});

export function lig2RowRect(slot: number): Rect {
  const { table, row0, rowH } = lig2Geo;
  return { x: table.x + 8, y: row0 + (slot - 0.5) * rowH + 1, w: table.w - 16, h: rowH - 2 };
}

/** The slot of the player's own row, unless he is among the ten or has no place. */
export function lig2YouIdx(): number | null {
  const { you, rows } = MPLB;
  if (!you) return null;
  if (you.staff) return clamp(rows?.length ?? 0, 1, ROWS - 1);
  return you.rank !== null && you.rank >= ROWS ? ROWS - 1 : null;
}
