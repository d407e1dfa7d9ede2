/** What the gates share: the one flag that blocks the game, and their panel. */

import { BAKIM } from '../../account/maintenance';
import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { MP } from '../../drive/racers';
import { lig3SearchCancel } from '../../league/search/search';
import { LIG3Q } from '../../league/state';
import { leaveQueue } from '../../multiplayer/matches';
import { mpRoomLeave } from '../../multiplayer/room/leave';
import { hasRoom } from '../../multiplayer/state';
import { framed, veil } from '../../shell/draw/panels';
import { textLine, wrapText } from '../../shell/draw/textBlocks';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { GATE, KILIT, SERT } from '../state';

export const PANEL_HEIGHT = 232;
export const BODY_PITCH = 18;
export const HINT_INK = '#a9b9d0';

/** "Derives the gate": whether one is up that has a flag of its own. The one-time gate has none. */
export const kapiTuret = (): boolean => KILIT.on || SERT.on || BAKIM.kapi;

/** After a gate has lifted: the game is open again, unless another is up. */
export function gateLifted(): void {
  GATE.kapi = kapiTuret();
  GATE.admitted ||= !GATE.kapi;
}

/** Lowers the one-time gate, which is the only one that goes by itself. */
export function gateRelease(): void {
  if (!kapiTuret()) gateLifted();
}

/** Nobody may be left waiting for a player who stands behind a gate. */
export function leaveOnlinePlay(): void {
  if (LIG3Q.on) guard(lig3SearchCancel);
  if (MP.searching) guard(leaveQueue);
  if (hasRoom()) guard(mpRoomLeave);
}

export const centredPanel = (w: number, h: number): Rect => ({ x: (shell.DW - w) / 2, y: (shell.DH - h) / 2, w, h });

/** A button in a panel's bottom row, `left` of the panel's middle. */
export function panelButton(panel: Rect, left = 110, w = 220): Rect {
  return { x: panel.x + panel.w / 2 - left, y: panel.y + panel.h - 74, w, h: 46 };
}

export function gateGeo(): Rect & { btn: Rect; later: Rect } {
  const panel = centredPanel(Math.min(520, shell.DW - 80), PANEL_HEIGHT);
  return { ...panel, btn: panelButton(panel, 216, 200), later: panelButton(panel, -16, 200) };
}

export function drawGatePanel(panel: Rect, border: string, darkness = 0.94): void {
  veil(`rgba(4,6,10,${darkness})`);
  framed(panel, 14, 'rgba(16,22,34,0.98)', border, 2);
}

/** A centred line, `down` from the panel's top. */
export function gateLine(panel: Rect, down: number, text: string, size: number, colour: string, bold = false): void {
  textLine(text, panel.x + panel.w / 2, panel.y + down, panel.w - 40, size, colour, 'center', bold);
}

/** The body of the update and maintenance gates; gives the height that it has taken. */
export function gateBody(panel: Rect, text: string): number {
  const lines = wrapText(text, panel.w - 48, 13).slice(0, 3);
  for (const [i, line] of lines.entries()) gateLine(panel, 82 + BODY_PITCH * i, line, 13, INK.white);
  return BODY_PITCH * lines.length;
}

export const gateFooter = (panel: Rect, text: string): void => gateLine(panel, panel.h - 16, text, 10, INK.grey);
