/** What is asked around a search: whether to race with a damaged engine, and whether to accept the opponent. */

import { monoNow } from '../../../core/clock';
import { hexA } from '../../../core/color';
import { inRect, type Point } from '../../../core/geometry';
import { clamp01, TAU } from '../../../core/math';
import { MP } from '../../../drive/racers';
import { garage } from '../../../garage/state';
import { percentText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { LIG_ONAY_MS, ligOnayKalan, ligOnayKatil, ligOnayRed, opponentName } from '../../../league/search/confirm';
import { lig3Find, stillTrue } from '../../../league/search/search';
import { LIG_ONAY, league } from '../../../league/state';
import { dialogBox, veil } from '../../../shell/draw/panels';
import { arc, polygon } from '../../../shell/draw/shapes';
import { write, writeFitted } from '../../../shell/draw/text';
import { wrapText } from '../../../shell/draw/textBlocks';
import { boldFont, font } from '../../../shell/fonts';
import { navPush } from '../../../shell/navigation';
import { INK } from '../../../shell/palette';
import { shell } from '../../../shell/state';
import { menuButton } from '../../../shell/widgets/buttons';
import { C_LABEL } from '../../../vehicle/cars';
import { ligDamageGeo, ligOnayGeo } from './layout';

/**
 * Puts two questions over the screen and acts on the answers: whether to take the match that was
 * found, and whether to go on with a damaged engine. The match question reads LIG_ONAY and counts
 * down from its t0. The damage question lives in league.LIG_DAMAGE, which is both the sign that it
 * is open and the value handed on to lig3Find. Drawing and tapping share the same geometry,
 * ligOnayGeo and ligDamageGeo, so a button moved there moves for both.
 */
const LONGEST_NAME = 14;
/**
 * From this many seconds left the countdown turns red, so 3, 2, 1 and 0 are red and 4 is still
 * gold.
 */
const HURRY = 3;
/** The dialog grows to its size in so many ms. */
const POP_MS = 220;

/**
 * The name is spread into code points before it is cut, so an emoji at the limit is not split into
 * half a surrogate pair. With no name the dash stands alone and the rating is dropped too; a
 * rating of 0 adds nothing.
 */
function opponent(): string {
  const { pd } = LIG_ONAY.d;
  const name = [...opponentName()].slice(0, LONGEST_NAME).join('');
  return name ? name + (pd ? `  ·  ZQR ${pd}` : '') : '—';
}

/** Streaks of light that race past behind the dialog. */
function drawStreaks(age: number): void {
  const { DW } = shell;
  for (let i = 0; i < 9; i++) {
    const length = 160 + 40 * (i % 4);
    // Each streak runs from -length to DW + length before the remainder wraps it, so the jump back
    // happens out of sight. With DW = 1000, streak 1 has length 200 and starts at 211 % 1400 - 200
    // = 11, then moves 0.83 px per ms.
    const x = ((age * (0.7 + 0.13 * (i % 5)) + i * 211) % (DW + 2 * length)) - length;
    const y = 36 + i * 58;
    polygon(hexA(i % 2 ? INK.teal : INK.gold, 0.16), [x, y, x + length, y - 1.5, x + length, y + 1.5]);
  }
}

function drawCountdown(x: number, y: number, colour: string): void {
  const share = clamp01(1 - (monoNow() - LIG_ONAY.t0) / LIG_ONAY_MS);
  arc('rgba(255,255,255,0.1)', 5, x, y, 31, 0, TAU);
  // The ring starts at the top, hence the quarter turn taken off both ends: a share of 1 ends at
  // 0.75 TAU, a full circle, and 0.5 ends at 0.25 TAU, the bottom.
  if (share > 0) arc(colour, 5, x, y, 31, -TAU / 4, TAU * (share - 0.25));
  write(String(ligOnayKalan()), x, y + 1, boldFont(32), colour, 'center');
}

export function drawLigOnay(): void {
  if (!LIG_ONAY.on) return;
  const { box, yes, no } = ligOnayGeo;
  const { ctx } = shell;
  const age = monoNow() - LIG_ONAY.t0;
  const left = ligOnayKalan();
  const middle = box.x + box.w / 2;
  // Eases out with a cube: 0.88 at age 0, 0.985 at 110 ms, and exactly 1 from 220 ms on because
  // the age is clamped.
  const grown = 1 - 0.12 * (1 - clamp01(age / POP_MS)) ** 3;
  veil('rgba(4,7,12,0.84)');
  drawStreaks(age);
  ctx.save();
  // Moves the origin to the screen's centre and back, so the dialog grows from the middle and not
  // from the top left corner. The veil and the streaks are drawn before this and keep their size.
  ctx.translate(shell.DW / 2, shell.DH / 2);
  ctx.scale(grown, grown);
  ctx.translate(-shell.DW / 2, -shell.DH / 2);
  dialogBox(box, hexA(INK.gold, 0.7 + 0.3 * Math.sin(age / 180)), 2.4);
  writeFitted(_L('RAKİP BULUNDU'), middle, box.y + 28, 22, INK.gold, 'center', box.w - 40);
  writeFitted(opponent(), middle, box.y + 57, 18, INK.white, 'center', box.w - 40);
  drawCountdown(middle, box.y + 108, left <= HURRY ? INK.red : INK.gold);
  const notice = _L('{n} sn içinde otomatik reddedilir.').replace('{n}', String(left));
  write(notice, middle, box.y + 156, font(12), INK.grey, 'center', box.w - 40);
  menuButton(yes, _L('KATIL'), INK.green);
  menuButton(no, _L('REDDET'), INK.orange);
  ctx.restore();
}

/**
 * Tests the full-size buttons even while the dialog is still growing, as the scale applies to the
 * drawing alone. A tap beside both buttons changes nothing.
 */
export function ligOnayTap(at: Point): void {
  if (inRect(at, ligOnayGeo.yes)) ligOnayKatil();
  else if (inRect(at, ligOnayGeo.no)) ligOnayRed(false);
}

/** Whether the question about the damage is open. It is dropped as soon as it no longer fits. */
export function ligDamageActive(): boolean {
  const asked = league.LIG_DAMAGE;
  // Asking has a side effect: a race or a search under way, or a question that stillTrue rejects,
  // clears it for good, so the drawing and the tap find null afterwards.
  if (asked && (MP.active || MP.searching || !stillTrue(asked))) league.LIG_DAMAGE = null;
  return league.LIG_DAMAGE !== null;
}

export function drawLigDamage(): void {
  const asked = league.LIG_DAMAGE;
  if (!asked) return;
  const { box, yes, no, close } = ligDamageGeo;
  const middle = box.x + box.w / 2;
  veil('rgba(4,7,12,0.82)');
  dialogBox(box, INK.red);
  writeFitted(_L('⚠ MOTOR HASARLI'), middle, box.y + 30, 22, INK.red, 'center', box.w - 110);
  const state = `${C_LABEL(asked.car)} · ${percentText(Math.round(100 * asked.damage), _L('Hasar: %'))}`;
  writeFitted(state, middle, box.y + 62, 15, INK.white, 'center', box.w - 40);
  const advice = _L('Araç hasarı %50 üzerinde. Yarıştan önce tamir önerilir.');
  // At most three lines are shown, at 94, 114 and 134 below the box's top; further text is cut.
  for (const [i, line] of wrapText(advice, box.w - 60, 14)
    .slice(0, 3)
    .entries()) {
    write(line, middle, box.y + 94 + 20 * i, font(14), '#c8d2e0', 'center');
  }
  menuButton(yes, _L('TAMİR'), INK.green, 16);
  menuButton(no, _L('DEVAM ET'), INK.grey, 16);
  write('×', close.x + close.w / 2, close.y + close.h / 2, boldFont(24), INK.grey, 'center');
}

function openRepair(): void {
  Object.assign(garage, { GTAB: 'mech', GARAGE_SEL: null });
  navPush('garage');
}

export function ligDamageTap(at: Point): void {
  const asked = league.LIG_DAMAGE;
  const { yes, no, close } = ligDamageGeo;
  // A tap that misses all three buttons leaves the question open.
  if (!asked || ![yes, no, close].some((r) => inRect(at, r))) return;
  // Closed before the answer is carried out; the copy in asked is what lig3Find still receives.
  // The × matches neither branch below, so it just closes.
  league.LIG_DAMAGE = null;
  if (inRect(at, yes)) openRepair();
  else if (inRect(at, no)) lig3Find(asked);
}
