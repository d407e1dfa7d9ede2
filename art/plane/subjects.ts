// What each flat picture of the plane shows.
import type { PlaneOptions } from '../../src/crash3d/plane/format';

const BANK = (1.6 * Math.PI) / 180;
const BODY = ['govde', 'rampa'];

type Window = readonly [x0: number, y0: number, x1: number, y1: number];

export interface Subject {
  parts: readonly string[];
  options: Omit<PlaneOptions, 's' | 'q'>;
  /** The middle of a wreck's piece, about which it turns by `yaw`; mesh units. */
  centre?: readonly [x: number, y: number, z: number];
  yaw?: number;
  /** The part of the picture that is kept: from and to in metres ahead of the tail's tip, and above the road. */
  window?: Window;
  /** A piece of the wreck, which is drawn about its middle. */
  loose?: boolean;
}

const rolled = (degrees: number): Subject => ({
  ...{ parts: BODY, options: { roll: degrees * BANK } },
  // All alike, since one fades into the other.
  window: [-0.1, 0.6, 30.2, 12.8],
});
const single = (part: string, window: Window): Subject => ({ parts: [part], options: {}, window });
const broken = (part: string): Subject => ({ parts: [part], options: { karar: 0.8 }, loose: true });
const PIECES = { on: [1, [-0.53, 0, 0]], arka: [2, [0.4, 0, 0]], kanat: [3, [-0.1, 0.05, -0.55]] } as const;

const turned = Object.entries(PIECES).flatMap(([name, [kes, centre]]) =>
  Array.from({ length: 12 }, (_, step): [string, Subject] => [
    `p3_${name}_${`${step}`.padStart(2, '0')}`,
    { parts: BODY, options: { kes, karar: 0.35 }, centre, yaw: (step * Math.PI) / 6, loose: true },
  ]),
);

export const SUBJECTS: Record<string, Subject> = {
  r_0: rolled(0),
  r_m3: rolled(-3),
  r_m6: rolled(-6),
  r_p3: rolled(3),
  r_p6: rolled(6),
  elevator: single('elevator', [0, 4.6, 3, 5.6]),
  rudder: single('dumen', [0.5, 4.8, 3, 12]),
  // The gear slides up behind the upper edge.
  takim_ana: single('takim_ana', [14.4, 0, 18, 1]),
  takim_on: single('takim_on', [25, 0, 27.2, 1.15]),
  takim_ana_kirik: broken('takim_ana'),
  takim_on_kirik: broken('takim_on'),
  kuyruk: { parts: ['govde', 'dumen'], options: { kes: 2, karar: 0.35 }, window: [0.5, 5.15, 9, 12], loose: true },
  motor: { parts: ['govde'], options: { kes: 3, karar: 0.35 }, window: [14, 3.4, 22, 5.25], loose: true },
  govde_arka_yanik: { parts: BODY, options: { kes: 2, karar: 1 }, window: [0, 0, 16, 5.6], loose: true },
  ...Object.fromEntries(turned),
};
