/** Every touch and click: first to what covers all screens, then to the one screen on show. */

import { resumeAtOnce } from '../../audio/context';
import { initAudio } from '../../audio/init';
import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { attempt, guard } from '../../core/guard';
import { KAYIT_BEKLE } from '../../i18n/state';
import {
  lig3SearchTap,
  ligDamageTap,
  ligEndHold,
  ligEndPointer,
  mlLigCancel,
  prizeEndPointer,
} from '../../league/hooks';
import { kuMove, kuRelease, msn3Release, msnRelease, p2EmpMove } from '../../missions/hooks';
import { KU, MSN } from '../../missions/state';
import { mlLigRects } from '../../multiplayer/loading/leagueIntro';
import { ML } from '../../multiplayer/state';
import { ev, gateTap, pinvPopupTap } from '../../online/hooks';
import { EVT, GATE, PLAY_NET } from '../../online/state';
import { accSilBirak, accSilMove } from '../../profile/hooks';
import { ONAY } from '../../profile/state';
import { MLITE } from '../../screens/state';
import { pointerMap, shell } from '../../shell/state';
import { POINTER, pointerPressed, pointerSeen } from '../../shell/widgets/hover';
import { meantBy } from '../../shell/widgets/reach';
import { txtBlur, txtOpen } from '../../shell/widgets/textEntry';
import { AD_RET } from '../../shop/state';
import { raceDown } from './raceTaps';
import { panelDown, SCREEN_DOWN, screenWheel } from './screenTaps';

const SWALLOWED_TAP_GLOW = 0.45;

/** From the window to design units. */
export function toGame(event: MouseEvent): Point {
  const { left, top, right } = shell.cv.getBoundingClientRect();
  if (shell.turned) return { x: (event.clientY - top) / shell.scale, y: (right - event.clientX) / shell.scale };
  return { x: (event.clientX - left) / shell.scale, y: (event.clientY - top) / shell.scale };
}

function route(g: Point, id: number): void {
  if (gateTap(g)) return;
  // Once a touch has passed, a late answer about the gate no longer locks the player out.
  GATE.admitted = true;
  if (AD_RET.on || KAYIT_BEKLE.kilit || KAYIT_BEKLE.on || ligEndPointer(g) || prizeEndPointer(g)) return;
  EVT.taps++;
  ev('tap1');
  initAudio();
  resumeAtOnce();

  if (ML.on) {
    if (ML.lig5 && inRect(g, mlLigRects().cancel)) mlLigCancel();
    ML.tap = SWALLOWED_TAP_GLOW;
    return;
  }
  if (ligDamageTap(g) || lig3SearchTap(g) || pinvPopupTap(g) || panelDown(g, id)) return;
  if (shell.SCREEN === 'game') raceDown(g, id);
  else SCREEN_DOWN[shell.SCREEN]?.(g, id);
}

function pointerDown(event: PointerEvent): void {
  event.preventDefault();
  // The mouse's other buttons press nothing.
  if (event.button > 0) return;
  if (txtOpen()) {
    txtBlur();
    return;
  }
  if (ONAY.kilit) return;
  MLITE.wake = monoNow();
  PLAY_NET.pending = null;
  // A mouse button let go beside the canvas must still let go of its pedal.
  attempt(() => shell.cv.setPointerCapture(event.pointerId), undefined);
  // In a drive every control has its own margin, and a button must not take a touch from its neighbour.
  const forgiving = event.pointerType === 'touch' && shell.SCREEN !== 'game';
  const g = forgiving ? meantBy(toGame(event)) : toGame(event);
  pointerSeen(g, event.pointerType === 'mouse');
  pointerPressed();
  route(g, event.pointerId);
}

function pointerMove(event: PointerEvent): void {
  MLITE.wake = monoNow();
  if (event.pointerType === 'mouse') {
    pointerSeen(toGame(event), true);
    // A button let go out of sight, or while another is down, sends no event of its own.
    if (event.buttons % 2 === 0 && pointerMap.has(event.pointerId)) releasePointer(event);
  }
  if ((KU.on && kuMove(event)) || (MSN.on && p2EmpMove(event))) {
    event.preventDefault();
    return;
  }
  accSilMove(event);
  const drag = pointerMap.get(event.pointerId);
  const held = ligEndHold();
  if (drag || held) event.preventDefault();
  if (!held) drag?.move?.(toGame(event));
}

function releasePointer(event: PointerEvent): void {
  for (const release of [msnRelease, msn3Release, kuRelease, accSilBirak]) guard(release, event);
  // Browsers on phones allow sound only from the end of a touch.
  if (event.type === 'pointerup') resumeAtOnce();
  try {
    pointerMap.get(event.pointerId)?.release?.(event.type === 'pointerup');
  } finally {
    pointerMap.delete(event.pointerId);
  }
}

/** A call takes the screen away without telling of every finger; a pedal left so would stay down for good. */
export function cancelAllDrags(): void {
  for (const drag of [...pointerMap.values()]) guard(() => drag.release?.(false));
  pointerMap.clear();
}

export function startPointer(): void {
  const { cv } = shell;
  const active = { passive: false };
  cv.addEventListener('pointerdown', pointerDown, active);
  cv.addEventListener('pointermove', pointerMove, active);
  window.addEventListener('pointerup', releasePointer);
  cv.addEventListener('pointercancel', releasePointer);
  cv.addEventListener('pointerleave', () => (POINTER.hovers = false));
  cv.addEventListener('wheel', (event) => screenWheel(event, toGame(event)), active);
  cv.addEventListener('contextmenu', (event) => event.preventDefault());
}
