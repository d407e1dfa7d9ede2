/**
 * In the page: the scripted driver decides, but only a player's own input acts. Once before every frame:
 *
 *     await game.frames(600, 30, 'driveBy(FINGERS)');   // the tutorial, the cargo flight, a level or a free drive
 */
import { activeLevel, levelOver } from '../../src/drive/level';
import { ML } from '../../src/drive/loading';
import { ONB } from '../../src/firstrun/state';
import { BITE } from '../../src/firstrun/tutorial/launch';
import { LAUNCH, SUB } from '../../src/firstrun/tutorial/steps';
import { KU } from '../../src/missions/cargo/state';
import { MSN } from '../../src/missions/chase/state';
import { MSN3 } from '../../src/missions/heist/state';
import { shell } from '../../src/shell/state';
import { S } from '../../src/vehicle/state';
import type { Controls } from '../../tools/levels/controls';
import { cab, WIRES } from '../../tools/levels/controls';
import type { Style } from '../../tools/levels/driver';
import { driveStep, FLAT_OUT } from '../../tools/levels/driver';
import { escapeStep } from '../../tools/levels/escape';
import { carryOut, engineRuns } from '../../tools/levels/feet';
import { type Getaway, getawayStep } from '../../tools/levels/getaway';
import { forTraffic } from '../../tools/levels/pace';
import { stylesFor } from '../../tools/levels/play';
import { pursueStep } from '../../tools/levels/pursuit';
import { robStep } from '../../tools/levels/robbery';
import { steer } from '../../tools/levels/steering';
import { FINGERS } from './fingers';
import { KEYS_AND_MOUSE } from './keysAndMouse';

/** One way of input, as the driver uses it. */
export interface Hands extends Controls {
  /** Last in every frame: goes on with what takes several, like a lever's way through its gate. */
  carryOn(): void;
  letGo(): void;
  /** A key cannot ease the clutch up: it only lets go. */
  readonly dropsClutch?: true;
}

const LIGHT_THROTTLE = 0.35;
/** A learner's clutch comes up by so much in a frame. */
const EASING = 0.025;
const FREE_DRIVE_BRAKING = 5;

const easeClutch = (hands: Hands, to: number, gas: number) =>
  hands.pedals(hands.dropsClutch ? 0 : Math.max(to, S.clutch - EASING), gas, 0);

function pullAway(hands: Hands): void {
  if (ONB.held || ONB.sub === SUB.throttle) hands.pedals(1, ONB.held ? 0 : LIGHT_THROTTLE, 0);
  else easeClutch(hands, ONB.sub === SUB.release ? 0 : (BITE.lo + BITE.hi) / 2, LIGHT_THROTTLE);
}

/** What the tutorial's banners ask for, in their order. */
const EXERCISES: ((hands: Hands) => void)[] = [
  (hands) => !S.running && !S.cranking && hands.turnKey(),
  (hands) => hands.pedals(1, 0, 0),
  (hands) => S.gear !== '1' && hands.shift('1'),
  pullAway,
  (hands) => (S.gear === '2' ? easeClutch(hands, 0, LIGHT_THROTTLE) : hands.shift('2')),
  (hands) => hands.pedals(0, 0.7, 0),
  (hands) => hands.pedals(1, 0, 0.7),
];

function followTutorial(hands: Hands): void {
  const praised = ONB.ok > 0 || (ONB.wait > 0 && ONB.step !== LAUNCH);
  if (!praised) EXERCISES[ONB.step](hands);
}

function roam({ cruise, accel, shiftAt }: Style): void {
  if (!engineRuns()) return;
  steer(cruise);
  carryOut({ dir: 1, accel: Math.min(accel, cruise - S.speed, forTraffic(FREE_DRIVE_BRAKING)), shiftAt });
}

function driveBy(hands: Hands & Partial<Getaway>, style = FLAT_OUT): void {
  if (shell.SCREEN !== 'game' || ML.on || levelOver()) {
    hands.letGo();
    return;
  }
  cab.controls = hands;
  if (ONB.on) followTutorial(hands);
  else if (KU.on && hands.cutCable) {
    (KU.sp ? escapeStep : getawayStep)(false, { ...hands, cutCable: hands.cutCable });
  } else if (MSN.on) pursueStep();
  else if (MSN3.on) robStep();
  else if (activeLevel()) driveStep(style);
  else roam(style);
  cab.controls = WIRES;
  hands.carryOn();
}

globalThis.gameModules ??= {};
globalThis.gameModules['tests/hands'] = { driveBy, stylesFor, FINGERS, KEYS_AND_MOUSE };
