/** The login reward's coins, for each of seven days in a row. */
export const DAILY_COIN: readonly number[] = [2000, 3000, 3000, 4000, 5000, 6000, 7000];
/** The login reward's gems, on the seventh day. */
export const DAILY_GEM = 5;
