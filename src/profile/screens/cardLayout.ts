import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';

const TOP = 58;
const MARGIN = 20;

function layOut() {
  const w = Math.min(880, shell.DW - 60);
  const x = (shell.DW - w) / 2;
  const half = (w - 3 * MARGIN) / 2;
  const garBox = { x: x + MARGIN, y: TOP + 296, w: w - 2 * MARGIN, h: 162 };
  return {
    panel: { x, y: TOP, w, h: shell.DH - 14 - TOP },
    portrait: { x: x + 84, y: TOP + 78 },
    codeBox: { x: x + w - MARGIN - 178, y: TOP + 12, w: 178, h: 44 },
    careerBox: { x: x + MARGIN, y: TOP + 150, w: half, h: 138 },
    onlineBox: { x: x + 2 * MARGIN + half, y: TOP + 150, w: half, h: 138 },
    garBox,
    /** The showcase ("vitrin") car; the strip of cars to choose it from; the button that closes the strip. */
    vitBox: { x: garBox.x + 10, y: garBox.y + 80, w: Math.min(320, garBox.w - 20), h: 74 },
    gar: { x: garBox.x + 12, y: garBox.y + 48, w: garBox.w - 24, h: 86 },
    vitKapat: { x: garBox.x + garBox.w - 106, y: garBox.y + 10, w: 94, h: 26 },
  };
}

/** Where things stand on the player's card. */
export const PCARD = R(layOut);
