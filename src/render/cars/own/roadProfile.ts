/**
 * The unevenness that the visual suspension rides over: sparse humps, and the joints (derz) of bridges and tunnels.
 * All are tied to the distance, so a stretch of road always feels the same. Heights are car units.
 */

import { lerp, mod } from '../../../core/math';
import { curModule } from '../../../drive/maps/current';
import type { RouteSection } from '../../../drive/maps/route';
import { maps } from '../../../drive/maps/state';
import { currentRoute, KOPRU_L, kopruListe, YSK_L, yasakListe } from '../../../drive/maps/zones';

/** A kind of bump. Its length is the speed times `contact` (s), at least `shortest` (m): it lasts as long at any speed. */
interface Bump {
  height: number;
  contact: number;
  shortest: number;
  /** How far it kicks the drawn wheel. */
  kick: number;
}

const HUMP: Bump = { height: 2.6, contact: 0.035, shortest: 0.4, kick: 1.6 };
const END_JOINT: Bump = { height: 5, contact: 0.05, shortest: 0.3, kick: 0 };
const EXPANSION_JOINT: Bump = { height: 3, contact: 0.015, shortest: 0.15, kick: 3.6 };

const HUMP_CELL = 100;
const HUMP_CHANCE = 0.45;
const EXPANSION_SPACING = 50;
/** Metres from a bridge's start and end to its end joints. */
const USUAL_JOINTS = { entry: 8, exit: 15 };
/** How far back a bridge's towers are drawn, and the room kept about them, m. */
const TOWERS = { drawnBack: 5.45, room: 8 };
/** The joints are listed from this far behind the car to this far ahead, with a margin, m. */
const WINDOW = { behind: 20, ahead: 280, margin: 5 };
const LONGEST_BRIDGE = 2000;

/** Positions of the end joints (`ol`) and expansion joints (`kd`), with the window and the road they were listed for. */
export const JOINTS = {
  ol: [] as number[],
  kd: [] as number[],
  olLo: 1,
  olHi: 0,
  map: -1,
  start: 0,
  sections: undefined as readonly RouteSection[] | undefined,
};

/** A number from 0 up to 1 for every integer. */
export function tsusHash(i: number): number {
  let x = (Math.imul(i, 374761393) + 668265263) | 0;
  x = Math.imul(x ^ (x >>> 13), 1274126177);
  return ((x ^ (x >>> 16)) >>> 0) / 2 ** 32;
}

const hasHump = (cell: number) => tsusHash(cell + 7919) < HUMP_CHANCE;
const humpStart = (cell: number) => HUMP_CELL * cell + 5 + 90 * tsusHash(cell + 104729);
const humpSize = (cell: number) => 0.6 + 0.4 * tsusHash(cell + 15485863);

/** Whether the "bridge" that begins here is an undersea tunnel. */
function tsusB3Tunel(start: number): boolean {
  const route = currentRoute();
  if (!route) return false;
  const { period, sections } = route;
  return sections.some(
    ({ tip, a }) => tip === 'tunel' && Math.abs(mod(start - a + period / 2, period) - period / 2) < 1e-6,
  );
}

function addWithin(list: number[], position: number, from: number, to: number): void {
  if (position >= from && position <= to) list.push(position);
}

function listBridge(start: number, end: number, from: number, to: number): void {
  const { routeKind } = curModule();
  const tunnel = tsusB3Tunel(start);
  const { entry, exit } = tunnel ? USUAL_JOINTS : (routeKind?.joints ?? USUAL_JOINTS);
  addWithin(JOINTS.ol, start + entry, from, to);
  addWithin(JOINTS.ol, end + exit, from, to);
  if (tunnel) return;
  const towers = (routeKind?.towers ?? []).map((share) => lerp(start, end, share) - TOWERS.drawnBack);
  for (let joint = start + entry + EXPANSION_SPACING; joint < end - 10; joint += EXPANSION_SPACING) {
    if (towers.every((tower) => Math.abs(joint - tower) >= TOWERS.room)) addWithin(JOINTS.kd, joint, from, to);
  }
}

function listJoints(from: number, to: number): void {
  // The no-go zones are the bridges followed by the tunnels.
  const bridges = kopruListe(from - LONGEST_BRIDGE, to);
  yasakListe(from - LONGEST_BRIDGE, to);
  for (let i = 0; i < bridges; i++) listBridge(KOPRU_L[2 * i], KOPRU_L[2 * i + 1], from, to);
  for (const mouth of YSK_L.slice(2 * bridges)) addWithin(JOINTS.ol, mouth, from, to);
}

export function forgetJoints(): void {
  JOINTS.ol.length = JOINTS.kd.length = 0;
  JOINTS.olLo = 1;
  JOINTS.olHi = 0;
}

/** Keeps the joints around a distance listed (olay: event). */
export function tsusOlay(distance: number): void {
  const J = JOINTS;
  const { route, bas } = curModule().state;
  const sections = route?.sections;
  const sameRoad = J.map === maps.CUR_MAP && J.start === bas && J.sections === sections;
  if (sameRoad && distance >= J.olLo && distance <= J.olHi) return;
  forgetJoints();
  Object.assign(J, { map: maps.CUR_MAP, start: bas, sections });
  J.olLo = distance - WINDOW.behind;
  J.olHi = distance + WINDOW.ahead;
  listJoints(J.olLo - WINDOW.margin, J.olHi + WINDOW.margin);
}

/** A bump's height `past` metres after its place, which lies `anchor` of the way along it. */
function bumpHeight(bump: Bump, past: number, speed: number, anchor: number): number {
  const along = past / Math.max(bump.shortest, speed * bump.contact) + anchor;
  return along > 0 && along < 1 ? Math.sin(Math.PI * along) * bump.height : 0;
}

/** The height of the road (yol) at a distance, for a car at this speed. */
export function tsusYol(distance: number, speed: number): number {
  const cell = Math.floor(distance / HUMP_CELL);
  let height = hasHump(cell) ? bumpHeight(HUMP, distance - humpStart(cell), speed, 0) * humpSize(cell) : 0;
  for (const joint of JOINTS.ol) height += bumpHeight(END_JOINT, distance - joint, speed, 0.5);
  for (const joint of JOINTS.kd) height += bumpHeight(EXPANSION_JOINT, distance - joint, speed, 0.5);
  return height;
}

/** The kick of what a wheel crosses on its way from one position to the next; 0 for none. */
export function kickBetween(from: number, to: number): number {
  let kick = 0;
  for (const joint of JOINTS.kd) if (joint > from && joint <= to) kick = EXPANSION_JOINT.kick;
  for (let cell = Math.floor(from / HUMP_CELL); cell <= Math.floor(to / HUMP_CELL); cell++) {
    if (hasHump(cell) && humpStart(cell) > from && humpStart(cell) <= to) kick = HUMP.kick * humpSize(cell);
  }
  return kick;
}
