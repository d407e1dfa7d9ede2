export interface Size {
  width: number;
  height: number;
}

const HEADER_BYTES = 30;
const FOURTEEN_BITS = 0x3fff;

/** A slice of the file would do, but the page has to wait until the browser knows of that, which can take some milliseconds. */
async function headerOf(file: Blob): Promise<DataView | null> {
  const header = new Uint8Array(HEADER_BYTES);
  const reader = file.stream().getReader();
  for (let read = 0; read < HEADER_BYTES; ) {
    const { value } = await reader.read();
    if (!value) return null;
    header.set(value.subarray(0, HEADER_BYTES - read), read);
    read += value.length;
  }
  void reader.cancel();
  return new DataView(header.buffer);
}

/** The pixel size that a WebP file's header states; null for any other file, such as a hotel network's login page. */
export async function webpSize(file: Blob): Promise<Size | null> {
  const header = await headerOf(file);
  if (!header) return null;
  const kind = String.fromCharCode(...new Uint8Array(header.buffer, 8, 8));
  const word = (at: number) => header.getUint32(at, true);
  if (kind === 'WEBPVP8X') return { width: (word(23) >>> 8) + 1, height: (word(26) >>> 8) + 1 };
  if (kind === 'WEBPVP8L') {
    return { width: (word(21) & FOURTEEN_BITS) + 1, height: ((word(21) >>> 14) & FOURTEEN_BITS) + 1 };
  }
  if (kind === 'WEBPVP8 ') return { width: word(26) & FOURTEEN_BITS, height: (word(26) >>> 16) & FOURTEEN_BITS };
  return null;
}
