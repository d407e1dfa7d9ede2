/**
 * What a drive is: a level, an online race, a mission, the tutorial, free drive. Several modes can be on at once, such
 * as a chase in a level. Shared code never asks for one by name; it asks for a member or a trait.
 */

import type { Point } from '../core/geometry';
import { guard } from '../core/guard';
import type { CastLook, Instruments, Layer, ModeCamera, OwnCarLook, Slot } from './picture';
import type { LevelRef } from './types/level';
import type { Traffic, TrafficSource } from './types/traffic';

/** True as long as the mode is on, or a question that is asked each time. */
type Trait = true | (() => boolean);

/** What shared code may want to know of the drive. Ask with `modeHas`. */
interface Traits {
  /** A script leads the drive: the mentor, the accessories, the light bar and the online ride stay out of it. */
  scripted?: Trait;
  /** It teaches a new player, who is spared the sound buttons, the test buttons and all offers. */
  lesson?: Trait;
  /** Time stands still: no physics step, and no sound of tyres. */
  frozen?: Trait;
  /** An end panel holds the car as it is. */
  held?: Trait;
  /** The engine never boils, and what happens to it never reaches the saves. */
  sparesEngine?: Trait;
  /** No fuel gauge, and no warnings of fuel. */
  hidesFuel?: Trait;
  /** A level's nitro is not taken from the daily stock. */
  freeNitro?: Trait;
  /** It casts its own vehicles: no lorries join the traffic, whose usual pictures are not prepared. */
  ownCast?: Trait;
  /** Contact is part of it: a full lane bars no lane change, and no car fades to show another. */
  ramming?: Trait;
  /** Impacts may look and sound harder than usual. */
  hardImpacts?: Trait;
  /** The player is on the run from the police. */
  fleeing?: Trait;
  /** It rains by the mode's own weather. */
  raining?: Trait;
  /** Lane changes are dropped, and their buttons fade. */
  steeringLocked?: Trait;
  /** The car drives itself: fingers, keys and springs leave the pedals alone. */
  pedalsLocked?: Trait;
  /** The same for throttle and brake only: the clutch stays the player's. */
  selfPropelled?: Trait;
  /** The lane buttons fade for a cut-scene. */
  cutScene?: Trait;
  /** The whole road band is enlarged, which would cut the gauges on it in half: they stay away. */
  closeUp?: Trait;
  /** The mode paints a sky of its own all over the map's. */
  ownSky?: Trait;
  /** The mode's own panel stands in place of the car's controls and instruments. */
  ownControls?: Trait;
  /** The mode shows how things stand; the top bar only names the drive. */
  ownStatus?: Trait;
  /** A button of the mode's own sounds the car's horn, or lights its high beam, just now. */
  honks?: Trait;
  flashes?: Trait;
  /** A result card lies over the race. */
  showsResult?: Trait;
  /** The top bar offers no retry. */
  noRetry?: Trait;
  /** The mode takes every touch: the top bar's menu, retry and mute buttons are dead. */
  barLocked?: Trait;
}

/** Factors that multiply over all modes that are on. Ask with `modeFactor`. */
interface Factors {
  /** On the frame's time step: slow motion. */
  timeScale?(): number;
  /** On a positive drive force. */
  power?(): number;
  /** On the pace at which the car moves across to a new lane. */
  agility?(): number;
  /** On the travel to which its key presses the throttle. */
  keyThrottle?(): number;
  /** On the volume of the car's engine. */
  engineVolume?(): number;
  /** On all that is heard of the car itself. Below 1 only engine and tyres sound, at 0 nothing does. */
  carVolume?(): number;
}

/** The loading screen's two lines. */
export interface Caption {
  title: string;
  subtitle: string;
}

/** What only one mode at a time does: the first of the list that is on and has the member. Ask with `ofMode`. */
interface Duties {
  /** True when running into a car at this closing speed (m/s) ends the drive, in place of the usual crash. */
  fatalCrash?(car: Traffic, closing: number): boolean;
  /** The own car has crashed into a car, has nudged one, or scrapes along one that is `gap` metres ahead. */
  crash?(car: Traffic, closing: number): void;
  nudge?(car: Traffic, closing: number): void;
  scrape?(car: Traffic, gap: number): void;
  /** True when the mode takes a request for a lane change for itself. */
  takesLaneChange?(dir: number): boolean;
  /** Goes round every attempt to change gear. */
  gearChange?(change: () => void): void;
  /** The own car is about to enter this lane. */
  enteringLane?(lane: number): void;
  /** The camera's next shift, from the present one towards `target` at `rate` design units a second. */
  cameraShift?(shift: number, target: number, dt: number, rate: number): number;
  /** The career level that the drive counts for. */
  level?(): LevelRef | null;
  caption?(): Caption;
  /** The loading screen has held the drive up for so many seconds of game time. */
  delayed?(seconds: number): void;
  /** The top bar's retry. */
  retry?(): void;
  /** The tow truck takes the car out of a race that would go on without it. */
  towed?(): void;
  camera?: ModeCamera;
  ownCar?: OwnCarLook;
  instruments?: Instruments;
  /** Goes around all of the race's picture. It may find the context moved. */
  aroundPicture?(draw: () => void): void;
}

