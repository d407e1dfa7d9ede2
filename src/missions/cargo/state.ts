/** The cargo plane's one record, which the career's fugitive series runs on too. */

import { roundTo } from '../../core/math';
import type { HitClass } from '../../crash3d/body/body';
import type { Hub } from '../../crash3d/plane/renderer';
import { freshStage, STAGE } from '../../crash3d/state';
import { LONG_AGO } from '../../drive/lanes';
import type { TrafficSource } from '../../drive/types/traffic';
import { MSN3_TRF } from '../heist/traffic';
import type { Demolition } from './demolition/types';
import type { Cue } from './radio/cue';
import type { Transmission } from './radio/transmission';
import type { CrashCause, CrashNote, FugitiveRun, PlayerRoll } from './series/types';
import type { PlaneEngines } from './sound/engine/voice';
import { KU_CFG } from './tuning.data';
import type {
  BoardingCar,
  CargoResult,
  Controls,
  Corridor,
  Difficulty,
  DifficultyRow,
  DriveHistory,
  FinalCamera,
  FinalSqueeze,
  Grip,
  Harpoon,
  Lever,
  Message,
  ObstacleKind,
  Phase,
  Plane,
  PlaneDamage,
  PlaneWreck,
  PoliceCar,
  RatingScale,
  Touchdown,
  WarningHorn,
} from './types';
import type { Variant } from './variant';

/** Counts and measures of a run. */
const freshStatistics = () => ({
  ...freshStage().st,
  /** The touchdown: sink rate and class, and 1 after a hard one. */
  inisVy: null as number | null,
  inisSonuc: null as Touchdown | null,
  hasar: 0,
  /** Police hits on the player, and police cars crashed. */
  copHit: 0,
  copKaza: 0,
  /** The take-off: lift-off speed (km/h), metres left at the safe height, the obstacle, and the height at the win. */
  kalkisV: null as number | null,
  kalkisPay: null as number | null,
  engel: null as ObstacleKind | null,
  zaferH: null as number | null,
  /** The plane's damage points. */
  pdmg: [] as PlaneDamage[],
  pdmgSum: 0,
  tailN: 0,
  stallN: 0,
  /** Tail strikes, as the radio counts them. */
  kuyruk: 0,
  // The police
  ramN: 0,
  yanN: 0,
  kayma: 0,
  onFrenHit: 0,
  onFrenTel: 0,
  onFrenBas: 0,
  onFren: 0,
  npcGizli: 0,
  enkazGizli: 0,
  enkazCarp: 0,
  kacinN: 0,
  kacinSerit: 0,
  kacinYavas: 0,
  sirBoz: 0,
  /** Why police cars have crashed. */
  kazaNeden: {} as Partial<Record<CrashCause, number>>,
  kazaLog: [] as CrashNote[],
  /** Wrecks that follow a simulated body, and their kinds of hit; crashes drawn flat, and those that are simulated. */
  kzf: 0,
  kzfSinif: {} as Partial<Record<HitClass, number>>,
  takla2d: 0,
  kzf2d: 0,
  /** Police cars pushed off civilians, and hits on the player's rear. */
  sivilAyir: 0,
  arkaTepki: 0,
});

