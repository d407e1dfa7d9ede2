/** Cars that came with later app releases stay hidden until the installed app is new enough ("açık": open). */
import { own } from '../core/json';
import { apkSurum, zqKbuild } from '../host/appBuild';
import { CAR_PRICES } from '../rules/carTables';

type Pack = Readonly<Record<string, 1>>;

const pack = (cars: string): Pack => Object.fromEntries(cars.split(' ').map((car) => [car, 1]));

export const YENI8 = pack('w124 scirocco s2000 passat e60 leon fabiars i20n');
export const A430_ACIK = pack('viperacr charger69 charger70 camaro69 camarozl1');
export const A431_ACIK = pack(
  'cuda70 gt500_67 mclarenf1 superbird70 transam77 fordgt05 challenger70 gnx87 chevelle70 demon170 gt500_20 db5 mini65 etype61 m765lt',
);
export const Y7_ACIK = pack('corsac polo12 focus2 megane3 egea p106');
export const F4_ACIK = pack('f40 testa86 f458 f50');
export const S2_ACIK = pack(
  'g80 g70 fortegt stinger optima sonatan gcoupe tiburon elantran supra90 evox rs6c8 mustanggt',
);
const ENZO = pack('enzo');
const ENZO_ACIK = true;

/** The oldest app build that has the pack of eight new cars. */
export const YENI8_VC = 428;
/** The oldest app build that has the car pack `a430`. */
export const A430_VC = 430;
/** The oldest app build that has the car pack `y7`. */
export const Y7_VC = 431;
/** The oldest app build that has the car pack `f4`. */
export const F4_VC = 431;
/** The oldest app build that has the car pack `s2`. */
export const S2_VC = 431;

function gate(members: Pack, leastBuild: number): (car: string) => boolean {
  return (car) => Object.hasOwn(members, car) && zqKbuild() >= leastBuild && (own(CAR_PRICES, car) ?? 0) > 0;
}

export const yeni8Acik = (): boolean => (apkSurum() ?? 0) >= YENI8_VC;
export const a430Acik = gate(A430_ACIK, A430_VC);
/** Opens with build 430, whatever its name says. */
export const a431Acik = gate(A431_ACIK, A430_VC);
export const y7Acik = gate(Y7_ACIK, Y7_VC);
export const f4Acik = gate(F4_ACIK, F4_VC);
export const s2Acik = gate(S2_ACIK, S2_VC);
const enzoGate = gate(ENZO, A430_VC);
/** Whether the car `enzo` is on offer. */
export const enzoAcik = (): boolean => ENZO_ACIK && enzoGate('enzo');

const GATES: [Pack, (car: string) => boolean][] = [
  [YENI8, yeni8Acik],
  [A430_ACIK, a430Acik],
  [A431_ACIK, a431Acik],
  [Y7_ACIK, y7Acik],
  [F4_ACIK, f4Acik],
  [S2_ACIK, s2Acik],
  [ENZO, enzoAcik],
];

/** 1 for a car that may not be chosen, owned, counted or drawn yet. Each read asks its gate anew. */
export const CARS_PENDING: Readonly<Record<string, 0 | 1>> = Object.create(
  null,
  Object.fromEntries(
    GATES.flatMap(([members, open]) =>
      Object.keys(members).map((car) => [car, { enumerable: true, get: () => (open(car) ? 0 : 1) }]),
    ),
  ),
);
