/** The menu, what lies over it, the settings and the profile. */
import { at, mainly, type Place } from '../place';

/**
 * The entries are put on globalThis because later scripts open them by index: 0 is the gift, 1 the
 * room invitation and 2 the friend request. A new entry at the front would shift all three. The
 * age grows with the fourth power of 7 - id, so notice 6 is 300,000 old and notice 5 is 4,800,000,
 * in the units of wallNow(). `more` is spread last and so wins over the defaults.
 */
const INBOX = `
  globalThis.notice = (id, more) => ({ id, ts: wallNow() - 3e5 * (7 - id) ** 4, until: 0, tr: '', en: '', room: '', pw: '',
    frm: '', gift_id: 0, gift_taken: 0, openedAt: 0, ...more });
  NOTE.list = [notice(6, { gift_id: 5, tr: '@L:GÖREV TAMAMLANDI' }), notice(5, { room: 'a7x2', frm: 'BOBO', until: Infinity })];
  NOTE.friendReqs = [{ kind: 'friend-request', key: 'k', uid: 'f', ts: wallNow() - 9e5, nick: 'BOBO', av: 2 }];
  globalThis.inbox = [...NOTE.list, ...NOTE.friendReqs];
  Object.assign(NOTE, { uid: CLOUD.uid, on: true, view: null, scroll: 0 })`;

/**
 * Sets `GATE.kapi` anew for each gate, before the state that is to be shown.
 */
const gate = (state: string) => `GATE.kapi = true; ${state}`;

/**
 * Nearly every script first shuts the window of the one before, so a place that is moved or
 * removed must hand its closing part on to its neighbour. `softGateWindow.open` is a function and
 * is replaced twice: it answers true for the advised update and false from the next place on. The
 * gift is opened by setting its phase and time directly, then gets 20 frames, which are two
 * seconds at 10 Hz.
 */
export const MENU: Place[] = [
  mainly('menu', "MENTOR.on = false; MENTOR.seen.paddle = 1; navReset('menu')", { frames: 12 }),
  at('menu-toast', "CREW.on = false; showToast(_L('Bağlantı hatası — tekrar dene.'))"),
  at('menu-mentor', "TOAST.ttl = 0; ustaSay('walk', _L('Isı birikiyor. Uygun yerde gazı bırak, süzülerek soğut.'), { fail: true })"),
  at('menu-news', 'MENTOR.on = false; wnewOpenAll()', { frames: 5 }),
  at('menu-news-below', 'WNEW.scroll = 9999'),
  at('menu-rating', 'WNEW.on = false; RATE.on = true'),
  at('menu-swapped-controls', 'RATE.on = false; SWAPN.on = true'),
  at('menu-update-ready', 'SWAPN.on = false; G428.on = true'),
  at('menu-update-advised', 'softGateWindow.open = () => true; softGateWindow.step = undefined; G428.on = false'),
  at('menu-graphics-advice', 'softGateWindow.open = () => false; GFXW.on = true'),
  at('menu-gift', "GFXW.on = false; giftPush([{ a: 8000, t: 'gumus', n: 'BOBO' }])", { frames: 12 }),
  at('menu-gift-open', 'GIFTQ.ph = 1; GIFTQ.t = 0', { frames: 20 }),
  at('menu-saving', 'GIFTQ.list = []; KAYIT_BEKLE.on = true'),
  at('menu-ad-wait', 'KAYIT_BEKLE.on = false; AD_RET.on = true'),
  at('menu-new-cars', 'AD_RET.on = false; YENI8N.on = true'),
  at('menu-preparing', 'YENI8N.on = false; firstrun.ONB_BEKLE = true'),
  at('menu-sign-in', 'firstrun.ONB_BEKLE = false; GL.test = true; GL.guest = GPG.linked = false'),
  at('menu-take-over', "GL.test = false; GPG.conf = { code: 'x', nick: 'BOBO', money: 12345 }"),
  at('menu-room-invitation', "GPG.conf = null; NOTE.pop = null; INV.list = [{ id: 'i', room: 'a7x2', pw: '', ts: wallNow(), from_nick: 'BOBO', av: 2 }]"),
  at('menu-room-invitation-now', "INV.list = []; NOTE.pop = { room: 'a7x2', pw: '', frm: 'BOBO', until: Infinity }; NOTE.popUntil = oyunSimdi() + 9e3"),
  at(
    'menu-league',
    `NOTE.pop = null; LIGT.d = { ts: wallNow(), srvNow: wallNow(), starts: 0, ends: wallNow() + 2e8, week: 'w', me: { rank: 12, p: 45 },
    top: ['ANNA', 'BOBO', 'CARL'].map((n, i) => ({ n, p: 95 - i })) }`,
  ),
  at('menu-map-choice', "LIGT.d = null; go('mapselect')"),
  at('inbox', `navReset('menu'); ${INBOX}`),
  at('inbox-gift', 'NOTE.view = globalThis.inbox[0]'),
  at('inbox-room-invitation', 'NOTE.view = globalThis.inbox[1]'),
  at('inbox-friend-request', 'NOTE.view = globalThis.inbox[2]'),
  at('inbox-empty', 'Object.assign(NOTE, { view: null, list: [], friendReqs: [] })'),
  at('daily-reward', "NOTE.on = false; go('daily')", { frames: 8 }),
  at('invite-friends', "go('invite')", { frames: 8 }),
  at('first-car', "go('starter')"),
  at('first-shift-pattern', "go('shiftsel')"),
  at('first-film', "go('intro')", { frames: 30 }),
];

