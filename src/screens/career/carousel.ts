/** The chapter cards: drawing, swiping and tapping them. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { karGorIsaretle } from '../../career/progress/seen';
import type { ChapterCard } from '../../career/state';
import { DLYW, KAR } from '../../career/state';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import { _L } from '../../i18n/text';
import { roundRect } from '../../shell/canvas';
import { disc, strokePath } from '../../shell/draw/shapes';
import { navBack } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { karKart } from './chapterCard';
import { karYenile } from './chapters';
import { HUE } from './colours';
import { arrowButton, karNitro, karUst } from './controls';
import { KG, karDevamR, karKartR, karSeviR } from './layout';
import { karDevamGit, karHedefGit, karListeGit, karSinir } from './navigation';
import type { Press } from './state';
import { LVW } from './state';
import { dropLostPress, RESISTANCE, SWIPE_FROM, settling, trackSpeed } from './swipe';

/** From this speed (units per ms) a swipe goes on to the next card, once it has left its own by `FLICK_TRAVEL`. */
const FLICK_SPEED = 0.3;
const FLICK_TRAVEL = 0.02;

const inView = (r: Rect, margin: number): boolean => r.x + r.w >= -margin && r.x <= shell.DW + margin;

/** One frame of the cards' glide towards the chosen one. */
export function easeCarousel(): void {
  karHedefGit(LVW.hedef);
  dropLostPress();
  // During a drag the finger alone sets the position.
  if (LVW.drag) return;
  LVW.p += (LVW.hedef - LVW.p) * settling();
  // Without this snap the glide would only creep closer, and drawCards waits for exact equality
  // before it draws the border.
  if (Math.abs(LVW.hedef - LVW.p) < 0.003) LVW.p = LVW.hedef;
}

function paintDots(): void {
  const { x, y, w, h } = KG.nokta;
  // The dots move closer together from the 21st chapter on, so the row stays within 200 units.
  const step = Math.min(10, 200 / KAR.d.length);
  const first = x + (w - step * (KAR.d.length - 1)) / 2;
  for (const { i, acik } of KAR.d) {
    if (i === LVW.hedef) disc(HUE.teal, first + i * step, y + h / 2, 4.5);
    else disc(acik ? HUE.grey : HUE.track, first + i * step, y + h / 2, 2.6);
  }
}

function drawCards(): void {
  // The position can lie beyond either end while a drag is resisted, so the index must be bounded.
  // The centre card is drawn last and lies over its neighbours.
  const centre = karSinir(Math.round(LVW.p));
  for (const card of KAR.d) {
    const r = karKartR(card.i);
    if (card.i !== centre && inView(r, 8)) karKart(r, card);
  }
  const r = karKartR(centre);
  karKart(r, KAR.d[centre]);
  if (LVW.p !== LVW.hedef) return;
  roundRect(r.x - 1, r.y - 1, r.w + 2, r.h + 2, 17);
  strokePath(HUE.teal, 2.5);
}

/** Draws the view of the "cards". */
export function karKartlarCiz(): void {
  if (KAR.d.length === 0) return;
  karUst(_L('KARİYER'), false, _L('BÖLÜM SEÇİMİ'));
  drawCards();
  arrowButton(KG.sol, 'sol', LVW.hedef > 0);
  arrowButton(KG.sag, 'sag', LVW.hedef < KAR.d.length - 1);
  let open = '';
  for (const { acik } of KAR.d) open += acik ? '1' : '0';
  // The key holds what the dots depend on, the target and each chapter's open flag, such as
  // `2|11100`; a change in either repaints them.
  uiSpr('kd', KG.nokta, `${LVW.hedef}|${open}`, paintDots);
  karNitro();
}

export function dragCards(m: Press, g: Point): void {
  m.g = g;
  // Once set it stays set, so a finger that returns to its start still counts as a swipe.
  m.moved ||= Math.abs(g.x - m.x0) > SWIPE_FROM;
  if (m.moved) {
    const wanted = m.p0 - (g.x - m.x0) / KG.adim1;
    const within = clamp(wanted, 0, CHAPTERS.length - 1);
    // Beyond the ends only a share of the way counts: a wanted -0.4 becomes -0.4 times RESISTANCE.
    LVW.p = within + (wanted - within) * RESISTANCE;
  }
  trackSpeed(m, g.x);
}

/** After a drag: on to the nearest card, or the next one in the direction of a flick. */
export function settleCards({ vx, p0 }: Press): void {
  // A flick to the left from 2.1 goes on to 3, but from 2.01 the ceiling of 1.99 leaves it at 2.
  if (vx < -FLICK_SPEED) karHedefGit(Math.ceil(LVW.p - FLICK_TRAVEL));
  else if (vx > FLICK_SPEED) karHedefGit(Math.floor(LVW.p + FLICK_TRAVEL));
  else karHedefGit(Math.round(LVW.p));
  // Compared with where the drag began, so springing back is silent.
  if (LVW.hedef !== Math.round(p0)) upgradeBlip();
}

function turnTo(k: number): void {
  // An arrow at either end asks for a card that does not exist; it neither moves nor sounds.
  if (k !== karSinir(k)) return;
  karHedefGit(k);
  upgradeBlip();
}

function largeCardTap(g: Point, r: Rect, d: ChapterCard): void {
  // Tested before the lock, so the level list of a locked chapter can be opened too.
  if (inRect(g, karSeviR(r))) karListeGit(d.i);
  else if (!d.acik) karGorIsaretle(d.key, d.n);
  else if (inRect(g, karDevamR(r))) karDevamGit(d.i);
  else karListeGit(d.i);
}

function cardsTap(g: Point): void {
  karYenile();
  const centre = KAR.d[Math.round(LVW.p)];
  // The centre card is tried first because it lies on top where cards overlap. It is undefined
  // when the position rounds to beyond an end, hence the check.
  const tapped = [centre, ...KAR.d].find((card) => card && inRect(g, karKartR(card.i)));
  if (!tapped) return;
  if (tapped === centre) largeCardTap(g, karKartR(tapped.i), tapped);
  else turnTo(tapped.i);
}

/** A tap on the career's chapter cards. */
export function karKartTap(g: Point): void {
  if (inRect(g, KG.geriK)) {
    DLYW.on = false;
    navBack();
  } else if (inRect(g, KG.sol)) turnTo(LVW.hedef - 1);
  else if (inRect(g, KG.sag)) turnTo(LVW.hedef + 1);
  else cardsTap(g);
}
