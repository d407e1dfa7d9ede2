/** Keys take the same way as touches: gates and panels first, then the menus' Escape, then the race. */

import { initAudio } from '../../audio/init';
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
import { MENU_PLAY } from '../../screens/menu/layout';
import { menuTap } from '../../screens/menu/taps';
import { navBack, navReset } from '../../shell/navigation';
import type { Screen } from '../../shell/state';
import { keys, NAV, shell } from '../../shell/state';
import { AD_RET } from '../../shop/state';
import { trySetLever } from '../../vehicle/controls/gearChange';
import { tryStart } from '../../vehicle/physics/ignition';
import { fireNitro } from '../../vehicle/physics/nitro';
import { S } from '../../vehicle/state';
import { zqBack } from './back';
import { quitToMenu } from './raceExits';

/** The held keys of the pedals act through `keys`. */
const RACE_KEYS: Record<string, () => void> = {
  enter: () => tryStart(),
  q: () => trySetLever(S.leverPos + 1),
  e: () => trySetLever(S.leverPos - 1),
  w: () => (S.brake = 0),
  x: () => (S.gas = 0),
  b: () => fireNitro(),
  shift: () => fireNitro(),
};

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

function keyDown(event: KeyboardEvent): void {
  // Under the splash and the loading screen a key would start a drive that nobody sees.
  if (event.repeat || ACILIS_YUK.on) return;
  if (GATE.kapi) {
    const typing = event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement;
    if (!(KILIT.on && typing)) event.preventDefault();
    return;
  }
  GATE.admitted = true;
  const key = event.key.toLowerCase();
  if (coverTakes(key)) {
    event.preventDefault();
    return;
  }
  keys[key] = true;
  initAudio();

  if (pinvPopupActive()) {
    if (key === 'escape') NOTE.pop = null;
  } else if (key === 'escape') pressEscape();
  else if (shell.SCREEN === 'menu' && key === 'enter') menuTap({ x: MENU_PLAY.x + 1, y: MENU_PLAY.y + 1 });
  else if (shell.SCREEN === 'game' && S.tow <= 0) own(RACE_KEYS, key)?.();
}

export function startKeyboard(): void {
  shell.atDesk = matchMedia('(hover: hover) and (pointer: fine)').matches;
  window.addEventListener('keydown', keyDown);
  window.addEventListener('keyup', (event) => (keys[event.key.toLowerCase()] = false));
  // A key let go in another window would stay down for ever.
  window.addEventListener('blur', () => {
    for (const key of Object.keys(keys)) keys[key] = false;
  });
}
