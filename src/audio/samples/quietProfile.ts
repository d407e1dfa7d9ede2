// While the sample player sounds, the synthesiser keeps only what the loops lack: turbo, blow-off, pops, some noises.
import { clamp, clamp01 } from '../../core/math';
import type { Overrun, PopVoiceSettings, SoundProfile } from '../profiles/profile';
import { profYama } from './patch';
import { SURUM, type Version } from './versions.data';

/** Fuller (dolgun) pops, to go with a recorded engine: a dull blast with a thump, and hardly any crack. */
export function pvDolgun(pv: PopVoiceSettings): PopVoiceSettings {
  const [blastHz, , crackHz, , thumpHz, blast, thump, crack, secondBlastMs, , spread, tickFactor, decay, ...duck] = pv;
  const tuning = [Math.min(blastHz, 240), 0.7, Math.min(crackHz, 520), 1, clamp(thumpHz, 90, 120)] as const;
  const levels = [blast, Math.max(thump, 0.12), crack * 0.2] as const;
  return [...tuning, ...levels, secondBlastMs, 0, spread, tickFactor, Math.max(decay, 0.012), ...duck];
}

function withoutGurgle(ovr: Overrun, air: number): Overrun {
  const [hiss] = ovr.hiss ?? [0];
  return profYama(ovr, { gk: 0, hiss: [air * hiss] });
}

function quietened(P: SoundProfile, version: Version, toneShare: number): SoundProfile {
  const { sus, yanma, emmeK, havaK, pop } = version;
  const intake = sus ? 0 : emmeK;
  const [atGas] = P.intake;
  const { 4: camIntake } = P.vtec;
  const { 5: turboAir } = P.turbo;
  const copy = profYama(P, {
    volume: P.volume.map((term) => term * toneShare),
    upgrade: [null, null, 0, null, 0],
    burn: yanma ? [] : [0, 0, 0],
    mech: sus ? [0, 0] : [],
    intake: [atGas * intake],
    vtec: [null, null, null, null, camIntake * intake],
    turbo: [null, null, null, null, null, turboAir * havaK],
  });
  copy.res = copy.nail = copy.morph = undefined;
  if (P.ovr) copy.ovr = withoutGurgle(P.ovr, havaK);
  if (P.pv && pop) copy.pv = pvDolgun(P.pv);
  return copy;
}

/** Each profile's copies, by version and by quarter of the tone. */
const quietCopies = new WeakMap<SoundProfile, Record<string, SoundProfile[]>>();

/** The silent (sessiz) copy of a profile under a version's samples; `hk` is the share of its tone that stays. */
export function sessizP(P: SoundProfile, version: string, hk = 0): SoundProfile {
  const copies = quietCopies.get(P) ?? {};
  quietCopies.set(P, copies);
  copies[version] ??= [];
  copies[version][4 * hk] ??= quietened(P, SURUM[version], hk);
  return copies[version][4 * hk];
}

/** The share of the synthesiser's tone that a version lets through. It moves in quarters, each being another profile. */
export function toneShare({ hibrit }: Version, rpm: number, red = 7000): number {
  const middling = clamp01((rpm - 1300) / 700) * clamp01((0.85 * red - rpm) / (0.15 * red));
  return Math.round(4 * middling * hibrit) / 4;
}
