/*
 * Checks, on the program's shared state, how map modules are registered, which map a run lands on,
 * how the Karma route blends, what networked races derive from a seed and how pictures are
 * released. A test registers the maps it needs, sets fields of `maps`, the query or the next
 * level, and reads back the current map, the weather or an answer. Registered maps take the
 * indices after the base maps, so a number such as 3 or 4 means a map only within the test that
 * registered it.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ML } from '../drive/loading';
import { curMap, MAP_MODULES, MAPS, MAPS_TABAN_N, mapsReady } from '../drive/maps/current';
import { karmaBlend } from '../drive/maps/karma';
import { stepMapSounds } from '../drive/maps/sound';
import { maps } from '../drive/maps/state';
import { MPL } from '../drive/netRace';
import { GHOST } from '../drive/racers';
import { weather } from '../drive/weather/state';
import { ag3dCfgGonder, ag3dCfgM3, ag3dOdaListe3D, ag3dOdaSec } from '../multiplayer/roomMapChoice';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { chooseRunMap } from './choice';
import { registerInOrder } from './code';
import { MODULES } from './modules';
import { ag3dCoz, ag3dGece, ag3dHaritaSec, ag3dOnYukle, ag3dTohum, ag3dYerel } from './network';
import { loadMaps, registerMap } from './registry';
import { HARITA_BIRAK, haritaBirakGecis } from './release';
import { FJ, type ModuleId, US } from './state';

/**
 * vi.mock is moved above the imports, so the object its factory reads has to be hoisted too. Tests
 * change the build through it.
 */
const app = vi.hoisted(() => ({ build: 0 }));
vi.mock('../host/appBuild', () => ({ zqKbuild: () => app.build }));

/**
 * A shallow copy from before the first test; beforeEach writes it back into the same `maps`
 * object, which the imported modules share.
 */
const fresh = { ...maps };
const register = (...ids: ModuleId[]) => ids.map((id) => registerMap(id));
const ALL = MODULES.map(({ id }) => id);

/** The maps that many run resets land on. */
function landings(prepare = () => {}): string[] {
  // The choice is sampled: a map with one chance in three stays unseen in 200 runs less than once
  // in a billion tries.
  const keys = new Set<string>();
  for (let run = 0; run < 200; run++) {
    // Repeated before each run, because a run uses up MAP_FORCE.
    prepare();
    chooseRunMap();
    keys.add(curMap().key);
  }
  return [...keys].sort();
}

beforeEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  Object.assign(maps, fresh);
  // Cutting the list back to the base maps lets the next registered map start at index
  // MAPS_TABAN_N again.
  MAPS.length = MAPS_TABAN_N;
  for (const { key } of MODULES) MAP_MODULES.delete(key);
  app.build = 430;
  shell.ZQQ = '';
  GHOST.on = false;
});

describe('registry', () => {
  it('numbers the maps in their fixed order however their code arrives, and does without one that fails', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // The fjord arrives last, after 5 ms, and is still listed before eu3d; the rejected jp leaves
    // no gap.
    await registerInOrder({
      eu: async () => ({}),
      jp: () => Promise.reject(new Error('offline')),
      fj: () => new Promise((arrive) => setTimeout(arrive, 5, {})),
    });
    expect(MAPS.slice(MAPS_TABAN_N).map(({ key }) => key)).toEqual(['fjord', 'eu3d']);
  });

  it('lets every map sound and hold the loading screen, whichever is current and whichever fails', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const step = vi.fn();
    // Parsing an empty text throws, so this map's sound fails, and the step of the next one must
    // still get its 0.02.
    registerMap('fj', { sound: { step: () => JSON.parse('') } });
    expect(mapsReady()).toBe(true);
    registerMap('us', { sound: { step }, ready: () => false });
    stepMapSounds(0.02);
    expect([curMap().key, step.mock.calls, mapsReady()]).toEqual(['karma', [[0.02]], false]);
  });

  it('keeps 3D maps from an old app, also when a switch forces one', () => {
    app.build = 429;
    shell.ZQQ = '?us3d=1';
    expect(register('us')).toEqual([false]);
    expect(landings()).toEqual(['bogaz', 'jp', 'karma']);
  });

  // With only the base maps listed, 5 lies beyond the end and x is no number, so both fall back to
  // 0.
  it.each([
    ['2', 2],
    ['5', 0],
    ['x', 0],
  ])('starts on stored map %s as %i', (stored, index) => {
    localStorage.setItem('zq_map', stored);
    loadMaps();
    expect(maps.CUR_MAP).toBe(index);
  });

  // The switch counts only as a whole value: us3d=10 forces nothing, so both registered maps turn
  // up.
  it.each([
    ['?a=1&us3d=1', ['us3d']],
    ['?us3d=10', ['fjord', 'us3d']],
  ])('with the query %s drives on %j', (query, keys) => {
    shell.ZQQ = query;
    register('fj', 'us');
    expect(landings()).toEqual(keys);
  });
});

