/** A body against the road: support and friction at its twelve points. */

import { clamp01, lerp } from '../../core/math';
import { type Body, FIRST_TOP, FIRST_TYRE, flatten, inverseMass, POINTS, push, scaleSpin, velocityAt } from './body';
import { CFG } from './settings.data';
import { rowTimes, setVec, toWorld, vec } from './vectors';

/** A point that comes down faster than this has landed, m/s. */
const LANDING_SPEED = 1.5;

const UP = vec(0, 1, 0);
/** Along the road's surface: where the car points, and across that. */
const ahead = vec();
const aside = vec();
const at = vec();
const slide = vec();

const alongTyres = ({ kilitT, vc }: Body): number =>
  lerp(CFG.muRoll, CFG.muKilit, clamp01((kilitT - vc.kilitT0) / CFG.kilitT1));

/** Lays out the two directions for this substep, and returns the tyres' slip speed. */
export function slipOf(body: Body): number {
  const { R, vx, vz } = body;
  const length = Math.sqrt(R[0] ** 2 + R[6] ** 2);
  if (length < 0.001) setVec(ahead, 1, 0, 0);
  else setVec(ahead, R[0] / length, 0, R[6] / length);
  setVec(aside, -ahead[2], 0, ahead[0]);
  const sideways = Math.abs(vx * aside[0] + vz * aside[2]) + 0.9 * Math.abs(body.w[1]);
  return Math.max(sideways, Math.abs(vx * ahead[0] + vz * ahead[2]) * clamp01((alongTyres(body) - 0.3) / 0.4));
}

/** It acts at the height of the centre of mass: tyres turn a car, but only a kick rolls it over. */
function tyreFriction(body: Body, load: number): void {
  at[1] = 0;
  const v = velocityAt(body, at);
  const along = -(v[0] * ahead[0] + v[2] * ahead[2]) / inverseMass(body, at, ahead);
  const across = -(v[0] * aside[0] + v[2] * aside[2]) / inverseMass(body, at, aside);
  const { vc, lastikK } = body;
  const grip = lastikK * (Math.abs(across) <= vc.muYanS * lastikK * load ? vc.muYanS : vc.muYanK);
  const overload = Math.max(1, Math.sqrt((along / alongTyres(body)) ** 2 + (across / grip) ** 2) / load);
  push(body, at, ahead, along / overload);
  push(body, at, aside, across / overload);
}

function scrape(body: Body, most: number): void {
  const v = velocityAt(body, at);
  const speed = Math.sqrt(v[0] ** 2 + v[2] ** 2);
  if (speed < 0.0001) return;
  setVec(slide, v[0] / speed, 0, v[2] / speed);
  push(body, at, slide, -Math.min(speed / inverseMass(body, at, slide), most));
}

/** Holds point i up, and returns how fast it was coming down. */
function support(body: Body, i: number, h: number): number {
  const falling = -velocityAt(body, toWorld(at, body.R, body.nok[i]))[1];
  const depth = -body.cx[i] - CFG.slop;
  const correction = depth > 0 ? Math.min(CFG.baumMax, (CFG.baum * depth) / h) : 0;
  const bounce = falling > CFG.eMinV ? (i >= FIRST_TYRE ? CFG.eLastik : CFG.eGovde) : 0;
  const load = Math.max(0, body.jn[i] + ((1 + bounce) * falling + correction) / inverseMass(body, at, UP));
  push(body, at, UP, load - body.jn[i]);
  body.jn[i] = load;
  return falling;
}

function rub(body: Body, i: number): void {
  const load = body.jn[i];
  if (load <= 0) return;
  if (body.ustte && i >= FIRST_TYRE) tyreFriction(body, load);
  else scrape(body, (body.ustte && i < FIRST_TOP ? CFG.muTampon : CFG.muGovde) * load);
}

function crumple(body: Body): void {
  scaleSpin(body, CFG.ezK);
  body.vx *= CFG.ezV;
  body.vz *= CFG.ezV;
}

function resolve(body: Body, h: number): void {
  const { ev } = body;
  let crumpled = false;
  for (let pass = 0; pass < CFG.tur; pass++) {
    for (let i = 0; i < POINTS; i++) {
      if (!(body.cx[i] < 0)) continue;
      const falling = support(body, i, h);
      if (pass === 0 && !body.tem[i] && falling > LANDING_SPEED) {
        ev.temas++;
        ev.yeni++;
        ev.sid = Math.max(ev.sid, falling);
        if (!crumpled && falling > CFG.ezEsik) crumple(body);
        crumpled ||= falling > CFG.ezEsik;
      }
      rub(body, i);
    }
  }
}

/** Notes the height of every point, and returns the lowest. */
export function measureHeights(body: Body): number {
  let lowest = Number.POSITIVE_INFINITY;
  for (let i = 0; i < POINTS; i++) {
    body.cx[i] = body.y + rowTimes(body.R, 1, body.nok[i]);
    lowest = Math.min(lowest, body.cx[i]);
  }
  return lowest;
}

export function touchRoad(body: Body, h: number): void {
  const lowest = measureHeights(body);
  body.hAlt = Math.max(0, lowest);
  body.jn.fill(0);
  if (lowest < 0) resolve(body, h);
  body.temasN = 0;
  for (let i = 0; i < POINTS; i++) {
    body.tem[i] = body.cx[i] < 0 ? 1 : 0;
    body.temasN += body.tem[i];
  }
}

/** Under the 2D lock each tyre bears a quarter of the weight. */
export function slideFlat(body: Body, h: number): void {
  for (let i = FIRST_TYRE; i < POINTS; i++) {
    toWorld(at, body.R, body.nok[i]);
    tyreFriction(body, (body.m * CFG.g * h) / 4);
  }
  body.tem.fill(1, FIRST_TYRE);
  body.temasN = 4;
  body.hAlt = 0;
  flatten(body);
  body.w[1] *= Math.max(0, 1 - CFG.kilit2DSon * h);
}
