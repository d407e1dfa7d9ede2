/*
 * Lets the player hear and choose a horn for the current car: a small card on the body tab opens a
 * window with one card per horn. Whether the window is open is kept by the preview module and
 * asked through airkHpOn, which guards both drawing and tapping. Both take their rectangles from
 * airkHpRects, so the two must not compute positions of their own. A choice takes effect when its
 * button is tapped; the confirm and close buttons merely shut the window.
 */
import { airkGarOn, airkHpClose, airkHpOn, airkHpOpen, airkPrevPlay } from '../../audio/horn/preview';
import { airkHornEksik } from '../../audio/horn/recordings';
import { equipSound } from '../../audio/sfx/chimes';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { AIRK_HORN_IDS, airkHornAd, airkHornId, airkHornPick, type HornId, isHornId } from '../../garage/horns';
import { AIRK } from '../../garage/state';
import { _L } from '../../i18n/text';
import { dialogBox, framed, veil } from '../../shell/draw/panels';
import { widthOf, write, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { vehicle } from '../../vehicle/state';
import { airkGarRect } from './layout';

/**
 * A function rather than a constant, so that the text is looked up at each drawing and not once at
 * load.
 */
const hornTitle = (): string => `📯 ${_L('KORNA')}`;

/** The card on the body tab's picture; violet once the player has chosen a horn for this car. */
export function airkGarDraw(): void {
  if (!airkGarOn()) return;
  const r = airkGarRect();
  // The stored choice is checked with isHornId, so a car with no valid choice gets the plain
  // border, while the name below still comes from airkHornId.
  framed(r, 8, 'rgba(12,16,23,0.88)', isHornId(AIRK.hornSel[vehicle.CAR]) ? INK.violet : INK.line, 1.5);
  write(hornTitle(), r.x + 10, r.y + 15, boldFont(12), INK.white, 'left', r.w - 36);
  write(airkHornAd(airkHornId()), r.x + 10, r.y + 31, font(11), UI.text2, 'left', r.w - 36);
  write('›', r.x + r.w - 10, r.y + r.h / 2, boldFont(16), INK.teal, 'right');
}

/** A tap on the garage's button for the horn; true if it hit. */
export function airkGarTap(g: Point): boolean {
  // Tests airkGarOn first, so the area does not react while the card is hidden.
  const hit = airkGarOn() && inRect(g, airkGarRect());
  if (hit) airkHpOpen();
  return hit;
}

/**
 * One horn's place in the window. A tap on `card` outside its two buttons does nothing, though the
 * window still uses it up.
 */
interface HornCard {
  id: HornId;
  card: Rect;
  listen: Rect;
  select: Rect;
}

/** The horn picker's layout. */
export function airkHpRects(): { box: Rect; close: Rect; confirm: Rect; cards: HornCard[] } {
  const x = Math.round((shell.DW - 600) / 2);
  const y = Math.round((shell.DH - 480) / 2);
  const cards = AIRK_HORN_IDS.map((id, i) => {
    // Two columns, filled row by row, with gaps of 8 (288 - 280 and 84 - 76). The fourth horn, i =
    // 3, stands at x + 304, y + 148.
    const card = { x: x + 16 + (i % 2) * 288, y: y + 64 + Math.floor(i / 2) * 84, w: 280, h: 76 };
    // The two buttons span 8 to 136 and 144 to 272 of the card's 280, which leaves 8 on either
    // side and between them.
    const button = (dx: number): Rect => ({ x: card.x + dx, y: card.y + 26, w: 128, h: 44 });
    return { id, card, listen: button(8), select: button(144) };
  });
  // The height is fixed and does not grow with the horns. Four rows end at y + 392, above the
  // confirm button at y + 420; a ninth horn would start a fifth row that runs over it.
  return {
    box: { x, y, w: 600, h: 480 },
    close: { x: x + 544, y: y + 8, w: 44, h: 44 },
    confirm: { x: x + 374, y: y + 420, w: 210, h: 44 },
    cards,
  };
}

/** A button of the picker; a passive ("pasif") one is greyed. */
export function airkHpBtn(r: Rect, text: string, colour: string, fill: string, pasif = false): void {
  // `pasif` changes only the look and overrides both colours; whether a tap counts is up to the
  // caller's own tap code.
  framed(r, 8, pasif ? '#161c27' : fill, pasif ? INK.faintLine : colour, 1.5);
  writeCentred(text, r, 13, pasif ? INK.dim : colour);
}

function drawHornCard({ id, card, listen, select }: HornCard): void {
  const current = id === airkHornId();
  // A horn can be playing without being the chosen one, so the two states are marked separately:
  // gold on the listen button, teal on the card and the select button.
  const playing = AIRK.prev?.id === id;
  framed(card, 10, current ? '#15262b' : INK.plate, current ? INK.teal : INK.faintLine, current ? 2 : 1);
  write(airkHornAd(id), card.x + 10, card.y + 14, boldFont(13), INK.white, 'left', card.w - 20);
  airkHpBtn(listen, `▶ ${_L('DİNLE')}`, playing ? INK.gold : INK.blue, playing ? '#3a331d' : '#16283a');
  if (current) airkHpBtn(select, _L('✓ SEÇİLİ'), INK.teal, '#1d3a35');
  else airkHpBtn(select, _L('SEÇ'), UI.text2, '#1c2430');
}

/** Draws the horn picker, if it is open. */
export function airkHpDraw(): void {
  if (!airkHpOn()) return;
  const { box, close, confirm, cards } = airkHpRects();
  const free = _L('ÜCRETSİZ');
  const pillW = Math.min(200, widthOf(free, boldFont(11)) + 20);
  // The pill is measured first because the title gets what is left of it. With a pill 100 wide it
  // starts at 250, so the title has 226 and ends at 242, 8 before it.
  const pill = { x: box.x + (box.w - pillW) / 2, y: box.y + 19, w: pillW, h: 22 };
  veil('rgba(0,0,0,0.62)');
  dialogBox(box, INK.line, 1.5);
  writeFitted(hornTitle(), box.x + 16, box.y + 30, 18, INK.gold, 'left', pill.x - box.x - 24);
  framed(pill, 11, '#1d3a35', INK.teal);
  writeCentred(free, pill, 11, INK.teal);
  airkHpBtn(close, '', INK.line, '#1c2430');
  // airkHpBtn writes at size 13 in the border's colour, so the larger cross in another colour
  // needs its own call.
  writeCentred('✕', close, 22, UI.text2);
  for (const card of cards) drawHornCard(card);

  const missing = airkHornEksik();
  const note = missing ? _L('Yeni korna sesleri için uygulamayı güncelle') : _L('Bu araç için');
  // The note shares the row of the confirm button: its width of 374 - 28 = 346 ends it 12 before
  // that button.
  writeFitted(
    note,
    box.x + 16,
    confirm.y + 22,
    11,
    missing ? INK.orange : INK.grey,
    'left',
    confirm.x - box.x - 28,
    font,
  );
  airkHpBtn(confirm, `✓ ${_L('ONAYLA')}`, INK.teal, '#1d3a35');
}

/** Takes every tap while the picker is open. */
export function airkHpTap(g: Point): boolean {
  // False lets the tap go on to others while the picker is shut; once it is open, taps outside the
  // box are used up as well.
  if (!airkHpOn()) return false;
  const { close, confirm, cards } = airkHpRects();
  if (inRect(g, close) || inRect(g, confirm)) airkHpClose();
  for (const { id, listen, select } of cards) {
    // Listening does not choose, and choosing leaves the window open. The sound plays only when
    // airkHornPick reports success.
    if (inRect(g, listen)) airkPrevPlay(id);
    else if (inRect(g, select) && airkHornPick(id)) equipSound();
  }
  return true;
}

/**
 * Going back closes the picker just as its two buttons do; nothing here undoes a horn already
 * picked.
 */
export const hornPickerWindow: Window = {
  over: ['garage'],
  open: airkHpOn,
  draw: airkHpDraw,
  tap: airkHpTap,
  back: taking(airkHpClose),
};
