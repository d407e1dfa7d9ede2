/** The EMP's layer over the chase's other gauges. */

import type { Point } from '../../../../core/geometry';
import { guard } from '../../../../core/guard';
import { clamp, TAU } from '../../../../core/math';
import { between, spread } from '../../../../core/random';
import { trfPos } from '../../../../drive/traffic';
import { _L } from '../../../../i18n/text';
import { arc, box, plate, strokePath, trace } from '../../../../shell/draw/shapes';
import { asKisa, label } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { CHASE_COL, msnGap, msnKafaFaz } from '../../helpers';
import { buttonFace, DARK_INK, msnBtnRect, outlined } from '../../hud/layout';
import { MSN } from '../../state';
import { MSN_CFG as C } from '../../tuning';
import type { ChaseCar } from '../../types';
import { pulse, screenXOf } from '../../view';
import { p2TakasAday } from '../escort';
import { greenHalf, p2KesImlec, p2KesTutuyor, perfectHalf } from '../firingBar';
import { p2YakinHizada } from '../otherModes';
import { inRange, p2EmpKullanilir, p2Rev5Menzil } from '../ready';
import { P2EMP } from '../tuning.data';
import type { Emp } from '../types';
import { p2KesiciAdamCiz } from './accomplice';
import { type ButtonState, p2TusCiz } from './button';
import { p2KancaCiz } from './flight';
import { drawChargeBar, p2KilitCiz, p2MayinCiz, p2SeritOkCiz, p2YakinCiz } from './otherModes';
import {
  type Anchor,
  type Circle,
  cableFromOldCar,
  groundY,
  p2EmpDaire,
  p2KacakNokta,
  p2TakasRect,
  p2TaretHud,
} from './places';
import { p2TaretCiz } from './turret';

/**
 * Shared by the ring about the button and nothing else here; the crackle on the car has its own
 * paler blue.
 */
const LIGHT_BLUE = '#7fd1ff';

/** Electricity crackles about a stunned car. */
function drawStunned({ st }: Emp, thief: ChaseCar): void {
  // The crackle outlasts the stun by 0.4 seconds, and the margin of 60 pixels lets a car at the
  // screen's edge keep the streaks that still reach into view.
  const x = screenXOf(trfPos(thief));
  if (!st || st.t >= st.tut + 0.4 || x < -60 || x > shell.DW + 60) return;
  const { ctx } = shell;
  const y = groundY(thief.lane) - 22;
  ctx.save();
  ctx.shadowColor = '#5fc8ff';
  ctx.shadowBlur = 8;
  for (let i = 0; i < 4; i++) {
    // Each streak starts above the car and takes four steps down with random sideways jolts.
    // Nothing is kept between frames, so it looks like live current.
    const at = { x: x + spread(40), y: y - between(10, 26) };
    const streak = [at.x, at.y];
    for (let step = 0; step < 4; step++) {
      at.x += spread(11);
      at.y += between(4, 12);
      streak.push(at.x, at.y);
    }
    trace(streak);
    strokePath('rgba(170,228,255,0.9)', 2);
  }
  ctx.restore();
}

/** What the launcher points at. */
function drawShots(emp: Emp, thief: ChaseCar, at: Anchor): Point | null {
  // The point returned is what the launcher turns to, so drawing the shot and aiming the launcher
  // cannot drift apart.
  const { kip } = P2EMP;
  if (kip === 'B' && emp.mayin) p2MayinCiz(emp.mayin);
  else if (kip === 'C') p2KilitCiz(emp, thief);
  else if (kip === 'D') p2YakinCiz(emp, thief);
  // A charging shot has its lane fixed, so it goes before the lane that is still being aimed at.
  const aimed = emp.sarj ?? emp.nis;
  const arrow = aimed ? p2SeritOkCiz(thief, at, aimed.lane, emp.sarj !== null) : null;
  if (emp.kanca) {
    const dart = p2KancaCiz(emp.kanca, thief, at);
    // If the cable hangs from the car that the player has left, this launcher does not follow the
    // dart; it turns to the arrow, or to nothing.
    return cableFromOldCar() ? arrow : dart;
  }
  // Without an arrow it looks at the thief only while a lock builds up or the button is held for
  // the timing bar.
  return arrow ?? (emp.kilit > 0 || p2KesTutuyor() ? p2KacakNokta(thief) : null);
}

function drawLauncher(emp: Emp, thief: ChaseCar, going: boolean, usable: boolean): void {
  const at = p2TaretHud();
  // Before and after the chase proper the launcher is still drawn, but without a target.
  const target = going ? drawShots(emp, thief, at) : null;
  p2TaretCiz(emp, at, target, usable || emp.nis !== null || emp.sarj !== null || p2KesTutuyor());
  if (going && emp.sarj) drawChargeBar(at, Math.min(1, emp.sarj.t / P2EMP.serit.sarj));
}

/** A shot would hit now; only the net, the lock and the arc tell. */
function wouldHit({ kilit }: Emp, thief: ChaseCar): boolean {
  // Tests for exactly 1, the same value at which the lock's frame turns white, so button and frame
  // give the signal together.
  if (P2EMP.kip === 'C') return kilit === 1;
  if (P2EMP.kip === 'D') return p2YakinHizada();
  // The net needs the thief behind the player, which makes the gap negative. With a car length of
  // 5 the range runs from -35 to -10.
  const behind = inRange(msnGap(), [-2 * C.carLen - 25, -2 * C.carLen]);
  // Firing by lane or by timing gets no hint, because the result falls through to false.
  return P2EMP.kip === 'B' && behind && Math.abs(thief.lane - S.laneVis) <= 0.6;
}

