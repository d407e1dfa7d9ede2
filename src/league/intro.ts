/*
 * Draws the screen shown while a league match loads: a card for each of two racers, the terms of
 * the race, start lamps, a progress bar and a cancel button. drawMLig paints one frame from the
 * LeagueLoad it is given, with ML for the loading work and MPL.players as the racers until prep
 * brings its own. The layout is INTRO, which mlLigRects also hands out, so the button has one
 * place for drawing and for callers. Drawing also writes state: the first visible frame with terms
 * sets shownAt, from which the progress here and the ready report in match/loading.ts are counted.
 */
import { drawAvatar } from '../account/avatars';
import { AVA } from '../account/state';
import { readyPeer } from '../carart/peers/store';
import { carart } from '../carart/state';
import { monoNow } from '../core/clock';
import { hexA } from '../core/color';
import type { Rect } from '../core/geometry';
import { own } from '../core/json';
import type { LeagueLoad } from '../drive/loading';
import { ML } from '../drive/loading';
import type { RoomPlayer } from '../drive/netRace';
import { MPL } from '../drive/netRace';
import { MP } from '../drive/racers';
import { gaugePercent } from '../i18n/figures';
import { _L, _T } from '../i18n/text';
import { mlImg } from '../loading/backgrounds';
import { mlMinDur } from '../loading/timing';
import { ag3dLigAd } from '../maps/network';
import { figuresOf } from '../multiplayer/racerFigures';
import { R } from '../shell/canvas';
import { drawCovering } from '../shell/draw/cover';
import { framed, framedDisc, veil } from '../shell/draw/panels';
import { disc, oval } from '../shell/draw/shapes';
import { write } from '../shell/draw/text';
import { titledPanel } from '../shell/draw/textBlocks';
import { boldFont, font } from '../shell/fonts';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { menuButton } from '../shell/widgets/buttons';
import { CARS, tireBottom } from '../vehicle/cars';
import { myZQR } from '../vehicle/rating';
import { vehicle } from '../vehicle/state';
import { opponentName } from './search/confirm';
import { lig3CarName, ligDistanceText } from './texts';

// The loading screen of a league match without a lobby: the two racers and the terms of their race.

const LAMPS = 5;

/**
 * Header, cards and terms hang from the top, bar and button from the bottom. With DW 1200, w is
 * 1120, x 40 and half 552: the cards start at 40 and 608, and the second ends at 1160, flush with
 * the header. The terms end at y 380 and the status line stands at DH − 116, so a DH under 496
 * would put it inside them.
 */
const INTRO = R(() => {
  const { DW, DH } = shell;
  const w = Math.min(1120, DW - 48);
  const x = (DW - w) / 2;
  const half = (w - 16) / 2;
  return {
    header: { x, y: 18, w, h: 50 },
    cards: [x, x + half + 16].map((left) => ({ x: left, y: 82, w: half, h: 136 })),
    terms: { x, y: 232, w, h: 148 },
    bar: { x, y: DH - 100, w, h: 10 },
    cancel: { x: x + w - 168, y: DH - 54, w: 168, h: 36 },
  };
});

/** Layout of the loading screen before a league match. */
export function mlLigRects(): { cancel: Rect } {
  return INTRO;
}

/** A racer's car and its picture, as soon as there is one. */
function carOf(uid: string): { car: string; picture: HTMLCanvasElement | undefined } | undefined {
  // The own picture is held back until isinmaAdim has left 0; until then the card shows no car.
  if (uid === MP.you) return { car: vehicle.CAR, picture: ML.isinmaAdim > 0 ? carart.RCOMP : undefined };
  const task = ML.tasks.find((each) => each.uid === uid);
  return task && { car: task.car, picture: readyPeer(uid, task.car, task.k)?.cv };
}

function drawCar(uid: string, r: Rect, colour: string): void {
  const { car, picture } = carOf(uid) ?? {};
  if (!car || !picture) return;
  // At a card width of 552, 40 percent would be 220.8, so the cap of 200 holds.
  const w = Math.min(200, 0.4 * r.w);
  const scale = w / CARS[car].W;
  const [x, floor] = [r.x + r.w - w - 20, r.y + 92];
  oval(hexA(colour, 0.22), x + w / 2, floor - 2, 0.46 * w, 5);
  // Lifting the picture by the scaled tireBottom sets the tyres, not the picture's lower edge, on
  // the floor line. The height follows from the width, so the proportions stay.
  shell.ctx.drawImage(picture, x, floor - tireBottom(CARS[car]) * scale, w, (w * picture.height) / picture.width);
}

function drawRacer(racer: RoomPlayer, r: Rect): void {
  const mine = racer.uid === MP.you;
  const colour = mine ? INK.teal : INK.orange;
  // Before its owner has reported it, the room knows no car.
  const car = own(ML.cars, racer.uid) || racer.car || (mine ? vehicle.CAR : undefined);
  titledPanel(r, racer.name || _L('Oyuncu'), colour);
  drawCar(racer.uid, r, colour);
  drawAvatar(r.x + 48, r.y + 62, 23, mine ? AVA.i : racer.av, colour);
  // The limit keeps a long car name clear of the picture: at a width of 552 it is 220, so the name
  // ends at 302 at the latest, and the car begins at 332.
  write(lig3CarName(car), r.x + 82, r.y + 53, boldFont(14), INK.white, 'left', 0.58 * r.w - 100);
  // A pd of 0 is shown as 0; only a missing one falls back to the own rating or, for the opponent,
  // to a dash.
  write(`ZQR ${racer.pd ?? (mine ? myZQR() : '—')}`, r.x + 82, r.y + 73, boldFont(12), INK.gold);
  figuresOf(racer, gaugePercent).forEach(([label, value], column) => {
    const x = r.x + (r.w * (column + 0.5)) / 3;
    write(label, x, r.y + 102, font(10), INK.grey, 'center', r.w / 3 - 8);
    write(value, x, r.y + 120, boldFont(14), INK.white, 'center');
  });
}

