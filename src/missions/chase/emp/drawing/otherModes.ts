/** What the other ways to fire the EMP show: the aimed lane, the net, the lock and the arc. */

import type { Point } from '../../../../core/geometry';
import { clamp, lerp, smoothstep, TAU } from '../../../../core/math';
import { between, chance } from '../../../../core/random';
import { arc, box, disc, polygon, strokePath, trace } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { kuEgKivilcim, kuEgYay, rich } from '../../../harpoon/cable';
import { CHASE_COL, msnGap } from '../../helpers';
import { MSN } from '../../state';
import { MSN_CFG as C } from '../../tuning';
import type { ChaseCar } from '../../types';
import { screenXOf } from '../../view';
import { p2YakinHizada } from '../otherModes';
import { p2EmpKullanilir, p2EmpMenzilde } from '../ready';
import { P2EMP } from '../tuning.data';
import type { Emp, Net } from '../types';
import { type Anchor, groundY, p2KacakKutu, p2SeritNokta, p2TaretGeo } from './places';

const BLUE = '#7fd1ff';
/**
 * Marks an aim that can still change; a locked shot gets a solid line.
 */
const AIM_DASH = [10, 7];

/** A point at a shot's place, and a control point between. */
function strokeBow(from: Point, by: Point, to: Point, colour: string, width: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(from.x, from.y);
  ctx.quadraticCurveTo(by.x, by.y, to.x, to.y);
  strokePath(colour, width);
}

/**
 * The band covers 0.84 of a lane and runs 6 metres past the harpoon's reach. Its corners go near,
 * far, far, near, so that the outline does not cross itself.
 */
function drawLaneBand(lane: number, colour: string, locked: boolean): void {
  const { ctx } = shell;
  const far = P2EMP.kanca.menzilM + 6;
  const [a, b] = [p2SeritNokta(lane - 0.42, 0, 0), p2SeritNokta(lane - 0.42, far, 0)];
  const [c, d] = [p2SeritNokta(lane + 0.42, far, 0), p2SeritNokta(lane + 0.42, 0, 0)];
  ctx.globalAlpha = locked ? 0.3 : 0.22;
  polygon(colour, [a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y]);
  ctx.globalAlpha = 0.7;
  // Only the two long sides get a line; the near and far ends stay open.
  for (const [from, to] of [
    [a, b],
    [d, c],
  ]) {
    trace([from.x, from.y, to.x, to.y]);
    strokePath(colour, 2);
  }
  ctx.globalAlpha = 1;
}

/** The aimed lane, and an arrow (ok) to it. Returns the arrow's tip. */
export function p2SeritOkCiz(thief: ChaseCar, at: Anchor, lane: number, locked: boolean): Point {
  const { ctx } = shell;
  // Turns green only if both lane and range fit, so the colour answers for the shot as it stands
  // now.
  const match = Math.abs(thief.lane - lane) < P2EMP.serit.tol && p2EmpMenzilde();
  const colour = match ? CHASE_COL.good : BLUE;
  drawLaneBand(lane, colour, locked);
  // The arrow follows the thief's distance but stays between okMin and the reach, so it neither
  // collapses on to the launcher nor promises a longer shot.
  const tip = p2SeritNokta(lane, clamp(msnGap(), P2EMP.kanca.okMin, P2EMP.kanca.menzilM) + 1, 14);
  const from = p2TaretGeo(at, tip);
  // The bow rises 34 pixels above the higher end, plus 8 for every 100 pixels across: a span of
  // 200 gives 50.
  const by = { x: (from.x + tip.x) / 2, y: Math.min(from.y, tip.y) - 34 - 0.08 * Math.abs(tip.x - from.x) };
  // A quadratic curve arrives along the line from its control point, so this direction also turns
  // the arrowhead the right way.
  const length = Math.hypot(tip.x - by.x, tip.y - by.y) || 1;
  const [ux, uy] = [(tip.x - by.x) / length, (tip.y - by.y) / length];
  // The line stops 9 pixels short, or its thick end would stick out past the arrow's point.
  const end = { x: tip.x - 9 * ux, y: tip.y - 9 * uy };
  // The wide dark stroke goes first and leaves a rim about the coloured one.
  strokeBow(from, by, end, 'rgba(6,9,14,0.7)', 8);
  if (!locked) ctx.setLineDash(AIM_DASH);
  strokeBow(from, by, end, colour, locked ? 5 : 4);
  // Has to be cleared before the arrowhead, or its outline would be dashed too.
  ctx.setLineDash([]);
  // The head is 15 pixels long and 18 wide; swapping ux and uy and turning one sign gives the
  // direction across the arrow.
  const [bx, bY] = [tip.x - 15 * ux, tip.y - 15 * uy];
  polygon(colour, [tip.x, tip.y, bx - 9 * uy, bY + 9 * ux, bx + 9 * uy, bY - 9 * ux]);
  shell.ctx.closePath();
  strokePath('rgba(6,9,14,0.8)', 1.5);
  return tip;
}

