/** One card of the carousel. */

import type { ChapterCard } from '../../career/state';
import { hexA } from '../../core/color';
import { grown, type Rect } from '../../core/geometry';
import { CHAPTERS } from '../../drive/level';
import { _L, _T } from '../../i18n/text';
import { YELLOW } from '../../render/hud/style';
import { copyPixels } from '../../render/sticker';
import { ask } from '../../shell/ask';
import { roundRect } from '../../shell/canvas';
import { box, plate, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { checkKey, KEY_CHECK } from '../../shell/keyCheck';
import { paintNow } from '../../shell/paintNow';
import { frameOf, LetteredPictures, type Picture, paintOnto } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { paintWidget } from '../../shell/uiSprites';
import { karGorsel, karGorselHazir } from './chapterArt';
import { HUE, KAR_RC } from './colours';
import { borderedPanel, gloss, innerBorder, karBtnHam, karHap } from './controls';
import { karIkon } from './icons';
import type { CardRect } from './layout';
import { karDevamR, karSeviR } from './layout';
import { fittedLine, fittedWidth, karWrap } from './textFit';

const RADIUS = 16;
const MARGIN = 16;

/** What differs between the large card and the small ones. `…Y` are measured from the picture's lower edge. */
const LARGE = {
  picture: 168,
  /** So far the picture runs on under the name, melting into the card. */
  melt: 52,
  lock: 56,
  nameY: 3,
  name: 25,
  nameMin: 15,
  barY: 62,
  bar: 22,
  count: 14,
  box: 36,
  rank: 20,
};
const SMALL = {
  picture: 118,
  melt: 40,
  lock: 40,
  nameY: 7,
  name: 18,
  nameMin: 12,
  barY: 52,
  bar: 16,
  count: 12,
  box: 28,
  rank: 15,
};
/**
 * SMALL must keep the same fields as LARGE, as the drawing functions take either of them.
 */
type Sizes = typeof LARGE;

const STATES = {
  kilit: { colour: HUE.dim, name: _T('KİLİTLİ'), icon: 'kilit' },
  bitti: { colour: HUE.green, name: _T('TAMAMLANDI'), icon: 'tik' },
  yarim: { colour: HUE.teal, name: _T('YARIM'), icon: null },
  yok: { colour: HUE.blue, name: _T('OYNANMAMIŞ'), icon: null },
} as const;

function drawPicture(r: Rect, d: ChapterCard, sizes: Sizes): void {
  const { ctx } = shell;
  ctx.save();
  roundRect(r.x, r.y, r.w, r.h, RADIUS);
  ctx.clip();
  ctx.imageSmoothingQuality = 'high';
  const foot = r.y + sizes.picture + sizes.melt;
  const panel = d.acik ? HUE.panel : HUE.sunken;
  karGorsel(d.key, { ...r, h: foot - r.y }, !d.acik);
  // On the large card this starts 116 below the top, is at 0.72 on the picture's edge at 168 and
  // solid at 220, where the picture stops. The card must be at least 220 high, or a stop would
  // exceed 1.
  const melting = verticalGradient(foot - 2 * sizes.melt, r.y + r.h, [
    [0, hexA(panel, 0)],
    [sizes.melt / (r.h - sizes.picture + sizes.melt), hexA(panel, 0.72)],
    [(2 * sizes.melt) / (r.h - sizes.picture + sizes.melt), panel],
    [1, HUE.sunken],
  ]);
  // Reaches below the card; the clip cuts it off.
  box(melting, r.x, foot - 2 * sizes.melt, r.w, r.h);
  ctx.restore();
  if (!d.acik) karIkon('kilit', r.x + r.w / 2, r.y + sizes.picture / 2 + 4, sizes.lock, HUE.pale);
}

function drawPills({ x, y, w }: Rect, d: ChapterCard, sizes: Sizes): void {
  const { name, colour, icon } = STATES[d.durum];
  const used = karHap(x + 10, y + 10, _L(name), d.acik ? colour : HUE.grey, icon, 0.56 * w);
  // The room left is the width less 10 at each side, 10 between the pills and what the first one
  // used: 300 wide with 100 used leaves 170.
  if (d.yeni) karHap(x + w - 10, y + 10, _L('YENİ'), HUE.purple, 'elmas', w - 30 - used, true);
  if (d.yan) karHap(x + 10, y + sizes.picture - 34, _L('YAN SERİ'), HUE.blue, 'dal', 0.6 * w);
}

/** The name, in the middle of the room for two lines. */
function drawName(r: Rect, d: ChapterCard, sizes: Sizes): void {
  const { ls, px } = karWrap(d.ad, sizes.name, true, r.w - 2 * MARGIN, sizes.nameMin, 2);
  const step = Math.round(1.15 * px);
  // A single line moves down by half a step: at 25 px the step is 29, so by 14.5. Two lines start
  // at the top of the room.
  const first = r.y + sizes.picture + sizes.nameY + px / 2 + ((2 - ls.length) * step) / 2;
  for (const [i, text] of ls.entries())
    label(text, r.x + r.w / 2, first + i * step, boldFont(px), d.acik ? HUE.white : HUE.grey);
}

function drawProgress(r: Rect, d: ChapterCard, sizes: Sizes): void {
  const h = sizes.bar;
  const track = { x: r.x + MARGIN, y: r.y + sizes.picture + sizes.barY, w: r.w - 2 * MARGIN - sizes.box - 10, h };
  const middle = track.y + h / 2;
  borderedPanel(track, h / 2, HUE.night, HUE.track, 1.5);
  // Any progress fills at least the bar's own inner height, so that the round ends fit: on the
  // large card 5 of 60 in a track of 200 would be 16.3 and becomes 18. Locked chapters show none.
  const filled = d.acik && d.done > 0 ? Math.max(h - 4, ((track.w - 4) * d.done) / d.n) : 0;
  if (filled) {
    plate(STATES[d.durum].colour, track.x + 2, track.y + 2, filled, h - 4, h / 2 - 2);
    gloss(track, 0.3);
  }

  const count = `${d.done} / ${d.n}`;
  const setting = { px: sizes.count, min: 9, room: track.w - 16 };
  // A count 40 wide needs a fill of 54 to stand on it. With a fill of 30 it starts 38 into the
  // track instead, in a light colour.
  const onFill = filled >= fittedWidth(count, setting) + 14;
  // Too short a fill would run under the light text, so the text moves out of its way.
  const left = track.x + 8 + (onFill ? 0 : filled);
  fittedLine(count, left, middle + 1, { ...setting, colour: !d.acik ? HUE.grey : onFill ? HUE.night : HUE.white });

  const rankBox = { x: track.x + track.w + 10, y: middle - sizes.box / 2, w: sizes.box, h: sizes.box };
  const colour = d.rh ? KAR_RC[d.rh] : HUE.dim;
  borderedPanel(rankBox, 8, HUE.night, colour);
  label(d.rh || '–', rankBox.x + sizes.box / 2, middle + 1, boldFont(sizes.rank), colour);
}

/** Under the large card's bar: the rating gate, the ranks or what the chapter is about, and the number of levels left behind. */
function drawInfoLine(r: Rect, d: ChapterCard): void {
  const y = r.y + LARGE.picture + LARGE.barY + LARGE.bar + 19;
  const [left, right] = [r.x + MARGIN, r.x + r.w];
  // The text gives way to the number of gaps, which is drawn first so that its width is known.
  let end = right - MARGIN;
  if (d.bosluk > 0) {
    karIkon('uyari', right - 26, y, 14, HUE.red);
    label(String(d.bosluk), right - 38, y + 1, boldFont(13), HUE.red, 'right');
    end = right - 38 - shell.ctx.measureText(String(d.bosluk)).width - 10;
  }
  // The rating gate comes before the ranks, and the ranks before the description.
  if (d.zqr) fittedLine(d.zqr, left, y, { px: 12, min: 9, room: end - left, colour: HUE.red });
  else
    fittedLine(d.rk || CHAPTERS[d.i].desc, left, y, {
      px: 14,
      min: 10,
      room: end - left,
      colour: HUE.pale,
      regular: true,
    });
}

/** On a small card, where the large one has its buttons: what it is about, and what it takes to open it. */
function drawDescription({ x, y, w, h }: Rect, d: ChapterCard): void {
  const { ls, px } = karWrap(CHAPTERS[d.i].desc, 14, false, w - 3 * MARGIN, 11, 3);
  // Each further line lifts the first by 9, half a line step, so the block keeps its middle.
  // Locked cards start 16 higher to leave room for the condition below.
  const first = y + h - (d.acik ? 54 : 70) - 9 * (ls.length - 1);
  if (!d.acik)
    fittedLine(d.kilit, x + w / 2, y + h - 24, {
      px: 13,
      min: 10,
      room: w - 2 * MARGIN,
      colour: YELLOW,
      align: 'center',
    });
  for (const [i, text] of ls.entries()) label(text, x + w / 2, first + 18 * i, font(px), d.acik ? HUE.pale : HUE.grey);
}

function drawLockPanel(area: Rect, reason: string): void {
  const middle = area.y + area.h / 2;
  borderedPanel(area, 10, HUE.button, HUE.dim, 1.5);
  karIkon('kilit', area.x + 20, middle, 20, HUE.grey);
  const { ls, px } = karWrap(reason, 13, true, area.w - 48, 10, 2);
  for (const [i, text] of ls.entries()) {
    // Two lines lie 8 above and 8 below the middle.
    label(text, area.x + 38, middle + (ls.length > 1 ? 16 * i - 8 : 1), boldFont(px), HUE.pale, 'left');
  }
}

function drawAllDone(area: Rect): void {
  const text = _L('HEPSİ TAMAM');
  const setting = { px: 13, min: 10, room: area.w - 40, colour: HUE.green };
  // Centres the tick and text as one group: in an area of 200, a text of 80 with 20 for the tick
  // starts at 50.
  const left = area.x + (area.w - fittedWidth(text, setting) - 20) / 2;
  karIkon('tik', left + 7, area.y + area.h / 2, 14, HUE.green);
  fittedLine(text, left + 20, area.y + area.h / 2 + 1, setting);
}

function drawActions(r: Rect, d: ChapterCard): void {
  const [upper, lower] = [karDevamR(r), karSeviR(r)];
  // A finished chapter has nothing to continue, so the upper place goes to the level list and the
  // lower one only states that all is done.
  if (d.durum === 'bitti') {
    karBtnHam(upper, _L('SEVİYELER'), HUE.teal, { px: 16, ik: 'liste', aktif: true });
    drawAllDone(lower);
    return;
  }
  if (d.acik) karBtnHam(upper, d.done > 0 ? _L('DEVAM') : _L('BAŞLA'), HUE.green, { px: 20, ik: 'ucgen', aktif: true });
  else drawLockPanel(upper, d.kilit);
  karBtnHam(lower, _L('SEVİYELER'), HUE.teal, { ik: 'liste' });
}

function drawPlate(r: CardRect, d: ChapterCard): void {
  const { ctx, RS } = shell;
  ctx.save();
  ctx.shadowColor = r.buyuk && d.acik ? hexA(HUE.teal, 0.55) : 'rgba(0,0,0,0.7)';
  // Canvas shadows ignore the current transform, so the blur has to be scaled by hand.
  ctx.shadowBlur = 18 * RS;
  plate(d.acik ? HUE.panel : HUE.sunken, r.x, r.y, r.w, r.h, RADIUS);
  ctx.restore();
}

function drawFace(r: CardRect, d: ChapterCard): void {
  drawPicture(r, d, r.buyuk ? LARGE : SMALL);
  innerBorder(
    r,
    RADIUS,
    r.buyuk ? 'rgba(255,255,255,0.14)' : STATES[d.durum].colour,
    d.durum === 'yok' && !r.buyuk ? [8, 5] : [],
  );
}

function drawContent(r: CardRect, d: ChapterCard): void {
  const sizes = r.buyuk ? LARGE : SMALL;
  drawPills(r, d, sizes);
  drawName(r, d, sizes);
  drawProgress(r, d, sizes);
  if (r.buyuk) {
    drawInfoLine(r, d);
    drawActions(r, d);
  } else {
    drawDescription(r, d);
    // Comes last, so that it dims the whole small card, text included.
    plate('rgba(11,14,19,0.24)', r.x, r.y, r.w, r.h, RADIUS);
  }
}

/** The cards, by chapter and size. */
const CARDS = new LetteredPictures<string>({ scope: 'menus', limit: 16 });
/** Room around a card for its glow. */
const GLOW = 24;
/** A card is painted in parts, as all together take a slow device two frames. */
const PARTS = [drawPlate, drawFace, drawContent];

/** Paints the next part of a card, which notes how many it has until it is whole. */
function paintPart(card: Picture, r: CardRect, d: ChapterCard): Picture {
  // `b` holds the index of the next part. It goes from 0 to 1 to 2 and becomes undefined after the
  // last, which is how isWhole recognises a finished card.
  const part = Number(card.b);
  paintOnto(card, () => paintWidget(shell.ctx, () => PARTS[part](r, d)));
  // Or all parts would be painted together in the end.
  paintNow(card.cv);
  return Object.assign(card, { b: part + 1 < PARTS.length ? part + 1 : undefined });
}

/**
 * A missing card counts as whole too, so callers have to test for its presence separately.
 */
const isWhole = (card?: Picture): boolean => card?.b === undefined;

/** A card's picture for one content. */
function pictureOf({ w, h, buyuk }: CardRect, d: ChapterCard, content: string): Picture | null {
  // The content is not part of the key, so a card with new content takes the place of the old one
  // instead of being kept beside it.
  const key = `${d.key}|${buyuk}`;
  const known = CARDS.find(key, shell.RS, content);
  if (known) return CARDS.use(key) ?? null;
  const r = { x: 0, y: 0, w, h, buyuk };
  const old = CARDS.get(key);
  // Paints nothing yet: it only sets up the picture, with room for the glow and part 0 as the next
  // to paint.
  const begin = () => CARDS.paint(key, frameOf(grown(r, GLOW), shell.RS), () => {}, content, 0);
  // With new content, the old card stays until a frame has time.
  const card = CARDS.find(key, shell.RS, content, old?.b) ?? ask(begin, isWhole(old) ? old : undefined);
  // Paints as many parts as `ask` grants. When it refuses, this frame gets no card, and a later
  // one goes on from the part noted in `b`. An old card shown meanwhile has other content, so the
  // loop leaves it alone.
  while (card?.a === content && !isWhole(card)) if (!ask(() => paintPart(card, r, d))) return null;
  return card;
}

function checkCard(card: Picture, r: CardRect, d: ChapterCard): void {
  checkKey(card, `${d.key}|${card.a}`, () => {
    for (const paint of PARTS) paint(r, d);
  });
}

/** A card is painted once for each content, and then only moved. */
export function karKart(r: CardRect, d: ChapterCard): void {
  const progress = `${d.done}|${d.n}|${d.durum}|${d.yeni}|${d.bosluk}|${d.rk}|${d.rh}`;
  // A change is only repainted if it alters this string, so a newly drawn value that can change
  // must be added to it. The picture's readiness is included so that the sketch is replaced once
  // the picture arrives.
  const content = `${progress}|${d.kilit}|${d.zqr}|${d.yan}|${karGorselHazir(d.key)}`;
  const card = pictureOf(r, d, content);
  // An old card still standing in would differ from a fresh painting, so only one with the current
  // content is checked.
  if (KEY_CHECK.on && card?.a === content) checkCard(card, r, d);
  // The picture is larger than the card by the glow on each side, so it is placed that much
  // further up and left.
  if (card) copyPixels(card.cv, r.x - GLOW, r.y - GLOW, 0);
}
