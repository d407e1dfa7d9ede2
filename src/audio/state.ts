import type { LiftSalvo, PopVoiceSettings, ShiftSalvo, SoundProfile } from './profiles/profile';

/** What the synthesiser reads of a car: the player's `S`, or a record of the intro's own. */
export interface HeardCar {
  rpm: number;
  gas: number;
  clutch: number;
  gear: string;
  running: boolean;
  boost?: number;
  brake?: number;
  speed?: number;
  spinVis?: number;
  cranking?: number;
  time?: number;
  sampleUntil?: number;
}

/** The fitted upgrade levels that can be heard. */
export interface HeardUpgrades {
  motor?: number;
  exhaust?: number;
  turbo?: number;
}

/** The fixed nodes of the player's engine and tyres. They run from `initAudio` to the end of the launch. */
export interface EngineGraph {
  /** The six tonal voices and their gains: f, 1.5 f, the sub sine, 2 f, 3 f and the half voice. */
  engOsc: OscillatorNode;
  engG1: GainNode;
  engOsc2: OscillatorNode;
  engG15: GainNode;
  engSub: OscillatorNode;
  engSubG: GainNode;
  engOscD: OscillatorNode;
  engDG: GainNode;
  engOscT: OscillatorNode;
  engTG: GainNode;
  engOscH: OscillatorNode;
  engHG: GainNode;
  /** Their way out: drive into the shaper, low-pass, two formants, volume (about 0.19 at its loudest). */
  engDrive: GainNode;
  engFilt: BiquadFilterNode;
  engRes: BiquadFilterNode;
  engRes2: BiquadFilterNode;
  engGain: GainNode;
  /** The idle lope, added to `engGain`. */
  engLfo: OscillatorNode;
  engLfoG: GainNode;
  /** The turbo's whistle. */
  whineOsc: OscillatorNode;
  whineGain: GainNode;
  intakeFilt: BiquadFilterNode;
  intakeGain: GainNode;
  turboAirFilt: BiquadFilterNode;
  turboAirGain: GainNode;
  popFilt: BiquadFilterNode;
  popGain: GainNode;
  mechFilt: BiquadFilterNode;
  mechGain: GainNode;
  /** The burble: noise whose gain `burAM` is swung by `burMod`. */
  burFilt: BiquadFilterNode;
  burAM: GainNode;
  burMod: OscillatorNode;
  burModG: GainNode;
  /** The skid's noise and its tone. */
  skidFilt: BiquadFilterNode;
  noiseGain: GainNode;
  skidOsc: OscillatorNode;
  skidToneGain: GainNode;
}

/** The main output chain: its input `gir`, the soft clip `ws`, the device `hedef`, and meters on the input. */
export interface OutputChain {
  gir: GainNode;
  ws: WaveShaperNode;
  hedef: AudioNode;
  /** Left and right; empty where the platform has none. */
  an: AnalyserNode[];
  buf: Float32Array<ArrayBuffer>;
}

/** The voice of the exhaust pops: blast (`hb`, `hg`), crack (`rb`, `rg`) and thump (`osc`, `tg`). */
export interface PopVoice {
  ctx: AudioContext;
  ns: AudioBufferSourceNode;
  hb: BiquadFilterNode;
  rb: BiquadFilterNode;
  hg: GainNode;
  rg: GainNode;
  tg: GainNode;
  osc: OscillatorNode;
  out: GainNode;
  /** The settings it is tuned for. */
  pv: PopVoiceSettings;
}

/** What `engineTick` remembers from one frame to the next. Times are on the audio clock. */
export interface EngineMemory {
  profile: SoundProfile;
  time: number;
  /** The smoothed firing frequency (Hz) and pitch factor. */
  f: number;
  jitter: number;
  /** Last frame's inputs; `rpmP` is the heard speed. */
  gas: number;
  boost: number;
  clutch: number;
  gear: string;
  rpmP: number;
  wasRunning: boolean;
  /** Levels of the blow-off burst and the pop noise, and the pop's band (0: the profile's own). */
  bov: number;
  pop: number;
  popHz: number;
  bovReady: number;
  popReady: number;
  overrunUntil: number;
  /** The recent peak of the gas, and whether a lift would start a salvo. */
  gh: number;
  ga: boolean;
  /** The clutch pop: locked, due (0: none), armed at. */
  clK: boolean;
  clT: number;
  clS: number;
  /** The salvo in progress: its settings, pops left, next due, next level, next index, gap, start. */
  bA: LiftSalvo | ShiftSalvo | null;
  bN: number;
  bT: number;
  bL: number;
  bI: number;
  bG: number;
  bS: number;
  /** Start of the low-pass dip after an upshift. */
  sdT: number;
  /** The downshift trigger: armed, clutch released at (-1: not yet), speed at the shift, last forward gear. */
  dsA: boolean;
  dsR: number;
  dsR0: number;
  dsG: number;
  /** The downshift pattern: playing, its events, the next of them, and the last pattern (-1: none). */
  dsS: boolean;
  dsT: { time: number; level: number; crackle: boolean }[];
  dsI: number;
  dsP: number;
}

