// Which caliper a car has, in which colour, and where on the wheel it sits.
import { own, parseRecord } from '../../core/json';
import { CAR_PRICES } from '../../rules/carTables';
import { carSeg } from '../../rules/prices';
import { lsGet, lsSet } from '../../shell/storage';
import type { Car } from '../../vehicle/cars';
import { isSPlusCar } from '../../vehicle/gears';

/** The brake calipers' settings. */
export const KALIPER = {
  on: true,
  /** The colours ("renk"): red, black, silver, blue, green, white, purple, orange. */
  renk: ['#c62828', '#1b1b1f', '#9aa3ad', '#1e5bd8', '#2e7d32', '#e9edf2', '#6a1b9a', '#e65100'],
  /** The chosen colour by car, once it has been read. It stays on this device. */
  m: null as Record<string, unknown> | null,
};

const STORAGE_KEY = 'zq_kaliper';

const isColour = (index: unknown): index is number => typeof index === 'number' && KALIPER.renk[index] !== undefined;

function kaliperHarita(): Record<string, unknown> {
  KALIPER.m ??= parseRecord(lsGet(STORAGE_KEY));
  return KALIPER.m;
}

/** A car's caliper colour; red unless another was chosen. */
export function kaliperIdx(car: string): number {
  const chosen = own(kaliperHarita(), car);
  return isColour(chosen) ? chosen : 0;
}

/** Chooses ("seç") a colour. False when there is no such colour. */
export function kaliperSec(car: string, colour: number): boolean {
  if (!car || !isColour(colour)) return false;
  kaliperHarita()[car] = colour;
  lsSet(STORAGE_KEY, JSON.stringify(kaliperHarita()));
  return true;
}

/** 0 the plain caliper, 1 the big one of a sports car. */
export type Design = 0 | 1;

/** Dear, but from before there were big calipers. */
const KALIPER_TIP: Record<string, Design> = { cuda70: 0, superbird70: 0, chevelle70: 0 };

/** The design ("tip") of a car's brake calipers. */
export function kaliperTip(car: string): Design {
  if (own(CAR_PRICES, car) === undefined) return 0;
  return own(KALIPER_TIP, car) ?? (isSPlusCar(car) || carSeg(car) === 2 ? 1 : 0);
}

/** Front ("ön") and rear ("arka") caliper, in degrees from the direction of travel over the top of the wheel. */
interface Angles {
  on: number;
  arka: number;
}

const BEHIND_THE_AXLES =
  'm765lt g80 g70 fortegt stinger optima sonatan gcoupe tiburon elantran supra90 evox rs6c8 mustanggt f40 testa86 f458 f50';

const KALIPER_ACI: Record<string, Angles> = {
  ...Object.fromEntries(BEHIND_THE_AXLES.split(' ').map((car) => [car, { on: 165, arka: 145 }])),
  fordgt05: { on: 30, arka: 145 },
  demon170: { on: 155, arka: 150 },
  gt500_20: { on: 175, arka: 155 },
};

/** Every other car has one of these, by its key. */
const USUAL_ANGLES: readonly Angles[] = [
  { on: 145, arka: 145 },
  { on: 170, arka: 150 },
  { on: 150, arka: 120 },
  { on: 35, arka: 145 },
  { on: 20, arka: 155 },
  { on: 205, arka: 155 },
  { on: 100, arka: 110 },
];

function fnv1a(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return hash >>> 0;
}

/** The angles ("açı") at which a car's brake calipers sit. */
export const kaliperAci = (car: string): Angles =>
  own(KALIPER_ACI, car) ?? USUAL_ANGLES[fnv1a(car) % USUAL_ANGLES.length];

/** The direction ("yön") of a car's picture: 1 when it faces left, else -1. */
export const kaliperYon = (C: Pick<Car, 'wheels'>): 1 | -1 => (C.wheels[0][0] >= C.wheels[1][0] ? 1 : -1);

/** The turn, in radians, that brings a baked caliper to its place on a wheel. */
export function kaliperTh(car: string, wheel: number, direction: number): number {
  const { on, arka } = kaliperAci(car);
  const angle = ((wheel === 1 ? on : arka) * Math.PI) / 180;
  return direction > 0 ? angle - Math.PI : -angle;
}
