/** The player's own card. */

import { drawAvatar, kimlikRol } from '../../account/avatars';
import type { Avatar } from '../../account/avatars.data';
import { AVATARS } from '../../account/avatars.data';
import { nickGos } from '../../account/name';
import { AVA, CLOUD, STAT } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { careerProgress, spPctAll } from '../../career/progress/tallies';
import { monoNow } from '../../core/clock';
import { hexA } from '../../core/color';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { afterCount, decimalText, percentText, rankText, unitSign } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { MPB_BACK } from '../../multiplayer/state';
import type { PlayerCard } from '../../rules/wire/friends';
import { copyText } from '../../shell/clipboard';
import { fading, framed, framedDisc } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack, navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { grabList, offsetIn, type ScrolledList } from '../../shell/widgets/scrolling';
import { CARS } from '../../vehicle/cars';
import { myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { avaName, avaTierCol, avaTierName } from '../avatars';
import { PROFILE_PALE } from '../colours';
import { PCG } from '../state';
import { TROPHIES, trophyCount } from '../trophies';
import { carTally, drawCardGarage, pcardGarHit, pcardGarMaxScroll, pcardVitrinTap } from './cardGarage';
import { PCARD } from './cardLayout';
import { PC, pcCode, pcCodeEnsure } from './cardState';
import { drawBackdropAndBack, pcardBar, pcardDial, trophyTally } from './parts';

/**
 * Slightly more than the radius of 60 at which the avatar is drawn, so a tap on its very edge
 * counts.
 */
const PORTRAIT_REACH = 62;
/**
 * Loaded into `PC.copyT`, which the screen's `step` counts down. While it is above zero, the code
 * box shows that the code was copied.
 */
const COPIED_SECONDS = 2.5;
const DOT = '   ·   ';

/**
 * A new player's first day may not be counted yet; 0 is shown as 1.
 */
const daysPlayed = (): number => Math.max(1, STAT.days);
const carsLine = (): string => `🏎 ${carTally()}${_L(' araç')}`;
const ratingLine = (): string => `⚡ ZQR ${myZQR()}`;

/** The glowing frame of a player's card. */
export function drawCardFrame(panel: Rect, colour: string): void {
  // Two faint outlines make the glow: a blurred shadow of this size would cost more than the rest of the screen.
  framed(panel, 18, '', hexA(colour, 0.08), 14);
  // The outlines narrow from 14 to 7 to 2. The panel comes last, so that its fill covers what the
  // wide ones leave inside its edge.
  framed(panel, 18, '', hexA(colour, 0.16), 7);
  framed(panel, 18, fading(panel, '#151d2c', '#0c1017'), colour, 2);
}

function drawIdentity(avatar: Avatar): void {
  const { panel, portrait, codeBox } = PCARD;
  const colour = avaTierCol(avatar);
  const x = panel.x + 160;
  // The name and the line below it stand beside the code box and must end 12 short of it. The line
  // of facts runs below them and gets its own width: starting at 160 and `panel.w - 180` wide, it
  // ends 20 before the panel's right edge.
  const room = codeBox.x - x - 12;
  const badge = kimlikRol(CLOUD.uid);
  const car = CARS[vehicle.CAR];
  framedDisc(portrait.x, portrait.y, 68, hexA(colour, 0.12));
  drawAvatar(portrait.x, portrait.y, 60, AVA.i, colour);
  writeFitted(nickGos(), x, panel.y + 48, 30, INK.white, 'left', room);
  // A role found for the account replaces both the avatar's name and tier and, where it has one,
  // the colour.
  writeFitted(
    badge?.t ?? `${avaName(avatar)}  ·  ${avaTierName(avatar)}`,
    x,
    panel.y + 80,
    13,
    badge?.c ?? colour,
    'left',
    room,
  );
  const facts = [`🏎 ${car.label}`, car.drive.toUpperCase(), ratingLine(), carsLine()].join(DOT);
  writeFitted(facts, x, panel.y + 104, 12, INK.grey, 'left', panel.w - 180, font);
}

function codeCaption(): string {
  if (PC.copyT > 0) return _L('✓ KOPYALANDI');
  return pcCode() ? _L('arkadaş kodun · dokun → kopyala') : _L('arkadaş kodun hazırlanıyor');
}

function drawFriendCode(r: Rect): void {
  const copied = PC.copyT > 0;
  // Without a code, dots mean that it is being fetched and a dash that it is not. Capitals are
  // shown because `codeTap` copies them too.
  const code = pcCode().toUpperCase() || (PC.codeBusy ? '·  ·  ·' : '—');
  framed(r, 10, copied ? hexA(INK.teal, 0.2) : INK.well, copied ? INK.teal : INK.line);
  writeFitted(code, r.x + r.w / 2, r.y + 17, 20, INK.gold, 'center', r.w - 12);
  writeFitted(codeCaption(), r.x + r.w / 2, r.y + 35, 9, copied ? INK.teal : INK.grey, 'center', r.w - 12, font);
  write(_L('oynanan gün ') + daysPlayed(), r.x + r.w, r.y + r.h + 14, font(11), INK.grey, 'right');
}

function drawCareer({ x, y, w }: Rect): void {
  const [done, total] = careerProgress();
  const trophies = trophyTally();
  // The second dial is centred at 172 with a radius of 40, so it ends at 212 and leaves 18 before
  // the text. The room of `w - 240` keeps 10 free on the right.
  const left = x + 230;
  const room = w - 240;
  write(_L('🏁 KARİYER'), x + 14, y + 17, boldFont(12), INK.gold);
  // The ring shows finished levels out of all of them, while the figure inside comes from
  // `spPctAll`. A total of 0 gives an empty ring instead of a division by zero.
  pcardDial(x + 66, y + 82, 40, total ? done / total : 0, INK.gold, percentText(spPctAll()), _L('BÖLÜM'));
  pcardDial(x + 172, y + 82, 40, trophyCount() / TROPHIES.length, INK.purple, trophies, _L('KUPA'));
  writeFitted(`${_L('Seviye ')}${done}/${total}`, left, y + 48, 12, PROFILE_PALE, 'left', room);
  writeFitted(_L('Kupa ') + trophies, left, y + 70, 12, PROFILE_PALE, 'left', room);
  writeFitted(_L('Oynanan gün ') + daysPlayed(), left, y + 92, 12, PROFILE_PALE, 'left', room);
  writeFitted(carsLine() + DOT + ratingLine(), left, y + 114, 10, INK.grey, 'left', room, font);
}

const winsAndRaces = ({ wins, races }: { wins: number; races: number }): string =>
  `${wins}${afterCount(wins, _L(' galibiyet / '))}${races}${afterCount(races, _L(' yarış'))}`;

/** A standing in the week's ("hafta") league, in words. */
export const ligHaftaStr = (weekly: NonNullable<PlayerCard['weekly']>): string =>
  `${_L('🏆 Haftalık lig: ')}${weekly.rank ? `${rankText(weekly.rank)} ` : ''}— ${weekly.pts}${_L(' P (')}${winsAndRaces(weekly)})`;

function serverLines(): string[] {
  // Asked before the card, so a reload shows the loading line even if an earlier card is still
  // there. With no card, the stored error is preferred to the general line.
  if (PC.busy) return [_L('sunucu verileri yükleniyor…')];
  if (!PC.card) return [PC.err || _L('çevrimiçi kayıt yok')];
  const { weekly, career, ghosts, friends } = PC.card;
  const runs = ghosts.map(({ dist, time }) => `${dist}m ${decimalText(time, 2)}${unitSign('s')}`).join('  ·  ');
  return [
    weekly ? ligHaftaStr(weekly) : _L('🏆 Haftalık lig: bu hafta yarış yok'),
    career
      ? `${_L('🌍 Global ')}${rankText(career.rank)} — ${winsAndRaces(career)}`
      : _L('🌍 Global sıralamada henüz yok'),
    runs ? _L('👻 En iyi drag: ') + runs : _L('👻 Kayıtlı drag yok'),
    friends > 0 ? `👥 ${friends}${afterCount(friends, _L(' arkadaş'))}` : '',
  ];
}

function drawOnline({ x, y, w }: Rect): void {
  const { wins, races } = STAT;
  const left = x + 14;
  const room = w - 28;
  // Without a race the share is 0, as 0 / 0 would put NaN into the bar and the percentage. With 3
  // wins in 8 races it is 0.375, written as 38 percent.
  const share = races ? wins / races : 0;
  // Measured in the same font that writes the wins below, so the smaller text starts 8 after the
  // number however many digits it has.
  const figureWidth = widthOf(String(wins), boldFont(22)) + 8;
  const record = `${afterCount(wins, _L('galibiyet'))}${DOT}${races}${afterCount(races, _L(' yarış'))}${DOT}${percentText(Math.round(100 * share))}`;
  write(_L('🌐 ÇEVRİMİÇİ'), left, y + 17, boldFont(12), INK.teal);
  if (PC.card) write(PC.card.badges.join(' '), left + room, y + 17, font(12), INK.gold, 'right', room - 140);
  write(String(wins), left, y + 40, boldFont(22), INK.white);
  writeFitted(record, left + figureWidth, y + 42, 12, INK.grey, 'left', room - figureWidth, font);
  pcardBar(left, y + 55, room, 4, share, INK.teal);
  // The lines stand 18 apart: four of them fall at 72, 90, 108 and 126 below the top of the box.
  // An empty line, as for no friends, only leaves its place blank.
  for (const [i, line] of serverLines().entries()) {
    writeFitted(line, left, y + 72 + 18 * i, 11, PC.card ? PROFILE_PALE : INK.grey, 'left', room, font);
  }
}

/** The player's own card. */
export function drawPCard(): void {
  const { careerBox, onlineBox, garBox, codeBox } = PCARD;
  const avatar = AVATARS[AVA.i];
  drawPart(drawBackdropAndBack);
  drawCardFrame(PCARD.panel, avaTierCol(avatar));
  drawIdentity(avatar);
  drawFriendCode(codeBox);
  // The three boxes are framed before their contents are drawn, or the frames' fill would lie over
  // the text.
  for (const box of [careerBox, onlineBox, garBox]) framed(box, 12, 'rgba(255,255,255,0.035)', INK.faintLine);
  drawCareer(careerBox);
  drawOnline(onlineBox);
  drawPart(drawCardGarage);
}

function codeTap(): void {
  // While there is no code, a tap asks for one instead of copying. The confirmation and its sound
  // come only if `copyText` reports success.
  if (!pcCode()) pcCodeEnsure();
  else if (copyText(pcCode().toUpperCase())) {
    PC.copyT = COPIED_SECONDS;
    upgradeBlip();
  }
}

/** A tap on the player's card. */
export function pcardTap(g: Point): void {
  // The first match wins, so the order matters: the strip is offered the tap before the back
  // button, and `vitBox` is tested before `garBox`, which would otherwise take any tap where the
  // two overlap.
  const { portrait, codeBox, vitBox, garBox } = PCARD;
  // A finger on the strip may lift after the back button has left the card.
  if (shell.SCREEN !== 'pcard') PC.vsec = false;
  else if (pcardVitrinTap(g)) return;
  else if (inRect(g, MPB_BACK)) navBack();
  else if (Math.hypot(g.x - portrait.x, g.y - portrait.y) <= PORTRAIT_REACH) navPush('avasel');
  else if (inRect(g, codeBox)) codeTap();
  else if (inRect(g, vitBox)) {
    PC.vsec = true;
    // `OWNED_CARS` scrolls this same value, so the strip starts from its beginning again and not
    // where it was last left.
    PCG.scroll = 0;
  } else if (inRect(g, garBox)) navPush('cars');
}

/**
 * A press on the strip belongs to this list first. If it turns out to be a tap and not a drag, it
 * goes to `pcardTap` like a tap anywhere else on the card.
 */
const OWNED_CARS: ScrolledList = {
  type: 'pcardgar',
  ...offsetIn(PCG, 'scroll', pcardGarMaxScroll),
  tap: pcardTap,
  sideways: true,
};

export const ownCardScreen: Screen = {
  step(dt) {
    // Checked at every step, so a code that has fallen due is asked for without a tap.
    if (monoNow() >= PC.codeDue) pcCodeEnsure();
    // Held at 0: with 0.01 seconds left and a step of 0.016, the rest would otherwise turn
    // negative.
    PC.copyT = Math.max(0, PC.copyT - dt);
  },
  draw: drawPCard,
  // False outside the strip, which leaves the press to `tap`.
  grab: (at, finger) => pcardGarHit(at) && grabList(OWNED_CARS, at, finger),
  tap: pcardTap,
};
