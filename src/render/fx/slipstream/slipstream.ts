/** Chooses the slipstream's look, and previews it for a test harness. */

import { finite } from '../../../core/json';
import { inPlainFreeDrive } from '../../../drive/plainDrive';
import { standAt } from '../../../shell/draw/shapes';
import { ART_SCALE } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { testSwitch, testVariant } from '../../../shell/testSwitches';
import type { Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { drawBodyPicture } from '../../cars/parts';
import { drawDraftFx } from './airflow';
import { drawDraftAlt, TRIAL_STYLES } from './trialStyles';

/** The developer's switch for other looks of the slipstream. */
export const DRAFT_SWITCH = '__DRAFT_ALT';

/** The styles' names (ad) in a free drive, where 0 shows nothing, and in a networked race. */
export const DRAFT_ALT_AD = ['KAPALI', 'SERIT', 'DUMAN', 'ISI', 'IYON', 'RUZGAR'];
export const DRAFT_ALT_ADMP = DRAFT_ALT_AD.with(0, 'MEVCUT');

/** The slipstream, in the own car's frame; the car ahead is `lead` car units away. */
export function drawDraftSec(
  c: CanvasRenderingContext2D,
  strength: number,
  time: number,
  kmh: number,
  effects: number,
  lead: number,
): void {
  const style = testVariant(DRAFT_SWITCH);
  if (style >= 1 && style <= TRIAL_STYLES.length) drawDraftAlt(c, style, strength, time, kmh, effects, lead);
  else drawDraftFx(c, strength, time, kmh, effects, lead);
}

export const draftDemoOn = (): boolean =>
  !!testSwitch(DRAFT_SWITCH)?.demo || (testVariant(DRAFT_SWITCH) > 0 && inPlainFreeDrive());

/** A full slipstream behind a copy of the own car's body. */
export function drawDraftDemo(body: CanvasImageSource, C: Car): void {
  const asked = testSwitch(DRAFT_SWITCH);
  const lead = finite(asked?.lead) || 285 + 100 * Math.sin(0.45 * S.time);
  const ctx = standAt(lead, 0);
  drawBodyPicture(body, C, ART_SCALE);
  ctx.restore();
  drawDraftSec(ctx, 1, S.time, finite(asked?.kmh) || 200, shell.EQN, lead);
}
