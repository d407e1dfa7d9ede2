// Which recorded engine belongs to which car, and where its bank lies.
import { anahtar, byName, words } from './keys';

/** The red line onto which a car's bank is stretched, rpm. */
export const __ES_HARITA = byName([
  [4800, 'corsac polo12 focus2 megane3 egea'],
  [5200, 'transam77'],
  [5500, 'gnx87 db5 etype61'],
  [5600, 'charger69 charger70 camaro69 cuda70 gt500_67 superbird70 challenger70 chevelle70'],
  [6000, 'g80'],
  [6300, 'g70 stinger'],
  [6400, 'camarozl1'],
  [6500, 'fordgt05 demon170 mini65 fortegt optima sonatan elantran'],
  [6800, 'testa86 gcoupe tiburon rs6c8'],
  [7000, 'viperacr supra90 evox'],
  [7200, 'hatch sahin honda supra huracan m3gtr c8z06 golf8 civicr i20n fabiars passat e60 leon scirocco s2000 w124 p106 evo8 impreza r34 m2 lfa golf z350 p992 enzo p206 p993 c63'],
  [7500, 'mclarenf1 gt500_20 mustanggt'],
  [7800, 'f40'],
  [8100, 'm765lt'],
  [8500, 'f50'],
  [9000, 'f458'],
]);

/** Each car's own engine. */
export const __ES_AILE = new Map([...__ES_HARITA.keys()].map((car) => [car, `C_${car}`]));

/** The shared engine of a car that has none of its own. */
export const HEDEF = byName([
  ['rs6', 'devriye rs6c8'],
  ['camaro69', 'camaro69'],
  ['demon170', 'demon170'],
]);

/** Cars whose samples are played brighter (açık) or darker (koyu). */
export const __ES_KARAKTER = byName<'acik' | 'koyu'>([
  [
    'acik',
    'civicr i20n fabiars leon scirocco s2000 focus2 megane3 evox evo8 p206 golf8 m2 r34 supra supra90 m3gtr viperacr gt500_20 c8z06 m765lt f40 f458 huracan lfa mclarenf1 f50 enzo impreza fortegt elantran p992 p993 c63',
  ],
  ['koyu', 'w124 passat sonatan optima g80 egea'],
]);

/** Cars that take the version for turbos even without the upgrade. */
export const __ES_TURBO = new Set(
  words(
    'supra golf8 civicr i20n fabiars passat leon scirocco gnx87 m765lt corsac polo12 focus2 megane3 egea f40 fortegt optima sonatan tiburon elantran supra90 evox rx7 evo8 impreza r34 m2 p992 p993',
  ),
);

/** The output level (seviye) of each car's own engine in the two-node player. The banks are all stored equally loud. */
export const __ES_SEVIYE = new Map([...__ES_AILE.values()].map((engine) => [engine, 0.15]));

interface SingleVoiceSettings {
  /** The share that is kept of the differences between the recorded levels (sıkıştır: compress). */
  sikistir: number;
  /** The low-pass at closed and at full throttle, Hz. */
  gazLp: readonly [closed: number, open: number];
  seviye: number;
}

/** The engines that are played one loop at a time. */
export const __ES_V7 = byName<SingleVoiceSettings>([
  [{ sikistir: 0.35, gazLp: [1800, 9000], seviye: 1.637 }, 'C_sahin'],
  [{ sikistir: 0.35, gazLp: [1500, 7000], seviye: 0.644 }, 'C_corsac'],
  [{ sikistir: 0.35, gazLp: [1500, 9000], seviye: 0.588 }, 'C_camaro69 C_charger69'],
]);

/** The engines that have a clean bank. */
export const V7T = new Set(words('C_camaro69 C_charger69'));

/** Engines that borrow another's bank. */
export const VERI_ALIAS = byName([
  ['A_I4', 'A_SAHIN A_HONDA'],
  ['C_camaro69', 'C_charger69'],
]);

const WITHOUT_OWN_BANK = words('C_c8z06 C_civicr C_i20n C_scirocco C_charger69 C_camaro69 C_rs6c8');

/** The file of each bank key. One file serves the three versions of a car. */
export const __ES_DIS: ReadonlyMap<string, string> = new Map([
  ...[...__ES_AILE.values()]
    .filter((engine) => !WITHOUT_OWN_BANK.includes(engine))
    .flatMap((engine) => words('a6a a6b a6c').map((version) => [anahtar(engine, version), `es/a6a__${engine}`] as const)),
  ['v5e:rs6', 'es/v5e__rs6'],
  ...[...V7T].map((engine) => [anahtar(engine, 'v7t'), 'es/v7t__C_camaro69'] as const),
]);
