// How each car sounds. A mode is the synthesiser alone ("orj"), one of the hybrid modes, or a way to the sample player.
import { byName, words } from './keys';

/** The production (üretim) table. Players cannot choose. */
export const URETIM = byName([
  [
    'h5',
    'golf m3gtr w124 viperacr db5 mini65 etype61 m765lt corsac polo12 focus2 megane3 egea p106 f40 testa86 f458 f50 g80 g70 fortegt stinger optima sonatan gcoupe tiburon elantran evox r34 m2 lfa p992 enzo p993 c63 camarozl1 cuda70 fordgt05 gnx87 gt500_20',
  ],
  ['h3', 'hatch sahin supra huracan supra90 evo8 p206'],
  ['h4', 's2000 z350'],
  ['h1', 'mclarenf1'],
  ['h7', 'mustanggt charger70 gt500_67 superbird70 transam77 challenger70 chevelle70'],
  ['h8a', 'passat'],
  ['ege', 'honda golf8 civicr i20n fabiars e60 leon scirocco'],
  ['ege3', 'impreza'],
  ['egev', 'c8z06'],
  ['v5e', 'rs6c8 devriye'],
  ['v7t', 'camaro69 charger69'],
  ['d4', 'demon170'],
]);

/** The mode in which a car is heard through the sample player, an exception (istisna). */
export const ISTISNA = byName([
  ['v5e', 'rs6c8 devriye'],
  ['v7t', 'camaro69 charger69'],
  ['karar', 'demon170'],
]);

/** Cars that take another's bank and data (veri). */
export const VERI_ARAC = byName([['rs6c8', 'devriye']]);

/** The cars that have the mode "h6". */
export const H6_ARAC = words('passat scirocco i20n');
/** The cars that have the mode "h7". */
export const H7_ARAC = words('superbird70 transam77 charger70 chevelle70 challenger70 gt500_67 mustanggt');

/** Cylinders (silindir), where they are not four. */
export const __HB_SIL = byName([
  [6, 'supra passat w124 gnx87 db5 etype61 g80 g70 stinger gcoupe tiburon supra90 r34 m2 z350 p992 p993'],
  [8, 'm3gtr c8z06 charger69 charger70 camaro69 camarozl1 cuda70 gt500_67 superbird70 transam77 fordgt05 challenger70 chevelle70 demon170 gt500_20 m765lt f40 f458 rs6c8 mustanggt c63'],
  [10, 'huracan e60 viperacr lfa'],
  [12, 'mclarenf1 testa86 f50 enzo'],
]);
