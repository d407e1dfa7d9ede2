import { baseProfiles, type Timbres } from './base.data';
import { KTM_ARAC } from './layerRows.data';
import { type Donation, EARLY_PACKS, LATE_PACKS } from './packs.data';
import {
  type Clone,
  cloneSetA,
  cloneSetB,
  clutchPop,
  POPS_LIKE_A_FOUR,
  retuneSet,
  SALVO_FAMILIES,
  SINGLE_CARS,
} from './patches.data';
import type { SoundProfile, Wavetable } from './profile';
import { TIMBRES } from './timbres.data';
import { VIPER_WAVETABLE } from './wavetable.data';

type Table = Record<string, SoundProfile>;

function copyDonors(table: Table, packs: readonly Donation[]): void {
  for (const [car, donor] of packs) table[car] = { ...table[donor] };
}

/** Each entry is its template with the patch over it. A patch's `res` record changes only the members that it names. */
function sndPackClone(table: Table, set: readonly Clone[]): void {
  for (const [key, template, patch] of set) {
    table[key] = { ...table[template], ...patch };
    if (patch.res) table[key].res = { ...table[template].res, ...patch.res };
  }
}

function sndPopFamilies(table: Table): void {
  for (const { keys, lft, shp, pv, level } of SALVO_FAMILIES) {
    for (const key of keys.split(' ')) {
      const [, popLevel, popDecay] = table[key].pop;
      table[key] = { ...table[key], pop: [0, popLevel, popDecay], lft, shp, pv, clp: clutchPop(level) };
    }
  }
}

function patchEach(table: Table, patches: Readonly<Record<string, Partial<SoundProfile>>>): void {
  for (const [key, patch] of Object.entries(patches)) table[key] = { ...table[key], ...patch };
}

/** The patrol car (devriye) and the crew's car (ekip) of the missions. */
function addMissionCars(table: Table): void {
  const [, floor, lowPass] = table.c63.red;
  table.devriye = {
    ...table.c63,
    turbo: [1, 0.013, 1300, 3400, 0.09, 0.02],
    bov: [0.04, 0.15],
    red: [6800, floor, lowPass],
  };
  table.ekip = { ...table.golf8 };
}

/** The order shows in the result: clones start from their templates before the retune, the late packs after it. */
function buildProfiles(timbres: Timbres, wavetable: Wavetable): Table {
  const table = baseProfiles(timbres);
  for (const key of Object.keys(table)) if (key in KTM_ARAC) table[key] = { ...table[key], ktm: KTM_ARAC[key] };
  table.c63 = table.c8z06;
  copyDonors(table, EARLY_PACKS);
  sndPackClone(table, cloneSetA(timbres, wavetable));
  sndPackClone(table, cloneSetB(timbres));
  sndPopFamilies(table);
  patchEach(table, SINGLE_CARS);
  for (const key of POPS_LIKE_A_FOUR) table[key] = { ...table[key], m4ek: 1 };
  patchEach(table, retuneSet(timbres));
  copyDonors(table, LATE_PACKS);
  addMissionCars(table);
  return table;
}

/** Every car's engine sound, by car key. Entries share their lists, so whoever changes one works on a copy. */
export const SND_PROF: Readonly<Table> = buildProfiles(TIMBRES, VIPER_WAVETABLE);
