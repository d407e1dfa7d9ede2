/**
 * The pictures of one map: which are held, in what form each is drawn, and the sprites baked beside them.
 * What is not ready is left out of a frame; no frame waits.
 */

import { finish, type Job } from '../../core/job';
import { ML } from '../../drive/loading';
import { curModule } from '../../drive/maps/current';
import type { ModuleState } from '../../drive/maps/module';
import { mlEl, mlMaxDur } from '../../loading/timing';
import { ask, askLarge, comesLater } from '../../shell/ask';
import { onPicturesLost } from '../../shell/cache';
import { paintNow } from '../../shell/paintNow';
import { Jobs } from '../../shell/spareTime';
import { shell, type Tier } from '../../shell/state';
import { closeSoon, hbHavuz, hbKapat } from '../release';
import { readView } from './draw';
import { type Entry, type FileSettings, PictureFiles } from './files';
import { isDark, type MapMode, mapMode } from './mode';
import { forgetCovers } from './outline';
import { copyOf, type Sheet, type Slicing, type Texture, tint } from './sheet';

/** A map holds the loading screen at most so many seconds beyond its usual longest time. */
const OVERTIME = 2;

export interface StoreSettings extends FileSettings {
  state: ModuleState;
  /** Laid over a layer that has no picture of its own for the mode; null for one that is drawn as it is. */
  tint(key: string, mode: MapMode): string | null;
  /** The size at which a file is held, as a share of its own. */
  scale(key: string, mode: MapMode, tier: Tier): number;
  /** The same for a tinted copy, which is never larger than its base. */
  copyScale(mode: MapMode): number;
  slicing?: Slicing;
  /** The same for the tinted copy of a file, if its pieces are to be smaller: new memory takes a frame's time. */
  copySlicing?(key: string): Slicing | undefined;
  /** How many units are prepared after a frame of a drive: a slice, a copy, a sprite or an upload each. Without: one. */
  perFrame?: number;
  /** Pictures are made ready when they come, but go to the graphics chip only once `warm` names them. */
  planned?: boolean;
  /** The mode or the tier has changed: sprites and queue are empty. The place to queue the map's own bakes. */
  renewed?(): void;
}

export class PictureStore {
  /** The mode and the tier that everything held was made for; null after a release. */
  private mod: MapMode | null = null;
  private gq: Tier | null = null;
  /** What a first drawing would have to do, done ahead: by file, and by sprite with an "@". */
  readonly queue: Jobs;
  /** A change of what is held, while it lasts. */
  private readonly holding = new Jobs();
  private readonly settings: StoreSettings;
  private readonly files: PictureFiles;
  /** Each layer's night picture (`<key>N`), winter picture (`<key>W`) and light layer (`<key>L`), where it has them. */
  private readonly variants = new Map<string, { N?: string; W?: string; L?: string }>();
  /** The layers that are held; null for all. */
  private held: readonly string[] | null = null;
  private readonly spr: Record<string, HTMLCanvasElement> = {};
  /** The mode or the tier has changed since the last frame. */
  private renewed = false;
  /** Files that a frame asked for before they had come ("geç"), and those that are to be uploaded. */
  private readonly gec = new Set<string>();
  private readonly toUpload = new Set<string>();

  constructor(settings: StoreSettings) {
    const { files, state } = settings;
    this.settings = settings;
    this.queue = new Jobs({ perFrame: settings.perFrame ?? 1 });
    this.files = new PictureFiles(settings, state, this.scaleOf, (key) => this.enqueue(key));
    const variant = (name: string) => (name in files ? name : undefined);
    for (const key of Object.keys(files)) {
      if (/[NWL]$/.test(key) && key.slice(0, -1) in files) continue;
      this.variants.set(key, { N: variant(`${key}N`), W: variant(`${key}W`), L: variant(`${key}L`) });
    }
    onPicturesLost(() => this.forgetPainted());
  }

  get mode(): MapMode {
    return this.mod ?? mapMode();
  }

  /**
   * First in the far layer: takes up a change of mode or tier, and reads the view.
   * Tells whether there has been such a change since the last frame.
   */
  beginFrame(): boolean {
    this.sync();
    const { renewed } = this;
    this.renewed = false;
    readView();
    forgetCovers();
    return renewed;
  }

  /** Asks for all that is to be held. */
  preload(): void {
    this.holding.clear();
    if (!this.sync()) finish(this.applyHeld());
  }

