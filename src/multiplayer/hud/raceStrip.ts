/** The strip at the top of a networked race: mode, place, clock, ping, and where everybody is. */

import { monoNow } from '../../core/clock';
import { clamp, clamp01 } from '../../core/math';
import { peerPos } from '../../drive/extrapolation';
import { MPR } from '../../drive/netRace';
import { mpColor } from '../../drive/racerColour';
import { mpName } from '../../drive/racerName';
import { MP } from '../../drive/racers';
import { decimalText, labelled, rankText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { ALARM, DIM, GREEN, GREY, LIGHT, ORANGE, OUTLINE, PANEL_FILL, RED, YELLOW } from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { box, disc, line, strokePath } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { MPN } from '../state';

const WIDEST = 560;

export const RACE_STRIP = R(() => {
  const w = Math.min(WIDEST, shell.DW - 24);
  return { x: (shell.DW - w) / 2, y: 3, w, h: 40 };
});

/** The strip ends before the top bar's keys, which begin at `keysLeft`. */
export function endStripBefore(keysLeft: number): void {
  RACE_STRIP.w = Math.min(WIDEST, shell.DW - 24, keysLeft - 8 - RACE_STRIP.x);
}
const HEADER_Y = 13;
const LINE_Y = 29;
const NAME_Y = 38;
const NAME_GAP = 4;
const LONGEST_NAME = 10;
const PING_STALE_MS = 6000;
/** Seconds left from which a gate is red. */
const GATE_URGENT = 2;

export const stillRacing = (): boolean => MPR.fin === null && !MPR.elim;

const xAt = (metres: number): number => RACE_STRIP.x + 14 + (RACE_STRIP.w - 40) * clamp01(metres / MPR.dist || 0);
const pingColour = (ms: number): string => (ms < 80 ? GREEN : ms < 180 ? YELLOW : RED);

/** The server's ping, or else the mean delay to the other racers. */
export function pingReadout(): { text: string; colour: string } {
  const readout = (ms: number | string, colour: string) => ({ text: `📶 ${ms}${_L(' ms')}`, colour });
  const none = { text: '', colour: GREY };
  if (!MPR.on || !MP.active) return none;
  if (MPN.server) {
    if (MPN.ms === null || monoNow() - MPN.lastAck >= PING_STALE_MS) return readout('—', MPN.warn ? ORANGE : GREY);
    const ms = Math.round(MPN.ms);
    return readout(ms, MPN.warn ? ORANGE : pingColour(ms));
  }
  const delays = Object.values(MP.peers).flatMap(({ rtt }) => (rtt ? [rtt] : []));
  if (delays.length === 0) return none;
  const ms = Math.round((1000 * delays.reduce((sum, rtt) => sum + rtt)) / delays.length);
  return readout(ms, pingColour(ms));
}

function isAhead(uid: string): boolean {
  const time = MPR.fins[uid];
  if (MPR.fin !== null) return time !== undefined && time < MPR.fin;
  return time !== undefined || MP.peers[uid].d > S.dist;
}

export function placeText(): string {
  if (!MPR.green || MPR.elims[MP.you] !== undefined) return '';
  let racers = 1;
  let place = 1;
  for (const uid in MP.peers) {
    if (MPR.elims[uid] !== undefined) continue;
    racers++;
    if (isAhead(uid)) place++;
  }
  return racers > 1 ? ` · ${rankText(place)} / ${racers}` : '';
}

function modeName(): string {
  if (MPR.mode === 'elim') return _L('⚔ ELEME ');
  return MPR.mode === 'sokak' ? _L('🌃 SOKAK ') : _L('PİST ');
}

/** Writes a text that ends at `right` in at most `most` units, and tells how many it took. */
function drawAtRight(text: string, colour: string, right: number, most: number): number {
  const room = clamp(widthOf(text, boldFont(10)) + 4, 1, most);
  label(text, right, HEADER_Y, boldFont(10), colour, 'right', room);
  return room;
}

function drawMpHeader(): void {
  const left = RACE_STRIP.x + 12;
  let right = RACE_STRIP.x + RACE_STRIP.w - 12;
  const ping = pingReadout();
  if (ping.text) right -= drawAtRight(ping.text, ping.colour, right, 82) + 8;
  if (MPR.green && stillRacing()) {
    const clock = `${decimalText(S.time - MPR.t0 - MPR.goT, 1)}${_L(' sn')}${MPR.foul ? _L(' +3 CEZA') : ''}`;
    right -= drawAtRight(clock, MPR.foul ? ORANGE : YELLOW, right, 132) + 10;
  }
  label(
    `${modeName()}${MPR.dist} m${placeText()}`,
    left,
    HEADER_Y,
    boldFont(9),
    GREY,
    'left',
    Math.max(1, right - left),
  );
}

const secondsLeft = (gate: { openT: number; pay: number }): number =>
  gate.openT ? Math.max(0, gate.openT + gate.pay - S.time) : 0;
const gateColour = (left: number): string => (left < GATE_URGENT ? ALARM : ORANGE);

function drawGates(): void {
  for (let index = 0; index < MPR.gates.length; index++) {
    const left = secondsLeft(MPR.gates[index]);
    box(index < MPR.gi ? GREEN : left > 0 ? gateColour(left) : DIM, xAt(MPR.gates[index].d) - 1, 22, 2, 14);
  }
  const next = MPR.gates[MPR.gi];
  if (!next?.openT || !stillRacing()) return;
  const left = secondsLeft(next);
  label(
    labelled(`${_L('KAPI ')}${MPR.gi + 1}`, decimalText(left, 1) + _L(' sn')),
    RACE_STRIP.x + RACE_STRIP.w / 2,
    HEADER_Y,
    boldFont(10),
    gateColour(left),
  );
}

function dotAt(metres: number, colour: string, mine: boolean): void {
  disc(colour, xAt(metres), LINE_Y, mine ? 5 : 4);
  if (mine) strokePath('#fff', 1.2);
}

const ownColour = (): string => (MP.you ? mpColor(MP.you) : YELLOW);

/** The others, from the player outward. */
const outward: string[] = [];
/** Rounded, and between two packets too, so that who drive abreast do not change places in every frame. */
const awayOf = (uid: string): number => Math.round(Math.abs(xAt(peerPos(MP.peers[uid])) - xAt(S.dist)) / 8);
const byAway = (a: string, b: string): number => awayOf(a) - awayOf(b);

/** The middles and widths of the names that stand already. */
const middles: number[] = [];
const widths: number[] = [];

function write(name: string, x: number, w: number, colour: string): void {
  label(name, x, NAME_Y, boldFont(8), colour);
  middles.push(x);
  widths.push(w);
}

/** Moves a name to the right (`way` 1) or to the left until it lies on no other. */
function besideOthers(x: number, w: number, way: 1 | -1): number {
  for (let i = 0; i < middles.length; i++) {
    const apart = (widths[i] + w) / 2;
    if (Math.abs(middles[i] - x) < apart - 0.1) return besideOthers(middles[i] + way * apart, w, way);
  }
  return x;
}

const fitsStrip = (x: number, w: number): boolean =>
  x - w / 2 > RACE_STRIP.x - NAME_GAP && x + w / 2 < RACE_STRIP.x + RACE_STRIP.w + NAME_GAP;

/** Each racer's name stands below his dot, or beside the names that it would lie on. */
function drawNames(): void {
  const own = xAt(S.dist);
  const ownText = _L('SEN');
  middles.length = widths.length = outward.length = 0;
  write(ownText, own, widthOf(ownText, boldFont(8)) + NAME_GAP, ownColour());
  for (const uid in MP.peers) outward.push(uid);
  for (const uid of outward.sort(byAway)) {
    const name = mpName(uid).slice(0, LONGEST_NAME);
    const w = widthOf(name, boldFont(8)) + NAME_GAP;
    const dot = xAt(MP.peers[uid].d);
    const way = peerPos(MP.peers[uid]) < S.dist ? -1 : 1;
    const x = besideOthers(dot, w, way);
    write(name, fitsStrip(x, w) ? x : besideOthers(dot, w, way === 1 ? -1 : 1), w, mpColor(uid));
  }
}

export function drawRaceStrip(): void {
  const end = RACE_STRIP.x + RACE_STRIP.w;
  framed(RACE_STRIP, 9, PANEL_FILL, OUTLINE, 1.5);
  line(DIM, 2, xAt(0), LINE_Y, end - 26, LINE_Y);
  label('🏁', end - 16, LINE_Y, font(12), LIGHT);
  drawMpHeader();
  if (MPR.mode === 'elim') drawGates();
  for (const uid in MP.peers) dotAt(MP.peers[uid].d, mpColor(uid), false);
  dotAt(S.dist, ownColour(), true);
  drawNames();
}
