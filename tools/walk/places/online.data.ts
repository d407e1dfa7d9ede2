/** Online play: lobby, rooms, races, league, boards, friends and prize races. */
import { at, mainly, type Place } from '../place';

/**
 * Builds the four players from their index: the third is CARL with `pd` 800 and the car supra, and
 * the odd ones, BOBO and DORA, are ready. `send` does nothing, so messages given to `MP.send` go
 * nowhere. `online-loading` runs this again because the room's last places cut the list of players
 * down to one.
 */
const ROOM = `
  MPL.players = ['me', 'b', 'c', 'd'].map((uid, i) => (
    { uid, name: ['ANNA', 'BOBO', 'CARL', 'DORA'][i], pd: 400 * i, av: i, rdy: i % 2, car: ['hatch', 'sahin', 'supra', 'golf8'][i], st: 'teknik ayar' }));
  Object.assign(MPL, { host: 'me', roomName: 'ANNA', maxTier: 300, showRooms: false, err: '' });
  Object.assign(MP, { active: true, you: 'me', code: 'a7x2', send() {} })`;

/**
 * Starts from `newRace()`, so that a second use does not inherit what earlier results set in the
 * fields it covers. The racers and the keys of `names` are the uids from ROOM and have to match
 * them. With `t0` at `S.time` the race begins at the moment the script runs.
 */
const RACE = `
  Object.assign(MPR, newRace(), { on: true, rid: 'r', racers: ['me', 'b', 'c', 'd'], people: 4, mode: 'drag', t0: S.time, green: true,
    names: { me: 'ANNA', b: 'BOBO', c: 'CARL', d: 'DORA' } })`;

/**
 * Replaces `fins` as a whole: `d` has no time until `online-race-over` adds 17, and loses it again
 * with the next board. Fields that are not named here, such as `over` and `foul`, stay as the
 * script before left them.
 */
const BOARD_OF = (state: string) => `Object.assign(MPR, { fin: 14.3, resT: 3, fins: { me: 14.3, b: 15.1, c: 16 } }); ${state}`;

/**
 * `friend` is kept on globalThis because the friend card calls it later, even after the list has
 * been emptied. By n % 2, CARL and EMIL are online, BOBO and DORA are not. The first has `req` and
 * the last `pend`, both through `more`, which overrides the defaults.
 */
const FRIENDS = `
  globalThis.friend = (n, more) => ({ uid: 'f' + n, code: 'ABC123', nick: ['BOBO', 'CARL', 'DORA', 'EMIL'][n], av: n, online: n % 2,
    seen: 1, car: 'sahin', zqr: 500, rts: 0, req: false, pend: false, ...more });
  Object.assign(FRND, { code: 'QWERTZ', busy: false, err: '', msg: '', page: 0,
    list: [friend(0, { req: true }), friend(1), friend(2), friend(3, { pend: true })] })`;

/**
 * Text of an object, not an object: it is evaluated on the page, so `MP.code` and `monoNow()` are
 * those of that moment. `kind` is missing on purpose of the places that spread it and add their
 * own. The times stay 44.2 and 45.1 for all four kinds, so `kind` and `lossAt` alone tell a loss
 * from a win.
 */
const LEAGUE_END = `{ uid: CLOUD.uid, other: 'b', code: MP.code, rid: 'r', dist: 2000, mode: 'drag', puanli: true, reason: '',
  deadline: Infinity, localTime: 44.2, otherTime: 45.1, winPend: false, oppFin: true, accepted: true, confirmed: true, provisional: false,
  points: 5, cut: false, lossAt: null, winAt: monoNow(), lastPoll: 0, nextPoll: Infinity, pollBusy: false, netError: false,
  payoutDone: true, money: 750, leaving: false, closed: false }`;

/**
 * `prize-race` fills `PRIZE.info` after `prizePanelOpen()`, so whatever that call puts there is
 * written over; the three places after it change only single fields. The eight kinds of room race
 * run through `distIdx` 0 to 7 while `smode` repeats after three: kind 5 has `smode` 2. In
 * `online-rooms` only the first room is locked, and `mt` rises from 650 to 1950. `room-guest`
 * repairs the car that `room-damaged` broke, and `room-prize` makes ANNA the host again before it
 * shortens the list.
 */
