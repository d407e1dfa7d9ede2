import type { Plane } from '../types';

/** A plane at a place, a height and a speed, with its gear down. */
export const kuUcakYeni = (x: number, h: number, v: number): Plane => ({
  ...{ x, h, v, vy: 0, th: 0, qr: 0, thr: 0.55, gnd: h <= 0 },
  ...{ ramp: 0, rampCmd: 0, flap: 0, gear: 1, gearPos: 1 },
  ...{ uyari: null, kirik: false, yavasUy: false, vHedef: null, tt: 0 },
  ...{ stall: false, stallL: false, stK: 0, buf: 0, alpha: 0, aS: 10 },
  ...{ tail: false, tailWas: false, tailNew: false, tailT: 0 },
  ...{ roll: 0, salTh: 0, pervW: 0, pervA: 0, flapG: 0, elev: 0, rud: 0, cinYaw: 0, sin: false },
});
