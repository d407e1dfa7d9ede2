/** A wreck's flash, its fireball, and the flames and smoke that linger. */

import { TAU } from '../../core/math';
import { between, chance, spread } from '../../core/random';
import { fewEffects } from '../view';
import { scatter, thinned } from './effects';
import { KU_KAZA, KU_PL_ATES } from './settings.data';
import { type Fire, type FireKind, KU_PL, type Wreck } from './state';

/** Upward speeds are given for a wreck of this many design units in a mesh unit. */
const USUAL_SCALE = 80;
/** Seconds after the fireball: the thick smoke ends, the flames have sunk, the fire is out. */
const BURN = { thick: 7, sinks: 12, out: 16 };

/** Adds a particle within `reach` metres of a wreck, if there is room. `y` is in mesh units, `r` in design units. */
// biome-ignore format: place, size, speed and life
export function kuPlAtesEkle(
  k: FireKind, w: Wreck, reach: number, y: number, r: number, vx: number, vy: number, life: number,
): boolean {
  let burning = 0;
  let free: Fire | null = null;
  for (const fire of KU_PL.F) {
    if (fire.on) burning++;
    else free ??= fire;
  }
  if (!free || burning >= (fewEffects() ? KU_PL_ATES.capLo : KU_PL_ATES.capHi)) return false;
  free.on = true;
  free.k = k;
  free.x = w.x + spread(reach);
  free.y = y * w.kk;
  free.r = r;
  free.vx = vx;
  free.vy = (vy * w.kk) / USUAL_SCALE;
  free.t = 0;
  free.max = life;
  free.ph = Math.random() * TAU;
  free.ln = w.lane;
  free.kk = w.kk;
  return true;
}

/** The small flash with which a crash begins. */
export function kuPlAtesDarbe(w: Wreck): void {
  kuPlAtesEkle('flash', w, 0, 0.3, 0.6 * w.kk, 0, 0, 0.16);
}

/** The fireball; with a `scale`, a smaller blast after it. */
export function kuPlAtesPatla(w: Wreck, scale?: number): void {
  const { kk } = w;
  const size = (scale ?? 1) * KU_KAZA.patla;
  const root = Math.sqrt(size);
  kuPlAtesEkle('flash', w, 0, 0.32, 1.5 * kk * size, 0, 0, 0.3 + 0.1 * size);
  if (!scale && KU_KAZA.halka) kuPlAtesEkle('ring', w, 0, 0.3, 2.6 * kk * size, 0, 0, 0.5);
  for (let i = thinned(16 * size); i > 0; i--) {
    const r = between(0.16, 0.3) * kk * root;
    kuPlAtesEkle(
      'flame',
      w,
      0.8 * size,
      between(0.15, 0.4),
      r,
      between(-2, 3),
      between(40, 110) * root,
      between(0.35, 0.7),
    );
  }
  for (let i = thinned(14 * size); i > 0; i--) {
    const [vx, vy] = [between(-4.8, 11.2) * root, between(70, 220) * root];
    kuPlAtesEkle('ember', w, 0.6, between(0.2, 0.5), between(1.4, 2.8), vx, vy, between(0.7, 1.6));
  }
  for (let i = 2 * thinned(8 * KU_KAZA.koyu * (scale ? 0.5 : 1.3)); i > 0; i--) {
    const r = between(0.3, 0.46) * kk * (0.8 + 0.3 * size);
    const life = between(2.4, 3.8) + (KU_KAZA.koyu > 0.8 ? 0.8 : 0);
    kuPlAtesEkle('smoke', w, 0.7, between(0.3, 0.55), r, between(-1.8, 1.2), between(34, 66), life);
  }
  scatter(w, 'cam', thinned(KU_KAZA.cam / 2), 1, 0.4, 1.2);
  for (let i = scale ? 0 : fewEffects() ? 3 : 7; i > 0; i--) {
    const r = between(0.38, 0.6) * kk * root;
    kuPlAtesEkle('flame', w, 0.9, between(0.35, 0.85), r, spread(1.5), between(60, 110), between(0.75, 1.15));
  }
}

function smoulder(w: Wreck, dt: number): void {
  const { y, kk } = w;
  const since = w.t - w.patlaT;
  if (since > BURN.out) return;
  const heat = since < 0 ? 0 : Math.max(0.12, 1 - since / BURN.sinks);
  if (heat) w.fa += dt * (20 * heat + 3);
  w.sa += dt * (since < 0 ? 6 : since < BURN.thick ? 40 : 14) * (fewEffects() ? 0.5 : 1);
  for (; w.fa >= 1; w.fa--) {
    const r = between(0.08, 0.16) * kk * (0.5 + heat);
    kuPlAtesEkle('flame', w, 0.9, y + between(0.05, 0.3), r, spread(1.1), between(28, 68), between(0.4, 0.75));
  }
  for (; w.sa >= 1; w.sa--) {
    const r = between(0.26, 0.4) * kk;
    kuPlAtesEkle('smoke', w, 0.35, y + between(0.2, 0.35), r, spread(0.6), between(30, 56), between(2.6, 4));
  }
  if (heat > 0.15 && chance(7 * dt)) {
    kuPlAtesEkle('ember', w, 0.7, y + 0.2, between(1.4, 2.6), between(-2, 8), between(50, 140), between(0.6, 1.4));
  }
}

function move(fire: Fire, dt: number): void {
  const scale = fire.kk / USUAL_SCALE;
  fire.t += dt;
  fire.on = fire.t < fire.max;
  if (fire.k === 'flame') {
    fire.vy += 150 * scale * dt;
    fire.vx = (fire.vx + Math.sin(16 * fire.t + fire.ph) * 9 * dt) * (1 - 1.5 * dt);
  } else if (fire.k === 'smoke') {
    fire.vy = Math.max(fire.vy * (1 - 0.6 * dt), 8 * scale);
    fire.vx += (KU_PL_ATES.ruzgar - fire.vx) * 0.9 * dt * (0.3 + fire.t / fire.max);
  } else if (fire.k === 'ember') {
    fire.vy -= 300 * scale * dt;
    fire.vx *= 1 - 0.5 * dt;
    if (fire.y < 0) {
      fire.y = 0;
      fire.vy *= -0.3;
    }
  }
  fire.x += fire.vx * dt;
  fire.y += fire.vy * dt;
}

/** A wreck that follows a rigid body gives off nothing. */
export function kuPlAtesTick(dt: number): void {
  for (const wreck of KU_PL.W) if (wreck.on && !wreck.drive) smoulder(wreck, dt);
  for (const fire of KU_PL.F) if (fire.on) move(fire, dt);
}
