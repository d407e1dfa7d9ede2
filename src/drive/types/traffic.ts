// The lane traffic: what a level asks for, and the vehicles on the road. Distances are metres from the start line,
// a level's speeds km/h, a vehicle's m/s, times seconds.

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
  /** In the police chase: 1 the thief, 2 a patrol car. */
  msn: 0 | 1 | 2;
  /** In the heist: the convoy's tractor, its load, the crew bot, or a police car. */
  msn3: 0 | 'tir' | 'dorse' | 'bot' | 'cop';
  /** A police car of the cargo mission. */
  ku?: 1;
  /** Its number; its wreck is drawn in its place; it has been drawn with its own light bar in this frame. */
  ci?: number;
  kz3?: 0 | 1;
  gl3?: 0 | 1;
  /** It brakes; its wheels have locked, and where; how far a light hit has swung it. */
  brk?: 0 | 1;
  kilit?: 0 | 1;
  kPos?: number;
  salA?: number;
  /** The player's near miss of it has been counted. */
  nm?: 1;
  /** In the police chase: its lane as last seen, and the game times of its last change of lane and light hit. */
  kLn?: number;
  kLnT?: number;
  softT?: number;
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
