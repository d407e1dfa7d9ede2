/** The street crew: three men who invite to the prize races, read out their rules and explain the hook. */

import { inRect, type Point } from '../../core/geometry';
import { between } from '../../core/random';
import { _L } from '../../i18n/text';
import { onScreen } from '../../shell/navigation';
import type { ScreenName } from '../../shell/state';
import { CREW, type CrewPlace } from '../state';

const USUAL_SECONDS = 14;
/** A speech fades out, and is over for good so long after its time. */
const AFTERGLOW_S = 0.5;

const SCREEN_OF: Record<CrewPlace, ScreenName> = { menu: 'menu', garage: 'garage', lobby: 'mplobby', room: 'mproom' };

/** Has the crew say something in place of whatever it was saying. Without `seconds` it takes the usual time. */
export function crewSay(
  lines: readonly string[],
  where: CrewPlace,
  seconds = USUAL_SECONDS,
  cb: (() => void) | null = null,
  title = _L('🏙 SOKAK EKİBİ'),
): void {
  Object.assign(CREW, { on: true, lines, where, dur: seconds, cb, title, t: 0, kapat: false, seed: between(0, 10) });
}

export function crewDismiss(): void {
  Object.assign(CREW, { on: false, bubble: null, box: null, kapat: false });
}

export function crewTick(dt: number): void {
  if (!CREW.on) return;
  CREW.t += dt;
  if (CREW.dur > 0 && CREW.t > CREW.dur + AFTERGLOW_S) crewDismiss();
}

/** True when a press has closed the crew's bubble. On another screen than its own nobody sees it. */
export function crewTap(at: Point): boolean {
  const { on, where, bubble, box, cb } = CREW;
  if (!on || !onScreen(SCREEN_OF[where]) || !((bubble && inRect(at, bubble)) || (box && inRect(at, box)))) return false;
  crewDismiss();
  cb?.();
  return true;
}
