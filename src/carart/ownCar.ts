// The player's car: its drive sprite, and what follows from that.

import { monoNow, wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { type Job, WAITS } from '../core/job';
import { garage } from '../garage/state';
import { askLarge, leftToJobs, rehearsal } from '../shell/ask';
import { onPicturesLost, onRelease } from '../shell/cache';
import { decodedAhead } from '../shell/decoded';
import { eagerly, Jobs, workInFrame } from '../shell/spareTime';
import { shell } from '../shell/state';
import { freePixels, newSurface } from '../shell/surface';
import { CARS, type Car, car, tireRadius } from '../vehicle/cars';
import { vehicle } from '../vehicle/state';
import { cutOutOwnCar } from './background';
import { composeShell, fitWheels, logged, type Shell } from './compose';
import { canCompose, compNeeds, drawnPictures, lookKey, ownLook, paintOfLook, rimPictures, wholeCarSkin } from './look';
import { blank, findCarRows, type Pixels } from './pixels/image';
import { OTHER_COLOUR, turnToOtherColour } from './pixels/otherColour';
import { paintJob } from './pixels/paint';
import { carSprites, dropSprites } from './sprites';
import { carart, type Look, type SpriteSet, type WheelGeo } from './state';
import { SHARED_TYRE, stokJantAd } from './stockRims';
import { putPixels, rework, type Surface, wiped } from './surfaces';
import type { FittedWheel } from './wheels';

/** Late pictures are gathered into one rebuild until none has come for this long, and for no longer than that, ms. */
const COMP_SETTLE = 220;
const COMP_HARD = 1200;
/** How long a look whose composition threw is left alone, ms. */
const RETRY_AFTER = 3000;

const COPIED_ROWS = 128;

/** Wheels placed by hand, by car. No car needs it at present. */
const WHEEL_FIX: Record<string, Partial<WheelGeo>[] | undefined> = {};

/** A picture that was drawn less than this long ago is still before the player's eyes, ms. */
const STILL_ON_SHOW = 400;

/** The shell of the last look: another paint or other rims start from it. */
let lastShell: (Shell & { key: string }) | null = null;
/** The copy of it that is painted and cut. */
let workPixels: Pixels | null = null;
/** A composition under way: the key of its look, and the pictures that it draws at once and a good while later. */
interface Work {
  key: string;
  job: Job;
  needs: readonly string[];
  rims: readonly string[];
}
let work: Work | null = null;
let failure = { key: '', at: 0 };
let drive: { look: Look; surface: Surface; geometry: WheelGeo[]; wheels: FittedWheel[] } | null = null;
/** Whether the drive sprite has been lost with all other pictures. Composing needs none of those. */
let isBlank = false;
onPicturesLost(() => (isBlank = drive !== null));
/** When the garage last showed it. */
let shownAt = Number.NEGATIVE_INFINITY;
let bot: { surface: Surface; of: object | null } | null = null;

/** A picture has loaded: if the composite was made without it, a rebuild falls due. */
export function noteArrival(name: string): void {
  if (!carart.COMP_USES?.has(name)) return;
  carart.COMP_DIRTY_T = wallNow();
  carart.COMP_DIRTY ||= carart.COMP_DIRTY_T;
}

function compSettle(): void {
  if (!carart.COMP_DIRTY) return;
  const now = wallNow();
  if (now - carart.COMP_DIRTY_T < COMP_SETTLE && now - carart.COMP_DIRTY < COMP_HARD) return;
  carart.COMP_DIRTY = 0;
  carart.COMP_RETRY = true;
}

/**
 * Brings the drive sprite `RCOMP` up to date; cheap while nothing changes. True when it shows the player's car, or,
 * while pictures are still loading, the car as it was before. Call it before using that, `wheelGeo` or `botComp`.
 */
export function composeRoad(): boolean {
  beginWork();
  // Until it is back, the player drives a drawn one: each frame works on it.
  if (isBlank && work && shell.SCREEN === 'game' && !rehearsal.on) workInFrame(composeAhead());
  // A picture has come late, and can do so in mid-drive: the car stays without it until it has been composed anew.
  if (work?.key === garage.RCOMP_KEY && shell.SCREEN === 'game')
    return askLarge(ON_SCREEN, 'own car', composeSoon, !isBlank) ?? false;
  if (work && leftToJobs(ON_SCREEN, 'own car', composeSoon)) return false;
  while (work) advance(work);
  return isMade();
}

const isMade = (): boolean => Boolean(garage.COMP_KEY) && !isBlank;

const ON_SCREEN = new Jobs();
const composeSoon = (): Job => eagerly(composeAhead());

/**
 * The same for a screen on which the car stands: it is composed between frames. A picture that was on show a moment ago
 * stays meanwhile: looks change under the player's finger. Any other one is out of date, and never appears.
 */
export function composeSide(): boolean {
  const onShow = !isBlank && drive?.look.car === vehicle.CAR && monoNow() - shownAt < STILL_ON_SHOW;
  beginWork();
  if (work) {
    ON_SCREEN.add('own car', composeSoon());
    ON_SCREEN.hurry('own car');
  }
  const ready = onShow ? isMade() || lookKey(ownLook()) !== failure.key : isMade() && work === null;
  if (ready) shownAt = monoNow();
  return ready;
}

/** Whether the player's car is being composed. */
export const isComposing = (): boolean => work !== null;

/** Composes the player's car between frames. Others may work on the same composition. */
export function* composeAhead(): Job {
  for (beginWork(); work; beginWork()) {
    while (work) {
      const isDecoded = decodedAhead(work.needs);
      if (isDecoded) {
        work.needs = [];
        // Nothing waits for them.
        decodedAhead(work.rims);
        advance(work);
      }
      yield isDecoded ? undefined : WAITS;
    }
  }
}

/** Begins the composition that is due, if any is. One of another look is given up. */
function beginWork(): void {
  compSettle();
  const look = ownLook();
  const key = lookKey(look);
  if (work && (work.key !== key || carart.COMP_RETRY)) {
    work.job.return();
    work = null;
  }
  const upToDate = key === garage.COMP_KEY && key === garage.RCOMP_KEY && !carart.COMP_RETRY && !isBlank;
  const resting = key === failure.key && Math.abs(wallNow() - failure.at) < RETRY_AFTER;
  if (work || upToDate || resting || !canCompose(look)) return;
  work = { key, job: begin({ ...look }), needs: undecoded(look), rims: rimPictures(look) };
}

const shellKeyOf = (look: Readonly<Look>): string => lookKey({ ...look, paint: 0, wheels: 0 });

/** The large pictures that composing a look will draw: none on the last shell. */
const undecoded = (look: Readonly<Look>): string[] => (lastShell?.key === shellKeyOf(look) ? [] : drawnPictures(look));

function begin(look: Look): Job {
  if (carart.COMP_RETRY || !garage.COMP_KEY) lastShell = null;
  carart.COMP_RETRY = false;
  carart.COMP_USES = new Set([...compNeeds(look), stokJantAd(look.car), SHARED_TYRE]);
  return compose(look);
}

/** Does the next piece of a composition. */
function advance({ key, job }: Work): void {
  const step = guard(() => logged(() => job.next()));
  if (step && !step.done) return;
  work = null;
  garage.COMP_KEY = garage.RCOMP_KEY = step ? key : null;
  if (!step) failure = { key, at: wallNow() };
}

function* compose(look: Look): Job {
  const C = CARS[look.car];
  const shellKey = shellKeyOf(look);
  if (lastShell?.key !== shellKey) lastShell = { ...(yield* composeShell(look)), key: shellKey };
  const bare = lastShell;
  yield;
  if (workPixels?.width !== C.W || workPixels.height !== C.H) workPixels = blank(C.W, C.H);
  const pixels = workPixels;
  yield* copyRows(bare.pixels, pixels);
  const paint = paintOfLook(look);
  if (paint) yield* paintJob(pixels, { car: C, paint, clear: bare.clear, scale: 1, unpainted: bare.pixels });
  const wheels = yield* fitWheels(bare, look, pixels);
  yield* cutOutOwnCar(pixels, look.car, bare.pixels);
  yield;

  const rows = yield* findCarRows(pixels);
  yield;
  const surface = wiped(yield* surfaceFor(C), C.W, C.H);
  putPixels(surface, pixels, rows);
  drive = { look, surface, geometry: measureWheels(look, wheels, bare.clear), wheels };
  carart.RCOMP = surface.canvas;
  isBlank = false;
  // The key may be the same as before, when a late picture was the reason.
  dropSprites('me|');
  dropSprites('bot|');
}

/** The drive sprite's surface, or for a car of another size a new one, which takes its memory in a step of its own. */
function* surfaceFor({ W, H }: Car): Job<Surface> {
  const old = drive?.surface;
  if (old?.canvas.width === W && old.canvas.height === H) return old;
  const surface = newSurface(W, H);
  surface.clearRect(0, 0, 1, 1);
  yield;
  return surface;
}

/** Fresh memory for a whole car takes a slow device a frame: a part at a time. */
function* copyRows(from: Pixels, to: Pixels): Job {
  const part = 4 * from.width * COPIED_ROWS;
  for (let at = 0; at < from.data.length; at += part) {
    to.data.set(from.data.subarray(at, at + part), at);
    yield;
  }
}

export function releaseShell(): void {
  // A car that is being composed still needs them.
  if (!work) for (const pixels of [lastShell?.pixels, workPixels]) if (pixels) freePixels(pixels);
  lastShell = workPixels = null;
}

onRelease('drive', () => {
  bot = null;
});

function measureWheels(look: Look, wheels: readonly FittedWheel[], clear: readonly number[]): WheelGeo[] {
  const C = CARS[look.car];
  const builtIn = wholeCarSkin(look)?.tek;
  if (builtIn) return builtIn.c.map(([cx, cy]) => ({ cx, cy, rT: builtIn.rT, rS: builtIn.rS, kal: true }));
  return wheels.map(({ hub: [cx, cy], turning }, i) => {
    const fix = WHEEL_FIX[look.car]?.[i];
    if (!fix) return { cx, cy, rT: tireRadius(C, i), rS: Math.max(0.35 * C.wr, Math.min(turning, clear[i])) };
    const rT = fix.rT ?? C.wr;
    return {
      cx: C.wheels[i][0],
      cy: C.wheels[i][1],
      rT,
      rS: Math.max(0.4 * C.wr, Math.min(0.9 * rT, clear[i])),
      ...fix,
    };
  });
}

/** The wheels of the drive sprite, rear first; the catalogue's while there is none. */
export function wheelGeo(): readonly WheelGeo[] {
  if (drive && (garage.RCOMP_KEY || drive.look.car === vehicle.CAR)) return drive.geometry;
  const C = car();
  return C.wheels.map(([cx, cy], i) => ({ cx, cy, rT: tireRadius(C, i), rS: 0.56 * C.wr }));
}

/** The look that the drive sprite shows. The player may have chosen the next one meanwhile. */
export const composedLook = (): Readonly<Look> => drive?.look ?? ownLook();

/** The drive sprite's wheels as they were fitted. */
export const fittedWheels = (): readonly FittedWheel[] => drive?.wheels ?? [];

/** The tyre discs of the player's sprite sets are cut this much larger than the tyre. */
export const TYRE_DISC_MARGIN = 4;

/** The drive sprite reduced once to the device's pixels, for a view with `scale` design units for each base pixel. */
export function ownSpritesAt(scale: number): SpriteSet {
  const { W, H } = car();
  const discs = wheelGeo().map((wheel) => ({ ...wheel, rT: wheel.rT + TYRE_DISC_MARGIN }));
  return carSprites(`me|${garage.RCOMP_KEY}`, carart.RCOMP, W, H, discs, Math.min(1, scale * shell.RSD));
}

/** The drag race's opponent: the player's car in other colours. */
export function botComp(): HTMLCanvasElement {
  if (!bot || bot.of !== drive) {
    const { width, height } = carart.RCOMP;
    const surface = wiped(bot?.surface, width, height);
    const hasFilters = 'filter' in Object.getPrototypeOf(surface);
    if (hasFilters) surface.filter = OTHER_COLOUR;
    surface.drawImage(carart.RCOMP, 0, 0);
    if (!hasFilters) rework(surface, turnToOtherColour);
    bot = { surface, of: drive };
  }
  return bot.surface.canvas;
}
