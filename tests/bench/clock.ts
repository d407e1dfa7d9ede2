/** In the page: clocks, timers and the display's callbacks stand still until the test moves them. */

/** The real clock, for measuring speed. */
export const realNow = performance.now.bind(performance);
export const realTimeout = window.setTimeout.bind(window);

interface Timer {
  due: number;
  every: number | null;
  run: () => void;
}

const timers = new Map<number, Timer>();
let frameCallbacks = new Map<number, FrameRequestCallback>();
let lastId = 0;
let now = 0;
let firing = false;

function addTimer(run: () => void, ms: number, repeats: boolean): number {
  // As in a browser, a chain of timers takes time: else one that waits for a load would never let it arrive.
  const delay = Math.max(repeats || firing ? 1 : 0, ms || 0);
  timers.set(++lastId, { due: now + delay, every: repeats ? delay : null, run });
  return lastId;
}

/** Takes over the page's time; `epoch` is the wall clock at its start. */
export function holdTime(epoch: number): void {
  performance.now = () => now;
  Date.now = () => Math.floor(epoch + now);
  const timer =
    (repeats: boolean) =>
    (run: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) =>
      addTimer(() => run(...args), ms, repeats);
  const clear = (id: number) => void timers.delete(id);
  const requestAnimationFrame = (callback: FrameRequestCallback) => {
    frameCallbacks.set(++lastId, callback);
    return lastId;
  };
  Object.assign(window, {
    setTimeout: timer(false),
    setInterval: timer(true),
    clearTimeout: clear,
    clearInterval: clear,
    requestIdleCallback: (run: IdleRequestCallback) =>
      addTimer(() => run({ didTimeout: false, timeRemaining: () => 8 }), 1, false),
    cancelIdleCallback: clear,
    requestAnimationFrame,
    cancelAnimationFrame: (id: number) => void frameCallbacks.delete(id),
  });
}

/** Lets time pass and the timers due in it fire. */
export function passTime(ms: number): void {
  const end = now + ms;
  for (;;) {
    let next: [number, Timer] | undefined;
    for (const entry of timers) if (entry[1].due <= end && (!next || entry[1].due < next[1].due)) next = entry;
    if (!next) break;
    const [id, timer] = next;
    now = Math.max(now, timer.due);
    if (timer.every === null) timers.delete(id);
    else timer.due += timer.every;
    firing = true;
    try {
      timer.run();
    } catch (error) {
      reportError(error);
    }
    firing = false;
  }
  now = end;
}

/** One refresh of the display. */
export function refreshDisplay(): void {
  const callbacks = frameCallbacks;
  frameCallbacks = new Map();
  for (const callback of callbacks.values()) callback(now);
}

export const awaitsFrame = (): boolean => frameCallbacks.size > 0;
