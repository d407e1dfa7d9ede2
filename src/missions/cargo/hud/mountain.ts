/** The choice between a near and a far mountain at the end of the road, which the career's flights offer. */

import { inRect, type Point, type Rect } from '../../../core/geometry';
import { _L } from '../../../i18n/text';
import { GEAR_BOX, SPEEDO_BOX } from '../../../render/hud/speedometer';
import { plate, strokePath } from '../../../shell/draw/shapes';
import { write } from '../../../shell/draw/text';
import { boldFont, setFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { lsSet } from '../../../shell/storage';
import { kuSesKlik } from '../flight/sound';
import { CARGO_COL } from '../messages';
import { kuKorSanal } from '../road/corridor';
import { KU } from '../state';
import { KU_MZ } from '../tuning.data';
import type { Difficulty } from '../types';

const SIZE = { w: 84, h: 30, step: 90 };
const CHOICES: readonly Difficulty[] = ['kolay', 'zor'];
const FILL: Record<Difficulty, string> = { kolay: 'rgba(46,111,158,0.92)', zor: 'rgba(214,58,47,0.92)' };

function kuMzGor(): boolean {
  const early = KU.ph === 'radio' || KU.ph === 'kacis';
  const own = KU.gorev === 0 && !KU.variant.noPlane;
  return KU.on && shell.SCREEN === 'game' && early && own && !KU.res && !KU.kor;
}

/** Right of the status; on a narrow screen the speedometer stands there, and they lie under it. */
export function kuMzRect(i: number): Rect {
  const { w, h, step } = SIZE;
  const beside = shell.DW / 2 + 158;
  const fits = beside + step + w < GEAR_BOX.x;
  const x = fits ? beside : SPEEDO_BOX.x + SPEEDO_BOX.w - step - w;
  return { x: x + i * step, y: fits ? ROAD_Y + 9 : SPEEDO_BOX.y + SPEEDO_BOX.h + 8, w, h };
}

function drawChoice(choice: Difficulty, i: number): void {
  const { x, y, w, h } = kuMzRect(i);
  const chosen = KU.mz === choice;
  plate(chosen ? FILL[choice] : 'rgba(10,13,19,0.80)', x, y, w, h, 9);
  strokePath(chosen ? CARGO_COL.plain : '#39465c', chosen ? 2 : 1.5);
  const text = `✈ ${choice === 'zor' ? _L('ZOR') : _L('KOLAY')}`;
  write(text, x + w / 2, y + h / 2, boldFont(13), chosen ? '#ffffff' : '#8593a8', 'center', w - 8);
}

export function kuMzCiz(): void {
  if (!kuMzGor()) return;
  CHOICES.forEach(drawChoice);
  const { ctx } = shell;
  const { x, y, h } = kuMzRect(1);
  const text = `${_L('ENGEL')} ${Math.round(kuKorSanal())} m`;
  const middle = x - (SIZE.step - SIZE.w) / 2;
  setFont(ctx, boldFont(11));
  ctx.textAlign = 'center';
  ctx.lineWidth = 3;
  ctx.strokeStyle = 'rgba(6,9,14,0.9)';
  ctx.strokeText(text, middle, y + h + 10);
  ctx.fillStyle = KU.mz === 'zor' ? '#ff8a80' : CARGO_COL.news;
  ctx.fillText(text, middle, y + h + 10);
}

export function kuMzSec(choice: Difficulty): boolean {
  if (!kuMzGor()) return false;
  KU.mz = choice;
  lsSet(KU_MZ.anahtar, choice);
  kuSesKlik();
  return true;
}

/** True when a touch has chosen. */
export function kuMzTap(g: Point): boolean {
  if (!kuMzGor()) return false;
  const choice = CHOICES.find((_, i) => inRect(g, kuMzRect(i)));
  return choice !== undefined && kuMzSec(choice);
}
