// Every car's pops are played a little above its profile's, and a fully tuned four-cylinder ("mod 4") pops far more.
import { finite } from '../../core/json';
import { clamp01, lerp } from '../../core/math';
import { upgMax } from '../../garage/levels';
import { UPG, vehicle } from '../../vehicle/state';
import { type LiftSalvo, type PopVoiceSettings, redLine, type SoundProfile } from '../profiles/profile';
import type { HeardUpgrades } from '../state';

/** The raise (seviye: level) of every car, that of a tuned four, and what the strongest pops (tepe: peak) keep of it. */
const POP_SEV = 1.2;
const MOD4_SEV = 1.3;
const POP_TEPE = 1.07;

/** For a tuned four whose profile has no salvo, or no pop voice. */
const MOD4_LFT: LiftSalvo = [3, 6, 0.055, 0.5, 0.55, 0.9, 1200, 2000, 1.15, 0.15];
const MOD4_PV: PopVoiceSettings = [700, 0.7, 1800, 2, 160, 3, 0.002, 1.6, 7, 3, 0.05, 1.3, 0.004];
/** Ceilings (tavan) of a tuned car's clutch pop. */
const MOD4_CLP_TAVAN: Readonly<Record<string, number>> = { civicr: 0.6 };

/** Each profile's copies by stage. They keep their identity, by which the synthesiser knows that nothing changed. */
const MOD4_C = new WeakMap<SoundProfile, SoundProfile[]>();

/** The stage (kademe), 0 to 3: the exhaust's level, for a four-cylinder whose engine is fully tuned. */
export function mod4Kademe(P: SoundProfile, upgrades: HeardUpgrades): number {
  const stage = Math.min(3, Math.floor(finite(upgrades.exhaust)));
  if (stage < 1 || (P.cylinders !== 4 && !P.m4ek)) return 0;
  return finite(upgrades.motor) >= upgMax('motor') ? stage : 0;
}

/** The level of a profile's strongest normal pop. */
export function popMaks({ lft, shp }: SoundProfile): number {
  const { 3: level = 0, 8: firstFactor = 1 } = lft ?? shp ?? [];
  return lft ? level * Math.max(1, firstFactor) : level;
}

function tunedFour(P: SoundProfile, stage: number): SoundProfile {
  const [fewest, most, gap, level, leastShare, , firstHz, laterHz, firstFactor, delay = 0] = P.lft ?? MOD4_LFT;
  const strength = [level * (0.9 + 0.2 * stage), leastShare, 0.9 + 0.01 * stage] as const;
  const start = [firstHz, laterHz, firstFactor, Math.min(delay, 0.06)] as const;
  const length = [0.42 * redLine(P), 1.13, 0.2 + 0.03 * stage, 0.8 + 0.4 * stage] as const;
  const lft: LiftSalvo = [fewest + stage, most + 1 + 2 * stage, gap, ...strength, ...start, ...length];
  const [, popLevel, popDecay] = P.pop;
  const copy: SoundProfile = { ...P, lft, pv: P.pv ?? MOD4_PV, pop: [0, popLevel, popDecay] };
  const ceiling = MOD4_CLP_TAVAN[vehicle.CAR];
  if (P.clp) {
    const [leastShareOfRed, clutchLevel, clutchDelay, leastGas] = P.clp;
    if (clutchLevel > ceiling) copy.clp = [leastShareOfRed, ceiling, clutchDelay, leastGas];
  }
  return copy;
}

function scaledAt<List extends (number | undefined)[]>(list: List, index: number, factor: number): List {
  const copy = structuredClone(list);
  copy[index] = (list[index] ?? 0) * factor;
  return copy;
}

/** A copy (kopya) with all pops raised but the clutch's. */
function popSevKopya(P: SoundProfile, raise: number): SoundProfile {
  const copy = { ...P, pop: scaledAt(P.pop, 1, raise) };
  if (P.lft) copy.lft = scaledAt(P.lft, 3, raise);
  if (P.shp) copy.shp = scaledAt(P.shp, 3, raise);
  if (P.ovr) copy.ovr = { ...P.ovr, gk: raise * (P.ovr.gk ?? 1) };
  const strongest = popMaks(P);
  return strongest > 0 ? { ...copy, pvM: strongest, pvK: raise } : copy;
}

/** The profile as the player's car plays it with its present upgrades. */
export function mod4P(P: SoundProfile): SoundProfile {
  const stage = mod4Kademe(P, UPG);
  let copies = MOD4_C.get(P);
  if (!copies) {
    copies = [];
    MOD4_C.set(P, copies);
  }
  copies[stage] ??= stage ? popSevKopya(tunedFour(P, stage), MOD4_SEV) : popSevKopya(P, POP_SEV);
  return copies[stage];
}

/** Limits (sınır) the raise: weak pops have all of it, the strongest hardly any, so that the peaks stay where they were. */
export function pvSinir({ pvM = 0, pvK = 1, clp }: SoundProfile, level: number, tick: boolean): number {
  if (pvM <= 0 || pvK <= POP_TEPE) return level;
  const unraised = level / pvK;
  const [, ofClutch] = clp ?? [];
  if (tick) return level === ofClutch ? level : unraised;
  return unraised * lerp(pvK, POP_TEPE, clamp01((unraised / pvM - 0.55) / 0.2));
}
