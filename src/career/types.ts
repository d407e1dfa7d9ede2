// The shapes of the career's records. Distances are metres from the start line, level speeds km/h,
// car speeds m/s, temperatures °C, grades fractions (0.06 = 6 % uphill), times seconds.

export type ChapterKey =
  | 'egitim'
  | 'sehir'
  | 'manevra'
  | 'kargo'
  | 'dag'
  | 'kis'
  | 'firtina'
  | 'ariza'
  | 'taksi'
  | 'yaris'
  | 'drag'
  | 'serit'
  | 'sokak'
  | 'polis'
  | 'uzun'
  | 'usta'
  | 'yuz'
  | 'yuz2'
  | 'takip'
  | 'kacak'
  | 'takip2';

/** A result grade, best first. */
export type Rank = 'S' | 'A' | 'B' | 'C';

/** A level by its chapter's index in `CHAPTERS` and its index in that chapter. */
export interface LevelRef {
  ch: number;
  idx: number;
}

export interface Chapter {
  name: string;
  desc: string;
  levels: Level[];
  /** Everything about the chapter is stored under this key. */
  key: ChapterKey;
  /** Side chapter: the chapter that it hangs on. */
  yan?: ChapterKey;
  /** A side chapter that nevertheless counts in the career percentage. */
  yuzde?: 1;
  /** Built, but left out of `CHAPTERS`. */
  off?: boolean;
}

/** A traffic light: each `cycle` begins with `red` seconds of red, shifted by `off`. */
export interface Light {
  d: number;
  cycle?: number;
  red?: number;
  off?: number;
}
export type LightState = 'red' | 'yellow' | 'green';

export type ProfilePoint = [distance: number, grade: number];

export interface Passenger {
  /** Averaged acceleration that the passenger bears without a loss of comfort, m/s². */
  limit: number;
  /** Least comfort at the finish, per cent. */
  min?: number;
  /** Weight of the comfort lost to wheelspin. */
  spinX?: number;
}

export interface Fault {
  /** Factor on the clutch's capacity. */
  clutch?: number;
  /** Factor on the brake force. */
  brake?: number;
  /** Misfiring engine. */
  mis?: boolean;
  /** Dead turbo. */
  turbo?: boolean;
  /** Blocked radiator. */
  heat?: boolean;
}

export interface Fare {
  pick: number;
  drop: number;
  /** Marks the fare as timed in the texts; the enforced time is its budget. */
  tmax?: number;
  tip?: number;
  fee?: number;
}

export interface CameraZone {
  a: number;
  b: number;
  lim: number;
}

/** A time gate: passing `d` adds `add` seconds to the limit. */
export interface Gate {
  d: number;
  add: number;
}

/** How lane traffic is spawned. */
export interface TrafficSettings {
  /** Metres between clusters. */
  gap?: number;
  /** Base speed of the bands. */
  v0?: number;
  /** Factor on all speeds. */
  vx?: number;
  /** One car a cluster, and a second with the chance `pair`. */
  solo?: boolean;
  pair?: number;
  /** Most cars in the 700 m ahead; 0 for no cap. */
  cap?: number;
  /** Speeds follow the player's. */
  rel?: boolean;
  /** A dense stretch. */
  jam?: { d: number; len: number; gapK?: number };
  /** No lorries. */
  noTir?: boolean;
}

/** What the traffic spawner needs: a level, or the configuration of free drive or a mission. */
export interface TrafficSource {
  goalDist?: number;
  traf?: TrafficSettings;
  y2?: number;
}

/** Overrides of the police chase's configuration for one level. */
export interface ChaseOverrides {
  startGap?: number;
  range?: number;
  followNeed?: number;
  chaseCap?: number;
  loseT?: number;
  maxT?: number;
  vLCap?: number;
  thFloor?: number;
  thCap?: number;
  /** The fugitive's speed as a factor of the player's, by the gap between them. */
  thRel?: [gap: number, factor: number][];
  thRelChase?: number;
  thBurstK?: number;
  thBurstDur?: number;
  thBurstMin?: number;
  thBurstMax?: number;
  thAcc?: number;
  thAccM?: number;
  evadeP?: number;
  fakeP?: number;
  aggrLcMin?: number;
  aggrLcMax?: number;
  nitroOn?: boolean;
  nitroLives?: number;
  nitroMax?: Record<number, number>;
  nudgeV?: number;
  hitCivil?: number;
  kafaOn?: boolean;
  kafaDv?: number;
  npcOn?: boolean;
  trfGap?: number;
  trfCap?: number;
  spkOn?: boolean;
  spkLives?: number;
  spkArm?: number;
  spkLat?: number;
  spkCd?: number;
  spkDodgeOn?: boolean;
  spkHudHint?: boolean;
  rankFast?: number;
  rankSlow?: number;
}