/** Over the launcher. */
export function drawChargeBar({ x, y, k }: Anchor, share: number): void {
  const [w, h] = [34 * k, 5 * k];
  // The bar's size and height above the launcher grow with its scale; just the gap of 6 pixels is
  // fixed.
  const top = y - 0.17 * 95 * k - h - 6;
  box('rgba(8,11,17,0.8)', x - w / 2, top, w, h);
  box(BLUE, x - w / 2, top, w * share, h);
  shell.ctx.strokeStyle = '#e6f6ff';
  shell.ctx.lineWidth = 1;
  shell.ctx.strokeRect(x - w / 2, top, w, h);
}

/**
 * A waiting net crackles along its own length. Once it goes off, five arcs shoot up from it and
 * sparks fly from its middle.
 */
function drawNetArcs(net: Net, left: number, right: number, y: number): void {
  const at = (): Point => ({ x: between(left, right), y });
  if (net.st !== 'patla') {
    for (let i = 0; i < 3; i++) kuEgYay(at(), at(), 1, 5, 8);
    if (Math.sin(14 * S.time) > 0) disc('#ffffff', (left + right) / 2, y, 3);
    return;
  }
  for (let i = 0; i < 5; i++) {
    const from = at();
    kuEgYay(from, { x: from.x + between(-12, 12), y: from.y - between(40, 90) }, 1, 5, 10);
  }
  const middle = { x: (left + right) / 2, y };
  kuEgKivilcim(middle, 1, Math.min(1, net.t / P2EMP.mayin.sonSn), rich() ? 12 : 5, 23, 60);
}

export function p2MayinCiz(net: Net): void {
  const { boy, atSn, sonSn } = P2EMP.mayin;
  const { ctx } = shell;
  // The net's position is its front end; it reaches back from there by boy.
  const [left, right, y] = [screenXOf(net.pos - boy), screenXOf(net.pos), groundY(net.lane)];
  if (net.st === 'at') {
    const u = Math.min(1, net.t / atSn);
    const from = { x: screenXOf(S.dist + 0.6), y: groundY(S.laneVis) - 20 };
    // A straight line to the middle of the net with a hump of 22 pixels at half time, so it starts
    // at the player's car and lands exactly in place.
    disc(BLUE, lerp(from.x, (left + right) / 2, u), lerp(from.y, y, u) - 22 * Math.sin(Math.PI * u), 5);
    return;
  }
  // Takes the depth from how far apart the lanes are on the screen: 40 pixels give 13.6 to each
  // side. If the next lane has the same height, 30 stands in and the net does not become a line.
  const half = 0.34 * (Math.abs(groundY(net.lane + 1) - y) || 30);
  ctx.save();
  if (net.st === 'son') ctx.globalAlpha = Math.max(0, 1 - net.t / sonSn);
  // Shifts the near edge left and the far edge right, so that the net seems to lie flat on the
  // road.
  const skew = 6;
  polygon(`rgba(90,180,255,${0.3 + 0.12 * Math.sin(14 * S.time)})`, [
    ...[left - skew, y + half, left + skew, y - half],
    ...[right + skew, y - half, right - skew, y + half],
  ]);
  ctx.closePath();
  strokePath('#bfe8ff', 1.5);
  drawNetArcs(net, left, right, y);
  ctx.restore();
}

