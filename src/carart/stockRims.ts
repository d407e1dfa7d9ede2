import { apkSurum } from '../host/appBuild';
import { drawable } from '../shell/decoded';
import { imgOk } from '../shell/images';
import { vehicle } from '../vehicle/state';
import { drawPlainRim, type RimClass } from './plainRims';
import { clipCircle, drawCentred, type Surface, strokeCircle } from './surfaces';

const cars = (ids: string): ReadonlySet<string> => new Set(ids.split(' '));

/** The cars with super-sport (`s`) and classic (`k`) factory rims ("stok jant"), and those with the second style. */
const STOK_JANT = {
  s: cars('huracan lfa enzo p992 p993 c8z06 mclarenf1 m765lt fordgt05 viperacr f458 f50'),
  k: cars(
    'charger69 charger70 camaro69 cuda70 gt500_67 superbird70 challenger70 chevelle70 transam77 gnx87 db5 etype61 mini65 f40 testa86',
  ),
  b: cars(
    'db5 etype61 mini65 gnx87 enzo p992 p993 mclarenf1 fordgt05 golf8 i20n leon scirocco civicr z350 impreza passat c63 r34 camarozl1 demon170 gt500_20',
  ),
};

/** The shift ("kayma") that centres the rim of each picture, in half sides. */
const STOK_JANT_KAY: Record<string, readonly [dx: number, dy: number]> = {
  wheel_stok_k_a: [0.0254, -0.0006],
  wheel_stok_k_b: [-0.006, -0.1171],
  wheel_stok_n_a: [-0.0001, -0.0189],
  wheel_stok_n_b: [0.0042, 0.0062],
  wheel_stok_s_a: [0.0065, 0.0005],
  wheel_stok_s_b: [0.0037, -0.0248],
};

export const STOCK_RIM_PICTURES = Object.keys(STOK_JANT_KAY);
/** The picture that lends its tyre to all stock rims. */
export const SHARED_TYRE = 'wheel_stok_n_b';
/** The first app build that carries the pictures. */
const STOK_JANT_APK = 430;

/** A rim's radius as a share of its tyre's, and the tyre's as a share of a wheel picture's half side. */
export const RIM_IN_TYRE = 0.78;
export const TYRE_IN_PICTURE = 0.9375;

/** The class of a car's stock rims. */
export function stokJantSinif(car = vehicle.CAR): RimClass {
  if (STOK_JANT.s.has(car)) return 's';
  return STOK_JANT.k.has(car) ? 'k' : 'n';
}

/** The style of a car's stock rims. */
export const stokJantStil = (car = vehicle.CAR): 'a' | 'b' => (STOK_JANT.b.has(car) ? 'b' : 'a');

/** The name of a car's stock-rim picture. */
export const stokJantAd = (car = vehicle.CAR): string => `wheel_stok_${stokJantSinif(car)}_${stokJantStil(car)}`;

/** Whether the pictures may be asked for. */
export const stokJantGorsel = (): boolean => (apkSurum() ?? STOK_JANT_APK) >= STOK_JANT_APK;

/** Draws a car's factory rim of radius `rim`: its picture, or without that a plain one of its class. */
export function drawStockRim(g: Surface, cx: number, cy: number, rim: number, car = vehicle.CAR): void {
  const name = stokJantAd(car);
  const hasTyre = stokJantGorsel() && imgOk(SHARED_TYRE);
  if (!stokJantGorsel() || !imgOk(name)) {
    drawPlainRim(g, cx, cy, rim, stokJantSinif(car));
    return;
  }
  const tyre = rim / RIM_IN_TYRE;
  const half = tyre / TYRE_IN_PICTURE;
  const [dx, dy] = STOK_JANT_KAY[name];
  g.save();
  clipCircle(g, cx, cy, tyre - 0.5);
  if (hasTyre) {
    drawCentred(g, drawable(SHARED_TYRE), cx, cy, half);
    clipCircle(g, cx, cy, 1.05 * rim);
  } else {
    g.fillStyle = '#16181e';
    g.fill();
  }
  drawCentred(g, drawable(name), cx + dx * half, cy + dy * half, half);
  g.restore();
  // Keeps the removal of a dark background from running into a dark tyre.
  strokeCircle(g, cx, cy, tyre - 1.5, 'rgba(0,0,0,0.85)', 3);
}
