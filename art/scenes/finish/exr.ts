/*
 * Turns the file's bytes into one float array per channel. A single cursor, `at`, which `text`
 * moves too, passes through header, offset table and rows in stored order.
 */
import { readFileSync } from 'node:fs';

/** A render's passes by name, such as `Combined.R` or `Depth.Z`. */
export interface Passes {
  w: number;
  h: number;
  channels: Record<string, Float32Array>;
}

/** Reads an uncompressed scan-line EXR file with float channels. */
export function readExr(file: string): Passes {
  const bytes = readFileSync(file);
  // Skips the magic number and the version field, four bytes each.
  let at = 8;
  const text = () => {
    const start = at;
    at = bytes.indexOf(0, at) + 1;
    return bytes.toString('latin1', start, at - 1);
  };
  const names: string[] = [];
  let w = 0;
  let h = 0;
  for (let attribute = text(); attribute; attribute = text()) {
    text(); // its type
    const end = at + 4 + bytes.readInt32LE(at);
    at += 4;
    // Sixteen bytes of type and sampling follow each name, and an empty name ends the list.
    if (attribute === 'channels') for (let name = text(); name; at += 16, name = text()) names.push(name);
    if (attribute === 'dataWindow') {
      // Both bounds are inclusive: 0 to 59 makes 60.
      w = bytes.readInt32LE(at + 8) - bytes.readInt32LE(at) + 1;
      h = bytes.readInt32LE(at + 12) - bytes.readInt32LE(at + 4) + 1;
    }
    at = end;
  }
  at += h * 8; // the table of row offsets

  const channels = Object.fromEntries(names.map((name) => [name.replace(/^ViewLayer\./, ''), new Float32Array(w * h)]));
  for (let row = 0; row < h; row++) {
    const y = bytes.readInt32LE(at);
    at += 8;
    for (const channel of Object.values(channels)) {
      // Copied as bytes, because `at` need not be a multiple of four, which a float view would
      // demand.
      new Uint8Array(channel.buffer, y * w * 4, w * 4).set(bytes.subarray(at, at + w * 4));
      at += w * 4;
    }
  }
  return { w, h, channels };
}