/** A level of the police series (takip: pursuit). */
export interface ChaseLevel {
  /** Difficulty: 0 easy, 2 hard. */
  sev: 0 | 2;
  /** The map. */
  harita: 'us' | 'eu' | 'fj' | 'bg' | 'jp';
  /** The fugitive's car. */
  suclu: 'rx7' | 'supra';
  /** What the level is meant to teach. */
  ipucu?: 'sq' | 'pit' | 'spike';
  emp?: 1;
  o: ChaseOverrides;
}

/** A level of the fugitive series (kaçak: fugitive). */
export interface EscapeLevel {
  /** Title in the mission's header. */
  ad: string;
  /** The maps it may run on. */
  harita: string[];
  /** Weather: clear, night or storm. */
  hava: 'acik' | 'gece' | 'firtina';
  /** Length of the escape. */
  kacisT: number;
  polis: { cops: number; spd: number; dmg: number; pin: number; atkK?: number; tipler?: number[] };
  emp: boolean;
  /** Seconds before the first EMP attack, and between two. */
  empIlk?: number;
  empAra?: number;
  /** Traffic: normal or dense. */
  trafik: 'norm' | 'yogun';
  /** Ends with the cargo plane. */
  ucak: boolean;
  /** Base tables: easy or hard. */
  tabana: 'kolay' | 'zor';
  /** Structures to demolish: kind, share of the escape at which it is set up, or a fixed place. */
  yik?: { t: 'Y1' | 'Y1B' | 'Y2'; f?: number; x?: number }[];
  /** The cutter's warning time and lining-up distance. */
  onTel?: number;
  onGap?: number;
}

/** What makes a level different; an absent key takes its default. Zero is a value: test presence. */
export interface LevelOptions extends TrafficSource {
  /** Marks the level as timed. The enforced limit is `LS.tlim`, the budget for the car driven. */
  tlim?: number;
  /** Factor on the time budget. */
  tmul?: number;

  night?: boolean;
  rain?: boolean;
  /** 1 snow, 2 snowstorm. */
  winter?: 1 | 2;
  overcast?: boolean;

  /** Constant grade, used when there is no `profile`. */
  grade?: number;
  profile?: ProfilePoint[];
  grip?: number;
  ice?: { a: number; b: number }[];
  iceGrip?: number;
  /** Snow chains are offered; `chainMax` is the speed allowed with them. */
  chainOk?: boolean;
  chainMax?: number;

  /** A fixed tank, litres; `fuelMin` is the least that a tank sized by the distance holds. */
  fuel?: number;
  fuelMin?: number;
  hotOil?: number;
  hotBrakes?: number;
  oilLim?: number;
  brkLim?: number;
  spdLim?: number;
  /** How far the car may roll back. */
  rollLim?: number;
  fault?: Fault;
  cargo?: Passenger;

  lights?: Light[];
  peds?: { d: number }[];
  stations?: number[];
  /** The stations as built, before they were moved off a map's bridges. */
  _st0?: number[];

  lanes?: number;
  radar?: CameraZone[];
  gates?: Gate[] | null;
  /** Stopped cars that block every lane but `free`, `deep` in a row, back from `d`. */
  pileup?: { d: number; free?: number; deep?: number }[];

  taxi?: { fares: Fare[]; minQ?: number };
  race?: { bots?: number; pow?: number; react?: number; needPos?: number };
  drag?: { dist: number; target: number };
  /** The pocket's centre and width. */
  park?: { c: number; w: number };
  brakeTest?: { v: number; d: number };
  sprint?: { target: number };
  shifts?: { need: number };
  spdGoal?: number;
  goalCap?: number;
  /** The level's own goal, start and failure. */
  check?: (dt: number) => boolean;
  init?: () => void;
  fail?: (dt: number) => string | null;

  /** Championship race; `y2` (with the keys below) in the second championship. */
  y100?: number;
  /** Recommended rating. */
  rec?: number;
  y2bots?: number;
  y2elim?: boolean;
  y2need?: number;
  needPos?: number;

  polis?: { cop?: number; pack?: number };
  takip?: ChaseLevel;
  kacak?: EscapeLevel;

  /** The level has been given its mid-run jam or hump. */
  rhythm?: 1;
}

export interface Level extends LevelOptions {
  /** Title, translated. */
  t: string;
  /** Goal text, translated. Show it through `lvlSureAciklama`, which puts in the real time. */
  g: string;
  /** Reward of the first win, coins. */
  r: number;
}

