/** Where things lie on the search for an opponent. */

import type { Rect } from '../../../core/geometry';
import { R } from '../../../shell/canvas';
import { shell } from '../../../shell/state';

/**
 * From the middle of one row to the next; the row's frame is drawn 4 lower than this, which makes
 * the gap.
 */
export const BAND_PITCH = 28;
/** Of the bands' panel: what is no row. */
const BANDS_REST = 82;
const PANELS_TOP = 76;
const PANELS_BOTTOM = 80;
const NARROWEST = 90;

/** A button that would be too narrow is left out. */
const shown = (r: Rect): Rect | null => (r.w >= NARROWEST ? r : null);

export const lig3SearchGeo = R(() => {
  const w = Math.min(1040, shell.DW - 40);
  const h = Math.min(440, shell.DH - 40);
  const box: Rect = { x: (shell.DW - w) / 2, y: (shell.DH - h) / 2, w, h };
  // What the two panels share: the box less 20 at each side and 12 between them.
  const inner = w - 40 - 12;
  const top = box.y + PANELS_TOP;
  // A box of the full 440 leaves 284, which makes room for (284 - 82) / 28, so 7 rows.
  const panelH = h - PANELS_TOP - PANELS_BOTTOM;
  const self: Rect = { x: box.x + 20, y: top, w: Math.round(0.43 * inner), h: panelH };
  const bandsX = self.x + self.w + 12;
  // Takes the rest instead of 0.57 of the width, so rounding the first panel leaves no gap: with
  // 988 to share they get 425 and 563.
  const bands: Rect = { x: bandsX, y: top, w: box.x + w - 20 - bandsX, h: panelH };
  const line = { y: box.y + h - 52, h: 38 };
  // The cancel button reaches 130 to either side of the middle and the margin is 20, so half the
  // box less 150 is free beside it. Both side buttons shrink to that and at most touch it; in a
  // box narrower than 480 less than 90 is left, and they are dropped.
  const inviteW = Math.min(168, w / 2 - 150);
  const waitW = Math.min(190, w / 2 - 150);
  const pager = { y: bands.y + panelH - 27, w: 44, h: 22 };
  return {
    box,
    self,
    bands,
    rowsPerPage: Math.max(1, Math.floor((panelH - BANDS_REST) / BAND_PITCH)),
    before: { ...pager, x: bands.x + 12 },
    after: { ...pager, x: bands.x + bands.w - 56 },
    footer: box.y + h - 66,
    invite: shown({ ...line, x: box.x + 20, w: inviteW }),
    cancel: { ...line, x: box.x + w / 2 - 130, w: 260 },
    /** Waits on in the menu. */
    wait: shown({ ...line, x: box.x + w - 20 - waitW, w: waitW }),
  };
});

/** The car's photo. */
export const SEARCH_PHOTO: Rect = R(() => {
  // Ends 214 below the panel's top; drawSelf hangs the figures under it.
  const { x, y, w } = lig3SearchGeo.self;
  return { x: x + 12, y: y + 82, w: w - 24, h: 132 };
});

/**
 * A box in the middle of the screen with two equal buttons; the 52 are 20 at each side and 12
 * between them.
 */
function question(w: number, h: number) {
  const box: Rect = { x: (shell.DW - w) / 2, y: (shell.DH - h) / 2, w, h };
  const button = { y: box.y + h - 60, w: (w - 52) / 2, h: 44 };
  const yes: Rect = { ...button, x: box.x + 20 };
  return { box, yes, no: { ...yes, x: yes.x + yes.w + 12 } };
}

export const ligOnayGeo = R(() => question(Math.min(560, shell.DW - 48), 232));

export const ligDamageGeo = R(() => {
  const geo = question(Math.min(560, shell.DW - 40), 228);
  const { x, y, w } = geo.box;
  // Adds a third way out at the top right, besides the two answers.
  return { ...geo, close: { x: x + w - 42, y: y + 8, w: 34, h: 30 } };
});
