/** The ten best runs of a distance, with one car or with any. */

import { askServer, hasAccount } from '../../account/server';
import { fieldsOf, finite, isRecord, listOf, textOf } from '../../core/json';
import { GHOST } from '../../drive/racers';
import { GHLB_CARS } from '../../rules/carTables';
import type { GhostRow, GhostTopReply } from '../../rules/wire/rooms';
import { CARS_PENDING } from '../../vehicle/carGates';
import { S, vehicle } from '../../vehicle/state';
import { REQUEST_MS } from './requests';

const ALL_CARS = 'all';
const REFRESH_S = 30;

type Standing = NonNullable<GhostTopReply['you']>;

/** The board on show. */
export const GHLB = {
  /** "all" or a car key; 1 for this week, 0 for all time. */
  car: ALL_CARS,
  week: 0 as 0 | 1,
  /** Null while unknown. */
  rows: null as GhostRow[] | null,
  you: null as GhostTopReply['you'],
  /** What was asked for last, and at which game time. */
  key: '',
  t: 0,
  busy: false,
  /** A listed run is being fetched. */
  raceBusy: false,
};

/** The cars that the board can be narrowed to. */
export const ghlbCars = (): string[] => GHLB_CARS.filter((car) => !CARS_PENDING[car]);

/** Narrows the board to the active car. */
export function ghlbCarDefault(): void {
  GHLB.car = ghlbCars().includes(vehicle.CAR) ? vehicle.CAR : ALL_CARS;
}

const wantedKey = (): string => `${GHOST.dist}|${GHLB.car}|${GHLB.week}`;

function rowFrom(value: unknown): GhostRow {
  const { uid, nick, car, time, you } = fieldsOf<GhostRow>(value);
  return { uid: textOf(uid), nick: textOf(nick), car: textOf(car), time: finite(time), you: you === true };
}

function standingFrom(you: unknown): Standing | null {
  return isRecord<Standing>(you) ? { rank: finite(you.rank), time: finite(you.time) } : null;
}

export async function ghostLbFetch(): Promise<void> {
  if (GHLB.busy || !hasAccount()) return;
  const key = wantedKey();
  Object.assign(GHLB, { busy: true, key, t: S.time });
  const week = GHLB.week ? '&week=1' : '';
  const { ok, body } = await askServer(`/mp/ghosttop?dist=${GHOST.dist}&car=${GHLB.car}${week}`, { ms: REQUEST_MS });
  GHLB.busy = false;
  if (GHLB.key !== key) return;
  if (!ok || !body) GHLB.rows ??= [];
  else Object.assign(GHLB, { rows: listOf(body.top).map(rowFrom), you: standingFrom(body.you) });
}

/** Fetches the board when another one is wanted, or when it is old. */
export function refreshBoard(): void {
  if (GHLB.key !== wantedKey() || GHLB.rows === null || S.time - GHLB.t > REFRESH_S) void ghostLbFetch();
}

function show(change: Partial<typeof GHLB>): void {
  Object.assign(GHLB, change, { rows: null });
  void ghostLbFetch();
}

export function showNextCar(): void {
  const cars = ghlbCars();
  show({ car: cars[(cars.indexOf(GHLB.car) + 1) % cars.length] });
}

export const switchWeek = (): void => show({ week: GHLB.week ? 0 : 1 });