export const LOBBY: Place[] = [
  mainly('online', "NEON.own = NEON.on = false; setCar('hatch'); navReset('menu'); go('mplobby')", { frames: 6 }),
  at('online-crew', "crewSay('lobby', _L('SOKAK YARIŞI'), [_L('KAZANIRSAN')], 0)"),
  at(
    'online-players',
    `CREW.on = false; onlOpen(false);
    Object.assign(ONLINE, { n: 2, t: wallNow(), who: [{ u: 'a', n: 'BOBO', av: 1, c: 450 }, { u: 'b', n: 'CARL', av: 4, c: 600, st: 'busy' }] })`,
  ),
  at('online-players-to-invite', 'ONLINE.pick = true'),
  mainly('online-new-room', 'ONLINE.on = CREW.on = false; MPL.showCreate = true'),
  at('online-rooms-none', 'MPL.showCreate = false; MPL.showRooms = true; MPL.roomsRetry = Infinity; MPL.roomsOk = true; MPL.rooms = []'),
  at('online-rooms', "MPL.rooms = [1, 2, 3].map((n) => ({ code: 'ab1' + n, name: 'ANNA', lock: n === 1, n, mt: 650 * n, who: ['ANNA', 'BOBO'] }))"),
  at('online-error', "MPL.err = _L('Bağlantı hatası — tekrar dene.')"),
  at(
    'prize-race',
    `MPL.err = ''; MPL.showRooms = false; prizePanelOpen();
    PRIZE.info = { ok: 1, on: 1, eligible: 1, scopes: [{ lo: 300, hi: 450 }, { lo: 700, hi: 900 }], myToday: 2, dailyMax: 20, pairMax: 3 };
    PRIZE.infoT = S.time; CREW.on = false`,
  ),
  at('prize-race-not-yet', "Object.assign(PRIZE.info, { eligible: 0, why: 'races' }); CREW.on = false"),
  at('prize-race-closed', 'PRIZE.info.on = 0'),
  at('prize-race-rules', 'Object.assign(PRIZE.info, { on: 1, eligible: 1 }); sayRules()'),
  mainly('room', `CREW.on = false; MPL.showPrize = false; ${ROOM}; go('mproom')`),
  ...[0, 1, 2, 3, 4, 5, 6, 7].map((kind) => at(`room-race-${kind}`, `MPL.distIdx = ${kind}; MPL.smode = ${kind % 3}`, { frames: 1 })),
  at('room-vote', 'Object.assign(MPV, { on: true, prop: 450, t: 12, votes: { b: 1 } })'),
  at('room-kick', "MPV.on = false; Object.assign(KICKW, { on: true, uid: 'b', ad: 'BOBO' })"),
  at('room-start-anyway', "KICKW.on = false; Object.assign(RSTART, { on: true, list: ['BOBO', 'DORA'] })"),
  at('room-over-limit', 'RSTART.on = false; OVERW.on = true'),
  at('room-damaged', 'OVERW.on = false; Object.assign(S, { dmg: 1, pistonBroken: true })'),
  at('room-guest', "Object.assign(S, { dmg: 0, pistonBroken: false }); MPL.host = 'b'"),
  at('room-prize', "MPL.host = 'me'; MPL.players.length = 2; Object.assign(PRIZE, { active: true, id: 'p', autoT: 8 })"),
  at('room-prize-alone', 'MPL.players.length = 1'),
];

/**
 * In PLACES these come after LEAGUE, not straight after LOBBY, so the first script sets up the
 * room again. `each` turns `MP.active` on before every one of the 30 frames, which keeps it on
 * through the three seconds. The elimination and the weak link start from a new RACE, as the
 * boards before have filled in results. The league endings need `league.LIGE`, and the prize
 * endings first set it to null so that only one kind of ending is there.
 */
export const RACES: Place[] = [
  mainly('online-loading', `Object.assign(PRIZE, { active: false, id: null }); ${ROOM}; startFreeRide(); Object.assign(ML, { on: true, mode: 'mp' })`, { frames: 1 }),
  // A race opens in steps, behind the last picture.
  mainly('online-race', `mlEnd(); isitSifirla(); ${RACE}`, { frames: 30, each: 'MP.active = true' }),
  at('online-race-result', BOARD_OF('')),
  at('online-race-over', BOARD_OF("MPR.over = true; MPR.fins.d = 17; MPR.odul = _L('+5 puan'); MPR.foul = true; REM.t = 1")),
  at('online-race-tournament', BOARD_OF('Object.assign(MPT, { on: true, leg: 1, pts: { me: 5, b: 3 } }); REM.t = 4')),
  at('online-race-tournament-over', BOARD_OF('Object.assign(MPT, { leg: 3, done: true })')),
  at('online-race-series', BOARD_OF('Object.assign(MPT, { on: false, done: false }); Object.assign(MPS, { on: true, wins: { me: 1 } })')),
  at('online-race-eliminated', `Object.assign(MPS, { on: false }); ${RACE}; Object.assign(MPR, { mode: 'elim', elim: 1, resT: 3, elims: { me: { gi: 1, ord: 1 } } })`, { frames: 30 }),
  at('online-race-weak-link', `${RACE}; Object.assign(MPN, { warn: true })`, { frames: 30 }),
  at('online-race-no-link', 'Object.assign(MPN, { warn: false, lost: true })'),
  ...['win', 'loss', 'draw', 'invalid'].map((kind) =>
    at(
      `league-race-${kind}`,
      `Object.assign(MPN, { lost: false }); league.LIGE = { ...${LEAGUE_END}, kind: '${kind}' }; MPR.league = true; MPR.fin = 44.2; LIGE.lossAt = '${kind}' === 'loss' ? monoNow() : null`,
    ),
  ),
  ...['win', 'loss', 'refund'].map((kind) =>
    at(
      `prize-race-${kind}`,
      `league.LIGE = null; MPR.prize = true; Object.assign(PRIZE_END, newPrizeEnd(), { uid: CLOUD.uid, code: MP.code, rid: 'r', on: true, at: monoNow(), kind: '${kind}', myTime: 44 })`,
    ),
  ),
];

