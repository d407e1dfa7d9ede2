// The player's car: its composite, the drive sprite cut from it, and what follows from those.
import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { newSurface } from '../shell/surface';
import { CARS, car, tireRadius } from '../vehicle/cars';
import { cutOutOwnCar } from './background';
import { type Composite, composeCar, logged } from './compose';
import { canCompose, compNeeds, lookKey, ownLook, wholeCarSkin } from './look';
import { dropSprites } from './sprites';
import { carart, type Look, type WheelGeo } from './state';
import { SHARED_TYRE, stokJantAd } from './stockRims';
import { pixelsOf, resetTo, type Surface } from './surfaces';
import type { FittedWheel } from './wheels';

/** Late pictures are gathered into one rebuild until none has come for this long, and for no longer than that, ms. */
const COMP_SETTLE = 220;
const COMP_HARD = 1200;
/** How long a look whose composition threw is left alone, ms. */
const RETRY_AFTER = 3000;

/** Wheels placed by hand, by car. No car needs it at present. */
const WHEEL_FIX: Record<string, Partial<WheelGeo>[] | undefined> = {};

/** The composite in `COMP`, with the look that it shows. */
let held: (Composite & { look: Look }) | null = null;
let failure = { key: '', at: 0 };
let drive: { surface: Surface; geometry: WheelGeo[]; wheels: FittedWheel[] } | null = null;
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
 * Brings `COMP` up to date; cheap while nothing changes. True when it shows the player's car, or, while pictures are
 * still loading, the car as it was before.
 */
export function composeSide(): boolean {
  compSettle();
  const look = ownLook();
  const key = lookKey(look);
  if (key === carart.COMP_KEY && !carart.COMP_RETRY) return true;
  const resting = key === failure.key && Math.abs(wallNow() - failure.at) < RETRY_AFTER;
  if (!resting && canCompose(look)) rebuild({ ...look }, key);
  return Boolean(carart.COMP_KEY);
}

function rebuild(look: Look, key: string): void {
  carart.COMP_KEY = carart.RCOMP_KEY = null;
  carart.COMP_RETRY = false;
  const composite = guard(() => logged(() => composeCar(look, { onto: held?.surface })));
  if (!composite) {
    failure = { key, at: wallNow() };
    return;
  }
  held = { ...composite, look };
  carart.COMP = composite.surface.canvas;
  carart.COMP_KEY = key;
  carart.COMP_USES = new Set([...compNeeds(look), stokJantAd(look.car), SHARED_TYRE]);
}

/** Brings the drive sprite `RCOMP` up to date. Call it before using that, `wheelGeo` or `botComp`. */
export function composeRoad(): boolean {
  if (!composeSide()) return false;
  if (carart.RCOMP_KEY !== carart.COMP_KEY) {
    carart.RCOMP_KEY = carart.COMP_KEY;
    carart.RCOMP_OK = guard(() => logged(cutDriveSprite)) ?? false;
  }
  return carart.RCOMP_OK;
}

function cutDriveSprite(): boolean {
  if (!held) return false;
  const pixels = pixelsOf(held.surface);
  cutOutOwnCar(pixels, held.look.car, held.unpainted);
  const { width, height } = pixels;
  const surface = drive ? resetTo(drive.surface, width, height) : newSurface(width, height);
  surface.putImageData(pixels, 0, 0);
  drive = { surface, geometry: measureWheels(held), wheels: held.wheels };
  carart.RCOMP = surface.canvas;
  // The key may be the same as before, when a late picture was the reason.
  dropSprites('me|');
  dropSprites('bot|');
  return true;
}

function measureWheels({ look, wheels, clear }: Composite & { look: Look }): WheelGeo[] {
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
  if (drive && carart.RCOMP_KEY) return drive.geometry;
  const C = car();
  return C.wheels.map(([cx, cy], i) => ({ cx, cy, rT: tireRadius(C, i), rS: 0.56 * C.wr }));
}

/** The drive sprite's wheels as they were fitted. */
export const fittedWheels = (): readonly FittedWheel[] => drive?.wheels ?? [];

/** The drag race's opponent: the player's car in other colours. */
export function botComp(): HTMLCanvasElement {
  if (!bot || bot.of !== drive) {
    const { width, height } = carart.RCOMP;
    const surface = bot ? resetTo(bot.surface, width, height) : newSurface(width, height);
    surface.filter = 'hue-rotate(150deg) brightness(0.9)';
    surface.drawImage(carart.RCOMP, 0, 0);
    bot = { surface, of: drive };
  }
  return bot.surface.canvas;
}