  /**
   * From now on only these layers are held, and the others are released. Call it when the list changes. A race does it
   * between its frames: a region's requests take longer than one, and so does closing its pictures.
   */
  hold(layers: readonly string[]): void {
    this.held = layers;
    this.holding.clear();
    if (shell.SCREEN !== 'game' || ML.on || this.mod === null) this.preload();
    else this.holding.add('layers', this.applyHeld(true));
  }

  /** A layer ("kat") as this mode shows it: its own picture for it, a tinted copy or itself. */
  kat(layer: string): Sheet | null {
    const key = this.fileOf(layer);
    const base = this.img(key);
    const entry = this.files.img[key];
    const colour = this.tintOf(key);
    if (!base || !entry || !colour) return base;
    return entry.copy ?? this.makeNow(key, this.copy(key, entry, base, colour));
  }

  /** The same without any tint. */
  plain(layer: string): Sheet | null {
    return this.img(this.fileOf(layer));
  }

  /** A layer's lit windows and lamps, in the dark. */
  lights(layer: string): Sheet | null {
    const key = isDark(this.mode) && this.variants.get(layer)?.L;
    return key ? this.img(key) : null;
  }

  /** A file without any tint. */
  img(key: string): Sheet | null {
    const entry = this.files.ask(key);
    if (entry?.t) return this.needsCutting(entry, entry.t) ? this.makeNow(key, this.cut(entry, entry.t)) : entry.t;
    this.gec.add(key);
    if (entry) comesLater();
    return null;
  }

  /** A sprite of this mode and tier, if it has been baked. */
  baked(key: string): HTMLCanvasElement | undefined {
    return this.spr[key];
  }

  /** A small one, painted when it is first drawn. Null for a drawing that nobody sees. */
  sprite(key: string, paint: () => HTMLCanvasElement): HTMLCanvasElement | null {
    return this.spr[key] ?? this.newSprite(key, paint);
  }

  keep(key: string, sprite: HTMLCanvasElement): HTMLCanvasElement {
    if (this.spr[key] !== sprite) hbKapat(this.spr[key]);
    this.spr[key] = sprite;
    return sprite;
  }

  /**
   * Has a sprite baked and uploaded ahead of need; `sprite` is the function that the drawing gets it from. What would
   * take long at once is done by `steps` before.
   */
  bakeAhead(name: string, sprite: () => Texture | null, steps?: () => Job<unknown>): void {
    this.queue.add(`@${name}`, this.bake(sprite, steps));
  }

  /** Has a layer uploaded ahead of need, now or when it comes. It starts no load. */
  warm(layer: string): void {
    if (this.toUpload.has(this.fileOf(layer))) return;
    for (const key of this.filesOf(layer)) {
      this.toUpload.add(key);
      if (this.files.img[key]?.t) this.enqueue(key);
    }
  }

  /** The module's `busy`. */
  busy = (): boolean => this.queue.size > 0;

  /** The module's `ready`: false while the loading screen should wait for this map. */
  ready = (): boolean => {
    const { state } = this.settings;
    const busy = this.busy() || state.bmpBek > 0;
    return !busy || curModule().state !== state || mlEl() >= mlMaxDur() + OVERTIME;
  };

  /** For the module's `releaseOwn`; the pictures and sprites themselves have been released by then. */
  release = (): void => {
    this.forgetMade();
    this.files.pump();
    this.mod = this.gq = null;
  };

  /** The pictures as they came are still there, but for those that have given way to their slices. */
  private forgetPainted(): void {
    this.release();
    for (const [key, entry] of Object.entries(this.files.img)) if (entry?.birak) this.files.drop(key);
  }

  /** Takes up a change of mode or tier, and tells whether there was one. */
  private sync(): boolean {
    const mode = mapMode();
    // A drive keeps the pictures that it has: the land would vanish until others have come.
    if (mode === this.mod && shell.SCREEN === 'game' && !ML.on) this.gq = shell.GQUAL;
    if (mode === this.mod && shell.GQUAL === this.gq) return false;
    this.mod = mode;
    this.gq = shell.GQUAL;
    this.settings.state.img = this.files.img;
    this.settings.state.spr = this.spr;
    this.forgetMade();
    finish(this.applyHeld());
    for (const [key, entry] of Object.entries(this.files.img)) if (entry?.t) this.enqueue(key);
    this.settings.renewed?.();
    this.renewed = true;
    return true;
  }

