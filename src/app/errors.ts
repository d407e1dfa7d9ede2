/** What happens to an error that no step has guarded. */

import { ev } from '../account/events';
import { errorText, guard, report } from '../core/guard';
import { BUILD_TAG } from '../shell/build';
import { resetContext } from '../shell/canvas';
import { CRASH, shell } from '../shell/state';
import { S } from '../vehicle/state';

const LONGEST_TEXT = 90;

/** Keeps an error for the version stamp. `where` is its prefix there. */
function noteError(where: string, error: unknown): void {
  shell.LAST_ERR = (where + errorText(error)).slice(0, LONGEST_TEXT);
  shell.LAST_ERR_T = S.time;
}

function failingFunction(error: unknown): string {
  const stack = (error instanceof Error && error.stack) || '';
  const name = /^\s*at (?:(\S+) \()?/m.exec(stack)?.[1]?.split('.').pop();
  return (name || 'x').replace(/\W/g, '').slice(0, 16);
}

/** After a drawing error: throws away the saved states, clips and transforms that it left on the main context. */
export function recoverFrameCanvas(error: unknown): void {
  guard(ev, `lp_${failingFunction(error)}`);
  guard(resetContext);
}

/** All that a caught error of a frame calls for. */
export function frameFailed(where: string, error: unknown): void {
  noteError(where, error);
  report(error);
  recoverFrameCanvas(error);
}

/** Before the first frame nothing else can tell the player why the game does not start. */
function crashSplash(message: string): void {
  const splash = document.getElementById('zq-splash');
  if (CRASH.boot || !splash) return;
  const line = document.getElementById('zq-splash-err') ?? splash.appendChild(document.createElement('div'));
  line.id = 'zq-splash-err';
  line.textContent = `⚠ ${message.slice(0, 120)} (${BUILD_TAG})`;
}

export function startErrorHandlers(): void {
  // The page's own line is for a script that never came.
  document.getElementById('zq-splash-stuck')?.remove();
  window.addEventListener('error', (event) => {
    const message = event.message || String(event.error ?? 'hata');
    noteError('', message);
    crashSplash(message);
  });
  window.addEventListener('unhandledrejection', (event) => noteError('promise: ', event.reason));
}
