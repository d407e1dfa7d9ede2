// A bank is one recorded engine: an idle loop, and at each of a dozen speeds a loop with open and one with closed throttle.
import { attempt, errorText } from '../../core/guard';
import { lerp } from '../../core/math';
import { decode } from '../decoding';
import { fromDb, type Seconds } from '../nodes';

export interface Loop {
  /** Its name (ad); only "rolanti", the idle loop, means anything. */
  ad: string;
  rpm: number;
  /** 1 for open throttle. */
  gaz: number;
  /** Start and end of the loop within its audio. */
  ls: Seconds;
  le: Seconds;
  /** Its level in the file, dB. */
  rms?: number;
  /** For the players of one loop at a time: whole engine cycles, the level as recorded, and the gain added since, dB. */
  cev?: number;
  sdb?: number;
  gdb?: number;
  /** How far into the loop a cycle begins (baş: head). There all loops of a bank are in step. */
  bas?: Seconds;
  /** In a family bank: the loop whose audio it shares (aynı: same), and a level to aim at (hedef) in place of `sdb`. */
  ayni?: string;
  hedef?: number;
  /** One Ogg Vorbis stream, in pieces. */
  ogg: Uint8Array[];
}

/** What evens out a node in the hybrid sound: peaks at the firing frequency and at twice that, and a trim. */
export type Correction = readonly [firingDb: number, doubleDb: number, trimDb: number];

export interface BankRecord {
  /** The loops (döngü), in any order. */
  dongu: Loop[];
  /** Corrections by a node's speed, and by "rol" for the idle node. */
  kor?: Record<string, Correction>;
  /** The speeds that a family bank covers. */
  kapsam?: readonly [low: number, high: number];
}

/** One speed of a bank. The idle node (`rol`) has one loop for both `a`, open, and `k`, closed. */
export interface RawNode {
  r: number;
  a: Loop;
  k: Loop;
  rol: boolean;
  /** Gains that bring each loop to the bank's middle level. */
  na: number;
  nk: number;
  kor: Correction;
}

export type Span = readonly [start: Seconds, end: Seconds];

export interface BankNode extends RawNode {
  /** The audio of the open and the closed loop, and their loop points. */
  acik: AudioBuffer;
  kapali: AudioBuffer;
  sa: Span;
  sk: Span;
  /** For the players of one loop at a time: each loop's target level, and the gain that brings it there, dB. */
  la: number;
  lk: number;
  ga: number;
  gk: number;
}

/** A bank that is ready to be played. */
export interface Bank {
  /** At least two, by rising speed. */
  nodes: BankNode[];
  /** Their speeds; and the same with the idle loop at the speed at which it was recorded. */
  rs: number[];
  rsH: number[];
  /** The reference level of the nodes' targets, dB; none until those are set. */
  v7ref: number | null;
  kapsam: readonly [low: number, high: number];
}

const IDLE_LOOP = 'rolanti';
const UNCORRECTED: Correction = [0, 0, 0];
/** A node this near to the idle speed gives way to the idle loop. */
const IDLE_REACH = 1.06;
const SHORTEST_FADE = 8;
/** A decoder may swallow so much of a loop's end. */
const MISSING_END: Seconds = 0.002;

/** The nodes (düğümler): those speeds that have both loops. */
export function dugumler({ dongu, kor }: BankRecord): RawNode[] {
  const found = new Map<string, Partial<Pick<RawNode, 'a' | 'k'>>>();
  for (const loop of dongu) {
    if (loop.ad === IDLE_LOOP) found.set('rol', { a: loop, k: loop });
    else found.set(`${loop.rpm}`, { ...found.get(`${loop.rpm}`), [loop.gaz ? 'a' : 'k']: loop });
  }
  const nodes = [...found].flatMap(([key, { a, k }]) =>
    a && k ? [{ r: a.rpm, a, k, rol: key === 'rol', na: 1, nk: 1, kor: kor?.[key] ?? UNCORRECTED }] : [],
  );
  return nodes.sort((low, high) => low.r - high.r);
}

/** Lets the idle loop, if it is the lowest, stand for the game's idle speed. */
export function rolantiEsle(nodes: RawNode[], idleRpm: number): RawNode[] {
  const [first, ...others] = nodes;
  if (!first?.rol) return nodes;
  return [{ ...first, r: idleRpm }, ...others.filter(({ r }) => r > IDLE_REACH * idleRpm)];
}

/** Finds the gains that bring every loop to the median level of the open ones. */
export function normla(nodes: RawNode[]): void {
  const levels = nodes.flatMap(({ rol, a }) => (rol ? [] : (a.rms ?? []))).sort((low, high) => low - high);
  if (!levels.length) return;
  const reference = levels[Math.floor(levels.length / 2)];
  for (const node of nodes) {
    node.na = fromDb(reference - (node.a.rms ?? reference));
    node.nk = fromDb(reference - (node.k.rms ?? reference));
  }
}

type Samples = Pick<AudioBuffer, 'sampleRate' | 'length' | 'numberOfChannels' | 'getChannelData'>;

/** Mends (onar) the seam (dikiş): the loop's start fades in from what follows its end. Tells over how many samples. */
export function dikisOnar(buffer: Samples, ls: Seconds, le: Seconds, xs: Seconds = 0.01): number {
  const [start, end, wanted] = [ls, le, xs].map((time) => Math.round(time * buffer.sampleRate));
  const fade = Math.min(wanted, buffer.length - end, end - start);
  if (fade <= SHORTEST_FADE || start < 0) return 0;
  for (let channel = 0; channel < buffer.numberOfChannels; channel++) {
    const signal = buffer.getChannelData(channel);
    for (let i = 0; i < fade; i++) signal[start + i] = lerp(signal[end + i], signal[start + i], i / fade);
  }
  return fade;
}

/** The decoder empties the buffer that it is given, so it gets a new one each time. */
function joined(pieces: Uint8Array[]): ArrayBuffer {
  const whole = new Uint8Array(pieces.reduce((sum, piece) => sum + piece.length, 0));
  let at = 0;
  for (const piece of pieces) {
    whole.set(piece, at);
    at += piece.length;
  }
  return whole.buffer;
}

export async function decodeLoop(ac: BaseAudioContext, { ad, ls, le, ogg }: Loop): Promise<AudioBuffer> {
  const buffer = await decode(ac, () => joined(ogg)).catch((error: unknown) => {
    throw new Error(errorText(error ?? '') || 'coz');
  });
  if (buffer.duration < le - MISSING_END) throw new Error(`kisa ${ad}`);
  if (ls > 0) attempt(() => dikisOnar(buffer, ls, le), 0);
  return buffer;
}

/** Gives the nodes their audio. */
export function assemble(raw: RawNode[], audioOf: (loop: Loop) => AudioBuffer | undefined): Bank {
  if (raw.length < 2) throw new Error('dugum az');
  const span = ({ ls, le }: Loop, { duration }: AudioBuffer): Span => [ls, Math.min(le, duration)];
  const nodes = raw.map((node): BankNode => {
    const [acik, kapali] = [audioOf(node.a), audioOf(node.k)];
    if (!acik || !kapali) throw new Error(`tampon yok ${node.r}`);
    return { ...node, acik, kapali, sa: span(node.a, acik), sk: span(node.k, kapali), la: 0, lk: 0, ga: 0, gk: 0 };
  });
  const rs = nodes.map(({ r }) => r);
  return { nodes, rs, rsH: nodes.map(({ a }) => a.rpm), v7ref: null, kapsam: [rs[1], rs[rs.length - 1]] };
}
