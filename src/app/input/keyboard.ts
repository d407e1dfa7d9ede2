/** Keys take the same way as touches: gates and panels first, then the menus' Escape, then the race. */

import { resumeAtOnce } from '../../audio/context';
import { initAudio } from '../../audio/init';
import { mpLaneChange } from '../../career/hooks';
import { own } from '../../core/json';
import { introEnd } from '../../firstrun/film/script';
import { garage } from '../../garage/state';
import { KAYIT_BEKLE } from '../../i18n/state';
import { ligEndActive, ligEndHold, ligEndLeave, prizeEndLeave } from '../../league/hooks';
import { LIG3Q, PRIZE_END } from '../../league/state';
import { MPR } from '../../multiplayer/state';
import { pinvPopupActive } from '../../online/hooks';
import { ACILIS_YUK, GATE, KILIT, NOTE } from '../../online/state';
import { karGeriAdim } from '../../screens/career/navigation';
import { dynoSndStop } from '../../screens/dyno/sound';
import { navBack, navReset } from '../../shell/navigation';
import type { Screen } from '../../shell/state';
import { keys, NAV, shell } from '../../shell/state';
import { AD_RET } from '../../shop/state';
import { trySetLever } from '../../vehicle/controls/gearChange';
import { tryStart } from '../../vehicle/physics/ignition';
import { fireNitro } from '../../vehicle/physics/nitro';
import { S } from '../../vehicle/state';
import { zqBack } from './back';
import { closeWindow, confirmScreen, leaf, screenCovered } from './browsing';
import { quitToMenu } from './raceExits';
import { resultCardEnter } from './raceTaps';

const changeLane = (direction: number) => () => mpLaneChange(direction);

/** The held keys of the pedals act through `keys`. */
const RACE_KEYS: Record<string, () => void> = {
  enter: () => resultCardEnter() || tryStart(),
  q: () => trySetLever(S.leverPos + 1),
  e: () => trySetLever(S.leverPos - 1),
  w: () => (S.brake = 0),
  x: () => (S.gas = 0),
  b: () => fireNitro(),
  shift: () => fireNitro(),
  // The letters are for the hand that stays on the clutch while the other holds the mouse.
  r: changeLane(1),
  f: changeLane(-1),
  arrowup: changeLane(1),
  arrowdown: changeLane(-1),
};

const SCREEN_KEYS: Record<string, () => void> = {
  enter: confirmScreen,
  arrowleft: () => leaf(-1),
  arrowright: () => leaf(1),
};

function keysOfScreen(): Record<string, () => void> {
  if (shell.SCREEN !== 'game') return SCREEN_KEYS;
  return S.tow > 0 ? {} : RACE_KEYS;
}

const toMenu = () => navReset('menu');

const ESCAPE: Partial<Record<Screen, () => unknown>> = {
  game: quitToMenu,
  intro: introEnd,
  geartune() {
    if (garage.GTPSEL) garage.GTPSEL = null;
    else navBack('garage');
  },
  dyno() {
    dynoSndStop();
    navBack();
  },
  levels: () => karGeriAdim() || toMenu(),
  garage: toMenu,
  noads: toMenu,
};

function pressEscape(): void {
  if (!LIG3Q.on && closeWindow()) return;
  const cameFromLeague = (shell.SCREEN === 'cars' || shell.SCREEN === 'garage') && NAV.includes('mplb');
  if (LIG3Q.on || cameFromLeague) zqBack();
  else ESCAPE[shell.SCREEN]?.();
}

/** True when something that covers the game has taken the key. */
function coverTakes(key: string): boolean {
  const isEscape = key === 'escape';
  if (AD_RET.on || (isEscape && MPR.on && MPR.prize)) {
    if (isEscape) zqBack();
  } else if (isEscape && ligEndActive()) ligEndLeave();
  else if (ligEndHold()) {
    if (key === 'enter') ligEndLeave();
  } else if (PRIZE_END.on) {
    if (isEscape || key === 'enter') prizeEndLeave();
  } else return KAYIT_BEKLE.kilit;
  return true;
}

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
    const typing = event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement;
    if (!(KILIT.on && typing)) event.preventDefault();
    return;
  }
  GATE.admitted = true;
  const key = nameOf(event);
  if (coverTakes(key)) {
    event.preventDefault();
    return;
  }
  keys[key] = true;
  if (event.code) pressedAs.set(event.code, key);
  initAudio();
  resumeAtOnce();

  if (pinvPopupActive()) {
    if (key === 'escape') NOTE.pop = null;
  } else if (key === 'escape') pressEscape();
  else if (!screenCovered()) own(keysOfScreen(), key)?.();
}

export function startKeyboard(): void {
  shell.atDesk = matchMedia('(hover: hover) and (pointer: fine)').matches;
  window.addEventListener('keydown', keyDown);
  window.addEventListener('keyup', keyUp);
  // A key let go in another window would stay down for ever.
  window.addEventListener('blur', releaseKeys);
}
