/** The water of a burst tank, as it spreads and dries. It does so in the same way every time. */

import { clamp, clamp01, lerp, TAU } from '../../../core/math';
import { fewEffects } from '../../../crash3d/view';
import { hitsFrom, hitsTo, middleLane } from './structure';
import { YK_SU as K } from './tuning.data';
import type { Drop, Splash, StandingStructure } from './types';

/** Drops stay between these lanes. */
const LANES = { from: -0.4, to: 3.4 };
const RINGS_LAST = 0.45;
/** The water is there within this time, s. */
const APPEARS = 0.15;

function drawsOf(id: number): () => number {
  let state = id * 9301 + 49297;
  return () => {
    state = (state * 9301 + 49297) % 233280;
    return state / 233280;
  };
}

function newDrop(draw: () => number, mc: number, lc: number): Drop {
  const angle = draw() * TAU;
  return {
    m: mc + (draw() - 0.5) * 6,
    l: lc + (draw() - 0.5) * 0.8,
    h: 0.6 + draw() * 1.4,
    vm: Math.cos(angle) * (2 + draw() * 6),
    vl: Math.sin(angle) * (0.3 + draw() * 0.8),
    vh: 2.5 + draw() * 5,
    r: 0.06 + draw() * 0.12,
    yer: false,
    yt: 0,
  };
}

export function kuYkSuBasla(y: StandingStructure): void {
  const draw = drawsOf(y.id);
  const mc = (hitsFrom(y) + hitsTo(y)) / 2;
  const lc = middleLane(y);
  const d = Array.from({ length: fewEffects() ? K.damlaLo : K.damla }, () => newDrop(draw, mc, lc));
  y.su = { t: 0, mc, lc, d, nz: [draw() * TAU, draw() * TAU, draw() * TAU] };
}

function fall(drop: Drop, dt: number): void {
  drop.vh -= K.g * dt;
  drop.h += drop.vh * dt;
  drop.m += drop.vm * dt;
  drop.l = clamp(drop.l + drop.vl * dt, LANES.from, LANES.to);
  if (drop.h > 0) return;
  drop.h = 0;
  drop.yer = true;
}

export function kuYkSuTick(splash: Splash, dt: number): void {
  splash.t += dt;
  const { d } = splash;
  for (let i = d.length - 1; i >= 0; i--) {
    if (d[i].yer) d[i].yt += dt;
    else fall(d[i], dt);
    if (d[i].yt >= RINGS_LAST) d.splice(i, 1);
  }
}

const measures = { rm: 0, rl: 0, film: 0, islak: 0, kopuk: 0 };

/** Its size along and across the road, and how strong film, stain and foam are. The record is used again. */
export function kuYkSuOlcu({ t }: Splash): Readonly<typeof measures> {
  const spread = 1 - Math.exp(-t / K.tYay);
  const appears = Math.min(1, t / APPEARS);
  measures.rm = lerp(K.rm0, K.rmMax, spread);
  measures.rl = lerp(K.rl0, K.rlMax, spread);
  measures.film = clamp01(1 - t / K.film) * appears;
  measures.islak = clamp01(1 - (t - K.film) / (K.islak - K.film)) * appears;
  measures.kopuk = Math.max(0, 1 - t / K.kopuk);
  return measures;
}
