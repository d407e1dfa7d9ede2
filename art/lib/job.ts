/** What the command line asks of a job. */
export interface Run {
  /** A quick, coarse look: write into `previewDir` and leave the game's files alone. */
  preview: boolean;
  /** How many cores a job may use. */
  threads: number;
}

/** One thing to make: a picture, a sound, a table, or a few that belong together. */
export interface Job {
  /** Unique in its set; picks the job on the command line. */
  name: string;
  /** Files and folders that the result depends on, from the project's root. */
  sources: readonly string[];
  /** Anything else that it depends on, such as its row of a table. Must survive `JSON.stringify`. */
  data?: unknown;
  /** The files that it writes, from the project's root. */
  outputs: readonly string[];
  make(run: Run): void | Promise<void>;
}

/** What a set's module exports. Loading it and listing its jobs must be cheap and need no outside program. */
export interface ArtSet {
  jobs(): readonly Job[] | Promise<readonly Job[]>;
}
