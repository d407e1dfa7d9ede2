/** In the page: the driver's controls worked by touch, one finger to a pedal and one for lever and buttons. */

import { middleOf, type Point, type Rect } from '../../src/core/geometry';
import { laneBtnR } from '../../src/drive/laneButtons';
import { kuBtn, kuSwGeo } from '../../src/missions/cargo/hud/cockpit/layout';
import { kuEmpKesBtn } from '../../src/missions/cargo/hud/harpoon';
import { KU } from '../../src/missions/cargo/state';
import type { Lever, Plane } from '../../src/missions/cargo/types';
import { seqList } from '../../src/physics/controls/gearChange';
import { nosTubeRect } from '../../src/render/hud/engine/nitroBottle';
import { CHAIN_BTN } from '../../src/render/world/level/hud';
import type { PedalKey } from '../../src/vehicle/controlLayout';
import { PEDALS, paddleMode, paddleRects, pedalKnobY, START_BTN } from '../../src/vehicle/controlLayout';
import { gateGeom, gearPos } from '../../src/vehicle/gate';
import type { Gear } from '../../src/vehicle/state';
import { S } from '../../src/vehicle/state';
import type { Getaway } from '../../tools/levels/getaway';
import type { Hands } from './hands';

const FINGER = { clutch: 11, gas: 12, brake: 13, lever: 14, button: 15, throttle: 16, stick: 17, cable: 18 };
/** Less travel than this is not worth a finger. */
const LIGHTEST = 0.01;

/** Where each finger is on the glass. */
const onGlass = new Map<number, Point>();
/** The rest of the lever's way, one point a frame. */
let leverWay: Point[] = [];

function touch(finger: number, at: Point): void {
  bench.pointer(onGlass.has(finger) ? 'pointermove' : 'pointerdown', at.x, at.y, finger);
  onGlass.set(finger, at);
}

function lift(finger: number): void {
  const at = onGlass.get(finger);
  if (at) bench.pointer('pointerup', at.x, at.y, finger);
  onGlass.delete(finger);
}

function tap({ x, y, w, h }: Rect): void {
  touch(FINGER.button, { x: x + w / 2, y: y + h / 2 });
  lift(FINGER.button);
}

/** The brake has no spring: a finger slides its pedal all the way up before it lifts. */
function tread(pedal: PedalKey, travel: number): void {
  const { x, w } = PEDALS[pedal];
  if (Math.max(travel, S[pedal]) >= LIGHTEST) touch(FINGER[pedal], { x: x + w / 2, y: pedalKnobY(travel) });
  if (travel < LIGHTEST) lift(FINGER[pedal]);
}

/** From the knob to the neutral rail, along it, and into the slot. */
function wayTo(gear: Gear): Point[] {
  const [from, to] = [gearPos(S.gear), gearPos(gear)];
  const rail = gateGeom().my;
  return [from, { x: from.x, y: rail }, { x: to.x, y: rail }, to];
}

/** The lever's notch by its drawn place, from the top. */
const notchOf = (id: Lever, P: Plane): number => (id === 'flap' ? P.flap : id === 'takim' ? P.gear : P.rampCmd);

function flipLever(id: Lever, notch: number): void {
  if (!KU.P || notchOf(id, KU.P) === notch) return;
  const { x, w } = kuBtn(id);
  const { top, bot, n } = kuSwGeo(id);
  touch(FINGER.button, { x: x + w / 2, y: top + ((bot - top) * notch) / (n - 1) });
  lift(FINGER.button);
}

/** The stick's finger goes down in the middle, and is then dragged: as far as this for the whole way. */
const STICK_TRAVEL = 40;

function pullStick(pull: number): void {
  const middle = middleOf(kuBtn('pitch'));
  if (Math.abs(pull) < LIGHTEST) lift(FINGER.stick);
  else {
    if (!onGlass.has(FINGER.stick)) touch(FINGER.stick, middle);
    touch(FINGER.stick, { x: middle.x, y: middle.y + pull * STICK_TRAVEL });
  }
}

export const FINGERS: Hands & Required<Getaway> = {
  cutCable(hold) {
    if (hold) touch(FINGER.cable, middleOf(kuEmpKesBtn()));
    else lift(FINGER.cable);
  },
  yoke: {
    steer(throttle, pull) {
      const { x, y, w, h } = kuBtn('gaz');
      touch(FINGER.throttle, { x: x + w / 2, y: y + h - 14 - throttle * (h - 54) });
      pullStick(pull);
    },
    lever: flipLever,
  },

  pedals(clutch, gas, brake) {
    const shifting = leverWay.length > 0;
    tread('clutch', shifting ? 1 : clutch);
    tread('gas', shifting ? 0 : gas);
    tread('brake', brake);
  },
  shift(gear) {
    tread('gas', 0);
    tread('clutch', 1);
    if (paddleMode()) tap(seqList().indexOf(gear) > seqList().indexOf(S.gear) ? paddleRects().up : paddleRects().down);
    else if (!leverWay.length) leverWay = wayTo(gear);
  },
  turnKey: () => tap(START_BTN),
  changeLane: (way) => tap(way > 0 ? laneBtnR().up : laneBtnR().dn),
  nitro: () => tap(nosTubeRect()),
  toggleChains: () => tap(CHAIN_BTN),

  carryOn() {
    const next = leverWay.shift();
    if (next) touch(FINGER.lever, next);
    if (!leverWay.length) lift(FINGER.lever);
  },
  letGo() {
    leverWay = [];
    for (const finger of onGlass.keys()) lift(finger);
  },
};
