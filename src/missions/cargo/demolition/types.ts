// The records of what falls beside the road in the fugitive series.

/** A police car that will lie under a structure: it keeps this lane, and about this speed. */
export interface FateLock {
  lane: number;
  v0: number;
  /** Mission time at which it is let go, and the structure's number. */
  bit: number;
  y: number;
}

/** The structures of a run. */
export interface Demolition {
  /** The slow-motion scene, while it runs. */
  cin: object | null;
  /** The last error of its step. */
  hata: string;
}
