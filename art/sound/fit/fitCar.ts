// Fits one car's timbre: to its kind of engine and to its own, and as loud as the others.

import type { SoundProfile, Timbre } from '../../../src/audio/profiles/profile';
import { SND_PROF } from '../../../src/audio/profiles/table';
import { TIMBRES } from '../../../src/audio/profiles/timbres.data';
import { clamp01, lerp, roundTo } from '../../../src/core/math';
import { IDLE_RPM } from '../../../src/vehicle/constants';
import { decibels, distance, type Figures, squaredDistance } from '../measure';
import { engine } from '../simulator/engines.data';
import { random } from '../simulator/pipes';
import { PHASES, type Predictions, predict } from './model';
import { type Gene, MANNERS, RANGES } from './ranges.data';
import { evolve } from './search';
import { FULL_LOAD, KINDS, kindOf, nearestKinds, ownEngine, secondSet } from './targets';

const GENES = Object.keys(RANGES).filter((name): name is Gene => name in RANGES);
/** At any phase every other kind should be further away than the car's own: by this much at best, and at least, dB. */
const LEAD = { wanted: 0.6, enough: 0.2 };
/** The idle's loudness from a phone's loudspeaker, LUFS. */
const PHONE_IDLE = { wanted: -33, enough: -35.5 };
/** A phone plays nothing below the band of 315 Hz; at least this much of the sound must lie above, dB. */
const PHONE = { firstBand: 10, leastDb: { open: -5.5, closed: -8 } };
/** The target lies this far from the kind towards the car's own engine: cars of one kind should not sound alike. */
const OWN_SHARE = 0.85;
/** At full load the sound grows by this much from the first to the last speed, and a lift takes at least this much, LU. */
const GROWTH = 2.5;
const LIFT = 4.5;
/** Under load the firing frequency stays at least this strong, or the engine would seem an octave too high. */
const LEAST_FIRING_DB = -10;
/** Numbers that a car takes over from its template. */
const INHERITED: Record<string, Partial<Timbre>> = { transam77: { thirdRise: 0.1 } };

interface Orders {
  sub: number;
  half: number;
}

const short = (value: number): number => Number(value.toPrecision(3));

const rangeOf = (car: string, name: Gene) => MANNERS[kindOf(car)].ranges?.[name] ?? RANGES[name];

function timbreOf(car: string, genes: number[], orders: Orders): Timbre {
  const manner = MANNERS[kindOf(car)];
  const value = (name: Gene) => {
    const [low, high] = rangeOf(car, name);
    const share = genes[GENES.indexOf(name)];
    // Small gains and low frequencies need the finer steps.
    return short(low > 0 ? low * (high / low) ** share : high * share ** 2);
  };
  const ratio = (order: number) => roundTo(order / SND_PROF[car].firingsPerRev, 7);
  const volume = value('volume');
  return {
    mix: [value('first'), value('oneAndHalf'), value('second'), value('third')],
    thirdRise: value('thirdRise'),
    sub: [ratio(orders.sub), value('sub')],
    half: [ratio(orders.half), value('half'), value('halfFade')],
    formants: [value('hz1'), value('q1'), value('db1'), value('hz2'), value('q2'), value('db2')],
    lp: [value('lowPass'), value('lowPassPerRpm'), value('lowPassAtGas'), 120],
    drive: [value('drive'), value('drivePerN'), value('driveAtGas'), 0.15],
    volume: [volume, short(1.22 * volume), short(0.57 * volume), short(0.52 * volume)],
    idle: [value('lope'), value('lopeFade'), ratio(manner.lope)],
    burn: [
      value('burble'),
      value('burbleAtGas'),
      value('burblePerN'),
      value('burbleHz'),
      value('burbleHzPerRpm'),
      value('burbleHzAtGas'),
      0.9,
      manner.burble ? ratio(manner.burble) : 1,
    ],
    mech: [value('mech'), value('mechPerN'), value('mechHz'), value('mechHzPerRpm'), value('mechQ')],
    intake: [value('intake'), value('intakeHz'), value('intakeHzPerRpm')],
    ...INHERITED[car],
  };
}