  private forgetMade(): void {
    this.holding.clear();
    this.queue.clear();
    hbHavuz(this.spr);
    const entries = Object.values(this.files.img).filter((entry) => entry !== undefined && entry !== null);
    closeSoon(entries.map(({ copy }) => copy));
    for (const entry of entries) entry.copy = null;
    this.gec.clear();
    this.toUpload.clear();
  }

  /** Lets go of what is not to be held, then asks for what is missing: one file at each step. */
  private *applyHeld(inAnySize = false): Job {
    const wanted = (this.held ?? [...this.variants.keys()]).flatMap((layer) => this.filesOf(layer));
    for (const [key, entry] of Object.entries(this.files.img)) {
      if (wanted.includes(key) && (!entry || inAnySize || entry.scale === this.scaleOf(key))) continue;
      this.queue.cancel(key);
      this.files.drop(key);
      this.toUpload.delete(key);
      yield;
    }
    this.files.pump();
    for (const key of wanted) {
      const known = this.files.img[key];
      this.files.ask(key);
      if (!known) yield;
    }
  }

  private newSprite(key: string, paint: () => HTMLCanvasElement): HTMLCanvasElement | null {
    return ask(() => this.keep(key, paint()));
  }

  private scaleOf = (key: string): number => this.settings.scale(key, this.mode, this.gq ?? shell.GQUAL);

  private fileOf(layer: string): string {
    const own = this.variants.get(layer);
    return (this.mode === 'n' && own?.N) || (this.mode === 'w' && own?.W) || layer;
  }

  private filesOf(layer: string): string[] {
    // The low tier draws no light layer.
    const lights = isDark(this.mode) && this.gq !== 'lo' && this.variants.get(layer)?.L;
    return lights ? [this.fileOf(layer), lights] : [this.fileOf(layer)];
  }

  private tintOf(key: string): string | null {
    return this.variants.has(key) ? this.settings.tint(key, this.mode) : null;
  }

  private needsCutting(entry: Entry, sheet: Sheet): boolean {
    return !entry.birak && (sheet._f > entry.scale || sheet.width > (this.settings.slicing?.above() ?? Infinity));
  }

  /** One that would vanish from the view is made at once. */
  private makeNow(key: string, job: Job<Sheet>): Sheet | null {
    const unseen = ML.on || this.gec.has(key);
    return askLarge(this.queue, key, () => job, unseen ? null : undefined);
  }

  /** Replaces a picture by its slices, or by a copy of the size wanted. */
  private *cut(entry: Entry, whole: Sheet): Job<Sheet> {
    try {
      entry.t = yield* copyOf(whole, { scale: entry.scale, slicing: this.settings.slicing });
      hbKapat(whole);
    } catch {
      // No memory for the slices: the picture is drawn whole.
    }
    entry.birak = 1;
    return entry.t ?? whole;
  }

  private *copy(key: string, entry: Entry, base: Sheet, colour: string): Job<Sheet> {
    const { copyScale, copySlicing } = this.settings;
    const slicing = copySlicing?.(key) ?? this.settings.slicing;
    const scale = Math.min(base._f, copyScale(this.mode));
    entry.copy = yield* copyOf(base, { scale, slicing, retouch: (surface) => tint(surface, colour) });
    return entry.copy;
  }

  private enqueue(key: string): void {
    this.queue.add(key, this.prepare(key));
  }

  private *prepare(key: string): Job {
    const entry = this.files.img[key];
    if (!entry?.t) return;
    if (this.needsCutting(entry, entry.t)) {
      yield* this.cut(entry, entry.t);
      yield;
    }
    const colour = this.tintOf(key);
    if (colour && !entry.copy) {
      yield* this.copy(key, entry, entry.t, colour);
      yield;
    }
    if (this.settings.planned && !this.toUpload.has(key)) return;
    for (const [index, slice] of (entry.copy ?? entry.t)._p.entries()) {
      if (index > 0) yield;
      paintNow(slice[1]);
    }
  }

  private *bake(sprite: () => Texture | null, steps?: () => Job<unknown>): Job {
    if (steps) yield* steps();
    sprite();
    yield;
    const texture = sprite();
    if (texture) paintNow(texture);
  }
}
