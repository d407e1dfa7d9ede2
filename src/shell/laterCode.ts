/**
 * The build has every script that comes later come through here. Some browsers remember an `import()` that has failed, and
 * never ask for its script again. So all that one takes is fetched before, and the import finds it in the browser's cache:
 * the game can ask as often as it likes.
 */

/**
 * A download from which nothing has come for so long has failed. On a slow line it has to wait for the pictures that were
 * asked for before it, and a new try would only begin at the end of that queue.
 */
const SILENCE_MS = 60_000;

/** The scripts that are on their way or have come. */
const coming = new Map<string, Promise<void>>();
/** Those that have failed. What a broken download leaves in the cache can keep the next, whole one out of it. */
const broken = new Set<string>();

async function download(url: string): Promise<void> {
  const line = new AbortController();
  const missing = () => new Error(`${url} did not come`);
  const inTime = <Found>(step: Promise<Found>): Promise<Found> => {
    const silence = setTimeout(() => line.abort(missing()), SILENCE_MS);
    return step.finally(() => clearTimeout(silence));
  };
  const cache = broken.has(url) ? 'reload' : 'default';
  const { ok, headers, body } = await inTime(fetch(url, { cache, signal: line.signal }));
  // A network that wants a login answers with its own page.
  if (!ok || !body || !headers.get('content-type')?.includes('javascript')) throw missing();
  const reader = body.getReader();
  while (!(await inTime(reader.read())).done);
}

function fetched(url: string): Promise<void> {
  const known = coming.get(url);
  if (known) return known;
  const arrival = download(url).catch((error) => {
    coming.delete(url);
    broken.add(url);
    throw error;
  });
  coming.set(url, arrival);
  return arrival;
}

/** Runs an import once its scripts are there. An installed app brings its files along, and may not be able to fetch them. */
export async function importFetched<Code>(
  load: () => Promise<Code>,
  scripts: readonly string[] = [],
  folder = `${location.origin}/`,
): Promise<Code> {
  if (location.protocol.startsWith('http')) {
    await Promise.all(scripts.map((script) => fetched(new URL(script, folder).href)));
  }
  return load();
}
