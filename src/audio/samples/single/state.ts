import type { Seconds } from '../../nodes';
import type { Bank, BankNode } from '../bank';
import { newPedals } from '../laws';

/** One playing loop. */
export interface LoopVoice {
  s: AudioBufferSourceNode;
  g: GainNode;
  /** Which loop it is. */
  node: BankNode;
  open: boolean;
  /** The length of one engine cycle in its audio. */
  cycle: Seconds;
  /** Its start, and the end of its fade-in. */
  t0: Seconds;
  xfSon: Seconds;
  /** The level last aimed at (hedef). */
  hed: number;
  /** Its rate, since when it has that, and how much of its audio had been played by then. */
  rate: number;
  since: Seconds;
  played: Seconds;
}

/** The player of one loop at a time. */
export const V7D = {
  ...newPedals(),
  /** The voice that sounds, and the old (eski) ones that fade. */
  cur: null as LoopVoice | null,
  eski: [] as LoopVoice[],
  /** The node's index (-1: none), and the low-pass last set (0: none). */
  ni: -1,
  lp: 0,
  /** Changes (geçiş) of loop so far. */
  gecis: 0,
};

/** The family banks. */
export const GK = {
  /** The one family whose bank may be held, and that bank. */
  aktifAile: '',
  banka: null as Promise<Bank> | null,
  /** The engine is above the bank's range, and has been handed over (devir) to its automatic version. */
  devir: false,
  /** The level's jitter, dB, and when it is drawn again. */
  jit: 0,
  jitT: 0,
};
