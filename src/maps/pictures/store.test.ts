import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { monoNow } from '../../core/clock';
import { finish } from '../../core/job';
import { ML } from '../../drive/loading';
import { MAPS } from '../../drive/maps/current';
import { emptyModuleState } from '../../drive/maps/module';
import { maps } from '../../drive/maps/state';
import { weather } from '../../drive/weather/state';
import { mlMaxDur } from '../../loading/timing';
import { askForAllAgain } from '../../shell/assets';
import { noteFrameBegins, noteFrameEnds } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { EU_MAP } from '../europe/module';
import { JP_MAP } from '../japan/module';
import { registerMap } from '../registry';
import { hbHavuz } from '../release';
import { B3 } from '../state';
import { US_MAP } from '../usa/module';
import { layerTint, mapMode } from './mode';
import type { Outline } from './outline';
import { copyOf, pictureOf, sheetOf } from './sheet';
import { PictureStore, type StoreSettings } from './store';

const line = vi.hoisted(() => ({ asked: [] as string[], width: 100, down: false }));

/** The header of a WebP file with transparency, 100 pixels high. */
function fileOf(width: number): Blob {
  const bytes = Buffer.alloc(30);
  bytes.write('WEBPVP8X', 8);
  bytes.writeUIntLE(width - 1, 24, 3);
  bytes.writeUIntLE(99, 27, 3);
  const arrayBuffer = async () => Uint8Array.from(bytes).buffer;
  // A real one reads its bytes outside the test's time.
  return Object.assign(new Blob([bytes]), { slice: () => ({ arrayBuffer }) });
}

vi.mock('../../shell/assets', async (original) => ({
  ...(await original<typeof import('../../shell/assets')>()),
  async downloadBlob(file: string) {
    line.asked.push(file.replace(/^.*\/|\.webp$/g, ''));
    if (line.down) throw new Error('no line');
    return fileOf(line.width);
  },
}));
vi.mock('../../shell/surface', () => ({
  freeSoon: vi.fn(),
  newSurface: (width: number, height: number) =>
    new Proxy(
      { canvas: { width, height, getContext() {} } },
      { get: (own, name) => Reflect.get(own, name) ?? vi.fn() },
    ),
}));

const bitmapOf = (width: number, height: number) => ({ width, height, close: vi.fn() });
/** The decodes that have begun, each with the function that ends it. */
let decodes: { bitmap: ReturnType<typeof bitmapOf>; end(): void }[] = [];
let images: { onload(): void }[] = [];

const settle = () => vi.advanceTimersByTimeAsync(0);

/** A slow frame, which leaves its jobs little time. */
async function frame(): Promise<void> {
  noteFrameBegins();
  vi.advanceTimersByTime(20);
  noteFrameEnds();
  await settle();
}

async function endDecodes(): Promise<void> {
  await settle();
  for (const { end } of decodes) end();
  await settle();
}

function storeWith(settings: Partial<StoreSettings> = {}): PictureStore {
  const files = { hill: 2, town: 2, townN: 1, townW: 1, townL: 1 };
  const usual = { folder: 'test', files, tint: layerTint, scale: () => 1, copyScale: () => 0.5 };
  const store = new PictureStore({ ...usual, state: emptyModuleState(), ...settings });
  store.preload();
  return store;
}

