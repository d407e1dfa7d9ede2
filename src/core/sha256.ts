/** SHA-256 and its HMAC. The platform's own are asynchronous, and missing on pages served without TLS. */

const BLOCK = 64;

/**
 * Trial division by the primes found so far; the empty list lets 2 in as the first.
 */
function firstPrimes(count: number): number[] {
  const primes: number[] = [];
  for (let n = 2; primes.length < count; n++) if (primes.every((prime) => n % prime)) primes.push(n);
  return primes;
}

/**
 * Keeps the first 32 bits after the point, wrapped to a signed word: the square root of 2 gives
 * 0x6a09e667.
 */
const fractionBits = (value: number) => ((value % 1) * 2 ** 32) | 0;
const ROUND_CONSTANTS = firstPrimes(64).map((prime) => fractionBits(Math.cbrt(prime)));
const START = firstPrimes(8).map((prime) => fractionBits(Math.sqrt(prime)));

const rotate = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits));

function padded(message: Uint8Array): DataView {
  // The 9 are the 0x80 byte and the eight bytes of the length: 55 bytes still fit one block, 56
  // need two.
  const bytes = new Uint8Array(Math.ceil((message.length + 9) / BLOCK) * BLOCK);
  bytes.set(message);
  bytes[message.length] = 0x80;
  const view = new DataView(bytes.buffer);
  view.setBigUint64(bytes.length - 8, BigInt(message.length * 8));
  return view;
}

export function sha256(message: Uint8Array): Uint8Array {
  const input = padded(message);
  // A copy, since each block's result is added into it and START must serve the next call.
  const state = Int32Array.from(START);
  const w = new Int32Array(64);
  for (let offset = 0; offset < input.byteLength; offset += BLOCK) {
    let [a, b, c, d, e, f, g, h] = state;
    for (let i = 0; i < 64; i++) {
      if (i < 16) w[i] = input.getInt32(offset + 4 * i);
      else {
        const [x, y] = [w[i - 15], w[i - 2]];
        // The sum may pass 32 bits; storing it in an Int32Array wraps it.
        w[i] =
          w[i - 16] +
          (rotate(x, 7) ^ rotate(x, 18) ^ (x >>> 3)) +
          w[i - 7] +
          (rotate(y, 17) ^ rotate(y, 19) ^ (y >>> 10));
      }
      // These sums stay exact as doubles until the state is wrapped to 32 bits below.
      const mixed =
        h + (rotate(e, 6) ^ rotate(e, 11) ^ rotate(e, 25)) + ((e & f) ^ (~e & g)) + ROUND_CONSTANTS[i] + w[i];
      const majority = (rotate(a, 2) ^ rotate(a, 13) ^ rotate(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
      [a, b, c, d, e, f, g, h] = [(mixed + majority) | 0, a, b, c, (d + mixed) | 0, e, f, g];
    }
    for (const [i, word] of [a, b, c, d, e, f, g, h].entries()) state[i] += word;
  }
  const digest = new DataView(new ArrayBuffer(32));
  for (const [i, word] of state.entries()) digest.setInt32(4 * i, word);
  return new Uint8Array(digest.buffer);
}

export function hmacSha256(key: Uint8Array, message: Uint8Array): Uint8Array {
  const block = new Uint8Array(BLOCK);
  // A key over 64 bytes is replaced by its 32-byte digest; after a shorter one the zeros stay as
  // padding.
  block.set(key.length > BLOCK ? sha256(key) : key);
  const keyed = (pad: number, data: Uint8Array) =>
    sha256(Uint8Array.from([...block.map((byte) => byte ^ pad), ...data]));
  return keyed(0x5c, keyed(0x36, message));
}
