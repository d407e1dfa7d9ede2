/**
 * Files are fetched, and pictures decoded, by a worker. To ask for a file, to take it and to have it decoded holds up the
 * thread that does so for a quarter of a slow device's frame; and a picture is reduced by the thread that asked for it.
 */

/** What `createImageBitmap` takes after the file: a cut-out, and a size. */
export type PictureForm =
  [size?: ImageBitmapOptions] | [x: number, y: number, w: number, h: number, size?: ImageBitmapOptions];

interface Wanted {
  file: string | Blob;
  /** Without one, the file itself is wanted. */
  form?: PictureForm;
  /** A download from which nothing has come for so long has failed. */
  silenceMs?: number;
}

interface Errand {
  id: number;
  wanted: Wanted;
}

interface Answer {
  id: number;
  /** Missing after a failure. */
  found?: Blob | ImageBitmap;
}

interface Order {
  wanted: Wanted;
  resolve(found: Blob | ImageBitmap | Promise<Blob | ImageBitmap>): void;
  reject(error: Error): void;
}

/**
 * Its text runs in the worker as well, so it can use nothing of this module. It doesn't `fetch`, which can't read the files
 * of an installed app; these come with status 0. And it takes a blob: half a megabyte of bytes would come all at once, and
 * hold up the frame.
 */
async function bring({ file, form, silenceMs = 0 }: Wanted): Promise<Blob | ImageBitmap> {
  const download = (url: string) =>
    new Promise<Blob>((resolve, reject) => {
      const began = performance.now();
      const xhr = new XMLHttpRequest();
      xhr.open('GET', url);
      xhr.responseType = 'blob';
      xhr.timeout = silenceMs;
      xhr.onprogress = () => {
        xhr.timeout = performance.now() - began + silenceMs;
      };
      xhr.onloadend = () => {
        const { status, response } = xhr;
        if ((status === 200 || status === 0) && response?.size > 0) resolve(response);
        else reject(new Error('a file did not load'));
      };
      xhr.send();
    });
  const blob = typeof file === 'string' ? await download(file) : file;
  // The two ways to call it are one to the browser.
  return form ? createImageBitmap(blob, ...(form as [ImageBitmapOptions?])) : blob;
}

/** A worker has no folder of its own. */
const workerCode = () => `const bring = ${bring};
const inFolder = (file) => (typeof file === 'string' ? new URL(file, ${JSON.stringify(document.baseURI)}).href : file);
const run = ({ id, wanted }) => {
  bring({ ...wanted, file: inFolder(wanted.file) })
    .then((found) => postMessage({ id, found }, wanted.form ? [found] : []))
    .catch(() => postMessage({ id }));
};
onmessage = ({ data }) => data.forEach(run);`;

const orders = new Map<number, Order>();
let lastId = 0;
/** Undefined before the first order, and null where the platform has none. */
let worker: Worker | null | undefined;
/**
 * Whether it can read the game's files, which an installed app may show to its page alone; null until that is known. And
 * whether it has decoded a picture, and handed it over: an old browser may let only the page do so.
 */
const able = { toRead: null as boolean | null, toDecode: false };

/**
 * A worker can end without a word. When nothing has come from it for so many seconds, it is asked for an empty file, for
 * which it needs no line; after so many more it has ended.
 */
const SILENCE = { suspicious: 10, more: 5 };
/** Seconds in view, since in the background a page may be halted together with its worker. */
let silentFor = 0;
let watched = false;

const secondPasses = () => new Promise((resolve) => setTimeout(resolve, 1000));

/** As long as orders wait. */
async function watchWorker(): Promise<void> {
  if (watched) return;
  watched = true;
  silentFor = 0;
  while (worker && orders.size > 0) {
    await secondPasses();
    if (document.hidden) continue;
    silentFor++;
    if (silentFor === SILENCE.suspicious) order({ file: new Blob() }).catch(() => {});
    if (silentFor === SILENCE.suspicious + SILENCE.more) doWithout();
  }
  watched = false;
}

function deliver({ data: { id, found } }: MessageEvent<Answer>): void {
  silentFor = 0;
  const order = orders.get(id);
  orders.delete(id);
  if (!order) {
    if (found && 'close' in found) found.close();
  } else if (found) {
    able.toDecode ||= !(found instanceof Blob);
    order.resolve(found);
  } else order.reject(new Error('a file did not load'));
}

/** An installed app may forbid workers, and some tell so only afterwards. */
function doWithout(): void {
  worker?.terminate();
  worker = null;
  for (const { wanted, resolve } of orders.values()) resolve(bring(wanted));
  orders.clear();
}

function openWorker(): Worker | null {
  if (typeof Worker !== 'function') return null;
  try {
    const opened = new Worker(URL.createObjectURL(new Blob([workerCode()], { type: 'text/javascript' })));
    opened.onmessage = deliver;
    opened.onerror = doWithout;
    return opened;
  } catch {
    return null;
  }
}

/** What is ordered in one go is sent in one message: a screen asks for a dozen pictures at once. */
let unsent: Errand[] = [];

function sendAll(): void {
  worker?.postMessage(unsent);
  unsent = [];
}

function order(wanted: Wanted): Promise<Blob | ImageBitmap> {
  if (worker === undefined) worker = openWorker();
  if (!worker) return bring(wanted);
  return new Promise((resolve, reject) => {
    orders.set(++lastId, { wanted, resolve, reject });
    if (unsent.push({ id: lastId, wanted }) === 1) queueMicrotask(sendAll);
    void watchWorker();
  });
}

/** Decodes a file that is there. Until the worker has decoded its first, the page tries what it could not. */
export async function decodePicture(file: Blob, form: PictureForm = []): Promise<ImageBitmap> {
  try {
    return (await order({ file, form })) as ImageBitmap;
  } catch (error) {
    if (able.toDecode) throw error;
    const bitmap = (await bring({ file, form })) as ImageBitmap;
    doWithout();
    return bitmap;
  }
}

/** Fetches a file, and decodes it if a form is named. Until the worker has read its first, the page tries that too. */
async function fetched(file: string, silenceMs: number, form?: PictureForm): Promise<Blob | ImageBitmap> {
  try {
    if (able.toRead !== false) {
      const found = await order({ file, silenceMs, form });
      able.toRead = true;
      return found;
    }
  } catch (error) {
    if (able.toRead && (able.toDecode || !form)) throw error;
  }
  const blob = (await bring({ file, silenceMs })) as Blob;
  able.toRead ??= false;
  return form ? decodePicture(blob, form) : blob;
}

/** One try at a file. */
export const fetchFile = (url: string, silenceMs: number) => fetched(url, silenceMs) as Promise<Blob>;

/** The same for a picture, decoded. */
export const fetchPicture = (url: string, silenceMs: number, form: PictureForm = []) =>
  fetched(url, silenceMs, form) as Promise<ImageBitmap>;
