// From the engine's three sources to what a microphone behind the car records.
import { Engine, type Path, type Sources } from './engine';
import type { EngineSpec } from './engines.data';
import { drift, RATE, random } from './pipes';

/**
 * What lies between the car and the microphone. The ground and things nearby echo; hot gas and wind keep
 * moving the paths a little, so that no tone ever stands quite still.
 */
export function surroundings(x: Float32Array, period = 10 * RATE): Float32Array {
  const r = random(77),
    out = Float32Array.from(x);
  for (const [time, gain, soft, moves] of [
    [0.0005, 0.2, 0.7, 7],
    [0.0014, 0.2, 0.5, 10],
    [0.0025, 0.16, 0.5, 14],
    [0.0043, -0.14, 0.4, 18],
  ]) {
    const path = drift(period, 1 + moves);
    let y = 0,
      d = 0,
      step = 0;
    for (let i = 400; i < x.length; i++) {
      if (i % 64 === 16) {
        const next = time * RATE + moves * path(i + 64);
        if (d === 0) d = next;
        step = (next - d) / 64;
      }
      d += step;
      const at = i - d,
        j = at | 0;
      y += (x[j] + (x[j + 1] - x[j]) * (at - j) - y) * soft;
      out[i] += gain * y;
    }
  }
  for (let k = 0; k < 14; k++) {
    const time = 0.007 + 0.0043 * k + 0.005 * r(),
      gain = (r() < 0.5 ? -0.11 : 0.11) * Math.exp(-time / 0.035),
      d = Math.round(time * RATE);
    let y = 0;
    for (let i = d; i < x.length; i++) {
      y += (x[i - d] - y) * 0.3;
      out[i] += gain * y;
    }
  }
  return out;
}

/** Mixes the sources, adds the surroundings and takes away what lies below 25 Hz. */
function mix(e: EngineSpec, parts: Sources, period?: number): Float32Array {
  const n = parts.exhaust.length,
    x = new Float32Array(n);
  for (let i = 0; i < n; i++) x[i] = parts.exhaust[i] + e.intake * parts.intake[i] + parts.body[i];
  const y = surroundings(x, period),
    a = Math.exp((-2 * Math.PI * 25) / RATE);
  for (let pass = 0; pass < 2; pass++) {
    let last = 0,
      out = 0;
    for (let i = 0; i < n; i++) {
      out = a * (out + y[i] - last);
      last = y[i];
      y[i] = out;
    }
  }
  return y;
}

const WARM = 0.6; // seconds until a fresh engine runs steadily

/** A steady sound that closes on itself: whole cycles, over which the speed strays by `sway` times the usual. */
export function loop(e: EngineSpec, rpm: number, gas: number, seconds: number, seed = e.seed, sway = 1, chance = 0) {
  const en = new Engine(e, seed),
    per = en.cycle / 360;
  const cycles = Math.max(1, Math.round((seconds * rpm) / 60 / per)),
    samples = Math.round((cycles * per * 60 * RATE) / rpm);
  const warm = Math.round(WARM * RATE);
  en.clock = (((-2 * warm) % (2 * samples)) + 2 * samples) % (2 * samples);
  const parts = en.run(warm + samples, () => [rpm, gas], {
    samples,
    cycles,
    chance,
    wander: sway * (rpm < e.idle * 1.3 ? 0.006 : 0.0025),
  });
  const y = mix(e, parts, samples);
  return { wave: y.slice(warm), samples, cycles };
}

/** A drive: `path(t)` gives [rpm, gas]. */
export function drive(e: EngineSpec, seconds: number, path: Path, seed = e.seed): Float32Array {
  const en = new Engine(e, seed),
    lead = Math.round(0.4 * RATE);
  const parts = en.run(lead + Math.round(seconds * RATE), (t) => path(Math.max(0, t - 0.4)));
  return mix(e, parts).slice(lead);
}