/**
 * One object serves every frame. drawButton must set all five fields each time, or a value from
 * the frame before would show.
 */
const button: ButtonState = { aktif: false, basili: false, bitti: false, cdF: 0, ipucu: false };

function drawButton(emp: Emp, thief: ChaseCar, circle: Circle, usable: boolean): void {
  button.aktif = usable;
  button.basili = emp.nis !== null || p2KesTutuyor();
  button.bitti = emp.n >= P2EMP.max;
  // The share is measured against the pause after a hit. A longer pause counts as full until it
  // has come down to that length, and with no shots left there is nothing to wait for.
  button.cdF = button.bitti ? 0 : Math.min(1, emp.cd / P2EMP.cdIsabet);
  button.ipucu = usable && wouldHit(emp, thief);
  p2TusCiz(circle, button);
}

/** Out of range the button tells how far he is. */
function p2Rev5MesafeCiz(emp: Emp, { x, y, r }: Circle): void {
  // The distance would only distract during a stun, a breakdown or once all shots have hit, so it
  // shows only when range is what stops the shot.
  if (emp.n >= P2EMP.max || emp.st || emp.ariza || p2Rev5Menzil()) return;
  const { ctx } = shell;
  ctx.globalAlpha = 0.85;
  // Above the button it would lie on the patrol car.
  outlined(`${Math.max(0, Math.round(msnGap()))} m`, x + r + 8, y, boldFont(12), '#9aa6b6', 'left', 3);
  ctx.globalAlpha = 1;
}

function drawStunRing({ st }: Emp, { x, y, r }: Circle): void {
  // A stun without an end has no share to count down; the ring would stand full for ever.
  if (!st || !Number.isFinite(st.tut)) return;
  // The stun and the time after it count as one span: with tut 4, top 1 and t 2.5, half of the
  // ring is left.
  const left = Math.max(0, 1 - st.t / (st.tut + st.top));
  arc(LIGHT_BLUE, 4, x, y, r + 6, -Math.PI / 2, -Math.PI / 2 + TAU * left);
}

function drawSwapButton(): void {
  const b = p2TakasRect();
  buttonFace(b, CHASE_COL.good, 0.88 * pulse(10), '#dff7e8', 2.5);
  const face = boldFont(14);
  const text = asKisa(`👮 ${_L('EKİP ARKADAŞINA GEÇ')}`, b.w - 12, face);
  label(text, b.x + b.w / 2, b.y + b.h / 2, face, DARK_INK);
}

/** The bar while the button is held, and the ring that tells how the release was. */
function p2KesCiz({ kes }: Emp, { x, y, r }: Circle): void {
  if (!kes) return;
  if (kes.hold) {
    const [w, h] = [240, 16];
    const left = shell.DW / 2 - w / 2;
    const top = msnBtnRect().y - 26;
    // A zone is centred on the bar and given as half its share: a half of 0.1 covers 48 of the 240
    // pixels, from 96 to 144.
    const zone = (paint: string, half: number) => box(paint, left + w * (0.5 - half), top, 2 * half * w, h);
    plate('rgba(255,255,255,0.16)', left, top, w, h, 5);
    zone('rgba(84,196,122,0.45)', greenHalf());
    // Painted after the wider zone, which would otherwise cover it.
    zone(CHASE_COL.good, perfectHalf());
    outlined(_L('yeşilde bırak'), left + w / 2, top + h / 2, boldFont(11), '#f2f6fa', 'center', 3);
    box('#ffffff', left + w * p2KesImlec(kes) - 2, top - 3, 4, h + 6);
  }
  // The sign tells whether the release was good, and the size is the time left to show it. At half
  // of fxSn the ring has faded to 0.45.
  if (!kes.fx) return;
  const { ctx } = shell;
  ctx.globalAlpha = 0.9 * clamp(Math.abs(kes.fx) / P2EMP.kes.fxSn, 0, 1);
  arc(kes.fx > 0 ? CHASE_COL.good : CHASE_COL.alarm, 4, x, y, r + 4, 0, TAU);
  ctx.globalAlpha = 1;
}

function drawControls(emp: Emp, thief: ChaseCar, going: boolean, usable: boolean): void {
  const circle = p2EmpDaire();
  const swap = p2TakasAday() !== null;
  // While a partner's car is ready to change into, the swap button takes the place of the EMP
  // button and its stun ring.
  if (swap) drawSwapButton();
  else {
    drawButton(emp, thief, circle, usable);
    drawStunRing(emp, circle);
  }
  if (!going) return;
  guard(p2Rev5MesafeCiz, emp, circle);
  p2KesCiz(emp, circle);
}

/**
 * The save and restore around everything matter, because several helpers leave the opacity at 1
 * and not at what it was before.
 */
export function p2EmpCiz(): void {
  const { emp, tr: thief, ph } = MSN;
  if (!emp || !thief || ph === 'result') return;
  const { ctx } = shell;
  ctx.save();
  // The crackle and the accomplice belong to the thief's car, so they are drawn even when the
  // launcher and the buttons are not.
  guard(drawStunned, emp, thief);
  if (emp.st) guard(p2KesiciAdamCiz, emp.st, thief);
  if (msnKafaFaz()) {
    const going = ph === 'go';
    // Asked once and passed on, so that launcher and button agree within a frame.
    const usable = going && p2EmpKullanilir();
    guard(drawLauncher, emp, thief, going, usable);
    drawControls(emp, thief, going, usable);
  }
  ctx.restore();
}
