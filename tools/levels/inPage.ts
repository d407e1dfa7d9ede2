/**
 * Puts the driver in scope of the bench's scripts:
 *
 *     await game.eval('winLevel(1, 0)');           // plays it in an instant; its result card is up
 *     await game.frames(600, 60, 'driveStep()');   // drives the running level in view
 */
import { activeLevel, levelOver } from '../../src/drive/level';
import { ML } from '../../src/drive/loading';
import { KU } from '../../src/missions/cargo/state';
import { pointerMap } from '../../src/shell/state';
import { driveStep, FLAT_OUT } from './driver';
import { escapeStep } from './escape';
import { carryOut } from './feet';
import { getawayStep } from './getaway';
import { loseLevel, playLevel, winLevel } from './play';
import { pursueStep } from './pursuit';
import { robStep } from './robbery';

/** In real frames these pedals spring back unless a finger is on them. */
const FINGERS = { clutch: 901, gas: 902 };

function driveInView(style = FLAT_OUT): void {
  if (ML.on) return;
  const drives = KU.on ? !KU.res : activeLevel() && !levelOver();
  for (const [key, finger] of Object.entries(FINGERS)) {
    if (drives) pointerMap.set(finger, { type: 'pedal', key });
    else pointerMap.delete(finger);
  }
  driveStep(style);
}

globalThis.gameModules ??= {};
globalThis.gameModules['tools/levels'] = {
  driveStep: driveInView,
  carryOut,
  FLAT_OUT,
  pursueStep,
  getawayStep,
  escapeStep,
  robStep,
  playLevel,
  winLevel,
  loseLevel,
};