describe('the map of a run', () => {
  it('takes a forced map once, with the night of the network', () => {
    register('jp', 'us');
    // Index 3 is the first after the base maps, here jp3d. The network's night holds even for this
    // map, which otherwise runs by day.
    Object.assign(maps, { MAP_FORCE: 3, AG3D_GECE: true });
    chooseRunMap();
    expect([curMap().key, weather.NIGHT, maps.MAP_FORCE, maps.AG3D_GECE]).toEqual(['jp3d', true, null, null]);
  });

  it('draws a base map for "random" while 3D maps are switched off', () => {
    register('fj');
    // -2 asks for a random map; the fjord is registered, yet stays out of the draw.
    expect(landings(() => Object.assign(maps, { MAP_FORCE: -2, AG3D_KAPALI: true }))).toEqual(['bogaz', 'jp', 'karma']);
  });

  it('never runs Japan 3D at night', () => {
    register('jp');
    // With chance fixed, a random choice falls the same way in each run, so the lists below hold a
    // single key.
    vi.spyOn(Math, 'random').mockReturnValue(0.1);
    chooseRunMap();
    expect([curMap().key, weather.NIGHT]).toEqual(['jp3d', false]);
    maps.KOPRU_SONRAKI = { night: true };
    expect(landings()).toEqual(['karma']);
    register('eu');
    expect(landings()).toEqual(['eu3d']);
  });

  it('avoids a map whose bridge lies under the goal, and gives a police level its own', () => {
    maps.KOPRU_SONRAKI = { goalDist: 800 };
    expect(landings()).toEqual(['jp', 'karma']);
    register(...ALL);
    maps.KOPRU_SONRAKI = { takip: 1, harita: 'bg' };
    expect(landings()).toEqual(['bogaz3d']);
  });

  it("preloads in the coming level's weather and restores the present one", () => {
    const seen: unknown[] = [];
    registerMap('us', {
      start() {},
      preload: () => void seen.push(weather.RAINY, weather.KAPALI, maps.HARITA_YUKLE_GECE),
    });
    maps.KOPRU_SONRAKI = { rain: true, overcast: true, night: true };
    chooseRunMap();
    // The level asks for rain and overcast together, yet the preload sees KAPALI false.
    expect(seen).toEqual([true, false, true]);
    expect([weather.RAINY, maps.HARITA_YUKLE_GECE]).toEqual([false, null]);
  });
});

describe('the Karma route', () => {
  // The blend is 0 at 369 m, half at 435 m and full just before 500 m, where the name has already
  // changed. An offset of 2200 at 500 m lands in the city again, and a negative distance in the
  // mountains.
  it.each([
    [369, 0, 0, 'ŞEHİR'],
    [435, 0, 0.5, 'ŞEHİR'],
    [499.9, 0, 1, 'KIR'],
    [500, 2200, 0, 'ŞEHİR'],
    [-200, 0, 0, 'DAĞ'],
  ])('at %d m from offset %d is blended by %d and called %s', (dist, offset, bl, name) => {
    S.dist = dist;
    maps.KARMA_OFF = offset;
    expect(karmaBlend()).toMatchObject({ bl, name });
    // The same object must come back while nothing has moved, so callers share it and should not
    // change it.
    expect(karmaBlend()).toBe(karmaBlend());
  });
});

