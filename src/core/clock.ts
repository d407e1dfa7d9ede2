/** Milliseconds since the page began; never goes back. */
export function monoNow(): number {
  return performance.now();
}

/** Milliseconds since 1970 by the device's calendar, which its owner can set. */
export function wallNow(): number {
  return Date.now();
}
