/** Races against other players: what the games and the server must agree on. Distances in metres. */

/** Seconds from the start to green. Who has rolled further than this by then pays so many seconds. */
export const GREEN_AFTER = 4;
export const FOUL_METRES = 1.2;
export const FOUL_SECONDS = 3;
/**
 * The news of a finish may take so many seconds. In a race that the server arranges it counts for no less than its
 * arrival less these: so after them nobody can still turn out to have been faster.
 */
export const FINISH_DELAY = 3;

/** The room's drag races. Runs over the same distances are recorded as ghosts. */
export const MP_DISTS = [500, 1000, 2000];
export const ROLL_DIST = 1000;
export const STREET_DIST = 4000;
export const ELIM_DISTS = [5000, 8000];
/** Of an elimination race's gates; there is none at the line. */
export const GATE_EVERY = 1000;

/** So many races win a series. */
export const SERIES_WINS = 2;
export const TOUR_DISTS = [500, 1000, 5000];
/** A tournament's points by place; every place behind these gives one. */
export const TOUR_PTS = [10, 6, 4, 2];
