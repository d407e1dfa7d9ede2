/** A player's invitation to his room, which pops up over any menu for a few seconds. */

import { type InboxNotice, NOTE, ONLINE } from '../../account/inbox';
import { oyunSimdi } from '../../account/serverDay';
import { monoNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { ML } from '../../drive/loading';
import { MPL } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { mpInviteJoin } from '../../multiplayer/invitation';
import { dialogBox, veil } from '../../shell/draw/panels';
import { box } from '../../shell/draw/shapes';
import { textLine, wrapText } from '../../shell/draw/textBlocks';
import { onScreen } from '../../shell/navigation';
import { Newcomer } from '../../shell/newcomer';
import { INK } from '../../shell/palette';
import { always, taking, type Window } from '../../shell/screen';
import { pointerMap } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { noteMetin } from '../inbox/texts';
import { fromMiddle } from '../layout';

const SHOWN_MS = 15_000;
/** So long a player whose invitation was refused reaches the inbox alone; and so far apart the others' pop up, ms. */
const REFUSED_MS = 600_000;
const APART_MS = 60_000;

const PINV_BOX = fromMiddle(-250, -110, 500, 220);
export const PINV_JOIN = fromMiddle(-230, 42, 222, 44);
export const PINV_NO = fromMiddle(8, 42, 222, 44);
const PINV_TIME = fromMiddle(-230, 94, 460, 6);

/** Whether the player is free for an invitation: on a menu, and not in a race, a mission or the first run. */
export const pinvMenu = (): boolean => !ML.on && !onScreen('game', 'gorev', 'starter', 'shiftsel', 'intro');

const newcomer = new Newcomer();
/** By the names of those who invited. */
const refusedAt = new Map<string, number>();
let poppedUpAt = Number.NEGATIVE_INFINITY;

export const isRefused = ({ frm }: InboxNotice): boolean =>
  monoNow() - (refusedAt.get(frm) ?? Number.NEGATIVE_INFINITY) < REFUSED_MS;

/** Shows an invitation that has just come. A player who is busy, or has just seen one, finds it only in the inbox. */
export function popUp(invitation: InboxNotice): void {
  NOTE.popSeen = invitation.id;
  if (!pinvMenu() || monoNow() - poppedUpAt < APART_MS) return;
  poppedUpAt = monoNow();
  NOTE.pop = invitation;
  NOTE.popUntil = Math.min(oyunSimdi() + SHOWN_MS, invitation.until);
  // No finger that is down may go on acting behind it.
  pointerMap.clear();
}

/** Whether the pop-up is on show; one whose time or place is gone is dropped. */
export function pinvPopupActive(): boolean {
  if (NOTE.pop && (!pinvMenu() || oyunSimdi() >= NOTE.popUntil)) NOTE.pop = null;
  return NOTE.pop !== null;
}

export function joinRoomOf({ room, pw, until }: InboxNotice): void {
  NOTE.pop = null;
  NOTE.on = ONLINE.on = false;
  NOTE.view = null;
  MPL.entry = MPL.err = '';
  mpInviteJoin(room, pw, until);
}

function drawTimeBar({ x, y, w, h }: Rect, leftMs: number): void {
  box('#232b38', x, y, w, h);
  box(INK.green, x, y, w * Math.min(1, leftMs / SHOWN_MS), h);
}

function drawPinvPopup(): void {
  if (!NOTE.pop) return;
  const { x, y, w } = PINV_BOX;
  const leftMs = Math.max(0, NOTE.popUntil - oyunSimdi());
  const line = (text: string, down: number, size: number, colour: string, bold = false) =>
    textLine(text, x + w / 2, y + down, w - 40, size, colour, 'center', bold);
  const lines = wrapText(noteMetin(NOTE.pop), w - 48, 14).slice(0, 3);
  veil('rgba(0,0,0,0.76)');
  dialogBox(PINV_BOX, INK.green);
  line(_L('ODA DAVETİ'), 28, 18, INK.green, true);
  for (const [i, text] of lines.entries()) line(text, 64 + 19 * i, 14, INK.white);
  line(_L('⏳ {n} sn').replace('{n}', String(Math.ceil(leftMs / 1000))), 129, 12, INK.grey);
  menuButton(PINV_JOIN, _L('KATIL'), INK.green, 13);
  menuButton(PINV_NO, _L('REDDET'), INK.orange, 13);
  drawTimeBar(PINV_TIME, leftMs);
}

function refuse(): void {
  if (NOTE.pop) refusedAt.set(NOTE.pop.frm, monoNow());
  NOTE.pop = null;
}

function pinvPopupTap(g: Point): void {
  if (!NOTE.pop || !newcomer.hears(NOTE.pop)) return;
  if (inRect(g, PINV_JOIN)) joinRoomOf(NOTE.pop);
  else if (inRect(g, PINV_NO)) refuse();
}

export const roomInvitationWindow: Window = {
  open: pinvPopupActive,
  step: () => newcomer.shows(NOTE.pop),
  draw: drawPinvPopup,
  tap: taking(pinvPopupTap),
  key: taking((name: string) => name === 'escape' && refuse()),
  back: taking(refuse),
  covers: always,
};
