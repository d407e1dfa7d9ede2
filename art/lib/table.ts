/*
 * Turns rows of measures into a TypeScript module, one row to a line, and writes it to the run's
 * target, so a preview leaves the game's code alone.
 */
import { writeFileSync } from 'node:fs';
import type { Run } from './job';
import { target } from './paths';

interface Table {
  file: string;
  /** The set and job that write it. */
  job: string;
  about: string;
  name: string;
  rows: object;
}

/**
 * Strings and keys come out unquoted, so rows need numbers or the like under identifier keys: `{
 * w: 2, at: [1, 0] }` is written just so.
 */
function literal(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(literal).join(', ')}]`;
  if (typeof value !== 'object' || value === null) return String(value);
  const fields = Object.entries(value).map(([key, field]) => `${key}: ${literal(field)}`);
  return `{ ${fields.join(', ')} }`;
}

/** Writes a table of measures into the game's code. */
export function saveTable({ file, job, about, name, rows }: Table, run: Run): void {
  const lines = Object.entries(rows).map(([key, value]) => `  ${key}: ${literal(value)},\n`);
  const head = `// Written by \`npm run art -- ${job}\`. Change the model, not this file.\n\n/** ${about} */\n`;
  const table = `// biome-ignore format: a table\nexport const ${name} = {\n${lines.join('')}} as const;\n`;
  writeFileSync(target(file, run), head + table);
}
