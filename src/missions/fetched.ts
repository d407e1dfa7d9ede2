/** The missions' code once it has come, behind the first menu. Until then none can run, and nothing is left to be done. */
export const FETCHED: {
  chase: typeof import('./chase/entry') | null;
  heist: typeof import('./heist/entry') | null;
  cargo: typeof import('./cargo/entry') | null;
} = { chase: null, heist: null, cargo: null };
