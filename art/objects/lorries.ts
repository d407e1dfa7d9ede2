/*
 * Makes two pictures for each lorry in the list and one TypeScript table of measures, all from the
 * models in art/objects/lorries. A lorry job renders once and saves a full and a small copy. The
 * table job asks the same Python module for measures, gets JSON back and turns it into source text
 * through tableSource and literal. lorryJobs hands out both kinds together.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { blender } from '../lib/blender';
import type { Job } from '../lib/job';
import { picture, target } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { KIT_SOURCES, renderObject } from './render';

/**
 * Each name is both the subject passed to the Python module and the file name under tir, with _lo
 * added for the small copy.
 */
const LORRIES = [
  'us_tir_1_uzunburun',
  'us_tir_2_frigo',
  'us_kamyon_kutu',
  'eu_tir_tenteli',
  'eu_tir_tanker',
  'eu_kamyon_kutu',
];
const SOURCES = [...KIT_SOURCES, 'art/objects/lorries'];
/** Width of the copies for the lowest graphics tier. */
const LOW_WIDTH = 500;
const TABLE = 'src/render/lorries.data.ts';
const TABLE_HEAD = `// Written by \`npm run art -- objects lorry_table\` from the lorries' models. Change those, not this file.

/** Where things are in a lorry's picture: x as a share of its width from the rear, y of its height from the top. */
export interface LorryMeasures {
  /** Height over width. */
  oran: number;
  /** Top and bottom of the cargo body. */
  kasa: readonly [number, number];
  /** Rear and front end of the cargo body. */
  kasaX: readonly [number, number];
  /** The cab's glass: x0, y0, x1, y1. */
  cam: readonly [number, number, number, number];
  /** The headlamp. */
  far: readonly [number, number];
  /** The tail lamp. */
  stop: readonly [number, number];
  /** The wheels: x, y, and the radius as a share of the width. */
  tek: readonly (readonly [number, number, number])[];
}

/** By the picture's name in \`assets/tir/\`. */
export const LORRY_MEASURES = {
`;

type Measures = Record<string, Record<string, number | number[] | number[][]>>;

/** A value as the formatter would write it, with a list of lists in one row each. */
function literal(value: number | number[] | number[][]): string {
  if (typeof value === 'number') return String(value);
  // The first element tells a flat list from a list of lists. [0.1, 0.2] stays on one line; a
  // nested list gets a row for each inner list through the recursive call. An empty list has no
  // first number and takes the nested form.
  if (typeof value[0] === 'number') return `[${value.join(', ')}]`;
  return `[\n${value.map((row) => `      ${literal(row)},\n`).join('')}    ]`;
}

function tableSource(measures: Measures): string {
  const entries = Object.entries(measures).map(([name, fields]) => {
    const lines = Object.entries(fields).map(([field, value]) => `    ${field}: ${literal(value)},\n`);
    return `  ${name}: {\n${lines.join('')}  },\n`;
  });
  // The brace before as const closes the object that TABLE_HEAD leaves open.
  return `${TABLE_HEAD}${entries.join('')}} as const satisfies Record<string, LorryMeasures>;\n`;
}

const table: Job = {
  name: 'lorry_table',
  sources: SOURCES,
  data: TABLE_HEAD,
  outputs: [TABLE],
  make: (run) =>
    blender({ module: 'objects.lorries', subject: 'measures' }, run, (folder) => {
      const measures: Measures = JSON.parse(readFileSync(join(folder, 'measures.json'), 'utf8'));
      writeFileSync(target(TABLE, run), tableSource(measures));
    }),
};

function lorry(name: string): Job {
  return {
    name,
    sources: SOURCES,
    outputs: [picture(`tir/${name}`), picture(`tir/${name}_lo`)],
    async make(run) {
      const image = await renderObject('objects.lorries', name, run);
      // Saves from a clone because the resize for the small copy changes the image object it is
      // called on.
      await savePicture(image.clone(), `tir/${name}`, run, 90);
      await savePicture(image.resize(LOW_WIDTH), `tir/${name}_lo`, run);
    },
  };
}

export const lorryJobs = (): Job[] => [...LORRIES.map(lorry), table];