/** A vehicle of the lane traffic. It stands at `trfPos`, which marks its rear end. */
export interface Traffic {
  d0: number;
  /** Fractional only while overtaking. */
  lane: number;
  v: number;
  car: string;
  paint: number;
  /** Game time of the last warning about it, of its last push from behind, hard hit and block message. */
  warnT: number;
  rearT: number;
  hitT: number;
  blkT: number;
  /** Stands in a queue. */
  q: 0 | 1;
  wreck: 0 | 1;
  cop: 0 | 1;
  siren: 0 | 1;
  /** Only a picture. */
  noHit: 0 | 1;
  /** Driven by a mission's script. */
  conv: 0 | 1;
  msn: 0 | 1;
  /** In the heist: a car, or the convoy's tractor or trailer. */
  msn3: 0 | 1 | 'tir' | 'dorse';
  /** A police car of the cargo mission. */
  ku?: 1;
  /** A mission's car may wear a skin, and sort by another depth than its lane's. */
  skin?: string;
  zl?: number;
  /** Cruise speed, noted when the speed is first regulated. */
  vc: number | null;
  /** 0 car, 1 tractor-trailer, 2 box lorry. */
  tir: 0 | 1 | 2;
  /** A lorry's box colour, cab tint and picture. */
  boya: number;
  renk: number;
  spr: number | null;
  /** Length in metres, and as drawn (0 for cars). */
  len: number;
  lenPx: number;
  /** Game time at which it was last held up behind a lorry, and for how long it has been. */
  tkS: number;
  tkT: number;
  /** The lane that it is moving to. */
  lnT: number | null;
  /** Game time of the last side contact with the player. */
  yanT: number;
}

/** A standing queue across all lanes but `free`. */
export interface Jam {
  d: number;
  free: number;
  /** Per lane, where its last car stands. */
  tail: number[];
  warnT: number;
}

/** The search for the speed that makes up for a bot's reaction time; one simulated run a step. */
export interface GreenStart {
  ph: 0 | 1 | 2 | 3 | 4;
  dist: number;
  zones: CameraZone[] | null;
  /** How the trial runs treat the cameras. */
  mode: 0 | 2;
  d0: number;
  /** The time to be met. */
  T: number;
  /** Bounds of the speed factor, then (`al`, `ah`) of the acceleration factor at the top speed `v1`. */
  lo: number;
  hi: number;
  k: number;
  v1: number;
  al: number;
  ah: number;
  done: boolean;
  res: { v: number; a: number } | null;
}

/** A rival of a career race: a point on the road. */
export interface Bot {
  /** Its key among the peers. */
  uid: string;
  d: number;
  v: number;
  lane: number;
  laneCd: number;
  vmax: number;
  acc: number;
  react: number;
  /** Race clock at its finish. */
  fin: number | null;
  /** Seconds by which it finished after a player who jumped the start. */
  finW: number | null;
  car: string;
  /** Its look, as peers send it. */
  k: string;
  /** Caught by a camera: once a race (`rd`), or per zone as bits (`rz`); `rdF` is when. */
  rd: boolean;
  rz: number;
  rdF: number;
  /** Slowing for a camera. */
  rdS: boolean;
  /** Has had its green start; `gst` is the search for it and `gstK` the inputs of that search. */
  gs: boolean;
  gst: GreenStart | null;
  gstK: string;
}

/** The drag strip's opponent. */
export interface DragBot {
  v: number;
  x: number;
  /** Index among the forward gears. */
  gi: number;
  /** Seconds left without drive. */
  shiftT: number;
  /** Seconds since green. */
  t: number;
}

export interface Cop {
  d: number;
  v: number;
  /** Drawn lane, easing towards `tgt`. */
  lane: number;
  tgt: number;
  laneCd: number;
  mode: 'chase';
  role: 'lead' | 'wing';
  side: -1 | 1;
  /** Attack state and the seconds spent in it. */
  st: 'settle' | 'prep' | 'press' | 'back';
  stT: number;
  lockLane: number;
  dirtWarn: boolean;
  trf: Traffic;
}

/** The pursuit of the police chapter. */
export interface Pursuit {
  cops: Cop[];
  /** Catch meter, seconds. */
  catchT: number;
  /** Game times of the last danger, found-again and cut-off messages. */
  warnT: number;
  escMsgT: number;
  yieldT: number;
  /** Seconds stood near a patrol car. */
  stillT: number;
  /** 0 chased, 1 out of sight for `escT` seconds, 2 escaped. */
  esc: 0 | 1 | 2;
  escT: number;
  contact: boolean;
  /** The one car that may squeeze, or -1, and the earliest time of the next squeeze. */
  atk: number;
  atkCd: number;
  pressT: number;
  backT: number;
  /** A window in which the player may pull away, and the gap at its start. */
  duelT: number;
  duelD: number;
  /** The units hold back until this time. */
  wary: number;
  /** The one car allowed on the dirt, or -1. */
  dirtCop: number;
  started: boolean;
  pack: number;
  vmax: number;
  /** Helicopter: 0 none, 1 coming, 2 overhead. */
  heli: 0 | 1 | 2;
  dustA: number;
}

