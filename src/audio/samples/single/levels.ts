// Every loop is stored about equally loud. These give each its place again, for the players of one loop at a time.
import { clamp, clamp01, lerp } from '../../../core/math';
import type { Bank, BankNode, Loop } from '../bank';
import { OPEN_FROM } from '../laws';
import { CLEAN } from './settings.data';

/** The level of a family bank's loudest loop, dB. */
const FAMILY_TOP = -12;

const recorded = (loop: Loop): number | undefined => loop.sdb;
const stored = ({ sdb = 0, gdb = 0 }: Loop): number => sdb + gdb;

function loudestOpen({ nodes }: Bank, levelOf: (loop: Loop) => number | undefined): number {
  const levels = nodes.flatMap(({ rol, a }) => (rol ? [] : (levelOf(a) ?? [])));
  return levels.length ? Math.max(...levels) : 0;
}

function aim(node: BankNode, open: number, closed: number, gainDb = 0): void {
  node.la = open;
  node.lk = closed;
  node.ga = open - stored(node.a) + gainDb;
  node.gk = closed - stored(node.k) + gainDb;
}

/** Prepares (hazırla) a bank: the recorded levels, with the share `kept` of their distance from the loudest. */
export function v7Hazirla(bank: Bank, kept = 0.5): void {
  const ref = loudestOpen(bank, recorded);
  for (const node of bank.nodes) {
    const { a, k } = node;
    const open = a.sdb === undefined ? 0 : lerp(ref, a.sdb, kept);
    aim(node, open, k.sdb === undefined ? open : lerp(ref, k.sdb, kept));
    if (a.sdb === undefined) node.ga = 0;
    if (k.sdb === undefined) node.gk = node.ga;
  }
  bank.v7ref = ref;
}

/** Gives a family bank's loops their levels; the loudest is brought to a fixed one. */
export function levelFamily(bank: Bank, kept: number): void {
  const wanted = (loop: Loop) => loop.hedef ?? loop.sdb ?? 0;
  const ref = loudestOpen(bank, wanted);
  for (const node of bank.nodes) {
    aim(node, lerp(ref, wanted(node.a), kept), lerp(ref, wanted(node.k), kept), FAMILY_TOP - ref);
  }
  bank.v7ref = ref;
}

/** A clean bank follows a smooth curve of speed instead, which leaves no step between two nodes. */
export function levelClean(bank: Bank): void {
  const { nodes, rs } = bank;
  const ref = loudestOpen(bank, recorded);
  const bottom = nodes.find(({ rol }) => rol)?.r ?? 0.85 * rs[0];
  for (const node of nodes) {
    const height = clamp01(Math.log(node.r / bottom) / Math.log(rs[rs.length - 1] / bottom));
    const open = ref - (node.rol ? CLEAN.rolR : CLEAN.R * (1 - height ** CLEAN.gamma));
    const drop = clamp(CLEAN.kcK * ((node.a.sdb ?? 0) - (node.k.sdb ?? 0)), CLEAN.kcMin, CLEAN.kcMax);
    aim(node, open, node.rol ? open : open - drop);
  }
  bank.v7ref = ref;
}

/** A loop's gain in dB. The open one begins at its closed one's level, and reaches its own at full throttle. */
export function loopDb(node: BankNode, open: boolean, gas: number, load: number): number {
  if (!open) return node.gk + 2 * load;
  const opened = clamp01((gas - OPEN_FROM) / (1 - OPEN_FROM)) ** 0.7;
  return node.ga + (node.lk - node.la) * (1 - opened) + 2 * load;
}
