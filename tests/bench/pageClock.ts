/** What a page and its server tell each other for the test's sake. The page's clock, which only the test moves, leads. */

/** The wall clock when a page or a server of the bench starts. */
export const EPOCH = Date.UTC(2027, 0, 15, 9);

/** Holds an id of the page, a blank, and the ms since its start. */
export const CLOCK_HEADER = 'x-bench-clock';

/** Answered at once, in the server's next turn. */
export const TURN_URL = '/bench/turn';

/** Whether an address is answered by the server's services, and so can suffer from the test's network. */
export const isForServer = (url: unknown): url is string =>
  typeof url === 'string' && /^\/(torvessa\/(api|upd)|api)\//.test(url);

/** In the page: every request to the server tells the time. */
export function tellServerTheTime(): void {
  const page = crypto.randomUUID();
  const { fetch } = window;
  window.fetch = (url, init) => {
    if (!isForServer(url)) return fetch(url, init);
    const headers = new Headers(init?.headers);
    headers.set(CLOCK_HEADER, `${page} ${Math.floor(performance.now())}`);
    return fetch(url, { ...init, headers });
  };
}
