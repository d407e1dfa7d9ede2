/** The gates and the finish of elimination races and of lane levels. */

import { activeLevel, LS } from '../../career/state';
import { _L } from '../../i18n/text';
import { MPR } from '../../multiplayer/state';
import { box, plate } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { S } from '../../vehicle/state';
import { HORIZON } from '../layout';
import { render } from '../state';
import { rightEdge, roadX } from './scene';

const PASSED = '#54c47a';
const AHEAD = '#ffd166';
const FINISH = '#4ecdc4';

/**
 * The margin of 80 exceeds half the plate's width (34), so a gate does not vanish while part of it
 * still shows.
 */
function inView(distance: number): boolean {
  const x = roadX(distance);
  return x >= -80 - render.FOVL && x <= rightEdge() + 80;
}

/** A pole across all lanes at a distance (m), with a plate on top. */
export function gateBar(distance: number, text: string, colour: string): void {
  if (!inView(distance)) return;
  const x = roadX(distance);
  box(colour, x - 2, HORIZON - 56, 4, 132);
  plate('rgba(10,13,19,0.85)', x - 34, HORIZON - 74, 68, 16, 5);
  label(text, x, HORIZON - 66, boldFont(10), colour, 'center', 64);
}

/**
 * Gates before `MPR.gi` are passed. A gate with `openT` of 0 has not opened; after that it counts
 * down `pay` seconds. Opened at 100 with a `pay` of 8, it shows 5 at 103.4, turns red after 106
 * and drops the number at 108.
 */
function drawRaceGates(): void {
  for (let i = 0; i < MPR.gates.length; i++) {
    const { d, pay, openT } = MPR.gates[i];
    // `gateBar` tests this too; testing here spares the text of gates out of view.
    if (!inView(d)) continue;
    const name = `${_L('KAPI ')}${i + 1}`;
    const left = openT + pay - S.time;
    if (i < MPR.gi) gateBar(d, name, PASSED);
    else if (!openT) gateBar(d, name, AHEAD);
    else gateBar(d, left > 0 ? `${name} ${Math.round(left)}` : name, left < 2 ? '#ff4d3f' : '#ff9f43');
  }
  gateBar(MPR.dist, _L('FİNİŞ'), FINISH);
}

/**
 * A level without a list of gates gets no finish bar here either, even if it has a `goalDist`; an
 * empty list still gets one.
 */
function drawLevelGates(): void {
  const level = activeLevel();
  if (!level?.gates) return;
  for (let i = 0; i < level.gates.length; i++) {
    const { d, add } = level.gates[i];
    if (inView(d)) gateBar(d, `${_L('KAPI ')}${i + 1} +${add}`, i < LS.gi ? PASSED : AHEAD);
  }
  if (level.goalDist) gateBar(level.goalDist, _L('FİNİŞ'), FINISH);
}

/**
 * In multiplayer the level's own gates stay hidden, and modes other than `elim` draw nothing here.
 */
export function drawGates(): void {
  if (!MPR.on) drawLevelGates();
  else if (MPR.mode === 'elim') drawRaceGates();
}