export const audio = {
  /** The one audio context. It comes with the first tap or key, together with `graph` and `noiseBuf`, and stays. */
  AC: null as AudioContext | null,
  /** The latency that the context has: balanced, playback or the platform's lowest. */
  AC_LAT: 'i' as 'n' | 'p' | 'i',
  /** Wall-clock time of a resume that is pending or has failed, ms; 0 for none. */
  AC_RES_T: 0,
  /** The main (ana) output chain; none when it is switched off or failed. */
  AC_ANA: null as OutputChain | null,
  /** The chain's compressor and its make-up gain. */
  AC_ANA_K: null as { k: DynamicsCompressorNode; g: GainNode } | null,
  /** `engGain`, `skidToneGain` and the other fixed nodes. */
  graph: null as EngineGraph | null,
  /** One second of white noise, the raw material of every noise voice. */
  noiseBuf: null as AudioBuffer | null,
  /** The effects bus; take it from `sfxOut()`. */
  SFX_BUS: null as GainNode | null,
  /** Stands in for the effects bus while one blow-off is being built. */
  BOV_KIS_OUT: null as GainNode | null,
  /** The bus of engine and tyres; take it from `motorBus()`. */
  MOTOR_BUS: null as GainNode | null,
  /** The motor bus is linked (bağlı) to the effects bus, by this gain: a new one each time. */
  MOTOR_BAGLI: false,
  motorEntrance: null as GainNode | null,
  /** Effects volume and menu music level, 0 to 1. */
  SFX_VOL: 1,
  MUS_LVL: 0.5,
  /** The screen (ekran) that the menus drew last; the music's timer plays only while it is the current one. */
  MUS_MENU_EKRAN: '',
  /** The pop voice; none before the first pop and after `silenceEngine`. */
  PV: null as PopVoice | null,
  /** How much later the engine is heard than its oscillators play, while the recorded layers' chain holds it back, s. */
  engineLag: 0,
  /** The memory of `engineTick`; none before its first call. */
  _state: null as EngineMemory | null,
};

/** The gear drop (vites düşüşü): after an upshift the heard speed glides down instead of jumping. */
export const VD = {
  on: false,
  /** The car it applies to. */
  S: null as HeardCar | null,
  /** The heard speed, rpm. */
  r: 0,
  /** The gap between heard and true speed at which the level dips fully, rpm, and the dip's weight. */
  d0: 400,
  w: 0,
  /** The clutch has been released since the drop began. */
  rel: false,
  /** The last forward gear; 0 for none. */
  g: 0,
  /** The drop's age, s, and last frame's true speed. */
  t: 0,
  p: 0,
};

/** The per-car layer (katman) over the synthesiser. */
export const KTM = {
  /** Intensity of the last profile that had a layer row. */
  sid: 2,
  /** This frame's pitch and gain factors; exactly 1 for a car without a row. */
  fMul: 1,
  gMul: 1,
  /** The share of equalised sound to fade to, 0 or 1. */
  mixHedef: 0,
  /** The last forward gear, and the start of the gear shimmer (-1: none). */
  gSon: 0,
  t0: -1,
};

/** The protection (koruma) that thins out exhaust pops on a device whose sound drops out. */
export const POPK = {
  /** 0 to 3; read it through `popkSeviye()`. */
  lvl: 0,
  init: false,
  /** Forced off by the stored value. */
  zorla0: false,
  /** The level rests on dropouts that were seen. */
  uyar: false,
  /** The heard profile plays its pops on the pop voice. */
  pv: false,
  /** Audio time of the last pop granted (-1: none), and those of the last second. */
  son: -1,
  kab: [] as number[],
  /** Pops asked for, granted and refused in this launch. */
  d: { den: 0, kab: 0, red: 0 },
  /** The dropout watch. Times are ms. */
  gz: {
    /** Time (-1: no base), events and seconds of the last reading, and when the base was taken. */
    w: -1,
    n: 0,
    dur: 0,
    t0: 0,
    liste: [] as Dropouts[],
    /** Time observed so far, and its value before which the level does not rise again. */
    oyun: 0,
    bekle: 0,
    /** The summary has been reported. */
    ozet: false,
  },
};

/** New dropouts found by one reading. */
export type Dropouts = [ms: number, events: number, seconds: number];

/** The watchdog (bekçi). Times are monotonic ms, and -1 means none. */
export const ACB = {
  /** The previous tick. */
  son: -1,
  /** The audio clock as last seen (s), and when it last moved. */
  ct: -1,
  w: 0,
  /** Since when the context has not been running. */
  kotuT: -1,
  /** Kicks given to a stopped clock, the time of the last, and whether it has yet to show an effect. */
  tekme: 0,
  tT: -1,
  bekle: false,
  /** The report after one unbroken minute: its start, and whether it is done. */
  poT: -1,
  po: false,
  /** The report after five minutes: done, the last tick counted, and the time counted. */
  po5: false,
  po5T: -1,
  po5A: 0,
  /** The two windows: time and counter of the last reading, dropouts and time in this window, windows done. */
  pW: -1,
  pN: -1,
  pD: 0,
  pS: 0,
  pF: 0,
};

/** `on` is 1 while the dynamometer plays the engine. */
export const DYSND = { on: 0 };