describe('networked races', () => {
  // The keys include maps not registered here: the seed alone decides, so that devices with
  // different maps agree. ag3dYerel then finds a local index for the key.
  it.each([
    [1, 824515495, 'fjord', 'us3d', true],
    [12345, 1747545881, 'bogaz3d', 'eu3d', true],
    [undefined, 0, 'fjord', 'fjord', false],
  ])('derives map and night from seed %s', (seed, hash, random, forKarma, night) => {
    register('fj');
    expect([ag3dTohum(seed), ag3dCoz(-1, seed), ag3dCoz(0, seed), ag3dGece(3, seed)]).toEqual([
      hash,
      random,
      forKarma,
      night,
    ]);
  });

  it('stands another map in for one that this device lacks', () => {
    // Without 3D maps the base maps stand in. A room number sent as text is refused, even with a
    // fallback given.
    expect([ag3dYerel('jp3d'), ag3dYerel('us3d'), ag3dHaritaSec(101, 1), ag3dHaritaSec('101', 1)]).toEqual([
      1,
      0,
      2,
      null,
    ]);
    register('jp', 'us');
    expect([ag3dYerel('us3d'), ag3dYerel('fjord'), ag3dYerel('bogaz3d'), ag3dYerel('eu3d')]).toEqual([4, 3, 4, 3]);
  });

  it('preloads only when map and night are certain, from the start line', () => {
    register(...ALL);
    // For 101 the night is unknown without a seed, so the answer is -1 until the third argument
    // settles it. 102 is Japan 3D, which has no night to wait for.
    expect([ag3dOnYukle(-1, null), ag3dOnYukle(101, null), ag3dOnYukle(101, null, 1), ag3dOnYukle(102, null)]).toEqual([
      -1, -1, 4, 5,
    ]);
    const seen: number[] = [];
    registerMap('us', { start: (seed) => void seen.push(seed, S.dist) });
    S.dist = 900;
    ML.on = true;
    // The start must see distance 0 and seed 77, while the 900 m and the current map are back in
    // place afterwards.
    ag3dOnYukle(103, 77);
    expect([seen, S.dist, maps.CUR_MAP, ML.ag3dIdx]).toEqual([[77, 0], 900, 0, 6]);
  });

  it('tells old clients the base twin of the room map, and reads theirs', () => {
    expect(ag3dCfgGonder()).toBeUndefined();
    register('b3', 'us');
    expect(ag3dOdaListe3D().map(({ label }) => label)).toEqual(['🎲 RASTGELE', '🇹🇷 BOĞAZ', '🇺🇸 USA']);
    ag3dOdaSec(101);
    // No map in this room's list has the number 7, so the choice of 101 stands.
    ag3dOdaSec(7);
    expect([ag3dCfgGonder(), MPL.mapIdx]).toEqual([101, 2]);
    // A whole m3 is taken as it is; 100.5 is not, so mi decides: 1 becomes 102 and 2 becomes 101,
    // while 0 has no 3D twin.
    expect([{ m3: 104 }, { m3: 100.5, mi: 1 }, { mi: 2 }, { mi: 0 }].map(ag3dCfgM3)).toEqual([104, 102, 101, -1]);
  });
});

describe('release', () => {
  const bitmap = () => ({ close: vi.fn() });

  it('puts the fjord off while it decodes, and frees it at the next switch even to the same map', () => {
    vi.useFakeTimers();
    const releaseOwn = vi.fn();
    registerMap('fj', { releaseOwn });
    register('us');
    const picture = bitmap();
    Object.assign(FJ, { img: { ridge: picture }, spr: {}, bmpBek: 1 });
    HARITA_BIRAK.son = 'fj';
    // With bmpBek set, pictures are still decoding, so the switch releases nothing and answers 0.
    expect(haritaBirakGecis(4)).toBe(0);
    FJ.bmpBek = 0;
    // The first call releases and empties FJ.img at once; the second finds nothing left to do,
    // though both name the same map.
    expect([haritaBirakGecis(4), haritaBirakGecis(4), FJ.img]).toEqual([1, 0, {}]);
    vi.runAllTimers();
    vi.useRealTimers();
    expect(picture.close).toHaveBeenCalledOnce();
    expect(releaseOwn).toHaveBeenCalledOnce();
  });

  it('closes a bitmap that arrives after its slice was released', () => {
    vi.useFakeTimers();
    vi.stubGlobal('createImageBitmap', () => {});
    const canvas = { getContext() {}, width: 64 };
    const slice: unknown[] = [0, canvas, 64];
    Object.assign(US, { img: { hills: { tut: 1, _p: [slice] } }, spr: {} });
    HARITA_BIRAK.son = 'us';
    haritaBirakGecis(0);
    vi.advanceTimersByTime(3000);
    // After 3 seconds the slice still holds its canvas, which must keep its size while a bitmap
    // may yet be made from it.
    expect(canvas.width).toBe(64);
    const late = bitmap();
    slice[1] = late;
    vi.advanceTimersByTime(3000);
    expect(late.close).toHaveBeenCalledOnce();
    // Once the late bitmap is closed, no timer may go on waiting for the slice.
    expect(vi.getTimerCount()).toBe(0);
    vi.useRealTimers();
  });
});
