/** Keys take the same way as touches: first to the windows, then to the screen on show. */

import { AD_RET } from '../../account/ads';
import { resumeAtOnce } from '../../audio/context';
import { initAudio } from '../../audio/init';
import { own } from '../../core/json';
import { MPR } from '../../drive/netRace';
import { LIG3Q } from '../../league/state';
import { GATE, KILIT } from '../../online/state';
import { MENU_PLAY } from '../../screens/menu/layout';
import { menuTap } from '../../screens/menu/taps';
import { onScreen } from '../../shell/navigation';
import { ACILIS_YUK, keys, NAV, shell } from '../../shell/state';
import { isOpening } from '../dispatch';
import { shownScreen } from '../screens';
import { screenCovered, windowTakes } from '../windows';
import { zqBack } from './back';

/** Enter on the menu is a tap on the career's card, which a window over it takes first. */
function pressPlay(): void {
  const at = { x: MENU_PLAY.x + 1, y: MENU_PLAY.y + 1 };
  if (!windowTakes(({ tap }) => tap?.(at))) menuTap(at);
}

/** True when the key goes no further than what bars the whole game. */
function barrierTakes(key: string): boolean {
  const goesBack = key === 'escape' && (AD_RET.on || (MPR.on && MPR.prize));
  if (goesBack) zqBack();
  return goesBack || windowTakes((window) => window.barrier && window.key?.(key));
}

function pressEscape(): void {
  const cameFromLeague = onScreen('cars', 'garage') && NAV.includes('mplb');
  if (LIG3Q.on || cameFromLeague) zqBack();
  else shownScreen().keys?.escape?.();
}

function press(key: string): void {
  if (isOpening()) return;
  if (windowTakes((window) => !window.barrier && window.key?.(key))) return;
  if (key === 'escape') pressEscape();
  else if (screenCovered()) return;
  else if (key === 'enter' && onScreen('menu')) pressPlay();
  else own(shownScreen().keys ?? {}, key)?.();
}

const isField = (target: EventTarget | null): boolean =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

/** The name under which each key went down, by its place: it may come up as another letter. */
const pressedAs = new Map<string, string>();

/** A key's letter; on a keyboard with another alphabet, the Latin letter at its place. */
function nameOf({ key, code }: KeyboardEvent): string {
  const foreign = /^\p{L}$/u.test(key) && !/\p{Script=Latin}/u.test(key);
  return (foreign && code.startsWith('Key') ? code.slice('Key'.length) : key).toLowerCase();
}

function releaseKeys(): void {
  for (const key of Object.keys(keys)) keys[key] = false;
  pressedAs.clear();
}

function keyUp(event: KeyboardEvent): void {
  // While the command key is down, the others' releases are not reported.
  if (event.key === 'Meta') releaseKeys();
  keys[pressedAs.get(event.code) ?? nameOf(event)] = false;
  pressedAs.delete(event.code);
}

function keyDown(event: KeyboardEvent): void {
  // Under the splash and the loading screen a key would start a drive that nobody sees.
  if (event.repeat || ACILIS_YUK.on) return;
  // Shortcuts are the browser's: saving the page must not stamp on the brake.
  if (event.ctrlKey || event.altKey || event.metaKey) return;
  if (GATE.kapi) {
    if (!(KILIT.on && isField(event.target))) event.preventDefault();
    return;
  }
  GATE.admitted = true;
  const key = nameOf(event);
  if (barrierTakes(key)) {
    // A letter that has led into a field is written there. Enter would send off what the field proposes.
    if (event.key.length > 1 || !isField(document.activeElement)) event.preventDefault();
    return;
  }
  keys[key] = true;
  if (event.code) pressedAs.set(event.code, key);
  initAudio();
  resumeAtOnce();
  press(key);
}

export function startKeyboard(): void {
  shell.atDesk = matchMedia('(hover: hover) and (pointer: fine)').matches;
  window.addEventListener('keydown', keyDown);
  window.addEventListener('keyup', keyUp);
  // A key let go in another window would stay down for ever.
  window.addEventListener('blur', releaseKeys);
}
