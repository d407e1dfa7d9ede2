/** A game time so long ago that whatever was read then is read anew. */
export const STALE = -9;

/** The car stereo. Times are game time, s. */
export const TAPE = {
  /** Its deck is open, on this page of the list. */
  ui: false,
  page: 0,
  /** What the music player last told: how many songs, the current one (-1: none), playing, volume, the song's name. */
  st: { n: 0, i: -1, p: false, v: 1, name: '' },
  t: STALE,
  /** The songs' names, and when they were read. */
  names: [] as readonly string[],
  nT: STALE,
  /** The volume as shown, 0..1, and whether a finger holds its knob. */
  vol: 1,
  volDrag: false,
  /** The game has paused the songs, and resumes them in the next race. */
  ap: false,
  wasGame: false,
  /** Until then the top bar's music button blinks. */
  warnT: STALE,
};
