// What a car's mode makes of its synthesiser. The synthesiser tells profiles apart by identity, so each copy is made once.
import { vehicle } from '../../vehicle/state';
import type { PopVoiceSettings, SoundProfile } from '../profiles/profile';
import { SND_PROF } from '../profiles/table';
import { kararHata } from './choice';
import { oncePerPair, words } from './keys';
import { addOnOf, modMu, sel } from './modes';
import { type Patch, profYama } from './patch';
import { __HB_PROF } from './patches.data';
import { POP } from './pops/settings.data';
import { HB } from './state';
import { __HB_H8, __HB_H8V } from './variants.data';

/** What a car takes of a donor's profile; with the shared bank, its pops too. The red line stays its own. */
const SOUND_FIELDS = words(
  'cylinders rotors firingsPerRev evenness jitter mix thirdRise sub half formants lp drive volume idle burn mech intake turbo bov pop vtec upgrade res ktm',
);
const POP_FIELDS = words('ovr pv lft shp clp');

function withDonor(P: SoundProfile, donor: string, fields: string[]): SoundProfile {
  return { ...P, ...Object.fromEntries(fields.map((field) => [field, Reflect.get(SND_PROF[donor], field)])) };
}

/** The car's other engine, in the mode "h8" and its variants. */
function h8Taban(P: SoundProfile, car: string, mode: string): SoundProfile {
  const variant = __HB_H8V.prof[car]?.[mode];
  return mode === 'h8' || variant ? profYama({ ...P, ...__HB_H8.prof[car] }, variant ?? {}) : P;
}

/** A car's patch in a hybrid mode. */
const profAl = (car: string, mode: string): Patch => ({ ...__HB_PROF[car]?.hepsi, ...__HB_PROF[car]?.[mode] });

function inMode(P: SoundProfile, car: string, mode: string): SoundProfile {
  const { taban = mode, prof, yama = {} } = addOnOf(car, mode) ?? {};
  const borrowed = prof ? withDonor(P, prof, taban === 'v5e' ? [...SOUND_FIELDS, ...POP_FIELDS] : SOUND_FIELDS) : P;
  const varied = profYama(h8Taban(borrowed, car, taban), yama);
  return modMu(mode) ? profYama(varied, profAl(prof ?? car, taban)) : varied;
}

/** A pop voice that a small loudspeaker can play, and before which the engine steps back. */
export function pvYama(pv: PopVoiceSettings): PopVoiceSettings {
  const [blastHz, , crackHz, crackQ, thumpHz, blast, thump, crack, secondBlastMs, crackles, ...rest] = pv;
  const [spread, tickFactor, decay, duck, recovery] = rest;
  const tuning = [Math.max(blastHz, POP.lp), 0.7, crackHz, crackQ, Math.max(thumpHz, POP.dHz)] as const;
  const levels = [blast * POP.ampK, thump, crack, secondBlastMs, crackles, spread, tickFactor, decay] as const;
  return [...tuning, ...levels, duck || POP.duk, duck ? recovery : POP.dukT];
}

/** The loops of a hybrid car gurgle by themselves. What the synthesiser adds would cancel them here and there. */
const GURGLE_OVER_LOOPS = 0.4;

const copiesFor = oncePerPair(() => new WeakMap<SoundProfile, SoundProfile>());

/** The profile as the active car's mode has it. A mode whose bank has failed changes nothing but the pops. */
export function profil(P: SoundProfile): SoundProfile {
  const { CAR } = vehicle;
  const wanted = sel(CAR);
  const mode = (modMu(wanted) ? HB.durum === 'hata' : kararHata(CAR, wanted)) ? 'orj' : wanted;
  const copies = copiesFor(CAR, mode);
  let copy = copies.get(P);
  if (!copy) {
    copy = inMode(P, CAR, mode);
    if (copy.pv) copy.pv = pvYama(copy.pv);
    if (copy.ovr && modMu(mode)) copy.ovr = { ...copy.ovr, gk: (copy.ovr.gk ?? 1) * GURGLE_OVER_LOOPS };
    copies.set(P, copy);
  }
  return copy;
}
