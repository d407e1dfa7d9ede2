/** A function that a higher room supplies after lower ones have imported it. */
type Hook<A extends unknown[], R> = ((...args: A) => R) & {
  /** Sets the body. A second one must say that it replaces the first. */
  define(body: (...args: A) => R, options?: { replace: boolean }): void;
};

/** Makes a hook that runs `fallback` until somebody defines it. */
export function hook<A extends unknown[], R>(fallback: (...args: A) => R): Hook<A, R> {
  let body = fallback;
  return Object.assign((...args: A) => body(...args), {
    define(next: (...args: A) => R, options?: { replace: boolean }) {
      if (body !== fallback && !options?.replace) throw new Error(`hook ${next.name || body.name} is defined twice`);
      body = next;
    },
  });
}
