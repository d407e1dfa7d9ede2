/** Brings a map's picture files into memory, decoded beside the game's thread wherever the platform can. */

import { monoNow } from '../../core/clock';
import { ML } from '../../drive/loading';
import type { ModuleState } from '../../drive/maps/module';
import { askAgain, downloadBlob, type Load, loadFailed, loadSucceeded } from '../../shell/assets';
import { canDecodeAside } from '../../shell/decoded';
import { decodePicture } from '../../shell/fileWorker';
import { imageFile, imageUrl } from '../../shell/images';
import { hbKapat } from '../release';
import { type Outline, type OutlineTable, outlineOf } from './outline';
import { type Sheet, sheetOf } from './sheet';
import { type Size, webpSize } from './webp';

/** After so many failed decodes, all pictures are loaded as plain images. */
const BMP_HATA = 3;
/** The longest wait for a decode that has begun, ms; one that waits its turn gets three times as long. */
const BEK_MAX = 2500;
/** The most downloads at once. A region's files would else be asked for in one frame, and come in another. */
const MOST_DOWNLOADS = 4;

export interface FileSettings {
  /** Under `assets/harita/`. */
  folder: string;
  /** Every file of the map, with its pixels to the design unit. */
  files: Readonly<Record<string, number>>;
  outlines?: OutlineTable;
  /** The most decodes at once. */
  decodes?: number;
  /** Behind the loading screen a decode is waited for, however long it takes. */
  patient?: boolean;
}

/** A picture that has been asked for. The loading screen counts those that are not `complete` or have `_coz` 1. */
export interface Entry {
  complete: boolean;
  /** Its decode ("çözme"): 0 not due yet, 1 waiting or running, 2 over; and when it is given up. */
  _coz: 0 | 1 | 2;
  dueAt: number;
  /** The size wanted, as a share of the file's. */
  scale: number;
  /** The picture, once it has come; `birak` is 1 when it has given way to its slices or a smaller copy. */
  t: Sheet | null;
  birak: 0 | 1;
  /** The picture under this mode's tint. */
  copy: Sheet | null;
  outline?: Outline | null;
}

interface Asked {
  key: string;
  entry: Entry;
}

interface Decode extends Asked {
  file: Blob;
  size: Size;
}

export class PictureFiles {
  /** By key; null after a failure, until the next try. */
  readonly img: Record<string, Entry | null> = {};
  /** The tries at each file that has failed. A release leaves this. */
  private readonly hz = new Map<string, Load>();
  private readonly toDownload: Asked[] = [];
  private downloading = 0;
  private readonly waiting: Decode[] = [];
  private readonly running = new Set<Entry>();
  private bmpHata = 0;
  private readonly settings: FileSettings;
  private readonly state: ModuleState;
  private readonly scaleOf: (key: string) => number;
  private readonly arrived: (key: string) => void;

  /** Each file is loaded at `scaleOf(key)`. */
  constructor(
    settings: FileSettings,
    state: ModuleState,
    scaleOf: (key: string) => number,
    arrived: (key: string) => void,
  ) {
    this.settings = settings;
    this.state = state;
    this.scaleOf = scaleOf;
    this.arrived = arrived;
  }

  /** A key's entry, if its file is neither unknown nor failed. The first call starts the load. */
  ask(key: string): Entry | null {
    const entry = this.img[key];
    if (entry?._coz === 1 && monoNow() > entry.dueAt && !(this.settings.patient && ML.on)) this.loadPlain(key, entry);
    if (entry) return entry;
    const failed = entry === null && this.hz.get(key);
    if (failed) askAgain(failed);
    else if (key in this.settings.files) this.load(key);
    return this.img[key] ?? null;
  }

  drop(key: string): void {
    hbKapat(this.img[key]);
    delete this.img[key];
  }

  /** Starts the decodes whose turn has come, and forgets those of pictures that were dropped. */
  pump(): void {
    const { waiting, running } = this;
    for (let i = waiting.length - 1; i >= 0; i--) {
      const { key, entry } = waiting[i];
      if (this.img[key] !== entry || entry._coz !== 1) waiting.splice(i, 1);
    }
    for (const decode of waiting.splice(0, (this.settings.decodes ?? Infinity) - running.size)) {
      void this.decode(decode);
    }
    this.state.bmpBek = waiting.length + running.size;
  }