/** What every run begins with. Whatever a run may set stands here, or it would reach into the next. */
const freshRun = () => ({
  ...freshStage(),
  on: false,
  ph: 'off' as Phase,
  /** Seconds in the phase, and what is left of the radio call, the crash and the victory. */
  tPh: 0,
  radioT: KU_CFG.radioT,
  cakT: 0,
  zT: 0,
  /** 1 in a run of the daily mission, 2 once that is reported; the career level that it is played for. */
  gorev: 0 as 0 | 1 | 2,
  sp: null as FugitiveRun | null,
  /** What this run does in its own way. */
  variant: {} as Variant,
  res: null as CargoResult | null,
  st: freshStatistics(),

  // The road
  /** The map's index, the car's place at the start, and whether the flat loop has taken the place of Europe's route. */
  harita: null as number | null,
  yuva: null as number | null,
  duzluk: false,
  /** Whether it was night before the run; null until it has changed that. */
  nOnce: null as boolean | null,
  kor: null as Corridor | null,
  /** How near the mountain stands. */
  mz: 'kolay' as Difficulty,
  /** No more civilians. */
  noTrf: false,

  // The plane
  /** The car drives itself, and the player flies; for so long he has been waiting for the controls. */
  oto: false,
  btnT: 0,
  P: null as Plane | null,
  car: { x: 0, v: 0, st: 'surus', bt: 0, bx0: null, bv0: 0, relX: null, relV: 0 } as BoardingCar,
  wr: null as PlaneWreck | null,
  /** The levers of throttle and stick, and what this frame makes of them. */
  thrCmd: 0.5,
  joy: 0,
  inp: { thr: 0.5, joy: 0, gaz: false, up: false, dn: false } as Controls,
  ptr: new Map<number, Grip>(),
  /** The nose at the last check for obstacles. */
  nPrev: null as number | null,
  /** Tyre marks after the touchdown: time left, time to the next, strength; and the wait for the nose wheel's smoke. */
  izT: 0,
  izAc: 0,
  izK: 0,
  dumanBurun: 0,
  /** For so long too fast for boarding, and when the last warning came. */
  hizUyT: 0,
  hizMsgT: LONG_AGO,
  stallWas: false,
  /** Switch clicks, ramp end stops, runs of its hydraulics, contacts with the road, and frames with sparks. */
  ...{ tikN: 0, clunkN: 0, hidN: 0, rampaTemas: 0, kivN: 0 },

  // Camera
  cdx: 0,
  cdy: 0,
  /** The attitude that the artificial horizon shows. */
  ai: null as { roll: number; pitch: number } | null,
  /** The final camera, its last error, and whether the staged cinematic covers the screen instead. */
  zc: null as FinalCamera | null,
  sinHata: '',
  sinOv: false,

  // The player's car in the escape
  hp: KU_CFG.hp0,
  /** The player's rollover. */
  pk: null as PlayerRoll | null,
  slowK: 1,
  /** His speed in the last frame, its smoothed change, and the time of the last police hit. */
  spPrev: null as number | null,
  accP: 0,
  lastHitT: LONG_AGO,
  /** Gear changes: perfect, poor, missed; and near misses. */
  vitesN: { kusursuz: 0, kotu: 0, kacirdi: 0 },
  nmN: 0,

  // The police
  cops: [] as PoliceCar[],
  copWaveI: 0,
  /** For so long the player has been boxed in. */
  pinT: 0,
  kopus: false,
  zor: null as Difficulty | null,
  zorV: null as DifficultyRow | null,
  Z: null as RatingScale | null,
  agr: 1,
  /** The waits for replacements, the pause between two brake checks, and the cars lost to traffic. */
  resp: [] as number[],
  judoBk: 0,
  judoN: 0,
  barN: 0,
  /** The car behind the player, the one that may attack next, and the one that does. */
  rearC: null as PoliceCar | null,
  kesC: null as PoliceCar | null,
  atkC: null as PoliceCar | null,
  fin: null as FinalSqueeze | null,
  emp: null as Harpoon | null,
  /** The wait before the next harpoon, the history by which it is judged, and the pauses of its sounds. */
  empBek: 1e9,
  empH: null as DriveHistory | null,
  empSarjT: 0,
  gerT: 0,

  // Picture
  msg: null as Message | null,
  /** The city lights and the haze have been drawn behind the cars. */
  arkaVar: false,
  /** The propellers as last drawn. */
  glHub: [] as Hub[],
  /** Where each lever is drawn: its goal, the start and the share of its way, and its place. */
  swGor: {} as Partial<Record<Lever, { v: number; a: number; t: number; cur: number }>>,
  /** The small gauges: exhaust temperatures, oil's temperature and pressure, fuel. */
  motor: null as { egt: number[]; yag: number; yb: number; yakit: number } | null,

  // Sound and radio
  ses: null as PlaneEngines | null,
  hidSes: null as { out: GainNode; sources: OscillatorNode[] } | null,
  rad: null as Transmission | null,
  horn: null as WarningHorn | null,
  /** The line on the radio, under both its names, those that wait, the silence before the next. */
  dlg: null as Cue | null,
  pm: null as Cue | null,
  dlgQ: [] as Cue[],
  dlgBos: 0,
  /** For each group of lines the time of its last request, and the variant chosen. */
  dlgSon: {} as Record<string, number | undefined>,
  dlgVar: {} as Record<string, number | undefined>,
  stWas: false,

  // The career's horn and headlight flash: held, for how long, and whether the long press has fired
  kornaBas: false,
  kornaSure: 0,
  kornaTet: false,
  selBas: false,
});

/** The cargo plane's state. It is one object for good, since the wrecks and their effects share it. */
export const KU: ReturnType<typeof freshRun> = Object.assign(STAGE, freshRun());

/** Makes the record new. */
export function kuYeni(): void {
  Object.assign(KU, freshRun());
}

const now = (): number => roundTo(KU.t, 2);

function kuLog(phase: Phase): void {
  KU.log.ph.push([phase, now()]);
}

export function kuFaz(phase: Phase): void {
  KU.ph = phase;
  KU.tPh = 0;
  kuLog(phase);
}

/** What falls beside the road in this run. */
export const kuYkYk = (): Demolition | null => KU.sp?.yk ?? null;

/** Whether it comes down on the police just now, in slow motion. */
export const kuYkSinOn = (): boolean => KU.on && Boolean(kuYkYk()?.cin);

export function kuUcakHasar(tip: PlaneDamage['tip'], points: number): void {
  KU.st.pdmg.push({ t: now(), tip, m: points });
  KU.st.pdmgSum += points;
}

/** What the mission hands to the traffic spawner: no civilians once the plane comes, and the heist's density. */
export const KU_TRF: TrafficSource = {
  get goalDist() {
    return KU.noTrf ? 1 : 1e9;
  },
  get traf() {
    return MSN3_TRF.traf;
  },
};
