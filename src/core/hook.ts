type Body = (...args: never[]) => unknown;

/** A function that can be supplied, replaced or wrapped after others have imported it. */
type Hook<F extends Body> = F & {
  /** Sets the innermost body; wrappers stay. A second body must say that it replaces the first. */
  define(body: F, options?: { replace: boolean }): void;
  /** Puts a function around everything that is there so far. */
  wrap(around: (inner: F) => F): void;
};

/** Makes a hook that runs `fallback` until somebody defines it. */
export function hook<A extends unknown[], R>(fallback: (...args: A) => R): Hook<(...args: A) => R> {
  type F = (...args: A) => R;
  let body = fallback;
  let outermost = fallback;
  let defined = false;
  let wrapped = false;
  const callBody: F = (...args) => body(...args);

  return Object.assign((...args: A) => outermost(...args), {
    define(next: F, options?: { replace: boolean }) {
      if (defined && !options?.replace) throw new Error(`hook ${next.name || body.name} is defined twice`);
      defined = true;
      body = next;
      if (!wrapped) outermost = next;
    },
    wrap(around: (inner: F) => F) {
      outermost = around(wrapped ? outermost : callBody);
      wrapped = true;
    },
  });
}
