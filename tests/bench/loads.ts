/** In the page: knows which pictures and requests are under way, so that the bench can wait for them. */
import { realTimeout } from './clock';
import { isForServer, TURN_URL } from './pageClock';

/**
 * How long is waited, in turns of the server: on a busy machine those take longer too. An answer that has not come by then
 * waits for the test itself or for the clock; a picture has been given up, of which nobody is told.
 */
const MOST_TURNS = { answer: 10, other: 400 };
const TURN_MS = 50;
const underWay = new Set<Promise<unknown>>();
const realFetch = window.fetch.bind(window);

async function arrivalOf(load: Promise<unknown>, url: unknown): Promise<void> {
  let hasArrived = false;
  const arrival = load.catch(() => {}).then(() => (hasArrived = true));
  const most = isForServer(url) ? MOST_TURNS.answer : MOST_TURNS.other;
  for (let turn = 0; !hasArrived && turn < most; turn++) {
    await Promise.race([arrival, new Promise((resolve) => realTimeout(resolve, TURN_MS))]);
    if (!hasArrived) await realFetch(TURN_URL).catch(() => {});
  }
}

function track(load: Promise<unknown>, url?: unknown): void {
  const done = arrivalOf(load, url);
  underWay.add(done);
  void done.then(() => underWay.delete(done));
}

function trackCalls(owner: object, name: string): void {
  const original = Reflect.get(owner, name);
  Reflect.set(owner, name, function (this: unknown, ...args: unknown[]) {
    const result = original.apply(this, args);
    track(result, args[0]);
    return result;
  });
}

/** A worker answers each order under the order's own id. */
function answerTo(id: number, worker: Worker): Promise<void> {
  return new Promise((resolve) => {
    const hear = ({ data }: MessageEvent<{ id: number }>) => {
      if (data.id !== id) return;
      worker.removeEventListener('message', hear);
      resolve();
    };
    worker.addEventListener('message', hear);
    worker.addEventListener('error', () => resolve(), { once: true });
  });
}

export function watchLoads(): void {
  const source = Object.getOwnPropertyDescriptor(HTMLImageElement.prototype, 'src');
  Object.defineProperty(HTMLImageElement.prototype, 'src', {
    ...source,
    set(this: HTMLImageElement, url: string) {
      track(
        new Promise((resolve) => ['load', 'error'].map((type) => this.addEventListener(type, resolve, { once: true }))),
      );
      source?.set?.call(this, url);
    },
  });
  for (const name of ['fetch', 'createImageBitmap']) trackCalls(window, name);
  for (const name of ['json', 'blob', 'arrayBuffer']) trackCalls(Response.prototype, name);
  trackCalls(Blob.prototype, 'arrayBuffer');
  trackCalls(ReadableStreamDefaultReader.prototype, 'read');
  trackCalls(HTMLImageElement.prototype, 'decode');
  trackCalls(Blob.prototype, 'arrayBuffer');
  trackCalls(BaseAudioContext.prototype, 'decodeAudioData');
  const { send } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.send = function (this: XMLHttpRequest, body) {
    track(new Promise((resolve) => this.addEventListener('loadend', resolve)));
    send.call(this, body);
  };
  const { postMessage } = Worker.prototype;
  Worker.prototype.postMessage = function (this: Worker, errands: { id: number }[]) {
    for (const { id } of errands) track(answerTo(id, this));
    postMessage.call(this, errands);
  };
}

/** One for all: each would keep its two ports until the collector takes them, which costs some later frame its time. */
const tasks = new MessageChannel();

/** Lets the page's own tasks run once. */
function nextTask(): Promise<unknown> {
  return new Promise((resolve) => {
    tasks.port1.addEventListener('message', resolve, { once: true });
    tasks.port1.start();
    tasks.port2.postMessage(0);
  });
}

/** Waits for what is under way, and for what follows from it at once. */
export async function loadsDone(): Promise<void> {
  for (let round = 0; round < 4; round++) {
    await Promise.all(underWay);
    await nextTask();
    if (!underWay.size) return;
  }
}