/** A replay's reward, to be settled by the server. */
export interface ReplayClaim {
  id: string;
  key: string;
  idx: number;
  perfect: boolean;
  mul: number;
  /** Taxi earnings. */
  tx?: number;
  /** Daily challenge. */
  dly?: 1;
  /** The server has counted it. */
  ack?: 1;
}

/** The state of one run. What a kind of level does not use stays at its default. */
export interface RunState {
  /** Level clock; it starts with the first running engine (`clockOn`). */
  t: number;
  clockOn: boolean;
  /** Time limit, 0 for none; gates add `bonusT`. */
  tlim: number;
  bonusT: number;
  /** Index of the next gate. */
  gi: number;
  /** Per crossing, how far its pedestrian has come, 0 to 1; no entry before they set out. */
  ped: (number | undefined)[];
  /** Distance at the previous test of the rules, and the furthest so far. */
  pd: number;
  maxD: number | null;
  /** Heights at the 61 boundaries of 60 slices of the route, with the lowest and the highest. */
  elev: { a: number[]; mn: number; mx: number } | null;

  /** Said once already: the mentor's tip, too fast for a station, hot oil, the drop point. */
  ustaStart: boolean;
  fastW: boolean[];
  oilWarned: boolean;
  dropWarn: boolean;
  /** Litres pumped and not yet paid for. */
  pumpAcc: number;
  fueling: boolean;
  wasFueling: boolean;

  /** Where the next traffic cluster goes, how many there were, and when passed cars were last removed. */
  trfD: number;
  trfK: number;
  trfPr: number;
  radar: (CameraZone & { hit: 0 | 1; warned: 0 | 1 })[];

  /** Taxi: current fare, rating, seconds of the ride, budget of each fare. */
  fare: number;
  phase: 'pick' | 'ride';
  q: number;
  ft: number;
  fareT: number[];
  taxiFast: boolean;
  wait: number;
  /** Seconds until the customer complains again. */
  qcd: number;
  late: boolean;
  taxiEarn: number;

  /** Lamps lit on a start light, 0 to 4. */
  lit: number;
  /** Drag: level time of staging and of green, the opponent and its distance, the player's time. */
  stageT: number | null;
  dragGo: number | null;
  bot: DragBot | null;
  botD: number | null;
  dragEl: number | null;
  /** Sprint: level time of the first movement. */
  t0: number | null;
  /** Shift test: `good` clean shifts in a row. */
  lastGear: string | null;
  shiftT: number | null;
  shiftOk: boolean;
  good: number;
  /** Brake test: 0 speed up, 1 brake now, 2 stopping. */
  ph: 0 | 1 | 2;
  /** Where the braking or the reversing began. */
  d0: number;
  /** Lessons: the car has been fast enough; seconds held in the rev band. */
  wasFast: boolean;
  hold: number;

  /** Bot race: `goT` is the game time of green (null in other levels), `t0y` that of the bots' start. */
  green: boolean;
  foul: boolean;
  goT: number | null;
  t0y: number | null;
  bots: Bot[];
  byName: Record<string, string>;
  pos: number | null;
  /** After a jumped start: seconds since the player's finish, the clock then, the tow truck was called. */
  penW: number | null;
  penT: number;
  penTow: boolean;
  pol: Pursuit | null;

  /** Why the run was lost. */
  reason: string;
  /** Counted for the interstitials. */
  adSay: boolean;
  perfect: boolean;
  /** `monoNow` of the win. */
  doneAt: number;
  /** The message that may show over the won card. */
  cardMsg: string;
  rank: Rank | null;
  /** The grade that the police and fugitive series report. */
  takipRank: Rank | null;

  replay: boolean;
  daily: boolean;
  /** What a reward ad multiplies on a first win. */
  adBase: number;
  /** The server cannot settle replays of this level yet. */
  rxYok: boolean;
  replayLimit: boolean;
  pay: number | null;
  replayPending: boolean;
  replayClaim: ReplayClaim | null;
  replayTx: number;
  /** The reward has been multiplied, by `x3m`. */
  x3: 0 | 1;
  x3m: number;

  /** Telemetry: start queued (at `evT0`), a replay, failure queued, win queued. */
  evS: boolean;
  evT0: number;
  evR: boolean;
  evF: boolean;
  evD: boolean;
  /** The fault badge as last measured: its faults as bits (-1 asks for a new measurement), text and width. */
  fltK: number;
  fltT: string;
  fltW: number;
}
