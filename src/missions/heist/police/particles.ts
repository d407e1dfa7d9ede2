/** What flies off a crashing police car, spread over the frames that follow. */

import { spread } from '../../../core/random';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Cop, Particle } from '../types';

const KINDS = ['spark', 'glass', 'debris', 'smoke'] as const;

interface Flight {
  /** px/s: sideways at most, and its drift; upwards from and to. */
  vx: number;
  drift: number;
  vy: readonly [number, number];
  max: readonly [number, number];
  sz: readonly [number, number];
}

const FLIGHTS: Record<Particle['k'], Flight> = {
  spark: { vx: 210, drift: 0, vy: [60, 260], max: [0.25, 0.3], sz: [0, 0] },
  glass: { vx: 150, drift: 0, vy: [90, 220], max: [1, 0.8], sz: [1.6, 1.8] },
  debris: { vx: 130, drift: 0, vy: [70, 180], max: [1.4, 1], sz: [2.4, 3.2] },
  smoke: { vx: 15, drift: -10, vy: [18, 22], max: [1.2, 0.9], sz: [6, 6] },
};
/** px/s² */
const GRAVITY = { spark: 900, glass: 700, debris: 700 };
const SMOKE_DRAG = 0.6;

export type Source = Pick<Cop, 'fx' | 'pq'> & { tr: Traffic };

const draw = ([from, span]: readonly [number, number]): number => from + span * Math.random();

/** One particle, `at` metres ahead of the car's tail; anywhere on the car if not given. */
export function msn3CopPart({ fx, tr }: Source, k: Particle['k'], at = C.carLen * draw([0.2, 0.6])): void {
  if (fx.length >= C.copPartCap) return;
  const { vx, drift, vy, max, sz } = FLIGHTS[k];
  fx.push({
    ...{ k, wx: trfPos(tr) + at, ln: tr.lane, x: spread(10), y: k === 'smoke' ? -4 : -draw([10, 18]) },
    ...{
      vx: spread(vx) + drift,
      vy: -draw(vy),
      life: 0,
      max: draw(max),
      rot: draw([0, 6.28]),
      vr: spread(9),
      sz: draw(sz),
    },
  });
}

/** Makes waiting particles, all kinds in turn, as far as the frame has room for them. */
export function msn3CopPartQ(source: Source): void {
  const { pq } = source;
  if (!pq) return;
  while (MSN3.pBud > 0) {
    let next = (pq.last + 1) % KINDS.length;
    for (let tried = 1; pq.n[next] <= 0 && tried < KINDS.length; tried++) next = (next + 1) % KINDS.length;
    if (pq.n[next] <= 0) {
      source.pq = null;
      return;
    }
    pq.last = next;
    pq.n[next]--;
    MSN3.pBud--;
    msn3CopPart(source, KINDS[next], pq.x);
  }
}

/** Queues as many of each kind as the list says. */
export function queueParticles(source: Source, counts: readonly number[], at: number): void {
  source.pq = { n: [...counts], x: at, last: KINDS.length - 1 };
}

function move(particle: Particle, dt: number): void {
  particle.x += particle.vx * dt;
  particle.y += particle.vy * dt;
  particle.rot += particle.vr * dt;
  if (particle.k === 'smoke') {
    particle.vy *= Math.max(0, 1 - SMOKE_DRAG * dt);
    return;
  }
  particle.vy += GRAVITY[particle.k] * dt;
  if (particle.k === 'spark' || particle.y <= 0) return;
  particle.y = 0;
  particle.vy *= -0.3;
  particle.vx *= 0.55;
  particle.vr *= 0.5;
}

export function msn3CopFxTick(source: Source, dt: number): void {
  msn3CopPartQ(source);
  const { fx } = source;
  for (let i = fx.length - 1; i >= 0; i--) {
    fx[i].life += dt;
    if (fx[i].life > fx[i].max) fx.splice(i, 1);
    else move(fx[i], dt);
  }
}
