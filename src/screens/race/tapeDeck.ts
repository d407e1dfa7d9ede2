/** The stereo's tape deck, which lies over a race that goes on: its layout and its taps. */

import {
  musAvail,
  musDo,
  musHiddenForRace,
  musNamesGet,
  musSetVol,
  musSkip,
  musSt,
  musVolOk,
} from '../../audio/stereo/player';
import { STALE, TAPE } from '../../audio/stereo/state';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { levelOver } from '../../drive/level';
import { modeHas } from '../../drive/mode';
import { R } from '../../shell/canvas';
import { pointerMap, shell } from '../../shell/state';
import { musRects } from './soundButtons';

export const SONGS_A_PAGE = 8;

const panel = R(() => {
  const [w, h] = [Math.min(640, shell.DW - 36), Math.min(400, shell.DH - 26)];
  return { x: (shell.DW - w) / 2, y: (shell.DH - h) / 2, w, h };
});

/** A place on the panel; a negative `x` or `y` counts from its right or its lower edge. */
const onPanel = (x: number, y: number, w: number, h: number): Rect =>
  R(() => ({ x: panel.x + x + (x < 0 ? panel.w : 0), y: panel.y + y + (y < 0 ? panel.h : 0), w, h }));

/** The rectangles of the music player's deck. */
export const MUSR = {
  panel,
  close: onPanel(-46, 8, 36, 32),
  cassette: onPanel(20, 52, 264, 148),
  prev: onPanel(38, 216, 64, 40),
  play: onPanel(120, 216, 64, 40),
  next: onPanel(202, 216, 64, 40),
  pick: onPanel(20, 268, 264, 36),
  /** The volume's whole row, and the track of its knob. */
  vol: onPanel(20, 330, 264, 30),
  track: onPanel(50, 342, 204, 6),
  rows: Array.from({ length: SONGS_A_PAGE }, (_, row) =>
    R(() => ({ x: panel.x + 304, y: panel.y + 52 + 32 * row, w: panel.w - 324, h: 28 })),
  ),
  pgUp: onPanel(-86, -40, 30, 28),
  pgDn: onPanel(-52, -40, 30, 28),
};

export const songPages = (): number => Math.max(1, Math.ceil(musNamesGet().length / SONGS_A_PAGE));

/** Whether the deck is open. It shuts where there is no stereo, and under a result, whose buttons it would cover. */
export function deckOpen(): boolean {
  TAPE.ui &&= musAvail() && !musHiddenForRace() && !levelOver() && !modeHas('showsResult');
  return TAPE.ui;
}

const musVolFromX = ({ x }: Point): void => musSetVol((x - MUSR.track.x) / MUSR.track.w);

function grabVolume(at: Point, finger: number): void {
  TAPE.volDrag = true;
  musVolFromX(at);
  pointerMap.set(finger, { type: 'musvol', move: musVolFromX, release: () => (TAPE.volDrag = false) });
}

function playOrPause(): void {
  const { i, n } = musSt();
  musDo((player) => (i < 0 && n > 0 ? player.play?.(0) : player.toggle?.()));
}

function pickFolder(): void {
  musDo((player) => player.pick?.());
  TAPE.nT = STALE;
}

function listTap(at: Point): void {
  const row = MUSR.rows.findIndex((r) => inRect(at, r));
  const song = TAPE.page * SONGS_A_PAGE + row;
  if (inRect(at, MUSR.pgUp)) TAPE.page = Math.max(0, TAPE.page - 1);
  else if (inRect(at, MUSR.pgDn)) TAPE.page = Math.min(songPages() - 1, TAPE.page + 1);
  else if (row >= 0 && song < musNamesGet().length) musDo((player) => player.play?.(song));
}

/** The open deck of the music player takes every tap. */
export function musUiTap(at: Point, finger: number): boolean {
  if (!deckOpen()) return false;
  if (inRect(at, MUSR.close) || !inRect(at, panel)) TAPE.ui = false;
  else if (musVolOk() && inRect(at, MUSR.vol)) grabVolume(at, finger);
  else if (inRect(at, MUSR.pick)) pickFolder();
  else if (inRect(at, MUSR.prev)) musDo((player) => player.prev?.());
  else if (inRect(at, MUSR.play)) playOrPause();
  else if (inRect(at, MUSR.next)) musDo((player) => player.next?.());
  else listTap(at);
  return true;
}

/** A tap on one of the stereo's three buttons in the top bar. */
export function stereoButtonsTap(at: Point): boolean {
  if (!musAvail() || modeHas('lesson') || musHiddenForRace()) return false;
  const { btn, prev, next } = musRects();
  if (inRect(at, btn)) Object.assign(TAPE, { ui: true, page: 0, nT: STALE });
  else if (inRect(at, prev)) musSkip(-1);
  else if (inRect(at, next)) musSkip(1);
  else return false;
  return true;
}
