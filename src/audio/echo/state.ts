import type { Acoustics, ImpulseRecipe } from '../../drive/maps/echo';
import type { Seconds } from '../nodes';

/** What stands between the input and the wet level in the filter form. */
export interface FilterRoom {
  input: BiquadFilterNode;
  peak: BiquadFilterNode;
  direct: GainNode;
  earlyDelay: DelayNode;
  early: GainNode;
}

/** The nodes of one echo, and what they are tuned to. */
export interface EchoChain {
  /** The direct path's input: the room's low-pass, or the convolver where there is no `room`. */
  conv: AudioNode;
  room: FilterRoom | null;
  /** The slap: delay, low-pass, feedback and tap. */
  dly: DelayNode;
  lp: BiquadFilterNode;
  fb: GainNode;
  tap: GainNode;
  wet: GainNode;
  lim: DynamicsCompressorNode;
  /** The wet level that was last planned. */
  planned: number;
  /** The acoustics last written into a shared chain. */
  tuned: Acoustics | null;
  /** The convolver's impulse, and the swaps of it that have failed in a row. */
  impulse: Impulse | null;
  swaps: Failures;
}

export interface Impulse {
  recipe: ImpulseRecipe;
  seconds: Seconds;
  ac: BaseAudioContext;
  buffer: AudioBuffer;
}

/** How often something has failed, and when last, in wall-clock ms. */
export interface Failures {
  count: number;
  at: number;
}

function newEcho(shared: boolean) {
  return {
    /** Several maps play through it. */
    shared,
    /** How far the car is in a tunnel ("hedef": the target), and the wet ratio that follows it; 0..1. */
    hedef: 0,
    cur: 0,
    /** The wet level at a ratio of 1. */
    max: 0,
    chain: null as EchoChain | null,
    /** The effects bus and the horn bus, while they feed the chain. */
    tsSfx: null as AudioNode | null,
    hbus: null as AudioNode | null,
    /** Seconds since the inputs were last needed. */
    tsSon: 0,
    /** Last frame's drawn distance in m, and the smoothed speed in m/s. */
    tsD: Number.NaN,
    tsV: 0,
    builds: { count: 0, at: 0 } as Failures,
    /** Seconds to wait ("bekle") before the next build. */
    bekle: 0,
    /** The last impulse made; it outlives the chain. */
    irBuf: null as Impulse | null,
  };
}

export type Echo = ReturnType<typeof newEcho>;

/** The tunnel echo ("eko") that most maps share. */
export const EKO = newEcho(true);
/** The tunnel echo that the USA has to itself. */
export const USEKO = newEcho(false);
/** The tunnel echo that Europe has to itself. */
export const EUEKO = newEcho(false);
export const ECHOES = { EKO, USEKO, EUEKO };

/** The filter form of the tunnel sound. */
export const TSF = {
  /** A developer can choose the convolver form instead. */
  on: true,
  /** Its tail, and the time constant of its levels; s. */
  sn: 0.9,
  tau: 0.05,
  /** The most feedback, and the slap's low-pass in Hz, of a chain as it is built. */
  fbMax: 0.38,
  lp: 2400,
  /** How much of an exhaust pop is sent in, the same on a device of the low audio class, and the send's high-pass in Hz. */
  pop: 0.8,
  popD: 0.4,
  popHp: 180,
};

/** Whether tunnels sound through filters, and not through a convolver. */
export const tsfOn = (): boolean => TSF.on;

/** The emergency cut of the tunnel sound. */
export const TSK = {
  /** It has fired ("acil": emergency), for the rest of the launch. */
  acil: false,
  /** So many seconds of lost sound, or so many dropouts, within `pen` ms fire it. */
  sd: 0.5,
  sn: 20,
  pen: 1000,
  /** The dropouts seen in that window. */
  n: [] as [ms: number, events: number, seconds: number][],
  /** A developer has switched it off ("kapalı"). */
  kap: false,
};