/** The place of a racer who is not in the room yet. */
function drawAwaited(r: Rect): void {
  titledPanel(r, opponentName() || _L('Oyuncu'), INK.grey);
  write(_L('rakip bekleniyor…'), r.x + r.w / 2, r.y + 84, font(14), INK.grey, 'center', r.w - 80);
}

/** Between the two cards. */
function drawVersus(): void {
  const [card] = INTRO.cards;
  const [x, y] = [shell.DW / 2, card.y + card.h / 2];
  const beat = 0.5 + 0.5 * Math.sin(monoNow() / 240);
  framedDisc(x, y, 25 + 3 * beat, hexA(INK.gold, 0.14));
  framedDisc(x, y, 21, '#1a1408', INK.gold, 2);
  write('VS', x, y + 1, boldFont(17), INK.gold, 'center');
}

/** Start lamps that come on as the race gets nearer. */
function drawLamps(progress: number): void {
  const { header } = INTRO;
  for (let lamp = 0; lamp < LAMPS; lamp++) {
    // Lamp 0 comes on with the first progress, lamp n at n fifths: at 0.5 the product is 2.5, so
    // lamps 0 to 2 burn. All five burn from 0.8 on, and green waits for exactly 1. Without the
    // first test, lamp 0 would burn at 0.
    const lit = progress > 0 && progress * LAMPS >= lamp;
    const x = header.x + header.w / 2 + 26 * (lamp - (LAMPS - 1) / 2);
    const colour = progress === 1 ? INK.green : INK.gold;
    if (lit) disc(hexA(colour, 0.25), x, header.y + 39.5, 8);
    disc(lit ? colour : '#2b2718', x, header.y + 39.5, 5);
  }
}

function drawTerms(prep: LeagueLoad['prep']): void {
  const { x, y, w } = INTRO.terms;
  titledPanel(INTRO.terms, _L('YARIŞ KOŞULLARI'));
  if (!prep) {
    write(_L('Yarış koşulları bekleniyor…'), x + w / 2, y + 88, font(14), INK.grey, 'center');
    return;
  }
  const rows = [
    [_L('Harita'), ag3dLigAd(prep)],
    [_L('Hava durumu'), `${prep.wx ? _L('Yağmurlu') : _L('Kuru')} · ${prep.nt ? _L('Gece') : _L('Gündüz')}`],
    [_L('Trafik yoğunluğu'), prep.tf ? _L('Az') : _L('Yok')],
  ];
  rows.forEach(([label, value], row) => {
    write(label, x + 24, y + 54 + 34 * row, font(14), INK.grey);
    write(value, x + w - 24, y + 54 + 34 * row, boldFont(14), INK.white, 'right');
  });
}

/**
 * The order matters: a cancelled match keeps its prep and readySent, so the cancel has to be asked
 * first.
 */
function leagueStatus({ cancel, prep, readySent }: LeagueLoad): string {
  if (cancel) return _L('Eşleşme iptal ediliyor…');
  if (!prep) return _L('Rakibe bağlanılıyor…');
  return readySent ? _L('Rakibin yüklemesi bekleniyor…') : _L('Araçlar yükleniyor; yarış birazdan başlayacak.');
}

/**
 * The slowest part decides: if half of the minimum time has passed and everything is loaded, the
 * result is 0.5. It is 0 before the terms have been shown, and also while there is nothing to
 * load, where 0 / 0 would turn the minimum into NaN.
 */
function leagueProgress({ prep, shownAt }: LeagueLoad): number {
  if (!prep || !shownAt || ML.total === 0) return 0;
  return Math.min(1, (monoNow() - shownAt) / 1000 / mlMinDur(), ML.done / ML.total);
}

/** Draws the loading screen of a league match. */
export function drawMLig(match: LeagueLoad): void {
  const { ctx, DW, DH } = shell;
  const { bar, cancel } = INTRO;
  const picture = mlImg(ML.bg);
  // Only the first frame with terms on a visible page sets the time. Stamped anew in each frame,
  // it would hold the progress at 0, and the ready report would never be sent.
  if (match.prep && !document.hidden) match.shownAt ||= monoNow();
  veil('#0a0f18');
  if (picture) {
    ctx.globalAlpha = 0.18;
    drawCovering(picture, { x: 0, y: 0, w: DW, h: DH });
    // Everything drawn after this would otherwise be as faint as the background.
    ctx.globalAlpha = 1;
  }
  titledPanel(INTRO.header, ligDistanceText(_T('LİG MAÇI · {km} km')), INK.gold);
  const progress = leagueProgress(match);
  drawLamps(progress);
  const racers: readonly RoomPlayer[] = match.prep?.racers ?? MPL.players;
  for (const [seat, card] of INTRO.cards.entries()) {
    const racer = racers.at(seat);
    if (racer) drawRacer(racer, card);
    else drawAwaited(card);
  }
  // The disc is wider than the gap of 16 between the cards, so it has to be drawn over them.
  drawVersus();
  drawTerms(match.prep);

  framed(bar, 5, 'rgba(255,255,255,0.12)');
  if (progress > 0) framed({ ...bar, w: bar.w * progress }, 5, INK.teal);
  write(leagueStatus(match), DW / 2, bar.y - 16, boldFont(13), INK.white, 'center');
  write(_L('4 şerit · Yarış otomatik başlayacak'), bar.x, cancel.y + cancel.h / 2, font(12), INK.grey);
  menuButton(cancel, _L('EŞLEŞMEYİ İPTAL ET'), INK.red, 12);
}
