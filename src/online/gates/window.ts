/** The gates that stop the whole game, and which of them wins: the lock, maintenance, a hard update, a one-time one. */

import { BAKIM } from '../../account/maintenance';
import type { Point } from '../../core/geometry';
import { guard } from '../../core/guard';
import { always, type Window } from '../../shell/screen';
import { GATE, KILIT, SERT } from '../state';
import { drawHardGate, hardGateTap, sertKapiTick } from './hardUpdate';
import { drawKilit, lockStep, lockTap } from './lock';
import { bakimTick } from './maintenance';
import { drawBakim, maintenanceTap } from './maintenancePanel';
import { drawOneTimeGate, gateBildir, gateSor, gateTick, oneTimeGateTap } from './oneTime';
import { gateGeo, gateRelease } from './panel';

/** Lets the gates rise and fall, at the start of every frame. */
export function stepGates(): void {
  guard(gateSor);
  try {
    gateTick();
  } catch {
    guard(gateRelease);
  }
  guard(sertKapiTick);
  guard(bakimTick);
  if (KILIT.on) lockStep();
  else if (GATE.kapi && !BAKIM.kapi) guard(gateBildir);
}

export function drawKapi(): void {
  if (KILIT.on) drawKilit(gateGeo());
  else if (BAKIM.kapi) drawBakim(gateGeo());
  else if (SERT.on) drawHardGate();
  else drawOneTimeGate();
}

/** True while a gate is up: it takes every tap. */
export function gateTap(g: Point): boolean {
  if (!GATE.kapi) return false;
  if (KILIT.on) lockTap(g);
  else if (BAKIM.kapi) maintenanceTap(g);
  else if (SERT.on) hardGateTap(g);
  else oneTimeGateTap(g);
  return true;
}

/** While it is up, `drawShell` draws it in place of everything else. */
export const gateWindow: Window = {
  open: () => GATE.kapi,
  tap: gateTap,
  covers: always,
  barrier: true,
  compulsory: true,
};