export function p2KilitCiz(emp: Emp, thief: ChaseCar): void {
  const { kilit: p } = emp;
  const around = p2KacakKutu(thief);
  // The frame goes once the harpoon flies, and a lock that has barely begun is not worth showing.
  if (emp.kanca || p <= 0.02 || !around) return;
  const [x, y] = [around.x + around.w / 2, around.y + around.h / 2];
  // The frame closes in from 1.9 to 1.1 times the car's size; at half a lock it stands at 1.5.
  const size = 1.9 - 0.8 * smoothstep(p);
  const [hw, hh] = [(around.w / 2) * size + 6, (around.h / 2) * size + 6];
  const small = Math.min(hw, hh);
  const full = p === 1;
  const colour = full ? '#ffffff' : `rgba(127,209,255,${0.35 + 0.6 * p})`;
  for (const [sx, sy] of [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ]) {
    const [cx, cy] = [x + sx * hw, y + sy * hh];
    // Both arms run back towards the middle. Their length comes from the shorter side, so the
    // corners stay square on a long car.
    trace([cx - sx * 0.45 * small, cy, cx, cy, cx, cy - sy * 0.45 * small]);
    strokePath(colour, full ? 4 : 3);
  }
  if (!full) return;
  for (let i = 0; i < 4; i++) {
    const from = 4 * S.time + (i * TAU) / 4;
    // Four pieces of 0.7 radians, a quarter turn apart, circle the centre dot as a sign that the
    // lock is complete.
    arc('#ffffff', 2, x, y, 0.55 * small, from, from + 0.7);
  }
  disc('#ffffff', x, y, 2.5);
}

export function p2YakinCiz(emp: Emp, thief: ChaseCar): void {
  const own = { x: screenXOf(S.dist + C.carLen / 2), y: groundY(S.laneVis) - 22 };
  const around = p2KacakKutu(thief);
  if (!around) return;
  const his = { x: around.x + around.w / 2, y: around.y + around.h - 22 };
  const partWay = (share: number): Point => ({ x: lerp(own.x, his.x, share), y: lerp(own.y, his.y, share) });
  if (!emp.ark) {
    // Before the shot the arc is only hinted at. The chance is drawn again on each frame, so it
    // flickers in fewer than half of them.
    if (!p2EmpKullanilir() || !p2YakinHizada() || !chance(0.45)) return;
    shell.ctx.globalAlpha = 0.55;
    kuEgYay(own, partWay(0.35), 1, 4, 4);
    // The sparks reach out from both cars, over the first 35 and the last 30 per cent of the way,
    // and leave a gap that only a real hit closes.
    kuEgYay(his, partWay(0.7), 1, 4, 4);
    shell.ctx.globalAlpha = 1;
    return;
  }
  const life = Math.min(1, emp.ark.t / P2EMP.yakin.arkSn);
  if (emp.ark.ok) {
    for (let i = 0; i < 4; i++) kuEgYay(own, his, 1.6, 8, 12, 2.4);
    kuEgKivilcim(his, 1.2, life, rich() ? 12 : 5, 31, 34);
    return;
  }
  // A failed arc strikes the road just ahead of the player, on the thief's side: downwards if his
  // lane number is higher, otherwise upwards, also in the same lane.
  const down = MSN.tr && MSN.tr.lane > S.laneVis ? 1 : -1;
  const end = { x: own.x + 20, y: own.y + 26 * down };
  kuEgYay(own, end, 1.2, 5, 6);
  kuEgKivilcim(end, 0.8, life, rich() ? 5 : 2, 37, 18);
}
