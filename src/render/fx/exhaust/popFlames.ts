/** The burst of flame that goes with each pop of the engine's sound. */

import { egzPopFx } from '../../../audio/hooks';
import { between, randomBelow, spread } from '../../../core/random';
import type { Peer } from '../../../drive/racers';
import { onlyWatching } from '../../../drive/watching';
import { stopKaranlik } from '../../../drive/weather/darkness';
import { shell } from '../../../shell/state';
import { emitPuff, emitSpark } from '../emit';
import { kfxFront } from '../skins/lift';
import { KFX_Q, particles } from '../state';
import { egzPeerBul, egzYanList, onOwnCar, ownSideExits, ownTailPipe, tailPipeOf, underOwnCar } from './mouths';
import { EGZF_RENK } from './tongues';

/** A strong pop as the clutch goes down, one of a lift-off or upshift salvo, or one at random on the overrun. */
type PopKind = 'clp' | 'salvo' | 'shp' | 'pv';

/**
 * Scales the tongue, the smoke and the ground glow alike, but not the sparks or the glow's height.
 */
const KIND_SIZE: Record<PopKind, number> = { clp: 1.4, salvo: 1, shp: 0.95, pv: 0.9 };
/** Tongues alive at once over all cars, by effects level. */
const MOST_TONGUES = [2, 5, 8];

/** An exhaust's end in camera space, with its scale, the ground below it, and its car's drift and lane. */
interface Outlet {
  x: number;
  y: number;
  s: number;
  side: boolean;
  groundY: number;
  drift: number;
  lane?: number;
}

/**
 * Side exits replace the tail pipe when there are any. Drift is 0 because the own car stands still
 * against the camera.
 */
function ownOutlets(): Outlet[] {
  if (onlyWatching()) return [];
  const exits = ownSideExits();
  const groundY = underOwnCar();
  return (exits ?? ownTailPipe()).map(([x, y]) => {
    // `kfxFront` leaves its answer in the shared `KFX_Q`, which the next point overwrites, so it
    // has to be read straight away.
    kfxFront(x, y);
    return { ...onOwnCar(KFX_Q.x, KFX_Q.y), side: !!exits, groundY, drift: 0 };
  });
}

/**
 * At the lowest effects level other cars get no flames. The mouth marks the tail pipe's end, so
 * side exits are placed by their distance from that pipe, and a car without them gets an offset of
 * zero.
 */
function peerOutlets(who: string | Peer): Outlet[] {
  const mouth = shell.EQN > 0 ? egzPeerBul(who) : null;
  if (!mouth) return [];
  const exits = egzYanList(mouth.k, 0, false);
  const pipe = tailPipeOf(mouth.k);
  return (exits ?? [pipe]).map(([x, y]) => ({
    x: mouth.x + (x - pipe[0]) * mouth.kx,
    y: mouth.y + (y - pipe[1]) * mouth.kx,
    s: mouth.kx > 0 ? mouth.kx : 1,
    side: !!exits,
    groundY: mouth.gy,
    drift: mouth.rv,
    lane: mouth.ln,
  }));
}

/**
 * A clutch pop of strength 1 from a tail pipe at scale 1 gives a tongue 40 * 1.4 = 56 long and
 * about 20 high.
 */
function flare({ x, y, s, side, groundY, drift, lane }: Outlet, strength: number, kind: PopKind): void {
  const size = KIND_SIZE[kind] * s;
  const length = (14 + 26 * strength) * size * (side ? 0.55 : 1);
  // On the canvas y grows downwards, so a side exit blows down and backwards and a tail pipe
  // straight back.
  const angle = side ? Math.PI / 2 + 0.62 + spread(0.08) : Math.PI + spread(0.05);
  const [dx, dy] = [Math.cos(angle) * length, Math.sin(angle) * length];
  // The cap only bites for a strong clutch pop: 0.05 + 0.055 + 0.02 = 0.125 becomes 0.12.
  const life = Math.min(0.12, 0.05 + 0.055 * strength + (kind === 'clp' ? 0.02 : 0));
  const common = { vx: drift, vy: 0, life: 0, r: 0, col: EGZF_RENK[2], sec: 'road', ln: lane } as const;

  particles.push({
    ...common,
    x,
    y,
    max: life,
    fl: 1,
    ang: angle,
    L: length,
    H: length * (side ? 0.5 : 0.36),
    v: randomBelow(3),
    a: 0.72 + 0.28 * strength,
    add: shell.EQN > 0,
  });
  // The lowest effects level stops at the bare tongue.
  if (shell.EQN === 0) return;

  const sparks = kind === 'clp' ? 4 : strength > 0.6 ? 3 : 2;
  for (let i = 0; i < sparks; i++) {
    const speed = between(110, 260) * s;
    const heading = angle + spread(0.25);
    // The car's drift is added so that the sparks keep up with the car they came from.
    const [vx, vy] = [Math.cos(heading) * speed + drift, Math.sin(heading) * speed - 10 * s];
    const colour = EGZF_RENK[i % 2 ? 1 : 2];
    emitSpark(x + 0.3 * dx, y + 0.3 * dy, vx, vy, between(0.12, 0.26), between(1.1, 2) * s, colour).ln = lane;
  }

  const smokeVx = Math.cos(angle) * between(20, 36) * s + drift;
  const smokeVy = (side ? 10 : -between(8, 16)) * s;
  emitPuff(x + 0.7 * dx, y + 0.7 * dy, smokeVx, smokeVy, between(0.45, 0.7), between(2.2, 4.4) * size, '92,84,78').ln =
    lane;

  const darkness = stopKaranlik();
  // The glow lasts 1.7 times as long as its tongue, and is left out by daylight or where no ground
  // line is known.
  if (darkness > 0 && Number.isFinite(groundY))
    particles.push({
      ...common,
      x: x + 0.45 * dx,
      y: groundY,
      max: 1.7 * life,
      fl: 2,
      rx: (30 + 34 * strength) * size,
      ry: 6 * s,
      a: darkness * (0.2 + 0.3 * strength),
    });
}

// Only tongues (`fl` 1) count against the limit, not glows. With 4 alive at level 1 there is room
// for one, so a car with two outlets flares from the first and 1 is returned. A negative level
// stands for a medium strength of 0.5.
egzPopFx.define(function egzPopFx(level: number, kind: PopKind, peer?: string | Peer): number {
  if (shell.SCREEN !== 'game') return 0;
  const room = MOST_TONGUES[shell.EQN] - particles.reduce((count, p) => count + (p.fl === 1 ? 1 : 0), 0);
  if (room <= 0) return 0;
  const outlets = (peer === undefined ? ownOutlets() : peerOutlets(peer)).slice(0, room);
  for (const outlet of outlets) flare(outlet, level >= 0 ? Math.min(1, level) : 0.5, kind);
  return outlets.length;
});
