/** What flies about as a structure comes down: dust, sparks, glass, and flat pieces that bounce. */

import { between, chance } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { fewEffects } from '../../../crash3d/view';
import { hitsFrom, hitsTo, kuYkUV, middleLane } from './structure';
import { YK_CFG } from './tuning.data';
import type { Demolition, StandingStructure } from './types';

/** The columns stand so far in from the ends, m. */
const COLUMN = 1.6;
/** The shares of the fall at which dust rises at the columns, and between which sparks fly; their pause, s. */
const DUST_FROM = 0.12;
const SPARKS = { from: 0.18, to: 0.5, every: 0.09 };

const GRAVITY = 18;
/** The ground for a flat piece, m, and what a bounce keeps of each speed. */
const BOUNCE = { ground: 0.05, up: 0.25, on: 0.6, turn: 0.5 };
const COLOURS = { water: '#8fd3f0', tank: '#6b7f77', roof: '#aab2bd' };

const thinned = (count: number, share: number): number => Math.round(count * (fewEffects() ? share : 1));

export function kuYkOnEfekt(y: StandingStructure, dt: number): void {
  const share = kuYkUV(y);
  const lane = y.sr[1];
  if (!y.onToz && share >= DUST_FROM) {
    y.onToz = true;
    for (let i = thinned(3, 0.5); i > 0; i--) {
      kuParc(y.x0 + COLUMN + Math.random(), 0.1, 'toz', lane);
      kuParc(y.x1 - COLUMN - Math.random(), 0.1, 'toz', lane);
    }
  }
  if (share < SPARKS.from || share > SPARKS.to) return;
  y.onKv -= dt;
  if (y.onKv > 0) return;
  y.onKv = SPARKS.every;
  for (let i = thinned(2, 0.5); i > 0; i--)
    kuParc(between(y.x0 + COLUMN, y.x1 - COLUMN), between(2.4, 4.4), 'kivilcim', lane);
}

/** As it hits the road. */
export function throwParticles(y: StandingStructure): void {
  const { x0, x1, sr, T } = y;
  for (let i = thinned(9, 0.4); i > 0; i--) kuParc(between(hitsFrom(y), hitsTo(y)), 0.1, 'toz', between(sr[0], sr[1]));
  if (T.su) return;
  for (let i = thinned(8, 0.4); i > 0; i--) kuParc(between(x0, x1), 0.3, 'kivilcim', between(sr[0], sr[1]));
  for (let i = thinned(4, 0.4); i > 0; i--) kuParc(between(x0, x1), 0.6, 'cam', middleLane(y));
}

function colourOf({ T }: StandingStructure): string {
  if (!T.su) return COLOURS.roof;
  return chance(0.6) ? COLOURS.water : COLOURS.tank;
}

export function throwPieces({ parca }: Demolition, y: StandingStructure): void {
  const { x0, x1, sr, T } = y;
  for (let i = thinned(T.su ? 8 : 10, 0.4); i > 0 && parca.length < YK_CFG.parcaMax; i--) {
    parca.push({
      ...{ x: between(x0, x1), y: between(0.4, 2), vx: (Math.random() - 0.4) * 9, vy: between(2, 8) },
      ...{ ln: between(sr[0], sr[1]), r: between(0, 6), vr: between(-7, 7), w: between(0.5, 2) },
      ...{ h: between(0.12, 0.32), c: colourOf(y), t: 0, max: between(1.3, 2) },
    });
  }
}

export function kuYkParcaTick({ parca }: Demolition, dt: number): void {
  for (let i = parca.length - 1; i >= 0; i--) {
    const piece = parca[i];
    piece.t += dt;
    piece.vy -= GRAVITY * dt;
    piece.x += piece.vx * dt;
    piece.y += piece.vy * dt;
    piece.r += piece.vr * dt;
    if (piece.y < BOUNCE.ground) {
      piece.y = BOUNCE.ground;
      piece.vy *= -BOUNCE.up;
      piece.vx *= BOUNCE.on;
      piece.vr *= BOUNCE.turn;
    }
    if (piece.t >= piece.max) parca.splice(i, 1);
  }
}
