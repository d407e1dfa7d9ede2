/** Has a task wait until it is served, and answers with its result. */
type Line = <Result>(task: () => Promise<Result>) => Promise<Result>;

/** A line of tasks of which so many are served at once, in their order. `rest` says when the next may follow one. */
export function lineServing(atOnce: number, rest = (then: () => void) => then()): Line {
  const waiting: (() => void)[] = [];
  let free = atOnce;
  const leave = () => {
    const next = waiting.shift();
    if (next) next();
    else free++;
  };
  return async (task) => {
    if (free > 0) free--;
    else await new Promise<void>((served) => waiting.push(served));
    try {
      return await task();
    } finally {
      rest(leave);
    }
  };
}
