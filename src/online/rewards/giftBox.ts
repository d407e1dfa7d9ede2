/** The surprise box for a friend who has come far enough. It is only a show: the coins are there already. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { guard } from '../../core/guard';
import { fieldsOf, listOf, own, textOf, wholeFrom } from '../../core/json';
import { TAU } from '../../core/math';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import type { Bonuses } from '../../rules/wire/saves';
import { veil } from '../../shell/draw/panels';
import { disc, radialGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { glowing } from '../layout';
import { GIFTQ } from '../state';
import { REF_TIER_UI, REFI } from './referral';

/**
 * A box goes through these phases in order, and the next in the queue starts again at the first.
 */
const [CLOSED, OPENING, OPENED] = [0, 1, 2];
const OPENING_SECONDS = 0.7;
const POP_SECONDS = 0.35;
/**
 * Speeds are in units a second. `drag` is the share of the sideways speed kept per sixtieth of a
 * second.
 */
const CONFETTI = { count: 70, seconds: 1.6, gravity: 420, drag: 0.99 };
const UNKNOWN_TIER = { n: _T('SÜRPRİZ'), c: INK.gold };
const SHADE_RADIUS = 340;
const TEXT_INK = '#c8d2e0';

export const giftOn = (): boolean => GIFTQ.list.length > 0;

/**
 * Needs a box in the queue. A tier that the table lacks gets the neutral name and gold.
 */
const firstLook = () => own(REF_TIER_UI, GIFTQ.list[0].t) ?? UNKNOWN_TIER;

/**
 * Time and confetti are reset together with the phase, so `GIFTQ.t` measures from the start of the
 * current one.
 */
function begin(ph: number): void {
  Object.assign(GIFTQ, { ph, t: 0, parts: [] });
}

type BoxEntry = NonNullable<Bonuses['refLog']>[number];

/** Queues a box for each entry of the server's log that has brought coins. */
export function giftPush(entries: unknown): void {
  for (const { a, t, n } of listOf(entries).map(fieldsOf<BoxEntry>)) {
    if (wholeFrom(a)) GIFTQ.list.push({ a: wholeFrom(a), t: textOf(t), n: textOf(n) });
  }
  // The time restarts only while the box is closed; a new entry must not set back an opening or a
  // reward that is on show.
  if (GIFTQ.ph === CLOSED) GIFTQ.t = 0;
}

function burst(): void {
  // This has to come first, as it empties the confetti that the next statement fills.
  begin(OPENED);
  GIFTQ.parts = Array.from({ length: CONFETTI.count }, () => {
    // Pieces fly in all directions at 180 to 560 units a second. The 120 taken off `vy` lifts the
    // whole burst, since y grows downwards.
    const [angle, speed] = [TAU * Math.random(), 180 + 380 * Math.random()];
    const c = Math.random() < 0.5 ? firstLook().c : INK.gold;
    return { x: 0, y: 0, vx: speed * Math.cos(angle), vy: speed * Math.sin(angle) - 120, r: 2 + 4 * Math.random(), c };
  });
  guard(upgradeBlip);
}

function stepBox(dt: number): void {
  if (!giftOn()) return;
  GIFTQ.t += dt;
  if (GIFTQ.ph === OPENING && GIFTQ.t > OPENING_SECONDS) burst();
  for (const part of GIFTQ.parts) {
    part.x += part.vx * dt;
    part.y += part.vy * dt;
    part.vy += CONFETTI.gravity * dt;
    // The exponent makes the slowing independent of the frame rate: a step of 1/60 s keeps 0.99 of
    // the speed, and one of 1/30 s keeps 0.99 squared, as two short steps would.
    part.vx *= CONFETTI.drag ** (60 * dt);
  }
}

// Everything below is drawn around the box's middle.

/** Keeps the screen's own texts from showing through those of the box. */
const shade = () =>
  gradG('giftShade', () =>
    radialGradient(0, 0, 0, SHADE_RADIUS, [
      [0.5, 'rgba(5,7,11,0.9)'],
      [1, 'rgba(5,7,11,0)'],
    ]),
  );

