/**
 * In the page: the driver's controls worked at a desk. The left hand has the clutch, which is down or up and never
 * in between, and the gears; the one mouse pointer has throttle or brake and the buttons, and on snow the clutch.
 */

import { middleOf, type Point, type Rect } from '../../src/core/geometry';
import { laneBtnR } from '../../src/drive/laneButtons';
import { gearboxLoaded, seqList } from '../../src/physics/controls/gearChange';
import { CHAIN_BTN } from '../../src/render/world/level/hud';
import { PEDALS, type PedalKey, pedalKnobY } from '../../src/vehicle/controlLayout';
import { type Gear, S } from '../../src/vehicle/state';
import type { Hands } from './hands';

const MOUSE_ID = 1;
const LIGHTEST = 0.01;
/** From these wishes on, the clutch's and the throttle's keys go down. */
const KEY_FROM = { clutch: 0.9, gas: 0.4 };

/** With less grip than this, a dropped clutch spins the wheels. */
const SLIPPERY = 0.7;

const held = new Set<string>();
/** What the mouse button is down on, and where. */
let grip: { on: PedalKey | 'button'; at: Point } | null = null;
let wantedGear: Gear | null = null;

function hold(key: string, down: boolean): void {
  if (down === held.has(key)) return;
  bench.key(down ? 'keydown' : 'keyup', key);
  if (down) held.add(key);
  else held.delete(key);
}

function strike(key: string): void {
  hold(key, true);
  hold(key, false);
}

function mouseUp(): void {
  if (grip) bench.pointer('pointerup', grip.at.x, grip.at.y, MOUSE_ID, 'mouse');
  grip = null;
}

function mouseDown(at: Point, on: PedalKey | 'button' = 'button'): void {
  if (grip?.on !== on) mouseUp();
  bench.pointer(grip ? 'pointermove' : 'pointerdown', at.x, at.y, MOUSE_ID, 'mouse');
  grip = { on, at };
}

function click(button: Rect): void {
  mouseDown(middleOf(button));
  mouseUp();
}

const tread = (pedal: PedalKey, travel: number): void =>
  mouseDown({ x: PEDALS[pedal].x + PEDALS[pedal].w / 2, y: pedalKnobY(travel) }, pedal);

/** The mouse lets the clutch in, and the throttle gets short taps of its key. */
function feedClutch(clutch: number, gas: number): void {
  hold('a', false);
  hold('s', false);
  if (S.brake > 0) strike('w');
  hold('d', gas > S.gas);
  tread('clutch', clutch);
}

export const KEYS_AND_MOUSE: Hands & { mouseDown(at: Point): void; mouseUp(): void } = {
  dropsClutch: true,
  pedals(clutch, gas, brake) {
    const mouseBusy = grip?.on === 'button';
    const throttle = wantedGear ? 0 : gas;
    const braking = brake >= LIGHTEST;
    if (S.grip < SLIPPERY && !wantedGear && !braking && !mouseBusy && clutch >= LIGHTEST && clutch < 1) {
      feedClutch(clutch, gas);
      return;
    }
    hold('a', wantedGear !== null || clutch >= KEY_FROM.clutch);
    hold('d', mouseBusy && throttle >= KEY_FROM.gas);
    hold('s', braking && (mouseBusy || throttle >= LIGHTEST));
    if (!braking && S.brake > 0) strike('w');
    if (mouseBusy) return;
    if (throttle >= LIGHTEST) tread('gas', throttle);
    else if (braking) tread('brake', brake);
    else mouseUp();
  },
  shift(gear) {
    wantedGear = gear;
    KEYS_AND_MOUSE.pedals(1, 0, 0);
  },
  turnKey: () => (S.gear === 'N' || S.clutch >= KEY_FROM.clutch) && strike('Enter'),
  changeLane: (way) => click(way > 0 ? laneBtnR().up : laneBtnR().dn),
  nitro: () => strike('Shift'),
  toggleChains: () => click(CHAIN_BTN),

  carryOn() {
    if (wantedGear === S.gear) wantedGear = null;
    if (!wantedGear || gearboxLoaded()) return;
    strike(seqList().indexOf(wantedGear) > seqList().indexOf(S.gear) ? 'e' : 'q');
  },
  letGo() {
    wantedGear = null;
    for (const key of held) hold(key, false);
    if (grip?.on !== 'button') mouseUp();
  },
  mouseDown,
  mouseUp,
};