/** The way back from a timbre. Its numbers stand here in the order of `RANGES`. */
function genesOf(car: string, { mix, thirdRise, sub, half, formants, lp, drive, ...rest }: Timbre): number[] {
  const tone = [...mix, thirdRise, sub[1], half[1], half[2], ...formants, ...lp.slice(0, 3), ...drive.slice(0, 3)];
  const noise = [...rest.burn.slice(0, 6), ...rest.mech, ...rest.intake];
  return [...tone, rest.volume[0], ...rest.idle.slice(0, 2), ...noise].map((value, i) => {
    const [low, high] = rangeOf(car, GENES[i]);
    return clamp01(low > 0 ? Math.log(value / low) / Math.log(high / low) : Math.sqrt(value / high));
  });
}

/** A morphing profile has two sets of genes, one after the other. */
function timbresOf(car: string, genes: number[], orders: Orders): Record<string, Timbre> {
  const timbres = { [car]: timbreOf(car, genes, orders) };
  if (SND_PROF[car].morph) timbres[secondSet(car)] = timbreOf(car, genes.slice(GENES.length), orders);
  return timbres;
}

function profileOf(car: string, timbres: Record<string, Timbre>): SoundProfile {
  const { morph } = SND_PROF[car];
  return {
    ...SND_PROF[car],
    ...timbres[car],
    morph: morph && { ...morph, B: { ...morph.B, ...timbres[secondSet(car)] } },
  };
}

export function fullLoadLoudness(key: string, P: SoundProfile): number {
  return FULL_LOAD.reduce((sum, share) => sum + predict(key, P, share * P.red[0], 1).loudness, 0) / FULL_LOAD.length;
}

/** Midway between the two profiles that were set by hand. */
const LOUDNESS = (fullLoadLoudness('hatch', SND_PROF.hatch) + fullLoadLoudness('m3gtr', SND_PROF.m3gtr)) / 2;

/** A supercharged variant has a drive and a volume of its own over the car's filters, so it must be kept in line too. */
function loudnessCost(car: string, P: SoundProfile): number {
  const variant = SND_PROF[`${car}_bl`];
  const blown = variant && { ...P, drive: variant.drive, volume: variant.volume, idle: variant.idle, blw: variant.blw };
  const off = blown ? Math.max(0, Math.abs(fullLoadLoudness(car, blown) - LOUDNESS) - 0.5) : 0;
  const strays = FULL_LOAD.map(
    (share, i) =>
      predict(car, P, share * P.red[0], 1).loudness - LOUDNESS - GROWTH * (i / (FULL_LOAD.length - 1) - 0.5),
  );
  const mean = strays.reduce((sum, stray) => sum + stray) / strays.length;
  return 4 * (mean ** 2 + off ** 2) + 0.5 * strays.reduce((sum, stray) => sum + stray ** 2, 0);
}

/** The strong lines make the note, but in dB they count no more than the faint ones. This weighs them by loudness. */
function strongLines(heard: Figures, wanted: Figures): number {
  const size = (db: number | null) => 10 ** ((db ?? -200) / 40);
  return heard.orders.reduce<number>((sum, db, i) => sum + (size(db) - size(wanted.orders[i])) ** 2, 0);
}

function tooDark({ bands, gas }: Figures): number {
  const heard = decibels(bands.slice(PHONE.firstBand).reduce((sum, db) => sum + 10 ** (db / 10), 0));
  return Math.max(0, (gas ? PHONE.leastDb.open : PHONE.leastDb.closed) - heard) ** 2;
}

function between(a: Figures, b: Figures): Figures {
  const orders = a.orders.map((db, i) => (db === null ? null : lerp(db, b.orders[i] ?? db, OWN_SHARE)));
  return { ...a, orders, bands: a.bands.map((db, i) => lerp(db, b.bands[i], OWN_SHARE)) };
}

type Listener = (rpm: number, gas: number) => Predictions;

