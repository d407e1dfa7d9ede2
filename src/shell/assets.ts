/** The files of `public/assets`: their addresses, and what is done when one doesn't come. Pictures go through `img`. */
import { stampOf } from '../core/assetGroups';
import { monoNow } from '../core/clock';
import { lineServing } from '../core/line';
import { fetchFile, fetchPicture, type PictureForm } from './fileWorker';
import { shell } from './state';

/** Written in by the build; the development server has none. */
declare const ASSET_STAMPS: string | undefined;
const STAMPS = typeof ASSET_STAMPS === 'string' ? ASSET_STAMPS : '';

/** The waits before the second and the third try, after which a file is given up. */
const RETRY_AFTER_MS = [1500, 4000];
/** A file that was given up rests this much longer after each further failure, up to the most. */
const REST_MS = { more: 1000, most: 20_000 };
/** A download from which nothing has come for so long has failed. */
const SILENCE_MS = 8000;

/** The address of a file, by its path inside the asset folder. It changes with the file's content. */
export function assetUrl(file: string, retry = 0): string {
  const query = [STAMPS && `v=${stampOf(file, STAMPS)}`, retry && `r=${retry}`].filter(Boolean).join('&');
  return shell.AST + file + (query && `?${query}`);
}

/** The tries at one file. */
export interface Load {
  /** Failed tries so far. */
  rt: number;
  /** Three have failed. It is still asked for now and then, and stays so until it has come. */
  failed: boolean;
  /** Makes one try, which ends in `loadSucceeded` or `loadFailed`. */
  attempt(): void;
}

/** The loads that were given up and have no try under way, with the end of their rest. */
const GIVEN_UP = new Map<Load, number>();

export function loadFailed(load: Load): void {
  const wait = RETRY_AFTER_MS[load.rt++];
  if (wait) {
    setTimeout(load.attempt, wait);
    return;
  }
  load.failed = true;
  GIVEN_UP.set(load, monoNow() + Math.min(REST_MS.most, REST_MS.more * (load.rt - RETRY_AFTER_MS.length)));
}

export function loadSucceeded(load: Load): void {
  load.failed = false;
  askForAllAgain();
}

/** Has a load that was given up tried once more, after its rest. May be called in every frame. */
export function askAgain(load: Load): void {
  const restEnds = GIVEN_UP.get(load);
  if (restEnds === undefined) return;
  GIVEN_UP.delete(load);
  if (restEnds > monoNow()) setTimeout(load.attempt, restEnds - monoNow());
  else load.attempt();
}

/** For any sign that the line works: a dead one behind a working Wi-Fi comes back without an event. */
export function askForAllAgain(): void {
  for (const load of GIVEN_UP.keys()) askAgain(load);
}

/** A sign of a working line, if it comes. */
async function comes<Found>(file: Promise<Found>): Promise<Found> {
  const found = await file;
  askForAllAgain();
  return found;
}

/** One try at a file. */
export const downloadBlob = (file: string, retry = 0, silenceMs = SILENCE_MS): Promise<Blob> =>
  comes(fetchFile(assetUrl(file, retry), silenceMs));

/** One try at a picture, by its file. It comes decoded. */
export const downloadPicture = (file: string, retry = 0, form?: PictureForm): Promise<ImageBitmap> =>
  comes(fetchPicture(assetUrl(file, retry), SILENCE_MS, form));

/** One try at a file's bytes. */
export const downloadAsset = async (...file: Parameters<typeof downloadBlob>): Promise<ArrayBuffer> =>
  (await downloadBlob(...file)).arrayBuffer();

/**
 * Each file takes a slow processor a good part of a frame, and thirty may be asked for at once. So a frame passes between
 * two, ms. They wait for no spare time: a loading screen may wait for them.
 */
const PAUSE_MS = 30;
const inLine = lineServing(2, (then) => setTimeout(then, PAUSE_MS));

/**
 * Loads a file that is no picture, with a picture's tries. `arrived` is called once, however late; until then `failed`
 * tells whether to do without, and whoever needs the file calls `askAgain`.
 */
export function loadAsset(file: string, arrived: (bytes: ArrayBuffer) => void): Load {
  const succeeded = (bytes: ArrayBuffer) => {
    loadSucceeded(load);
    arrived(bytes);
  };
  const load: Load = {
    rt: 0,
    failed: false,
    attempt: () => void inLine(() => downloadAsset(file, load.rt)).then(succeeded, () => loadFailed(load)),
  };
  load.attempt();
  return load;
}
