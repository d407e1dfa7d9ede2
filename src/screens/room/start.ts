/** The button that starts the race, or tells the host that a guest is ready. */

import { inRect, type Point } from '../../core/geometry';
import { MPL, type RoomPlayer } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost, mpMe, mpRealPlayers } from '../../drive/seats';
import { ordinal } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { TOUR_LEGS } from '../../multiplayer/race/modes.data';
import { mpSeriesStr } from '../../multiplayer/race/series';
import { mpHostOverLim, plyZqr, roomZqrLim } from '../../multiplayer/ratingLimit';
import { MPS, MPT, OVERW } from '../../multiplayer/state';
import { fading, framed } from '../../shell/draw/panels';
import { label, widthOf, writeCentred } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { menuButton } from '../../shell/widgets/buttons';
import { myZQR, zqrLimStr } from '../../vehicle/rating';
import { mpHostStart, nextLeg } from './autoStart';
import { RM_START } from './layout';
import { mpFixAdSuruyor } from './quiet';
import { RSTART } from './state';

/**
 * The seats are filtered anew on every call, so the ready flags read from the result are the
 * current ones.
 */
const guests = (): RoomPlayer[] => mpRealPlayers().filter(({ uid }) => uid !== MP.you);
/**
 * A rating equal to the limit still passes: with a limit of 500, 500 is allowed and 501 is too
 * strong.
 */
const tooStrong = (): boolean => myZQR() > roomZqrLim();

/** Writes over the button, inside the panel that ends there: a long line keeps clear of the panel's edge. */
function above(text: string, colour: string): void {
  const { x, y, w } = RM_START;
  const face = font(11);
  // Two lines at most are shown; whatever wraps beyond them is dropped.
  const lines = wrapText(text, w, 11).slice(0, 2);
  for (const [i, line] of lines.entries()) {
    const middle = x + Math.min(w / 2, w - 12 - widthOf(line, face) / 2);
    // One line sits at y - 31; two straddle that height, at y - 37.5 and y - 24.5.
    label(line, middle, y - 31 + 13 * (i - (lines.length - 1) / 2), face, colour);
  }
}

function startText(): string {
  // An unfinished tournament goes before a series. `nextLeg()` counts from 0, so leg 0 is shown as
  // the first.
  if (MPT.on && !MPT.done)
    return `▶ ${_L('{n}. AYAK').replace('{n}', ordinal(nextLeg() + 1))} — ${_L(TOUR_LEGS[nextLeg()].label)}`;
  // Until somebody has a win, a series keeps the plain starting text of its mode.
  const begun = Object.values(MPS.wins).some((wins) => wins);
  if (MPS.on && !MPS.done && begun) return _L('▶ SONRAKİ MAÇ · ') + mpSeriesStr();
  return [_L('🏁 YARIŞI BAŞLAT'), _L('🏁 SERİYİ BAŞLAT'), _L('🏁 TURNUVAYI BAŞLAT')][MPL.smode];
}

function drawForHost(): void {
  if (MPL.players.length < 2) {
    framed(RM_START, 14, '#111824', INK.faintLine, 1.4);
    writeCentred(_L('En az bir rakip gerekli — 📤 DAVET ET ya da 🤖 BOT'), RM_START, 12, INK.grey);
    return;
  }
  const all = guests().length;
  const ready = guests().filter(({ rdy }) => rdy).length;
  // With no guest to wait for, no count is shown. Two ready of three give a grey 2/3, three of
  // three turn it green.
  if (all > 0) above(`${_L('hazır: ')}${ready}/${all}`, ready === all ? INK.green : INK.grey);
  // Grey is only a colour here: the tap is still taken, and `startAsHost` decides what comes of
  // it.
  menuButton(RM_START, startText(), tooStrong() ? INK.grey : INK.green, 16);
}

function drawForGuest(): void {
  const hint = _L('Ev sahibi yarışı başlatınca ışıklar yanar — hazır olduğunu bildir:');
  above(hint, INK.grey);
  if (mpMe()?.rdy) menuButton(RM_START, _L('✔ HAZIRIM — dokun → vazgeç'), INK.green, 14);
  else menuButton(RM_START, _L('🙋 HAZIRIM'), tooStrong() ? INK.grey : INK.blue, 18);
}

/** Draws the button, and the countdown's whole `seconds` while it runs. */
export function drawStart(seconds: number): void {
  if (mpIsHost()) drawForHost();
  else drawForGuest();
  // Zero seconds mean that no countdown runs. The banner is drawn last since it covers the place
  // of the text above the button.
  if (!seconds) return;
  const banner = { x: RM_START.x, y: RM_START.y - 46, w: RM_START.w, h: 38 };
  framed(banner, 12, fading(banner, '#15351f'), INK.green, 2);
  writeCentred(`${_L('🏁 YARIŞ BAŞLIYOR')} ${seconds}…`, banner, 15, INK.green);
}

function toggleReady(): void {
  const me = mpMe();
  if (!me) return;
  // Only becoming ready is checked against the limit, so a guest can withdraw whatever the car.
  if (!me.rdy && tooStrong()) {
    const limit = zqrLimStr(roomZqrLim());
    MPL.err =
      `${_L('⚠ Aracın (ZQR ')}${myZQR()}${_L(') oda limitinin (MAKS ')}${limit}` +
      _L(') üstünde — HAZIR olmak için 🚗 araç değiştir.');
    return;
  }
  // The flag is changed here first, and the same 0 or 1 is then sent.
  me.rdy = me.rdy ? 0 : 1;
  MPL.err = '';
  MP.send({ t: 'rdy', on: me.rdy });
}

function startAsHost(): void {
  // The checks below run from what forbids a start to what only needs a question, and the first
  // that applies wins. Of three guests, none ready is refused, two ready opens the question with
  // the third's name, and three ready starts at once.
  const overLimit = guests().filter((player) => plyZqr(player) > roomZqrLim());
  const unready = guests().filter(({ rdy }) => !rdy);
  MPL.err = '';
  if (MPL.players.length < 2) MPL.err = _L('En az bir rakip gerekli.');
  else if (mpHostOverLim()) OVERW.on = true;
  else if (overLimit.length) {
    const names = overLimit.map(({ name }) => name).join(', ');
    MPL.err = `${_L('⚠ LİMİT ÜSTÜ ARAÇ: ')}${names}${_L(' — araç değiştirmeden yarış başlatılamaz.')}`;
  } else if (unready.length && unready.length === guests().length) {
    // The test for a nonzero count matters: without guests both lengths are 0, and equality alone
    // would refuse the start.
    MPL.err = _L('⌛ Kimse hazır değil — en az bir rakip HAZIR demeden yarış başlatılamaz.');
  } else if (unready.length) Object.assign(RSTART, { on: true, list: unready.map(({ name }) => name) });
  else mpHostStart();
}

/** True when the button has taken the tap. */
export function tapStart(at: Point): boolean {
  // A tap elsewhere is handed back as not taken.
  if (!inRect(at, RM_START)) return false;
  // While the line is down, the room says so in place of an answer.
  if (!MP.active || mpFixAdSuruyor()) return true;
  if (mpIsHost()) startAsHost();
  else toggleReady();
  return true;
}
