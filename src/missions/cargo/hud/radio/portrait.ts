/** The face of whoever speaks, with a mouth that follows his words. */

import type { Seconds } from '../../../../audio/nodes';
import { hash } from '../../../../render/hash';
import { roundRect } from '../../../../shell/canvas';
import { box, disc, oval, standAt, withStops } from '../../../../shell/draw/shapes';
import { img, imgOk } from '../../../../shell/images';
import { shell } from '../../../../shell/state';
import type { Cue } from '../../radio/cue';
import type { Speaker } from '../../radio/script.data';
import { kuSesAgiz, recordingOf } from '../../radio/voices';
import { KU } from '../../state';
import { drawnPortrait, EYES, KU_TEN, UNITS } from './drawn';

/** A strip of five squares each: what is behind him, and his mouth shut, half open, and open in two ways. */
const KU_KAR: Record<Speaker, string> = { drv: 'cargo/driver', plt: 'cargo/pilot' };
const CELL = 160;
/** The face stands a little lower than its square. */
const LOWERED = 0.04;

/** The light of a radio that sends. */
const sending = (t: Seconds): string => `rgba(78,205,196,${0.5 + 0.4 * Math.sin(14 * t)})`;
/** Syllables a second where no recording tells the mouth. */
const SYLLABLES = 9;
const [SHUT, HALF, OPEN, ROUND] = [0, 1, 2, 3];

export const kuPortreHazir = (who: Speaker) => {
  img(KU_KAR[who]);
  return drawnPortrait(who);
};

/** The mouth of this moment. */
export function kuKarKare(cue: Cue | null): number {
  if (!cue) return SHUT;
  const { id, who, t, dur } = cue;
  const beat = Math.floor(SYLLABLES * t);
  const open = recordingOf(id) ? kuSesAgiz(id, t) : null;
  if (open !== null) {
    if (open < 0.5) return open < 0.18 ? SHUT : HALF;
    return hash(beat) < 0.6 ? OPEN : ROUND;
  }
  if (t < 0.28 || dur - t < 0.3) return SHUT;
  const syllable = hash(beat + (who === 'plt' ? 3 : 0));
  return [0.17, 0.5, 0.8].filter((limit) => syllable >= limit).length;
}

function drawPicture(who: Speaker, s: number): void {
  const strip = img(KU_KAR[who]);
  const cell = (index: number, y: number) => shell.ctx.drawImage(strip, index * CELL, 0, CELL, CELL, 0, y, s, s);
  cell(0, 0);
  cell(1 + kuKarKare(KU.dlg), LOWERED * s);
}

function drawMouth(open: number): void {
  const { ctx } = shell;
  if (open > 0.04) {
    oval('#4a1818', 50, 59.6 + 1.2 * open, 3.6 + 1.4 * open, 0.8 + 2.6 * open);
    box('rgba(255,255,255,0.8)', 47.4, 58.4 + 0.3 * open, 5.2, 0.9 * Math.min(1, 2 * open));
  }
  ctx.beginPath();
  ctx.moveTo(46.2, 59.6);
  ctx.quadraticCurveTo(50, 60.4 + 2.6 * open, 53.8, 59.6);
  ctx.strokeStyle = '#5f2f26';
  ctx.lineWidth = 0.9;
  ctx.stroke();
  oval('rgba(200,110,100,0.35)', 50, 61 + 2.2 * open, 3.1, 0.9);
}

function drawBlink(): void {
  const { ctx } = shell;
  for (const x of EYES) {
    oval(KU_TEN.drv[1], x, 43.4, 4.2, 2.7);
    ctx.beginPath();
    ctx.moveTo(x - 3.6, 43.8);
    ctx.quadraticCurveTo(x, 45.4, x + 3.6, 43.8);
    ctx.strokeStyle = '#2a1a12';
    ctx.lineWidth = 0.9;
    ctx.stroke();
  }
}

function drawDrawn(who: Speaker, s: number, t: Seconds, talk: number): void {
  const { ctx } = shell;
  const bob = 0.6 * Math.sin(1.5 * t + (who === 'plt' ? 1.7 : 0)) + 0.35 * talk * Math.sin(9 * t);
  ctx.save();
  ctx.scale(s / UNITS, s / UNITS);
  ctx.translate(0, bob);
  ctx.drawImage(drawnPortrait(who), 0, 0, UNITS, UNITS);
  drawMouth(talk);
  if (who === 'plt') box('rgba(255,255,255,0.22)', 34 + 30 * (((0.35 * t) % 1.6) - 0.3), 38, 2.2, 12);
  else if ((t + 0.7) % 3.9 < 0.12) drawBlink();
  disc(sending(t), 43.6, 62, 1.1);
  ctx.restore();
  for (let y = 0; y < s; y += 3) box('rgba(0,0,0,0.07)', 0, y, s, 1);
}

/** The lights of the police that chase him. */
function drawPoliceLight(s: number, t: Seconds): void {
  const beat = Math.sin(9 * t);
  const colour = beat > 0 ? '255,60,60' : '70,120,255';
  const light = withStops(shell.ctx.createLinearGradient(0, 0, 0.55 * s, 0), [
    [0, `rgba(${colour},${0.1 + 0.1 * Math.abs(beat)})`],
    [1, `rgba(${colour},0)`],
  ]);
  shell.ctx.fillStyle = light;
  shell.ctx.fillRect(0, 0, s, s);
}

/** Draws a speaker in a square of side `s`. `t` moves him, and `talk` opens the drawn face's mouth, 0 to 1. */
export function kuPortreCiz(who: Speaker, x: number, y: number, s: number, t: Seconds, talk: number): void {
  const ctx = standAt(x, y);
  roundRect(0, 0, s, s, 7);
  ctx.clip();
  const pictured = imgOk(KU_KAR[who]);
  if (pictured) drawPicture(who, s);
  else drawDrawn(who, s, t, talk);
  if (who === 'drv' && (KU.ph === 'radio' || KU.ph === 'kacis')) drawPoliceLight(s, t);
  // The drawn face has its light on the microphone.
  if (pictured) disc(sending(t), 0.88 * s, 0.1 * s, 2.2);
  ctx.restore();
}
