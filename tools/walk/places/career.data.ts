/** The career: its chapters, every level's title and goal, and how a run looks and ends. */
import { at, chapter, level, mainly, type Place } from '../place';

/**
 * These keys are looked up in the page's own CHAPTERS by `chapter`, so their order here sets only
 * the order of the pictures. A key that the page lacks gives the index -1.
 */
const CHAPTERS = [...['egitim', 'sehir', 'manevra', 'kargo', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'takip', 'yaris', 'drag'], ...['serit', 'sokak', 'kacak', 'uzun', 'usta', 'yuz', 'yuz2']];

/** So many levels stand on one sheet of goals. */
const ROWS = 22;
/**
 * Levels in each chapter, from which the number of sheets follows. A count that is too low leaves
 * the last goals without a picture; one that is too high can add an empty sheet.
 */
const GOALS = {
  ...{ egitim: 13, sehir: 60, manevra: 10, kargo: 20, dag: 20, kis: 20, firtina: 10, ariza: 20, taksi: 20, takip: 15 },
  ...{ yaris: 20, drag: 24, serit: 12, sokak: 12, kacak: 30, uzun: 20, usta: 20, yuz: 12, yuz2: 12 },
};

/** Lists the levels' titles and goals, each goal in the room that it has over the road. */
const SHEET = `globalThis.sheet ??= BOTTOM_UP[BOTTOM_UP.push({
  open: () => sheet.on,
  draw() {
    const { ctx, DW, DH } = shell;
    const room = muteRect().x - 88 - BAR_PADL - 72;
    ctx.fillStyle = '#0b0e13';
    ctx.fillRect(0, 0, DW, DH);
    CHAPTERS[sheet.chapter].levels.slice(sheet.from, sheet.from + ${ROWS}).forEach(({ t }, i) => {
      label(sheet.from + i + 1 + '. ' + t, 8, 20 + 23 * i, boldFont(12), '#ffd166', 'left');
      label(lvlSureAciklama(sheet.chapter, sheet.from + i), DW - room - 8, 20 + 23 * i, font(12.5), '#fff', 'left', room);
    });
  },
}) - 1]`;

/**
 * The 60 levels of `sehir` need three sheets, which start at 0, 22 and 44 and are called
 * goals-sehir, goals-sehir-2 and goals-sehir-3. Each script carries SHEET whole, but its `??=`
 * adds the window only once; after that just `chapter` and `from` change.
 */
const SHEETS = Object.entries(GOALS).flatMap(([key, count]) =>
  [...Array(Math.ceil(count / ROWS)).keys()].map((page) =>
    at(`goals-${key}${page ? `-${page + 1}` : ''}`, `${SHEET}; Object.assign(sheet, { on: true, chapter: ${chapter(key)}, from: ${ROWS * page} })`, { frames: 1 }),
  ),
);

/** A run of each kind: the first level that has something of its own to say. */
const RUNS = [...['egitim', 'kargo', 'manevra', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'yaris', 'drag', 'serit', 'sokak'], ...['uzun', 'usta', 'yuz', 'yuz2']];

/**
 * Picture name, chapter and reason. The reason is the Turkish text that goes through `_L`, and the
 * run is ended by calling levelFail on the chapter's first level.
 */
const FAILURES = [
  ['red-light', 'sehir', 'Kırmızı ışıkta geçtin!'],
  ['fuel', 'kargo', 'Yakıt bitti!'],
  ['time', 'uzun', 'Süre doldu!'],
];

/**
 * Sets the car moving at once. `run-hot-boxer` repeats it in `each`, so that the values hold in
 * every frame before the look.
 */
const DRIVE = "S.running = true; S.gear = '2'; S.speed = 12; S.rpm = 2500";

/**
 * A script also closes what the one before opened, as `Y2W.on = false` does for the daily
 * challenge. The last sheet stays on; `free-drive`, which comes next in PLACES, turns it off.
 */
export const CAREER: Place[] = [
  mainly('career', "navReset('menu'); go('levels')", { frames: 5 }),
  ...CHAPTERS.map((key) => at(`chapter-${key}`, `LVW.gor = 'kart'; LVW.p = LVW.hedef = ${chapter(key)}`, { frames: 2 })),
  mainly('level-list', `karListeGit(${chapter('sehir')})`),
  at('level-list-locked', `karListeGit(${chapter('usta')})`),
  at('level-list-championship', `karListeGit(${chapter('yuz')})`),
  at('level-list-championship-2', `karListeGit(${chapter('yuz2')})`),
  at('championship-2-gate', 'Y2W.on = true'),
  mainly('daily-challenge', 'Y2W.on = false; DLYW.on = true'),
  at('goals', "DLYW.on = false; navReset('menu')", { frames: 1 }),
  ...SHEETS,
];

/**
 * `free-drive` is seen after one frame, before `mlEnd()` runs in the next script; `level` makes
 * that call itself. Level indexes count from 0, so `run-won` must give the same 5 to startLevel
 * and winLevel.
 */
export const RUNS_ON_THE_ROAD: Place[] = [
  mainly('free-drive', 'if (globalThis.sheet) sheet.on = false; startFreeRide()', { frames: 1 }),
  mainly('free-drive-ready', 'mlEnd(); isitSifirla()'),
  mainly('free-drive-driving', DRIVE),
  ...RUNS.map((key) => at(`run-${key}`, level(key), { frames: 4 })),
  at('run-training-hint', `${level('egitim', 4)}; ${DRIVE}`),
  mainly('run-won', `${level('sehir', 5)}; winLevel(${chapter('sehir')}, 5)`, { frames: 25 }),
  ...FAILURES.map(([name, key, reason]) => at(`run-lost-${name}`, `${level(key)}; levelFail(_L('${reason}'))`, { frames: 25 })),
  at('run-mentor', `${level('sehir')}; ustaSay('walk', _L('Isı birikiyor. Uygun yerde gazı bırak, süzülerek soğut.'), { fail: true })`),
  at('run-broken-engine', `${level('sehir')}; Object.assign(S, { dmg: 1, pistonBroken: true, blockCracked: true })`),
  ...[0, 1, 2, 3, 4, 5, 6].map((step) => at(`tutorial-${step + 1}`, step ? `ONB.step = ${step}` : 'onbStart(true); mlEnd(); isitSifirla()', { frames: 4 })),
  at('run-hot-boxer', "leaveModes(); setCar('p992'); startFreeRide(); mlEnd(); isitSifirla(); NEON.own = NEON.on = true; weather.NIGHT = weather.RAINY = true", {
    each: `${DRIVE}; Object.assign(S, { brakeT: 300, tyreT: 130, msgT: 0 }); WX.flashT = 0.2`,
  }),
];