function listener(car: string, P: SoundProfile): Listener {
  const heard = new Map<number, Predictions>();
  return (rpm, gas) =>
    heard.get(rpm + gas / 2) ?? heard.set(rpm + gas / 2, predict(car, P, rpm, gas)).get(rpm + gas / 2)!;
}

/** What a profile still lacks: the kinds that come too near at some phase, nearest first, and an idle that a phone plays. */
function flawsOf(car: string, P: SoundProfile): { near: string[]; faint: boolean } {
  const hear = listener(car, P);
  const leads = PHASES.flatMap((_, phase) => {
    const ranking = nearestKinds((rpm, gas) => hear(rpm, gas).atPhase(phase));
    const own = ranking.find(({ kind }) => kind === kindOf(car))!;
    return ranking.filter((other) => other !== own).map(({ kind, db }) => ({ kind, lead: db - own.db }));
  });
  const near = leads.filter(({ lead }) => lead < LEAD.enough).sort((a, b) => a.lead - b.lead);
  return { near: [...new Set(near.map(({ kind }) => kind))], faint: hear(IDLE_RPM, 0).onPhone < PHONE_IDLE.enough };
}

function likenessCost(hear: Listener, P: SoundProfile, wanted: Figures[]): number {
  let cost = 0.5 * Math.max(0, PHONE_IDLE.wanted - hear(IDLE_RPM, 0).onPhone) ** 2;
  for (const row of wanted) {
    const heard = hear(row.rpm, row.gas);
    cost +=
      (row.gas ? 0.16 : 0.07) * (squaredDistance(heard, row) + 25 * strongLines(heard, row) + 1.5 * tooDark(heard));
    if (!row.gas) continue;
    cost += 0.5 * Math.max(0, LIFT - heard.loudness + hear(row.rpm, 0).loudness) ** 2;
    cost += 0.15 * Math.max(0, LEAST_FIRING_DB - (heard.orders[2 * P.firingsPerRev - 1] ?? 0)) ** 2;
  }
  return cost;
}

function rivalryCost(hear: Listener, kind: string, rivals: string[]): number {
  let cost = 0;
  for (let phase = 0; phase < PHASES.length; phase++) {
    const away = (from: string) =>
      distance(
        KINDS[from].map(({ rpm, gas }) => hear(rpm, gas).atPhase(phase)),
        KINDS[from],
      );
    const own = away(kind);
    for (const rival of rivals) cost += Math.max(0, own + LEAD.wanted - away(rival)) ** 2;
  }
  return (260 * cost) / PHASES.length;
}

/** Starts from the car's present timbre, and leaves one without flaws as it is. */
export function fitCar(car: string): Record<string, Timbre> {
  const kind = kindOf(car);
  const wanted = ownEngine(car).map((row, i) => between(KINDS[kind][i], row));
  const chance = random(engine(car).seed);
  const order = (ratio: number) => roundTo(ratio * SND_PROF[car].firingsPerRev, 1);
  const orders = { sub: order(TIMBRES[car].sub[0]), half: order(TIMBRES[car].half[0]) };
  const sets = SND_PROF[car].morph ? [car, secondSet(car)] : [car];
  const rivals = new Set<string>();

  function cost(genes: number[]): number {
    const P = profileOf(car, timbresOf(car, genes, orders));
    const hear = listener(car, P);
    // Where the spectrum has no opinion, the middle of a range is the safest place.
    const offMiddle = (12 * genes.reduce((sum, gene) => sum + (gene - 0.5) ** 2, 0)) / genes.length;
    return loudnessCost(car, P) + likenessCost(hear, P, wanted) + rivalryCost(hear, kind, [...rivals]) + offMiddle;
  }

  let genes = sets.flatMap((set) => genesOf(car, TIMBRES[set]));
  for (let round = 0; round < 3; round++) {
    const { near, faint } = flawsOf(car, profileOf(car, timbresOf(car, genes, orders)));
    if (!near.length && !faint) break;
    for (const rival of near.slice(0, 3)) rivals.add(rival);
    ({ genes } = evolve(genes, cost, 30, 0.1, chance));
  }
  return timbresOf(car, genes, orders);
}