beforeEach(() => {
  vi.useFakeTimers();
  noteFrameBegins();
  Object.assign(line, { asked: [], width: 100, down: false });
  Object.assign(weather, { NIGHT: false, RAINY: false });
  const cv = {};
  Object.assign(shell, { SCREEN: 'game', GQUAL: 'hi', cv, ctx: { canvas: cv } });
  decodes = [];
  images = [];
  vi.stubGlobal('XMLHttpRequest', class {});
  vi.stubGlobal('Image', function Image() {
    const image = { width: 100, height: 100, onload() {} };
    images.push(image);
    return image;
  });
  vi.stubGlobal('createImageBitmap', (source: Blob | HTMLCanvasElement, options: ImageBitmapOptions = {}) => {
    if (!(source instanceof Blob)) return Promise.resolve(bitmapOf(source.width, source.height));
    const bitmap = bitmapOf(options.resizeWidth ?? line.width, options.resizeHeight ?? 100);
    return new Promise((resolve) => decodes.push({ bitmap, end: () => resolve(bitmap) }));
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe('forms', () => {
  it.each([
    [6257, 2048, 0, 1, [2049, 2049, 2049, 113]],
    [6257, Infinity, 0, 1, [6257]],
    [4400, 4096, 4, 4, [2052, 2056, 308]],
    [4096, 4096, 4, 4, [4096]],
  ])(
    'cuts %d columns where %d are the most, and keeps no whole beside them',
    async (width, most, before, after, cut) => {
      line.width = width;
      const store = storeWith({ files: { hill: 1 }, slicing: { above: () => most, before, after } });
      await endDecodes();
      expect(store.kat('hill')?._p.map((slice) => slice[1].width)).toEqual(cut);
      expect(decodes[0].bitmap.close).toHaveBeenCalledTimes(cut.length > 1 ? 1 : 0);
    },
  );

  it('retouches a copy only where its outline says that it holds anything', () => {
    const outline: Outline = [
      [50, 0, 0, 0, 0],
      [120, 10, 40, 0, 0],
      [200, 0, 0, 0, 0],
    ];
    const source = { ...sheetOf(new Image(), 200, 50), width: 400, height: 100, outline };
    const retouch = vi.fn();
    finish(copyOf(source, { slicing: { above: () => 0, columns: 100, before: 0, after: 0 }, retouch }));
    expect(retouch.mock.calls.map(([, held]) => held)).toEqual([
      { x: 0, y: 20, w: 100, h: 60 },
      { x: 0, y: 20, w: 40, h: 60 },
    ]);
  });

  it('cuts a picture that nobody has seen yet by one slice after each frame', async () => {
    line.width = 6000;
    const store = storeWith({ files: { hill: 1 }, slicing: { above: () => 4096, before: 4, after: 4 } });
    store.kat('hill');
    await endDecodes();
    const slices: (number | undefined)[] = [];
    for (let i = 0; i < 4; i++) {
      slices.push(store.kat('hill')?._p.length);
      await frame();
    }
    expect(slices).toEqual([undefined, undefined, undefined, 3]);
  });

  it('draws the same size in every light and tier, and holds only what that light needs', async () => {
    const store = storeWith({ scale: (_key, _mode, tier) => (tier === 'lo' ? 0.5 : 1) });
    const formsIn = async (change: object, GQUAL = 'hi') => {
      Object.assign(weather, change);
      Object.assign(shell, { GQUAL });
      store.beginFrame();
      await endDecodes();
      return [store.kat('hill'), store.kat('town'), store.lights('town')].map((it) => it && `${it.width}/${it.w}`);
    };
    expect(await formsIn({})).toEqual(['100/50', '100/50', null]);
    expect(await formsIn({ RAINY: true })).toEqual(['50/50', '50/50', null]);
    expect(await formsIn({ NIGHT: true })).toEqual(['50/50', '100/100', '100/100']);
    expect(decodes.map(({ bitmap }) => bitmap.close.mock.calls.length)).toEqual([0, 1, 0, 0]);
    expect(await formsIn({ NIGHT: false, RAINY: false }, 'lo')).toEqual(['50/50', '50/50', null]);
    expect(line.asked).toEqual(['hill', 'town', 'townN', 'townL', 'hill', 'town']);
  });

  it('keeps the land on show when the quality changes in a drive; the next one has it anew', async () => {
    const store = storeWith({ files: { hill: 1, lake: 1 }, scale: (_key, _mode, tier) => (tier === 'lo' ? 0.5 : 1) });
    const widths = async () => {
      store.beginFrame();
      await frame();
      await endDecodes();
      return [store.kat('hill')?.width, store.kat('lake')?.width];
    };
    expect(await widths()).toEqual([100, 100]);
    Object.assign(shell, { GQUAL: 'lo' });
    expect(await widths()).toEqual([100, 100]);
    store.hold(['hill']);
    expect(await widths()).toEqual([100, undefined]);
    store.hold(['hill', 'lake']);
    expect(await widths()).toEqual([100, 50]);
    Object.assign(ML, { on: true });
    store.preload();
    Object.assign(ML, { on: false });
    expect(await widths()).toEqual([50, 50]);
  });

  it.each([
    [US_MAP, 'krsO1', 'usAgac'],
    [EU_MAP, 'obnO1', 'euAgac'],
    [JP_MAP, 'kirO1', 'agac'],
  ])('cuts a wide layer small for the rain, but never a sheet of trees', async ({ store }, wide, trees) => {
    Object.assign(line, { width: 3300 });
    Object.assign(weather, { RAINY: true });
    store.hold([wide, trees]);
    for (let turn = 0; turn < 4; turn++) await endDecodes();
    expect([wide, trees].map((key) => store.kat(key)?._p.length)).toEqual([2, 1]);
  });

  it('shows a coming winter level under snow by day and by night', () => {
    const modes = [false, true].map((night) => {
      Object.assign(maps, { HARITA_YUKLE_GECE: night, KOPRU_SONRAKI: { winter: 1 } });
      return mapMode();
    });
    Object.assign(maps, { HARITA_YUKLE_GECE: null, KOPRU_SONRAKI: null });
    expect([...modes, mapMode()]).toEqual(['w', 'w', 'g']);
  });
});

describe('loading', () => {
  it('asks for a file again that has not come, and never for one that the map does not have', async () => {
    line.down = true;
    const store = storeWith({ files: { hill: 1, lake: 1 } });
    const triesIn = async (seconds: number) => {
      for (let frames = seconds * 10; frames > 0; frames--) {
        await vi.advanceTimersByTimeAsync(100);
        expect([store.kat('hill'), store.kat('unknown')]).toEqual([null, null]);
      }
      return line.asked.splice(0).join(' ');
    };
    expect(await triesIn(1)).toBe('hill lake');
    expect(await triesIn(5)).toBe('hill lake hill lake');
    // From now on only what is drawn is asked for, ever more seldom.
    expect(await triesIn(15)).toBe('hill hill hill hill hill');

    line.down = false;
    askForAllAgain();
    await vi.advanceTimersByTimeAsync(20_000);
    await endDecodes();
    expect([store.kat('hill')?.width, store.kat('lake')?.width]).toEqual([100, 100]);
  });

  it('forgets a file that has failed once another map is chosen', async () => {
    line.down = true;
    const state = emptyModuleState();
    const store = storeWith({ state, files: { hill: 1 } });
    await settle();
    hbHavuz(state.img ?? {});
    store.release();
    line.asked = [];
    await vi.advanceTimersByTimeAsync(60_000);
    expect(line.asked).toEqual([]);
  });

  it('decodes no more at once than it may, and closes what comes for a picture that was let go', async () => {
    const state = emptyModuleState();
    const store = storeWith({ state, decodes: 1 });
    await settle();
    expect([decodes.length, state.bmpBek]).toEqual([1, 2]);
    store.hold(['town']);
    await frame();
    await endDecodes();
    await endDecodes();
    expect([decodes[0].bitmap.close.mock.calls.length, Object.keys(state.img ?? {}), state.bmpBek]).toEqual([
      1,
      ['town'],
      0,
    ]);
  });

  it('takes up a new region in a race between the frames, and none after a release', async () => {
    const state = emptyModuleState();
    const store = storeWith({ state, files: { hill: 1, lake: 1 } });
    const heldAfter = async (act: () => void) => {
      act();
      const atOnce = Object.keys(state.img ?? {}).join(' ');
      await frame();
      return [atOnce, Object.keys(state.img ?? {}).join(' ')];
    };
    expect(await heldAfter(() => store.hold(['lake']))).toEqual(['hill lake', 'lake']);
    const release = () => {
      store.hold(['hill']);
      store.release();
    };
    expect(await heldAfter(release)).toEqual(['lake', 'lake']);
  });

  it('leaves a layer out for 2.5 s of a stuck decode, and then takes the plain image', async () => {
    const store = storeWith({ files: { hill: 1 } });
    await vi.advanceTimersByTimeAsync(2400);
    expect([store.kat('hill'), images.length]).toEqual([null, 0]);
    await vi.advanceTimersByTimeAsync(200);
    store.kat('hill');
    images[0].onload();
    const sheet = store.kat('hill');
    expect(sheet && pictureOf(sheet)).toBe(images[0]);
  });

  it('works its queue off while there are no frames', async () => {
    Object.assign(shell, { SCREEN: 'menu' });
    const store = storeWith();
    await endDecodes();
    expect(store.busy()).toBe(true);
    await vi.advanceTimersByTimeAsync(200);
    expect(store.busy()).toBe(false);
  });
});

describe('limits', () => {
  it('holds the loading screen for the current map only, and at most 2 s beyond its usual time', async () => {
    registerMap('b3');
    maps.CUR_MAP = MAPS.findIndex(({ key }) => key === 'bogaz3d');
    ML.t0 = monoNow();
    const [current, other] = [storeWith({ state: B3 }), storeWith()];
    await vi.advanceTimersByTimeAsync(1000 * mlMaxDur() + 1900);
    expect([current.ready(), other.ready()]).toEqual([false, true]);
    await vi.advanceTimersByTimeAsync(200);
    expect(current.ready()).toBe(true);
  });
});
