/**
 * Pictures that are reduced as they are decoded. A browser decodes beside the page's thread, but reduces on the thread that
 * asked, which on a slow device takes longer than a frame: so a worker asks.
 */

interface Answer {
  id: number;
  /** Missing if the file could not be decoded. */
  bitmap?: ImageBitmap;
}

interface Order {
  file: Blob;
  options: ImageBitmapOptions;
  resolve(bitmap: ImageBitmap | Promise<ImageBitmap>): void;
  reject(error: Error): void;
}

const WORKER_CODE = `onmessage = ({ data: { id, file, options } }) => {
  createImageBitmap(file, options).then(
    (bitmap) => postMessage({ id, bitmap }, [bitmap]),
    () => postMessage({ id }),
  );
};`;

const orders = new Map<number, Order>();
let lastId = 0;
/** Undefined before the first order, and null where the platform has none. */
let worker: Worker | null | undefined;

function deliver({ data: { id, bitmap } }: MessageEvent<Answer>): void {
  const order = orders.get(id);
  orders.delete(id);
  if (!order) bitmap?.close();
  else if (bitmap) order.resolve(bitmap);
  else order.reject(new Error('not a picture'));
}

/** An installed app may forbid workers, and some tell so only afterwards. */
function doWithout(): void {
  worker?.terminate();
  worker = null;
  for (const { file, options, resolve } of orders.values()) resolve(createImageBitmap(file, options));
  orders.clear();
}

function openWorker(): Worker | null {
  if (typeof Worker !== 'function') return null;
  try {
    const opened = new Worker(URL.createObjectURL(new Blob([WORKER_CODE], { type: 'text/javascript' })));
    opened.onmessage = deliver;
    opened.onerror = doWithout;
    return opened;
  } catch {
    return null;
  }
}

/** Decodes a file at the size that the options name. */
export function reducedBitmap(file: Blob, options: ImageBitmapOptions): Promise<ImageBitmap> {
  if (worker === undefined) worker = openWorker();
  const asked = worker;
  if (!asked) return createImageBitmap(file, options);
  return new Promise((resolve, reject) => {
    orders.set(++lastId, { file, options, resolve, reject });
    asked.postMessage({ id: lastId, file, options });
  });
}