  private decodesAside = (): boolean => canDecodeAside() && this.bmpHata < BMP_HATA;
  private nameOf = (key: string): string => `harita/${this.settings.folder}/${key}`;
  private failuresOf = (key: string): number => this.hz.get(key)?.rt ?? 0;

  private load(key: string): void {
    const scale = this.scaleOf(key);
    const entry: Entry = { complete: false, _coz: 0, dueAt: 0, scale, t: null, birak: 0, copy: null };
    this.img[key] = entry;
    if (this.decodesAside()) {
      this.toDownload.push({ key, entry });
      this.downloadNext();
    } else this.loadPlain(key, entry);
  }

  private fail(key: string, entry: Entry): void {
    if (this.img[key] !== entry || entry.t) return;
    this.img[key] = null;
    // By its next try it may have been dropped, or asked for anew.
    const attempt = () => this.img[key] === null && this.load(key);
    const tries = this.hz.get(key) ?? { rt: 0, failed: false, attempt };
    this.hz.set(key, tries);
    loadFailed(tries);
  }

  private downloadNext(): void {
    while (this.downloading < MOST_DOWNLOADS) {
      const next = this.toDownload.shift();
      if (!next) return;
      // It may have been dropped meanwhile.
      if (this.img[next.key] === next.entry) void this.download(next);
    }
  }

  private async download({ key, entry }: Asked): Promise<void> {
    this.downloading++;
    const file = await downloadBlob(imageFile(this.nameOf(key)), this.failuresOf(key)).catch(() => null);
    const size = file && (await webpSize(file).catch(() => null));
    this.downloading--;
    this.downloadNext();
    if (!file || !size) return this.fail(key, entry);
    entry.outline = outlineOf(this.settings.outlines?.[key], file.size, this.settings.files[key]);
    entry.complete = true;
    entry._coz = 1;
    entry.dueAt = monoNow() + 3 * BEK_MAX;
    this.waiting.push({ key, entry, file, size });
    this.pump();
  }

  private async decode({ key, entry, file, size }: Decode): Promise<void> {
    this.running.add(entry);
    entry.dueAt = monoNow() + BEK_MAX;
    const resizeWidth = Math.max(1, Math.round(size.width * entry.scale));
    const resizeHeight = Math.max(1, Math.round(size.height * entry.scale));
    try {
      const reduced: ImageBitmapOptions = { resizeWidth, resizeHeight, resizeQuality: 'medium' };
      const bitmap = await decodePicture(file, entry.scale < 1 ? [reduced] : []);
      // Some platforms decode at full size whatever they are asked.
      this.attach(key, entry, bitmap, size, bitmap.width === resizeWidth ? entry.scale : 1);
    } catch {
      this.bmpHata++;
      if (entry._coz === 1) this.loadPlain(key, entry);
    }
    this.running.delete(entry);
    this.pump();
  }

  /** A plain image is decoded when it is first drawn, which takes that frame's time. */
  private loadPlain(key: string, entry: Entry): void {
    if (this.img[key] !== entry) return;
    entry._coz = 0;
    entry.complete = false;
    const image = new Image();
    image.onload = () => this.attach(key, entry, image, image, 1);
    image.onerror = () => this.fail(key, entry);
    image.src = imageUrl(this.nameOf(key), this.failuresOf(key));
    this.running.delete(entry);
    this.pump();
  }

  private attach(key: string, entry: Entry, picture: ImageBitmap | HTMLImageElement, size: Size, scale: number): void {
    if (this.img[key] !== entry || entry.t) {
      hbKapat(picture);
      return;
    }
    const density = this.settings.files[key];
    entry.t = {
      ...sheetOf(picture, size.width / density, size.height / density, scale),
      outline: entry.outline ?? null,
    };
    entry.complete = true;
    entry._coz = 2;
    const tries = this.hz.get(key);
    if (tries) loadSucceeded(tries);
    this.arrived(key);
  }
}