/**
 * Follows LOBBY in PLACES, which is why the first script ends the prize race and the room that
 * were left active. The figures fit together: 9 wins and 3 losses are a `winRate` of 75, and ranks
 * 1 to 3 have 99, 98 and 97 points. Infinity in `nextRefresh` and `next` is a time that never
 * comes. The search, the damage and the found opponent are each cleared by a later script.
 * `friend-card` can follow the empty list because it builds its friend anew.
 */
export const LEAGUE: Place[] = [
  mainly(
    'league',
    `Object.assign(PRIZE, { active: false, id: null }); MP.active = false; navReset('menu'); MPLB.busy = true; MPLB.scope = 'week'; go('mplb');
    Object.assign(MPLB, { prizes: [50000, 30000, 20000, 10000, 10000, 10000, 5000, 5000, 5000, 5000], lossPts: -2, macCoin: { WIN: 750, LOSS: 250 },
      period: { starts: 0, ends: wallNow() + 2e8, phase: 'open' }, serverBase: wallNow(), monoBase: monoNow(), nextRefresh: Infinity });
    MPLB.you = { uid: 'me', nick: 'ANNA', rank: 12, pts: 45, wins: 9, losses: 3, draws: 0, dnf: 0, winRate: 75, car: 'hatch' };
    MPLB.rows = [1, 2, 3].map((rank) => ({ uid: 'b' + rank, nick: ['BOBO', 'CARL', 'DORA'][rank - 1], rank, pts: 100 - rank, car: 'sahin' }))`,
  ),
  at('league-empty', 'MPLB.rows = []; MPLB.you = null'),
  at('league-rules', 'MPLB.rulesOpen = true; MPLB.rulesPage = 0'),
  at('league-rules-more', 'MPLB.rulesPage = 1'),
  at('league-late-reward', "MPLB.rulesOpen = false; Object.assign(LIG_ODUL_TOAST, { txt: _L('+5 puan'), col: '#fff', until: wallNow() + 9e3 })"),
  at('league-damage', "LIG_ODUL_TOAST.until = 0; league.LIG_DAMAGE = { car: CAR, uid: CLOUD.uid, token: CLOUD.token, screen: 'mplb', damage: 0.6 }; S.dmg = 0.6"),
  at(
    'league-search',
    `league.LIG_DAMAGE = null; S.dmg = 0; MP.searching = true; Object.assign(LIG3Q, { on: true, start: monoNow(), confirmed: true, next: Infinity,
    pd: 370, rows: [{ band: 350, n: 3 }, { band: 500, n: 1 }], self: { name: 'ANNA', av: 0, car: 'hatch', zqr: 370, stats: { hp: 120, vmax: 180, t100: 11.2 } } })`,
  ),
  at('league-search-empty', 'LIG3Q.rows = []'),
  at('league-search-stopping', 'LIG3Q.stopping = monoNow()'),
  at('league-opponent-found', "LIG3Q.on = MP.searching = false; LIG3Q.stopping = 0; Object.assign(LIG_ONAY, { on: true, t0: monoNow(), d: { players: [{ uid: 'b', name: 'BOBO' }], pd: 380 } })"),
  mainly('board-all-time', "LIG_ONAY.on = false; MPLB.scope = 'global'; MPLB.gRows = ['ANNA', 'BOBO'].map((nick, i) => ({ uid: nick, nick, av: i, wins: 40, races: 90, pts: 400 }))"),
  at('board-garages', "MPLB.scope = 'zqr'; MPLB.cRows = ['ANNA', 'BOBO'].map((nick, i) => ({ uid: nick, nick, av: i, car: 'supra', tier: 'S+', zqr: 900 }))"),
  at('ghosts', "go('ghost'); GHLB.busy = true; GHLB.rows = [{ uid: 'b', nick: 'BOBO', car: 'supra', time: 14.31, you: true }]"),
  at('ghosts-none', 'GHLB.rows = []; GHLB.busy = false'),
  mainly('friends', `go('friends'); ${FRIENDS}`),
  at('friends-none', 'FRND.list = []'),
  at(
    'friend-card',
    `go('mpcard'); Object.assign(FRND, { cardBusy: false, cardErr: '', card: { ...friend(1), now: 9e11,
    tier: 'S+', career: { rank: 12, wins: 34, races: 56 }, weekly: { rank: 4, pts: 45, wins: 9, races: 12 },
    ghosts: [402, 1000, 2000].map((dist) => ({ dist, time: 14.31 })), friends: 7, badges: [], fav: '', own: ['sahin', 'supra'], friend: 1, pend: 0 } })`,
  ),
  at('friend-card-end', 'FRND.unfConfirm = true'),
  at('friend-card-stranger', 'FRND.unfConfirm = false; FRND.card.friend = 0; FRND.card.weekly = FRND.card.career = undefined; FRND.card.ghosts = []'),
];
