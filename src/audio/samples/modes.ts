// From a car to its mode, and to the car whose bank it plays in a hybrid one.
import { vehicle } from '../../vehicle/state';
import { __ES_AILE } from './cars.data';
import { PAR } from './hybrid/settings.data';
import { oncePerPair, words } from './keys';
import { __HB_SIL, H6_ARAC, H7_ARAC, ISTISNA, URETIM, VERI_ARAC } from './modes.data';
import { ES } from './state';
import { __DH, __HB_EGE, __HB_H8, __HB_H8V, type AddOn, type DemonVariant } from './variants.data';

const isHybrid = (addOn: AddOn): boolean => addOn.taban !== 'v5e';
const addOnsOf = (car: string): readonly AddOn[] => __HB_EGE[car] ?? [];

/** The hybrid modes. */
const MOD = new Set([
  ...Object.keys(PAR),
  ...Object.keys(__HB_EGE)
    .flatMap(addOnsOf)
    .filter(isHybrid)
    .map(({ id }) => id),
]);

/** Whether a mode is a hybrid one. */
export const modMu = (mode: string): boolean => MOD.has(mode);

/** The car's add-on variant of that name. */
export const addOnOf = oncePerPair((car, mode) => addOnsOf(car).find(({ id }) => id === mode));

export const demonVariantOf = (car: string, mode: string): DemonVariant | undefined =>
  car === __DH.arac ? __DH.mod[mode] : undefined;

/** The car whose bank and data (veri) this one has in a hybrid mode; none for a car that was never recorded. */
export function veriArac(car: string): string | undefined {
  const lender = addOnOf(car, URETIM.get(car) ?? '')?.veri ?? VERI_ARAC.get(car) ?? car;
  return __ES_AILE.has(lender) ? lender : undefined;
}

/** The engine whose bank a car plays in a hybrid mode. */
export const veriM = (car: string): string | undefined => __ES_AILE.get(veriArac(car) ?? '');

/** Cylinders of a car. */
export const SIL = (car: string): number => __HB_SIL.get(car) ?? 4;

function hybridModesOf(car: string): string[] {
  if (!veriArac(car)) return [];
  const modes = words('h1 h2 h3 h4 h5');
  if (H6_ARAC.includes(car)) modes.push('h6');
  if (H7_ARAC.includes(car)) modes.push('h7');
  if (__HB_H8.prof[car]) modes.push('h8', ...__HB_H8V.sira.filter((variant) => __HB_H8V.prof[car]?.[variant]));
  return modes;
}

/** The modes that a car can have. */
export function liste(car: string): string[] {
  const exception = ISTISNA.get(car);
  const modes = ['orj', ...hybridModesOf(car), ...(exception ? [exception] : [])];
  if (car === __DH.arac) modes.push(...Object.keys(__DH.mod));
  const addOns = addOnsOf(car).filter((addOn) => !isHybrid(addOn) || modes.includes(addOn.taban));
  return [...modes, ...addOns.map(({ id }) => id)];
}

const ifPossible = oncePerPair((car, mode) => (liste(car).includes(mode) ? mode : 'orj'));

/** The car's mode. Where stored choices count, it is that of the sample player, which follows them. */
export const sel = (car: string): string => (ES.fixed ? ifPossible(car, URETIM.get(car) ?? 'orj') : 'karar');

/** The choice (seçim): the active car's mode, if it is a hybrid one. */
export function secim(): string | undefined {
  const mode = sel(vehicle.CAR);
  return modMu(mode) ? mode : undefined;
}

/** Whether the mode plays the shared `rs6` bank. */
export const playsRs6 = (car: string, mode: string): boolean => (addOnOf(car, mode)?.taban ?? mode) === 'v5e';