function drawClosedBox(): void {
  const { ctx } = shell;
  const { t } = GIFTQ;
  const opening = GIFTQ.ph === OPENING;
  // The opening box grows by 0.8 a second and reaches its limit of 1.5 after 0.625 s, just before
  // it bursts at 0.7 s. The closed one merely breathes by 3 %.
  const scale = 1 + (opening ? Math.min(0.5, 0.8 * t) : 0.03 * Math.sin(3 * t));
  ctx.save();
  ctx.translate(opening ? 6 * Math.sin(60 * t) : 3 * Math.sin(9 * t), 0);
  ctx.rotate(opening ? 0.08 * Math.sin(40 * t) : 0.04 * Math.sin(2 * t));
  ctx.scale(scale, scale);
  glowing(INK.gold, 24, () => label('🎁', 0, 0, font(96), INK.gold));
  ctx.restore();
  // The shaking has been undone by now, so the caption stands still and only pulses. This opacity
  // lasts until the final restore in `giftDraw`.
  ctx.globalAlpha = 0.5 + 0.5 * Math.sin(4 * t);
  label(opening ? '…' : _L('kutuya dokun → aç'), 0, 96, boldFont(14), TEXT_INK);
}

function drawReward(): void {
  const { ctx } = shell;
  const { n, c } = firstLook();
  const waiting = GIFTQ.list.length - 1;
  // The confetti fades evenly over 1.6 s, so it is half transparent after 0.8 s, and is not drawn
  // at all once it is gone.
  ctx.globalAlpha = Math.max(0, 1 - GIFTQ.t / CONFETTI.seconds);
  if (ctx.globalAlpha) for (const part of GIFTQ.parts) disc(part.c, part.x, part.y, part.r);
  ctx.globalAlpha = 1;
  const more = waiting ? `  ·  +${waiting}${_L(' kutu daha')}` : '';
  label(_L('paran yazıldı  ·  dokun → devam') + more, 0, 96, font(13), TEXT_INK);
  // Grows fast and then settles: from 0.6 at the start to 0.6 + 0.4 * 0.875 = 0.95 at half of the
  // 0.35 s, and 1 at the end. The line above is drawn before the scaling and keeps its size.
  const scale = 0.6 + 0.4 * (1 - (1 - Math.min(1, GIFTQ.t / POP_SECONDS)) ** 3);
  ctx.scale(scale, scale);
  glowing(c, 14, () => label(_L('{n} KUTU').replace('{n}', _L(n)), 0, -34, boldFont(30), c));
  label(`+🪙${fmtMoney(GIFTQ.list[0].a)}`, 0, 18, boldFont(44), INK.white);
}

/**
 * Reads the first box without a check, which relies on the window being open only while the queue
 * holds one.
 */
function giftDraw(): void {
  const { ctx, DW, DH } = shell;
  const opened = GIFTQ.ph === OPENED;
  const title = opened ? _L('🎉 KUTU AÇILDI!') : _L('🎁 SÜRPRİZ KUTU GELDİ!');
  const friend = _L('Davet ettiğin ') + (GIFTQ.list[0].n || _L('arkadaşın'));
  veil('rgba(5,7,11,0.72)');
  ctx.save();
  ctx.translate(DW / 2, DH / 2 + 10);
  disc(shade(), 0, 0, SHADE_RADIUS);
  glowing(INK.gold, 10, () => label(title, 0, -140, boldFont(22), INK.gold));
  label(`${friend}${_L(' oyuna ısındı (🪙')}${fmtMoney(REFI.milestone)})`, 0, -108, font(14), TEXT_INK);
  if (opened) drawReward();
  else drawClosedBox();
  ctx.restore();
}

/** The opening cannot be skipped. */
function giftTap(): void {
  if (GIFTQ.ph === CLOSED) begin(OPENING);
  else if (GIFTQ.ph === OPENED) {
    // Only now does the box leave the queue, since the reward on show is read from it. If it was
    // the last, `giftOn` turns false and the window closes.
    GIFTQ.list.shift();
    begin(CLOSED);
  }
}

export const giftWindow: Window = {
  over: ['menu', 'invite'],
  open: giftOn,
  step: stepBox,
  draw: giftDraw,
  tap: taking(giftTap),
};
