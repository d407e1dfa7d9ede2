/** At a desk the controls wear their keys: a mouse alone cannot hold the clutch and move the lever. */

import type { Point } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { screenPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import type { PedalKey } from '../../vehicle/controlLayout';
import { LEVER, PED_H, PED_Y, PEDALS, START_BTN } from '../../vehicle/controlLayout';
import { nosTubeRect } from './engine/nitroBottle';

const CAP_H = 15;
const LETTER_W = 7;
/** Beside a pedal's percentage. */
const PEDAL_ROW = PED_Y + PED_H + 21;

/** The drawer of one cap, whose top left corner `corner` gives. */
function keyCap(keyName: string, corner: () => Point): () => void {
  const cap = R(() => ({ ...corner(), w: 8 + LETTER_W * keyName.length, h: CAP_H }));
  return screenPicture(cap, () => {
    framed(cap, 3, '#1d2635', '#5c6b80');
    write(keyName, cap.x + cap.w / 2, cap.y + cap.h / 2, boldFont(11), '#e8eef7', 'center');
  });
}

const besidePedal = (key: PedalKey) => () => ({ x: PEDALS[key].x + PEDALS[key].w / 2 + 18, y: PEDAL_ROW });

const CAPS = [
  keyCap('A', besidePedal('clutch')),
  keyCap('S/W', besidePedal('brake')),
  keyCap('D', besidePedal('gas')),
  keyCap('E+', () => ({ x: LEVER.x + 3, y: LEVER.y + LEVER.h / 2 - CAP_H - 2 })),
  keyCap('Q−', () => ({ x: LEVER.x + 3, y: LEVER.y + LEVER.h / 2 + 2 })),
  keyCap('B', () => ({ x: nosTubeRect().x + nosTubeRect().w - 30, y: nosTubeRect().y - 9 })),
  keyCap('Enter', () => ({ x: START_BTN.x + START_BTN.w - 38, y: START_BTN.y - 9 })),
];

export function drawKeyCaps(): void {
  if (!shell.atDesk) return;
  for (const drawCap of CAPS) drawCap();
}
