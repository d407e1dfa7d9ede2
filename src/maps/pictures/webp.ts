export interface Size {
  width: number;
  height: number;
}

const HEADER_BYTES = 30;
const FOURTEEN_BITS = 0x3fff;

/** The pixel size that a WebP file's header states; null for any other file, such as a hotel network's login page. */
export async function webpSize(file: Blob): Promise<Size | null> {
  const bytes = await file.slice(0, HEADER_BYTES).arrayBuffer();
  if (bytes.byteLength < HEADER_BYTES) return null;
  const header = new DataView(bytes);
  const kind = String.fromCharCode(...new Uint8Array(bytes, 8, 8));
  const word = (at: number) => header.getUint32(at, true);
  if (kind === 'WEBPVP8X') return { width: (word(23) >>> 8) + 1, height: (word(26) >>> 8) + 1 };
  if (kind === 'WEBPVP8L') {
    return { width: (word(21) & FOURTEEN_BITS) + 1, height: ((word(21) >>> 14) & FOURTEEN_BITS) + 1 };
  }
  if (kind === 'WEBPVP8 ') return { width: word(26) & FOURTEEN_BITS, height: (word(26) >>> 16) & FOURTEEN_BITS };
  return null;
}
