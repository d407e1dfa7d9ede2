/** The daily missions and the career's two series with the police: their screen, their drive and their cards. */
import { at, level, mainly, type Place } from '../place';

/**
 * Fills in the mission's status by hand. The three entries of `sevOdul` and `sevTekrar` belong
 * together by index, and later scripts change single fields of `GOREV.d`, so this has to run
 * first. Times count from `wallNow()` on the page, which keeps the renewal ahead whenever the walk
 * is made. `dSonraki` is Infinity, a time that no clock reaches.
 */
const STATUS = `GOREV.d = { on: 1, gun: 'x', gorev: 'polis', hak: 3, hak_kalan: 3, tekrar_kalan: 5, reklam_kalan: 2, reklam_on: 1,
  odul: 3000, tekrar_odul: 600, yenilenme: wallNow() + 5e7, sevOn: 1, sevOdul: [2000, 2500, 3000], sevTekrar: [200, 300, 400], carpan: 3, sinirsiz: 0 };
  GOREV.dSonraki = Infinity`;
/**
 * `ok` has to be 1 or 0 and not a boolean word, since it is also a factor: the reward is 3000 * 1
 * for a win and 3000 * 0 for a loss. `more` lands behind the `y` object, inside the outer braces,
 * so it must begin with a comma, as the doubled reward does with `, y2: {...}`.
 */
const result = (gorev: string, ok: number, more = '') => `GOREV.sonuc = { sid: 'r', durum: 'tamam', ad: 'yok', not: '',
  res: { ok: ${ok}, t: 84.2, hp: 62, rank: 'A', gorev: '${gorev}', sev: 2, method: 'pit', copCrash: 3 },
  y: { ok: ${ok}, odul: ${3000 * ok}, tip: 'tam', hak_kalan: 2, reklam_kalan: 2, carpan: 3, reklam_ek: 0, teklif: null } ${more} }`;

/** Starts a daily mission as if the server had opened a run. */
const daily = (gorev: string, sev: number, start: string) => `
  GOREV.oturum = { sid: 'run', gun: '', gorev: '${gorev}', tip: 'tam', sev: ${sev}, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1; missions.OGK_GIR = true; ${start}; missions.OGK_GIR = false; GOREV.oturum = null; mlEnd(); isitSifirla()`;

/** Plays unseen until something has come true. */
const playUntil = (done: string, step: string, most = 9000) => `for (let frame = 0; frame < ${most} && !(${done}); frame++) { S.time += 1 / 60; ${step}; physics(1 / 60); updateParticles(); }`;

/**
 * One run of each mission is played on from place to place. `playUntil` steps by 1/60 s, so its
 * 9000 frames are at most 150 seconds of play and 20000 about 333; when they run out it stops
 * without an error. The test for `res` ends the loop early if the run is over. The lost cards only
 * rewrite the result of that finished run, so they must follow the won one. `heist-lost` asks for
 * `MSN3.res` first, because `heist-won` may already stop at `winCine`.
 */
