/** The login reward's coins, for each of seven days in a row. */
export const DAILY_COIN: readonly number[] = [2000, 3000, 3000, 4000, 5000, 6000, 7000];
/** Its gems, on the seventh. */
export const DAILY_GEM = 5;
