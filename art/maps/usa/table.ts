/*
 * Describes the scenery of the usa map as plain data: a list of named regions, each holding its
 * layers. The helpers from layers build most layer objects from positional numbers, while ggK,
 * tramvay and taksi are written out as literals. Regions refer to sheets by string only: the
 * roadside blocks name usAgac or laAgac, which the last entry declares, so a renamed sheet must be
 * changed in both places. Nothing is computed here beyond the helper calls, which run once when
 * the module loads.
 */
import { band, landmark, passage, sheet } from '../layers';
import type { MapTable } from '../table';

/**
 * The entries from sf to ny carry a length; passages, bridge and roadside have none and only group
 * layers. The cells lists repeat numbers and end in -1, so duplicates and list length are part of
 * the data, and tidying them would change it.
 */
export const USA: MapTable = {
  name: 'usa',
  regions: [
    {
      name: 'sf',
      length: 1800,
      layers: [
        band('sfU', 1, 165, 0.05, 2, { solid: 20 }),
        landmark('ggUz', 900, 150, 0.035, 8, 1550),
        band('sfO', 2, 125, 0.16, 0, { solid: 16 }),
        band('sfY', 3, 170, 0.45, -24, { night: 2, solid: 24, free: 35 }),
        { name: 'tramvay', width: 100, height: 44, night: 2, lights: true, free: 0 },
      ],
    },
    {
      name: 'gg',
      length: 1100,
      water: 40,
      layers: [
        {
          name: 'ggK',
          keys: ['ggK1', 'ggK2', 'ggK3'],
          width: 1400,
          height: 160,
          night: 1,
          lights: true,
          place: { factor: 0.06, base: 0, left: -800 },
        },
      ],
    },
    {
      name: 'col',
      length: 1600,
      layers: [
        band('colU', 1, 145, 0.03, 1, { solid: 24, lights: false }),
        band('colO', 2, 135, 0.18, 2, { solid: 16 }),
      ],
      roadside: { sheet: 'laAgac', cells: [3, 3, 4, 4, 8, 9, -1, -1, -1, -1, -1, -1] },
    },
    {
      name: 'la',
      length: 2600,
      layers: [
        band('laU', 1, 140, 0.035, 3, { solid: 20 }),
        landmark('hwd', 760, 170, 0.045, 4, 1300),
        landmark('ladt', 620, 175, 0.1, 3, 850),
        band('laO', 2, 140, 0.16, 1, { solid: 12 }),
        landmark('kavsak', 1100, 165, 0.3, -1, 1900),
        band('laY', 3, 165, 0.45, -14, { night: 2, solid: 20 }),
      ],
      roadside: { sheet: 'laAgac', cells: [0, 0, 1, -1, -1, -1, -1, -1, -1, -1, -1, -1] },
    },
    {
      name: 'krs',
      length: 1200,
      layers: [band('krsU', 1, 124, 0.03, 1, { solid: 30 }), band('krsO', 1, 150, 0.18, 2, { solid: 20 })],
      roadside: { sheet: 'usAgac', cells: [1, 1, 4, 5, -1, -1, -1, -1, -1, -1, -1] },
    },
    {
      name: 'ny',
      length: 2400,
      layers: [
        band('nyU', 1, 190, 0.04, 2, { solid: 20 }),
        landmark('bk', 1300, 160, 0.12, 3, 700),
        band('nyO', 1, 150, 0.16, 0, { free: 11 }),
        band('nyY', 2, 170, 0.45, -14, { night: 2, solid: 14, free: 25 }),
        { name: 'taksi', width: 48, height: 20, night: 2, lights: true, free: 0 },
      ],
      roadside: { sheet: 'usAgac', cells: [4, -1, -1] },
    },
    {
      name: 'passages',
      layers: [
        passage('agizY', 336, 340),
        passage('agizD', 336, 340),
        passage('ust', 600, 190),
        passage('ankraj', 202, 400),
      ],
    },
    { name: 'bridge', layers: [passage('kopruKule', 196, 400)] },
    { name: 'roadside', layers: [sheet('usAgac', 11, 150), sheet('laAgac', 10, 110)] },
  ],
};
