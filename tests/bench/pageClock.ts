/** How a page's clock, which only the test moves, takes its server's along. */

/** The wall clock when a page or a server of the bench starts. */
export const EPOCH = Date.UTC(2027, 0, 15, 9);

/** Holds an id of the page, a blank, and the ms since its start. */
export const CLOCK_HEADER = 'x-bench-clock';

/** In the page: every request to the server tells the time. */
export function tellServerTheTime(): void {
  const page = crypto.randomUUID();
  const { fetch } = window;
  window.fetch = (url, init) => {
    if (typeof url !== 'string' || !/^\/(torvessa|api)\//.test(url)) return fetch(url, init);
    const headers = new Headers(init?.headers);
    headers.set(CLOCK_HEADER, `${page} ${Math.floor(performance.now())}`);
    return fetch(url, { ...init, headers });
  };
}
