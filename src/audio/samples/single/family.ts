// The version "gk": one bank for a family of engines, which each shapes with its own filters. It is played at the
// true speed, and above its range the engine's automatic version takes over.
import { errorText } from '../../../core/guard';
import { clamp, clamp01 } from '../../../core/math';
import { spread } from '../../../core/random';
import { vehicle } from '../../../vehicle/state';
import { fromDb, type Hertz } from '../../nodes';
import { assemble, type Bank, decodeLoop, dugumler } from '../bank';
import { disYukle, inTime } from '../bankFile';
import { aileSec, otoSec } from '../choice';
import type { FilterRow } from '../filters';
import { anahtar } from '../keys';
import { cycleTime, followPedals } from '../laws';
import { forget, loadBank, loadOnce } from '../loader';
import { setOutput } from '../output';
import { __ES_VERI, ES, heard, type LoadState } from '../state';
import type { Version } from '../versions.data';
import { __ES_GK, __ES_GK_DIS, type FamilySettings } from './families.data';
import { levelFamily, loopDb } from './levels';
import { GK, V7D } from './state';
import { playLoop, playsOpen, steerLowPass, v7Dugum, wish } from './voice';

/** A loop is played at most so many times faster or slower than it was recorded. */
const PITCH_REACH = 1.15;

/** Lets go (bırak) of the family whose bank is held. */
function birak(): void {
  for (const [engine, { aile }] of __ES_GK) if (aile === GK.aktifAile) forget(anahtar(engine, 'gk'));
  __ES_VERI.delete(anahtar(GK.aktifAile, 'gk'));
  GK.aktifAile = '';
  GK.banka = null;
}

async function prepare(ac: BaseAudioContext, { aile, k }: FamilySettings): Promise<Bank> {
  const key = anahtar(aile, 'gk');
  if (!__ES_VERI.has(key)) {
    const path = __ES_GK_DIS.get(aile);
    if (!path) throw new Error(`dis yok ${aile}`);
    await disYukle(path);
  }
  const record = __ES_VERI.get(key);
  if (!record?.dongu.length) throw new Error(`banka yok ${aile}`);
  const recorded = record.dongu.filter(({ ayni }) => !ayni);
  const audio = new Map(
    await Promise.all(recorded.map(async (loop) => [loop.ad, await decodeLoop(ac, loop)] as const)),
  );
  const bank = assemble(dugumler(record), ({ ad, ayni }) => audio.get(ayni ?? ad));
  bank.kapsam = record.kapsam ?? bank.kapsam;
  levelFamily(bank, k);
  for (const loop of record.dongu) loop.ogg = [];
  return bank;
}

/** The bank is prepared once, by the settings of the family's first engine that asks for it. */
async function familyBank(ac: BaseAudioContext, settings: FamilySettings | undefined): Promise<Bank> {
  if (!settings) throw new Error('cfg yok');
  if (GK.aktifAile && GK.aktifAile !== settings.aile) birak();
  GK.aktifAile = settings.aile;
  GK.banka ??= prepare(ac, settings);
  return inTime(GK.banka);
}

export function loadFamily(engine: string, ac: BaseAudioContext): Promise<LoadState> {
  const failed = (error: unknown) => Promise.reject(new Error(`gk ${errorText(error)}`));
  return loadOnce(anahtar(engine, 'gk'), () => familyBank(ac, __ES_GK.get(engine)).catch(failed));
}

/** The decision (karar) whether a speed lies above the bank's range. */
export function gkDevirKarar(rpm: number, { kapsam }: Bank, handedOver: boolean): boolean {
  return rpm > (handedOver ? 0.97 : 1.03) * PITCH_REACH * kapsam[1];
}

/** For every frame in which an engine's samples play: hands it over or takes it back, and frees a bank out of use. */
export function watchFamily(ac: BaseAudioContext, engine: string): void {
  if (!GK.aktifAile) return;
  if (!__ES_GK.has(engine)) birak();
  const bank = aileSec(vehicle.CAR) === 'gk' && ES.tampon.get(anahtar(engine, 'gk'));
  const heir = otoSec(vehicle.CAR);
  const state = ES.durum.get(anahtar(engine, heir));
  GK.devir = !!bank && state === 'hazir' && gkDevirKarar(heard.rpm, bank, GK.devir);
  if (bank && !state) void loadBank(engine, ac, heir);
}

const openHz = ({ p }: FamilySettings): Hertz => 2500 * 4 ** clamp01(p[3]);

/** The chain (zincir) of an engine's filters. */
export function gkZincir(settings: FamilySettings): FilterRow[] {
  const [brightness, , presence] = settings.p;
  return [
    ['lowpass', openHz(settings), 0.7],
    ['highshelf', 2500, 0.7, 6 * brightness],
    ['peaking', 1800, 0.8, 5 * presence],
    ['lowshelf', 160, 0.7, -3 * presence],
  ];
}

/** Another level for each cycle of the engine. */
function jitterDb(depth: number): number {
  if (heard.t >= GK.jitT) {
    GK.jit = spread(2 * depth);
    GK.jitT = heard.t + cycleTime(heard.rpm);
  }
  return GK.jit;
}

/** One frame of an engine that plays its family's bank. */
export function gkTick(out: GainNode, bank: Bank, settings: FamilySettings, { seviyeVar = 0.5 }: Version): void {
  const { p, rolDb = 0 } = settings;
  followPedals(V7D);
  V7D.ni = v7Dugum(bank.rs, heard.rpm, V7D.ni);
  const node = bank.nodes[V7D.ni];
  const open = playsOpen(node);
  wish.rpm = heard.rpm;
  wish.rate = clamp(heard.rpm / node.r, 1 / PITCH_REACH, PITCH_REACH) * heard.pitch;
  wish.level = fromDb(loopDb(node, open, V7D.gs, V7D.ls) + (node.rol ? rolDb : 0) + jitterDb(p[1]));
  wish.clean = false;
  playLoop(out, node, open);

  setOutput(out, seviyeVar * fromDb(p[4]));
  steerLowPass(open, openHz(settings) / 2, openHz(settings));
}
