/** What a player's card tells: who he is, his results, and his cars. */

import { avaIdx, drawAvatar, kimlikRol } from '../../account/avatars';
import { AVATARS, type Avatar } from '../../account/avatars.data';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { afterCount, decimalText, rankText, unitSign } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { seenText } from '../../league/friends/list';
import { FRND } from '../../league/state';
import { avaName, avaTierCol, avaTierName } from '../../profile/avatars';
import { PINK, PROFILE_PALE } from '../../profile/colours';
import { drawCardFrame, ligHaftaStr } from '../../profile/screens/card';
import { pcardThumbDraw } from '../../profile/screens/cardGarage';
import { pcardBar, pcardDial } from '../../profile/screens/parts';
import { carsTotal, pcKey, pcOwn } from '../../profile/tallies';
import type { PlayerCard } from '../../rules/wire/friends';
import { framed, framedDisc } from '../../shell/draw/panels';
import { fittedFont, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { C_LABEL } from '../../vehicle/cars';
import { CARD } from './cardLayout';
import { drawPresence } from './presence';

const DOT = '   ·   ';
const LONGEST_NAME = 24;
/**
 * The rating that fills the dial: 640 fills 0.64 of it.
 */
const TOP_RATING = 1000;
/**
 * The pitch is a tile's width and a gap of 8; `most` caps the row however wide the box is.
 */
const TILE = { w: 70, h: 46, pitch: 78, most: 5 };

const tierOf = ({ tier }: PlayerCard): string => tier || '—';

function drawIdentity(card: PlayerCard, avatar: Avatar): void {
  const { panel, portrait, status } = CARD;
  const accent = avaTierCol(avatar);
  const badge = kimlikRol(card.uid);
  const x = panel.x + 160;
  // Name and role stop 12 short of the status box. In a panel 880 wide that leaves them 510, while
  // the line of facts, which runs below that box, may take 700.
  const room = status.x - x - 12;
  const online = card.online === 1;
  // The key is checked before its label is asked for; one that pcKey turns down shows as a dash.
  const car = pcKey(card.car) ? C_LABEL(card.car) : '—';
  // A badge found for the player's uid replaces the avatar's name and tier, and its colour
  // replaces the accent on that line.
  const role = badge?.t ?? `${avaName(avatar)}  ·  ${avaTierName(avatar)}`;
  const facts = [`🏎 ${car}`, _L('{n} sınıf').replace('{n}', tierOf(card)), `⚡ ZQR ${card.zqr}`].join(DOT);
  // Painted before the avatar, whose radius is 8 smaller, so that a faint ring stays visible round
  // it.
  framedDisc(portrait.x, portrait.y, 68, hexA(accent, 0.12));
  drawAvatar(portrait.x, portrait.y, 60, card.av, online ? INK.green : accent);
  drawPresence(portrait.x + 44, portrait.y + 44, 9, online);
  writeFitted((card.nick || 'ANON').slice(0, LONGEST_NAME), x, panel.y + 48, 30, INK.white, 'left', room);
  writeFitted(role, x, panel.y + 80, 13, badge?.c ?? accent, 'left', room);
  writeFitted(facts, x, panel.y + 104, 12, INK.grey, 'left', panel.w - 180, font);
}

function drawStatus({ online, seen, now, code }: PlayerCard): void {
  const { status } = CARD;
  // For a player who is offline, seenText is given the card's own `now`, or else that of FRND. A
  // zero counts as missing in both.
  const [text, colour] = online
    ? [_L('● ÇEVRİMİÇİ'), INK.green]
    : [`○ ${seenText(seen, now || FRND.now || undefined)}`, INK.grey];
  const middle = status.x + status.w / 2;
  framed(status, 10, INK.well, online ? INK.green : INK.line);
  writeFitted(text, middle, status.y + 14, 12, colour, 'center', status.w - 12);
  writeFitted(code || '—', middle, status.y + 31, 15, INK.gold, 'center', status.w - 12);
}

function drawHeading({ x, y }: Rect, text: string, colour: string): void {
  write(text, x + 14, y + 17, boldFont(12), colour);
}

function drawCareer(card: PlayerCard): void {
  const { x, y, w } = CARD.career;
  // A card without a career is drawn as one full of zeros. Rank 0 stands for no place in the
  // ranking, and zero races for no record, so both get their own wording below.
  const { rank, wins, races } = card.career ?? { rank: 0, wins: 0, races: 0 };
  const left = x + 130;
  const room = w - 144;
  // Without races the division would give NaN, which would reach the bar. With 3 wins in 8 races
  // the share is 0.375, and the text rounds it to 38.
  const share = races ? wins / races : 0;
  const line = (text: string, down: number, size: number, colour: string) =>
    writeFitted(text, left, y + down, size, colour, 'left', room, size > 13 ? boldFont : font);
  drawHeading(CARD.career, _L('🏁 KARİYER'), INK.gold);
  pcardDial(x + 66, y + 82, 40, card.zqr / TOP_RATING, INK.gold, String(card.zqr), 'ZQR');
  line(_L('{n} SINIF').replace('{n}', tierOf(card)), 36, 15, INK.white);
  line(rank ? _L('🌍 Global ') + rankText(rank) : _L('🌍 Global sıralamada henüz yok'), 58, 12, PROFILE_PALE);
  line(
    `${wins}${afterCount(wins, _L(' galibiyet · '))}${races}${afterCount(races, _L(' yarış'))}`,
    78,
    12,
    PROFILE_PALE,
  );
  pcardBar(left, y + 92, room, 6, share, INK.teal);
  const percent = `${Math.round(100 * share)}`;
  const rate = races ? _L('%{P} kazanma oranı').replace('{P}', percent) : _L('henüz yarış kaydı yok');
  line(rate, 114, 12, INK.grey);
}

function drawOnline({ weekly, ghosts, friends, badges }: PlayerCard): void {
  const { x, y, w } = CARD.online;
  // The font is fitted to each text first, as the runs and the badges can be of any length.
  const line = (text: string, down: number, size = 12, colour: string = PROFILE_PALE) =>
    write(text, x + 14, y + down, fittedFont(text, w - 28, size, 9, 1, font), colour, 'left', w - 28);
  // No runs give an empty text, which is what the line below tests to say that there are none.
  const runs = ghosts.map(({ dist, time }) => `${dist}m ${decimalText(time, 2)}${unitSign('s')}`).join(' · ');
  drawHeading(CARD.online, _L('🌐 ÇEVRİMİÇİ'), INK.teal);
  line(weekly ? ligHaftaStr(weekly) : _L('🏆 Haftalık lig: bu hafta yarış yok'), 42);
  line(runs ? _L('👻 En iyi drag: ') + runs : _L('👻 Kayıtlı drag yok'), 64);
  line(`👥 ${friends}${afterCount(friends, _L(' arkadaş'))}`, 86);
  if (badges.length) line(badges.join('  '), 114, 18, INK.gold);
  else line(_L('Henüz rozet yok'), 114, 12, INK.grey);
}

function drawGarage({ fav, car, own }: PlayerCard): void {
  const { garage } = CARD;
  const { x, y, w } = garage;
  // An empty list is treated as an unknown garage: the tally shows a dash and the text says there
  // is no information, rather than counting zero cars.
  const cars = pcOwn(own);
  // The favourite comes first, then the car in use, then a fixed key, so the picture and the label
  // have a car to show even when the card names none that pcKey accepts.
  const showcase = pcKey(fav) || pcKey(car) || 'hatch';
  const tally = cars.length ? `${cars.length}/${carsTotal()}${_L(' araç')}` : '—';
  const room = w - 148;
  const collection = cars.length
    ? cars.length + afterCount(cars.length, _L(' araçlık koleksiyon'))
    : _L('garaj bilgisi yok');
  drawHeading(garage, _L('🏎 GARAJ'), INK.blue);
  write(tally, x + w - 14, y + 17, font(12), INK.grey, 'right');
  framed({ x: x + 14, y: y + 30, w: w - 28, h: 66 }, 10, hexA(PINK, 0.07), hexA(PINK, 0.5));
  pcardThumbDraw(showcase, x + 20, y + 34, 104, 58);
  writeFitted(_L('⭐ VİTRİN ARACI'), x + 134, y + 44, 11, PINK, 'left', room);
  writeFitted(C_LABEL(showcase), x + 134, y + 63, 15, INK.white, 'left', room);
  writeFitted(collection, x + 134, y + 83, 11, INK.grey, 'left', room, font);

  // The first tile needs only its own width, each further one a whole pitch. A box 410 wide gives
  // 312 / 78 = 4, plus 1, so five tiles, the last ending 14 before the edge; at 380 there are
  // four.
  const fitting = Math.floor((w - 28 - TILE.w) / TILE.pitch) + 1;
  // Cars beyond the row are not drawn; they count only in the tally and the collection text.
  for (const [i, key] of cars.slice(0, Math.min(TILE.most, fitting)).entries()) {
    const tile = { x: x + 14 + i * TILE.pitch, y: y + 103, w: TILE.w, h: TILE.h };
    framed(tile, 8, INK.plate, INK.faintLine);
    pcardThumbDraw(key, tile.x + 3, tile.y + 3, tile.w - 6, tile.h - 6);
  }
}

/** Everything but what can be done with the player. */
export function drawPlayerCard(card: PlayerCard): void {
  // The avatar sets the accent colour, shared by the card's frame and the lines on who the player
  // is.
  const avatar = AVATARS[avaIdx(card.av)];
  drawCardFrame(CARD.panel, avaTierCol(avatar));
  drawIdentity(card, avatar);
  drawStatus(card);
  // All four boxes are painted before their contents, or their fill would tint the text. The box
  // for actions stays empty here; drawActions fills it afterwards.
  for (const box of [CARD.career, CARD.online, CARD.garage, CARD.actions])
    framed(box, 12, 'rgba(255,255,255,0.035)', INK.faintLine);
  drawCareer(card);
  drawOnline(card);
  drawGarage(card);
}
