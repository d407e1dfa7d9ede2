type Pair = [x: number, y: number];
type Point = Readonly<Pair>;
type Box = [x0: number, y0: number, x1: number, y1: number];

/** Wheels that are part of a skin's picture: their hubs, the tyre's radius and the rim's, in its pixels. */
export interface SkinWheels {
  c: readonly Point[];
  rT: number;
  rS: number;
}

/** What a skin can do beyond its looks. */
export interface SkinEffects {
  /** "Launch": the nose lifts. */
  kalkis?: 1;
  /** "Smoke": the colour of the tyre smoke, or two, and its description in Turkish. */
  duman?: string | readonly string[];
  m?: string;
}

export interface Skin {
  car: string;
  /** The same in every language. */
  label: string;
  /** Picture in the pose and frame of the car's base picture, so that the car's own lamps and arches fit it. */
  img: string;
  /** Picture for previews and shop cards. */
  prev: string;
  /** Wheels and parts are drawn over the picture; without it the picture is the complete car. */
  livery?: true;
  /** Special effects of its own, in place of those that `KFX` lists for its picture. */
  fx?: SkinEffects;
  /** Underglow colour that comes with the skin. */
  neon?: string;
  tek?: SkinWheels;
  /** For a picture in another pose: it faces left, with lettering at these places once mirrored; its arches lie here. */
  flipSrc?: true;
  flipText?: readonly (readonly [x: number, y: number, w: number, h: number])[];
  arcs?: readonly [rear: Point, front: Point];
  /** For a picture with lamps of its own: as on a car. `lensU`, `light` and `popupU` are worked out by the renderer. */
  lensPoly?: Pair[];
  lightAt?: Pair;
  popupPoly?: [Pair, Pair, Pair, Pair];
  popup?: Box;
  tailP?: [x: number, y: number, rx: number, ry: number, degrees: number];
  lensU?: Pair[];
  light?: Pair;
  popupU?: Pair[] | Box;
  /** The car pack that must be enabled for the skin to be offered. */
  yeni8?: true;
  a43?: true;
  f4?: true;
  s2?: true;
}

