/**
 * Gives a buffer's memory back now; nothing can be read from it any more. The collector counts it as in use until it comes,
 * and it is such megabytes, not the small objects, that make it go through all of the memory.
 */
export function freeBuffer(buffer: ArrayBufferLike & { transfer?(length: number): unknown }): void {
  // Older browsers leave it to the collector. A buffer that has been freed would throw.
  if (buffer.byteLength > 0) buffer.transfer?.(0);
}