/** One kind of drive. A new one is a record of this type, and a line in `app/modes.ts`. */
export interface DriveMode extends Traits, Factors, Duties {
  /** Reads the game's own flag: there is no second truth. */
  on(): boolean;
  /** The drive's rules, last in the physics step. Only the first mode that is on and has a step or traffic runs. */
  step?(dt: number): void;
  /** With it, lanes and traffic move before the step, and neither runs off the lane road. */
  traffic?: TrafficSource;
  /** The graphics' quality may have changed. Called also when the mode is off. */
  qualityChanged?(): void;
  /** Every frame, on or off, just before the car's sound. */
  beforeSound?(): void;
  /** Ends it without a result. Called before a level or free drive starts, also when the mode is off. */
  leave?(): void;
  /** Every frame, on or off, in place of the rule that a mode is left once the race screen is gone. */
  tidy?(offRace: boolean): void;
  /** Its layers in the race's picture. All modes that are on draw, in the order of the list. */
  draw?: Partial<Record<Slot, Layer>>;
  cast?: CastLook;
  /** True when it takes a touch, or a finger's move. The last mode of the list is asked first. */
  tap?(at: Point, finger: number): boolean;
  move?(event: PointerEvent): boolean;
  /** Ends its lasting sounds. Called also when the mode is off; one that is on brings them back. */
  silence?(): void;
  /** A finger has lifted. Called also when the mode is off, so that nothing stays held. */
  release?(event: PointerEvent): void;
}

const listed: DriveMode[] = [];

/** Every mode, in the order of `app/modes.ts`. */
export const MODES: readonly DriveMode[] = listed;

/** The modes by a member that they have. Most questions, asked many times a frame, concern one or two. */
const byMember = new Map<keyof DriveMode, DriveMode[]>();

/** The only way to fill `MODES`. */
export function setModes(modes: readonly DriveMode[]): void {
  listed.splice(0, listed.length, ...modes);
  byMember.clear();
}

function modesWith(name: keyof DriveMode): DriveMode[] {
  let modes = byMember.get(name);
  if (!modes) {
    modes = MODES.filter((mode) => mode[name]);
    byMember.set(name, modes);
  }
  return modes;
}

/** Whether a mode that is on has this trait just now. */
export function modeHas(name: keyof Traits): boolean {
  for (const mode of modesWith(name)) {
    if (!mode.on()) continue;
    const trait = mode[name];
    if (trait === true || trait?.()) return true;
  }
  return false;
}

/** The product of this factor over the modes that are on; 1 when none has it. */
export function modeFactor(name: keyof Factors): number {
  let product = 1;
  for (const mode of modesWith(name)) if (mode.on()) product *= mode[name]?.() ?? 1;
  return product;
}

/** This member of the first mode that is on and has it: `ofMode('crash')?.(car, closing)`. */
export function ofMode<Name extends keyof Duties>(name: Name): Duties[Name] | undefined {
  for (const mode of modesWith(name)) if (mode.on()) return mode[name];
  return undefined;
}

/** The mode whose rules run in the physics step. */
export function leadingMode(): DriveMode | null {
  for (const mode of MODES) if ((mode.step || mode.traffic) && mode.on()) return mode;
  return null;
}

/** Lets the modes that are on draw at one place of the race's picture. */
export function drawSlot(slot: Slot): void {
  for (const mode of MODES) {
    const layer = mode.draw?.[slot];
    if (layer && mode.on()) layer();
  }
}

/** Offers a touch on the race screen to the modes; true when one has taken it. */
export const modesTap = (at: Point, finger: number): boolean =>
  MODES.findLast((mode) => mode.tap && mode.on() && mode.tap(at, finger)) !== undefined;

/** Offers a finger's move to the modes; true when one has taken it. */
export const modesMove = (event: PointerEvent): boolean =>
  MODES.findLast((mode) => mode.move && mode.on() && mode.move(event)) !== undefined;

/** Tells every mode that a finger has lifted. */
export function modesRelease(event: PointerEvent): void {
  for (const { release } of MODES) if (release) guard(release, event);
}

/** No way out of a drive may leave one of their sounds behind. */
export function silenceModes(): void {
  for (const { silence } of MODES) if (silence) guard(silence);
}

/** Clears the way for a new drive. */
export function leaveModes(): void {
  for (const { leave } of MODES) if (leave) guard(leave);
}

/** Once a frame: leaves the modes whose screen is gone. */
export function tidyModes(offRace: boolean): void {
  for (const mode of MODES) {
    if (mode.tidy) guard(mode.tidy, offRace);
    else if (offRace && mode.leave && mode.on()) guard(mode.leave);
  }
}