/** Every skin by id, in the order in which they are offered. */
export const SKINS: Record<string, Skin> = {
  r34_bay: { car: 'r34', label: 'DEEP BLUE', img: 'r34_skin_2', prev: 'r34_skin_2', livery: true, neon: '#00e0ff' },
  m2_proto: {
    car: 'm2',
    label: 'SPECTRUM PROTO',
    img: 'm2_skin_1',
    prev: 'm2_skinprev_1',
    tek: {
      c: [
        [344, 510.5],
        [1092, 510.5],
      ],
      rT: 102,
      rS: 79,
    },
  },
  hatch: { car: 'hatch', label: 'RUBY RUSH', img: 'hatch_skin_p', prev: 'hatch_skin_p', livery: true },
  golf: { car: 'golf', label: 'GOLDEN DUSK', img: 'golf_skin_p', prev: 'golf_skin_p', livery: true },
  sahin: { car: 'sahin', label: 'GRAVEL LEGEND', img: 'sahin_skin_p', prev: 'sahin_skin_p', livery: true },
  honda: { car: 'honda', label: 'YELLOW REDLINE', img: 'honda_skin_p', prev: 'honda_skin_p', livery: true },
  rx7: { car: 'rx7', label: 'CINDER SHADE', img: 'rx7_skin_p', prev: 'rx7_skin_p', livery: true },
  z350: { car: 'z350', label: 'ASHEN CLAW', img: 'z350_skin_p', prev: 'z350_skin_p', livery: true },
  evo8: { car: 'evo8', label: 'ACID VECTOR', img: 'evo8_skin_p', prev: 'evo8_skin_p', livery: true },
  impreza: { car: 'impreza', label: 'AZURE SUMMIT', img: 'impreza_skin_p', prev: 'impreza_skin_p', livery: true },
  c63: { car: 'c63', label: 'TURQUOISE HAZE', img: 'c63_skin_p', prev: 'c63_skin_p', livery: true },
  m2: { car: 'm2', label: 'PRISM PULSE', img: 'm2_skin_p', prev: 'm2_skin_p', livery: true },
  supra: { car: 'supra', label: 'AMBER GIANT', img: 'supra_skin_p', prev: 'supra_skin_p', livery: true },
  r34: { car: 'r34', label: 'GLACIAL SURGE', img: 'r34_skin_p', prev: 'r34_skin_p', livery: true },
  m3gtr: { car: 'm3gtr', label: 'COBALT TRACE', img: 'm3gtr_skin_p', prev: 'm3gtr_skin_p', livery: true },
  p993: { car: 'p993', label: 'TRIPLE HORIZON', img: 'p993_skin_p', prev: 'p993_skin_p', livery: true },
  lfa: { car: 'lfa', label: 'INFERNO APEX', img: 'lfa_skin_p', prev: 'lfa_skin_p', livery: true },
  huracan: { car: 'huracan', label: 'RAZOR LINE', img: 'huracan_skin_p', prev: 'huracan_skin_p', livery: true },
  passat_ks_a: { car: 'passat', label: 'OPAL SHIMMER', img: 'passat_kitskin_a', prev: 'passat_kitskin_a', livery: true, yeni8: true },
  fabiars_ks_a: { car: 'fabiars', label: 'GRAVEL FURY', img: 'fabiars_kitskin_a', prev: 'fabiars_kitskin_a', livery: true, yeni8: true },
  w124_ks_a: { car: 'w124', label: 'GOLDEN CREST', img: 'w124_kitskin_a', prev: 'w124_kitskin_a', livery: true, yeni8: true },
  leon_ks_b: { car: 'leon', label: 'FROST HEAT', img: 'leon_kitskin_b', prev: 'leon_kitskin_b', livery: true, yeni8: true },
  leon_ks_a: { car: 'leon', label: 'TROPHY CHARGE', img: 'leon_kitskin_a', prev: 'leon_kitskin_a', livery: true, yeni8: true },
  i20n_ks_b: { car: 'i20n', label: 'SKYWARD RALLY', img: 'i20n_kitskin_b', prev: 'i20n_kitskin_b', livery: true, yeni8: true },
  s2000_ks_a: { car: 's2000', label: 'SUNLIT TIDE', img: 's2000_kitskin_a', prev: 's2000_kitskin_a', livery: true, yeni8: true },
  scirocco_ks_a: { car: 'scirocco', label: 'THUNDER WAVE', img: 'scirocco_kitskin_a', prev: 'scirocco_kitskin_a', livery: true, yeni8: true },
  charger70_bl: { car: 'charger70', label: 'MIDNIGHT BOOST', img: 'charger70_skin_blower', prev: 'charger70_skin_blower', livery: true, a43: true },
  charger70_v5b: { car: 'charger70', label: 'CRIMSON TORQUE', img: 'charger70_skin_v5b', prev: 'charger70_skin_v5b', livery: true, a43: true },
  viperacr_v5: { car: 'viperacr', label: 'TWIN STRIKE', img: 'viperacr_skin_v5', prev: 'viperacr_skin_v5', livery: true, a43: true },
  charger69_v5: { car: 'charger69', label: 'DUST RUNNER', img: 'charger69_skin_v5', prev: 'charger69_skin_v5', livery: true, a43: true },
  camaro69_v5: { car: 'camaro69', label: 'WHITE IGNITION', img: 'camaro69_skin_v5', prev: 'camaro69_skin_v5', livery: true, a43: true },
  camarozl1_v5: { car: 'camarozl1', label: 'EMBER CIRCUIT', img: 'camarozl1_skin_v5', prev: 'camarozl1_skin_v5', livery: true, a43: true },
  cuda70_v3: { car: 'cuda70', label: 'PURPLE VENOM', img: 'cuda70_skin_v3', prev: 'cuda70_skin_v3', livery: true, a43: true },
  gt500_67_v3: { car: 'gt500_67', label: 'SILVER OUTLAW', img: 'gt500_67_skin_v3', prev: 'gt500_67_skin_v3', livery: true, a43: true },
  superbird70_v3: { car: 'superbird70', label: 'VOLT TALON', img: 'superbird70_skin_v3', prev: 'superbird70_skin_v3', livery: true, a43: true },
  transam77_v3: { car: 'transam77', label: 'MIDNIGHT FALCON', img: 'transam77_skin_v3', prev: 'transam77_skin_v3', livery: true, a43: true },
  fordgt05_v5: { car: 'fordgt05', label: 'POWDER MILE', img: 'fordgt05_skin_v5', prev: 'fordgt05_skin_v5', livery: true, a43: true },
  challenger70_v5: { car: 'challenger70', label: 'SOLAR FLARE', img: 'challenger70_skin_v5', prev: 'challenger70_skin_v5', livery: true, a43: true },
  gnx87_v5: { car: 'gnx87', label: 'NIGHT TURBO', img: 'gnx87_skin_v5', prev: 'gnx87_skin_v5', livery: true, a43: true },
  chevelle70_v5: { car: 'chevelle70', label: 'BURGUNDY BOLT', img: 'chevelle70_skin_v5', prev: 'chevelle70_skin_v5', livery: true, a43: true },
  demon170_v5: { car: 'demon170', label: 'LAUNCH CONTROL', img: 'demon170_skin_v5', prev: 'demon170_skin_v5', livery: true, a43: true },
  gt500_20_v5: { car: 'gt500_20', label: 'STRIKE BLUE', img: 'gt500_20_skin_v5', prev: 'gt500_20_skin_v5', livery: true, a43: true },
  db5_v5: { car: 'db5', label: 'PLATINUM GHOST', img: 'db5_skin_v5', prev: 'db5_skin_v5', livery: true, a43: true },
  mini65_v5: { car: 'mini65', label: 'MOUNTAIN RALLY', img: 'mini65_skin_v5', prev: 'mini65_skin_v5', livery: true, a43: true },
  etype61_v5: { car: 'etype61', label: 'EMERALD ARROW', img: 'etype61_skin_v5', prev: 'etype61_skin_v5', livery: true, a43: true },
  m765lt_v5: { car: 'm765lt', label: 'ACID STREAK', img: 'm765lt_skin_v5', prev: 'm765lt_skin_v5', livery: true, a43: true },
  golf8_ks_a: { car: 'golf8', label: 'SCARLET PLAID', img: 'golf8_kitskin_a', prev: 'golf8_kitskin_a', livery: true },
  golf8_ks_gumus: { car: 'golf8', label: 'SILVER STREAK', img: 'golf8_kitskin_gumus', prev: 'golf8_kitskin_gumus', livery: true },
  f40_lmcorsa: { car: 'f40', label: 'ENDURANCE STRIPE', img: 'f40_skin_lmcorsa', prev: 'f40_skin_lmcorsa', livery: true, f4: true },
  f40_grigio: { car: 'f40', label: 'SILVER MIST', img: 'f40_skin_grigio', prev: 'f40_skin_grigio', livery: true, f4: true },
  testa86_sunset: { car: 'testa86', label: 'SUNSET GLOW', img: 'testa86_skin_sunset', prev: 'testa86_skin_sunset', livery: true, f4: true },
  testa86_nero: { car: 'testa86', label: 'ONYX NIGHT', img: 'testa86_skin_nero', prev: 'testa86_skin_nero', livery: true, f4: true },
  f458_tricolore: { car: 'f458', label: 'TRIPLE STRIPE', img: 'f458_skin_tricolore', prev: 'f458_skin_tricolore', livery: true, f4: true },
  f50_blunotte: { car: 'f50', label: 'MIDNIGHT BLUE', img: 'f50_skin_blunotte', prev: 'f50_skin_blunotte', livery: true, f4: true },
  rs6c8_polis: { car: 'rs6c8', label: 'PURSUIT UNIT', img: 'rs6c8_skin_polis', prev: 'rs6c8_skin_polis_on', livery: true, s2: true },
};