export const MISSIONS: Place[] = [
  mainly('daily-mission-chase', `PRIZE_END.on = MPR.on = MPR.prize = MP.active = false; navReset('menu'); go('gorev'); ${STATUS}`),
  at('daily-mission-heist', "GOREV.d.gorev = 'konteyner'"),
  at('daily-mission-cargo', "GOREV.d.gorev = 'kargo'"),
  at('daily-mission-replays', 'Object.assign(GOREV.d, { hak_kalan: 0, reklam_kalan: 0 })'),
  at('daily-mission-closed', "Object.assign(GOREV.d, { gorev: 'konteyner', on: 0 })"),
  at('daily-mission-abandon', "GOREV.d.on = 1; GOREV.ov = 'terk'"),
  at('daily-mission-won', `GOREV.ov = null; ${result('polis', 1)}`),
  at('daily-mission-lost', result('konteyner', 0)),
  at('daily-mission-doubled', result('kargo', 1, ', y2: { odul: 3000, odul2x: 6000 }')),

  mainly('chase', `GOREV.sonuc = null; ${daily('polis', 1, 'msnStart()')}`, { frames: 4 }),
  at('chase-pursuit', playUntil("MSN.ph !== 'radio' && MSN.t > 12", 'pursueStep(true)'), { frames: 1, runsOn: true }),
  at('chase-squeeze', "MSN.ph = 'go'; MSN.th.lcT = MSN.th.lcCool = 9; MSN.tr.tgt = null; MSN.tr.lane = 0; S.lane = S.laneVis = 1; S.speed = 30; placeTraffic(MSN.tr, S.dist, 30)", { frames: 1 }),
  at('chase-arrest', `S.time += 1; if (!MSN.method) { MSN.ph = 'go'; msnCrashStart('spike'); } ${playUntil("MSN.ph === 'cine' || MSN.res", 'pursueStep()')}`, { frames: 8 }),
  at('chase-won', playUntil('MSN.res', 'pursueStep()'), { frames: 10 }),
  ...['kayip', 'hasar', 'kaza', 'sure', 'yetis'].map((why) => at(`chase-lost-${why}`, `Object.assign(MSN.res, { ok: 0, why: '${why}', rank: '-' })`, { frames: 1 })),

  at('heist', `msnLeave(); ${daily('konteyner', -1, 'msn3Start()')}`, { frames: 4 }),
  at('heist-pursuit', playUntil("MSN3.ph === 'kanca' || MSN3.res", 'robStep()', 20000), { frames: 1 }),
  at('heist-brake', playUntil("MSN3.ph === 'fren' || MSN3.res", 'robStep()', 20000), { frames: 1 }),
  at('heist-pull', playUntil("(MSN3.ph === 'pull' && MSN3.pullT > 8) || MSN3.res", 'robStep()', 20000), { frames: 1 }),
  at('heist-release', playUntil("MSN3.ph === 'release' || MSN3.res", 'robStep()', 20000), { frames: 1 }),
  at('heist-won', playUntil('MSN3.res || MSN3.winCine', 'robStep()', 20000), { frames: 90 }),
  ...['yakalandi', 'iska', 'sure', 'hasar'].map((why) => at(`heist-lost-${why}`, `if (MSN3.res) Object.assign(MSN3.res, { ok: 0, why: '${why}', rank: '-' })`, { frames: 1 })),

  at('cargo', `msn3Leave(); ${daily('kargo', 2, 'kuStart()')}`, { frames: 4 }),
  at('cargo-escape', playUntil("(KU.ph === 'kacis' && KU.tPh > 8) || KU.res", 'getawayStep()', 20000), { frames: 1 }),
  at('cargo-approach', playUntil("(KU.ph === 'yaklasma' && KU.tPh > 3) || KU.res", 'getawayStep()', 30000), { frames: 1 }),
  at('cargo-landing', playUntil("(KU.ph === 'inis' && KU.tPh > 1) || KU.res", 'getawayStep()', 30000), { frames: 1 }),
  at('cargo-loading', playUntil("(KU.ph === 'inis' && KU.P.gnd && KU.tPh > 15) || KU.res", 'getawayStep()', 30000), { frames: 1 }),
  at('cargo-take-off', playUntil("(KU.ph === 'kalkis' && KU.tPh > 1) || KU.res", 'getawayStep()', 30000), { frames: 1 }),
  at('cargo-won', `${playUntil('KU.res', 'getawayStep()', 30000)}; KU.ph = 'sonuc'; KU.zT = 0`, { frames: 5 }),
  ...['hasar', 'kistirildi', 'engel', 'sert', 'govde', 'stall', 'sure'].map((why) => at(`cargo-lost-${why}`, `Object.assign(KU.res, { ok: false, why: '${why}', yildiz: 0 })`, { frames: 1 })),

  at('police-series', `kuLeave(); navReset('menu'); ${level('takip')}`, { frames: 4 }),
  at('fugitive-series', `navReset('menu'); HARITA_ACIK.us = 1; registerMap('us'); ${level('kacak')}`, { frames: 4 }),
  at('fugitive-series-escape', playUntil("(KU.ph === 'kacis' && KU.tPh > 10) || KU.res", 'escapeStep()', 9000), { frames: 1 }),
];
