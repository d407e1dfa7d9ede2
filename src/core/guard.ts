const reported = new Set<string>();
const MOST_REPORTS = 50;

/** Writes a caught error to the console, each message once: a step that fails every frame must not flood it. */
export function report(error: unknown): void {
  const message = errorText(error);
  if (reported.has(message) || reported.size >= MOST_REPORTS) return;
  reported.add(message);
  console.error(error);
}

export function errorText(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}

/** Runs an optional step. If it throws, the error is reported and the result is undefined. */
export function guard<A extends unknown[], R>(step: (...args: A) => R, ...args: A): R | undefined {
  try {
    return step(...args);
  } catch (error) {
    report(error);
    return undefined;
  }
}

/** Asks a platform facility that may refuse (storage, a bridge): a refusal is no fault and gives the fallback. */
export function attempt<R>(ask: () => R, fallback: R): R {
  try {
    return ask();
  } catch {
    return fallback;
  }
}