/** Elements of the page over the canvas. */
export const FORMS: Place[] = [
  at('terms', "navReset('menu'); localStorage.removeItem('zq_tos'); ONAY.oturum = 0; startConsent()"),
  at('terms-not-accepted', "document.querySelector('#zq-onay .off').click()"),
  mainly('name', "document.querySelector('#zq-onay input')?.click(); document.querySelector('#zq-onay .on')?.click(); askNameAgain('ANNA', '')"),
  at('name-refused', "askNameAgain('A!', nickRefusal('A!'))"),
];

/**
 * Each gate turns off the one before: maintenance ends as `SERT` comes on, and `SERT` ends for the
 * single update. The four account gates leave `KILIT` on and differ only in its reason `n`.
 */
export const GATES: Place[] = [
  at('gate-maintenance', gate("navReset('menu'); Object.assign(BAKIM, { on: true, kapi: true, bitis: wallNow() + 4e6, id: 'w' })")),
  at('gate-hard-update', gate('Object.assign(BAKIM, { on: false, kapi: false }); SERT.on = true')),
  at('gate-update-once', gate('SERT.on = false; GATE.until = GATE.poll = Infinity')),
  ...['inceleme', 'engel', 'iade', 'askida'].map((reason) => at(`gate-account-${reason}`, gate(`KILIT.on = true; KILIT.n = '${reason}'`))),
];

/**
 * `SETV.scroll` outlives a change of tab, so each tab sets it to 0 after `settings-driving-below`
 * has gone to the end. For the custom graphics the flag is set before `setScrollMax()` is asked,
 * so the end is measured with the flag already on. The account's code and deletion scripts build
 * on the screen that `account` opened; `avatars` closes the deletion before it leaves.
 */
export const SETTINGS: Place[] = [
  mainly('settings-driving', "shell.LAST_ERR = ''; navReset('menu'); go('settings'); SETV.tab = 'drive'; SETV.scroll = 0"),
  at('settings-driving-below', 'SETV.scroll = setScrollMax()'),
  ...['snd', 'gfx', 'acc', 'lang'].map((tab) => mainly(`settings-${tab}`, `SETV.tab = '${tab}'; SETV.scroll = 0`)),
  at('settings-graphics-custom', "SETV.tab = 'gfx'; shell.GFX_OZEL = true; SETV.scroll = setScrollMax()"),
  at('account', "go('account')"),
  at('account-code', "ACC.code = 'AB12CD34'; ACC.exp = wallNow() + 5e5"),
  at('account-deletion', 'ACC.silAcik = true'),
  at('account-deletion-below', 'ACC.silScroll = 9999'),
  at('avatars', "ACC.silAcik = false; go('avasel')"),
  mainly('trophies', "go('trophies')"),
  at('profile', 'pcardOpen()', { frames: 8 }),
];
