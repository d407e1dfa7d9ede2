/** The top bar's texts: the goal of the run, and how it stands. Everything ends at `right`, before the buttons. */

import { lvlSureAciklama } from '../../career/run/budgetText';
import { career, curLevel, LS, lvlTlim } from '../../drive/level';
import { modeHas, ofMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { vipDropState } from '../../drive/signals';
import type { Fare, Level, LevelRef } from '../../drive/types/level';
import { ONB } from '../../firstrun/state';
import { decimalText, unitSign } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { GREEN, LIGHT, OUTLINE, PALE, RED, TEAL, TRACK, YELLOW } from '../../render/hud/style';
import { disc, strokePath } from '../../shell/draw/shapes';
import { fittedFont, label, widthOf } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { BAR_PADL } from '../../shell/margins';
import { BAR_H, BAR_Y } from '../../shell/raceLayout';
import { S } from '../../vehicle/state';

const MIDDLE = BAR_Y + BAR_H / 2;
/**
 * The goal always starts here, clear of the level's number, which is limited to 64 px from
 * BAR_PADL.
 */
const GOAL_X = BAR_PADL + 72;
/** Seconds left from which a clock turns red. */
const URGENT = 6;
/**
 * A level with a shorter goal shows no metres at all, and its text gets the freed width.
 */
const LEAST_SHOWN_GOAL = 700;
const LAMP_STEP = 17;
/** Room kept for figures that change all the time, so that the goal beside them holds still. */
const FIGURES_ROOM = 64;
const READOUT_SIZE = 16;
/** Words in the place of the figures are written smaller than they, rather than press the goal together. */
const WORDS_ROOM = 150;
const GOAL_SIZE = 12.5;

/**
 * The comparison is strict: exactly 6 seconds is still yellow, 5.9 is red.
 */
const clockColour = (secondsLeft: number): string => (secondsLeft < URGENT ? RED : YELLOW);

/** Gives the x at which the goal's text must end. */
function drawReadout(text: string, colour: string, right: number): number {
  const face = fittedFont(text, WORDS_ROOM, READOUT_SIZE, 11);
  label(text, right, MIDDLE, face, colour, 'right');
  // Short figures still take 64 px: with `right` at 600 the goal ends at 600 - 64 - 12 = 524,
  // whether the clock reads 9.9 or 10.0. Wider words push it further left.
  return right - Math.max(FIGURES_ROOM, widthOf(text, face)) - 12;
}

function drawGoal(text: string, right: number): void {
  // A wide readout can end left of GOAL_X; the lower bound of 1 keeps the width limit from
  // becoming zero or negative.
  label(text, GOAL_X, MIDDLE, font(GOAL_SIZE), LIGHT, 'left', Math.max(1, right - GOAL_X));
}

const stopwatch = (since: number): string => `⏱ ${decimalText(LS.t - since, 2)}`;

function drawDragReadout(right: number): number {
  // The last lamp's centre lies 6 px, its radius, before `right`. With `right` at 600 the centres
  // are 543, 560, 577 and 594.
  const first = right - 6 - 3 * LAMP_STEP;
  for (let lamp = 0; lamp < 4; lamp++) {
    // Counted from LS.stageT the lamps light after 1.2, 1.9, 2.6 and 3.3 seconds, and stay lit.
    // While stageT is null all four are dark.
    const lit = LS.stageT !== null && LS.t - LS.stageT >= 1.2 + 0.7 * lamp;
    // The first three light up yellow and the fourth green.
    disc(!lit ? TRACK : lamp === 3 ? GREEN : YELLOW, first + LAMP_STEP * lamp, MIDDLE, 6);
    strokePath(OUTLINE, 1);
  }
  // The stopwatch runs from LS.dragGo, not from the staging, and appears only once that moment is
  // reached. Before staging the same place asks for the engine to be started.
  if (LS.dragGo !== null && LS.t >= LS.dragGo) return drawReadout(stopwatch(LS.dragGo), YELLOW, first - 12);
  return drawReadout(LS.stageT === null ? _L('MOTORU ÇALIŞTIR') : '', PALE, first - 12);
}

/**
 * The first case that fits wins: time limit, drag lamps, running stopwatch, count of good shifts,
 * distance left. The result is the x at which drawLevelGoal must end its text, so this has to be
 * called first.
 */
function drawLevelReadout(level: Level, right: number): number {
  if (lvlTlim() > 0) {
    // Bonus time extends the limit: 60 s plus 5 s of bonus at time 62 leaves 3.0, shown in red. An
    // expired clock stays at zero.
    const left = Math.max(0, lvlTlim() + LS.bonusT - LS.t);
    return drawReadout(decimalText(left, 1), clockColour(left), right);
  }
  if (level.drag) return drawDragReadout(right);
  if (LS.t0 !== null) return drawReadout(stopwatch(LS.t0), YELLOW, right);
  if (level.shifts) return drawReadout(`${LS.good}/${level.shifts.need}`, TEAL, right);
  const goal = level.goalDist ?? 0;
  // Past the goal the metres stay at 0. For a short goal nothing is drawn and `right` goes back
  // unchanged.
  return goal >= LEAST_SHOWN_GOAL ? drawReadout(`${Math.round(Math.max(0, goal - S.dist))} m`, PALE, right) : right;
}

function drawLevelGoal(level: Level, { ch, idx }: LevelRef, right: number): void {
  const goal = lvlSureAciklama(ch, idx, lvlTlim());
  // Only a parking place with a negative `c` can count as behind. With c = -20 and the car at 5 it
  // is 25 m back; once the car has reversed to -20 the hint disappears.
  const behind = level.park && level.park.c < 0 ? Math.round(S.dist - level.park.c) : 0;
  if (behind <= 0) {
    drawGoal(goal, right);
    return;
  }
  const hint = `${_L('⬅ P ')}${behind}${_L(' m GERİDE')}`;
  // The hint follows straight after the goal. If both do not fit, the goal is squeezed and the
  // hint keeps its full width up to `right`.
  const goalEnd = Math.min(GOAL_X + widthOf(goal, font(GOAL_SIZE)), right - widthOf(hint, font(GOAL_SIZE)) - 14);
  drawGoal(goal, goalEnd);
  label(hint, goalEnd + 14, MIDDLE, font(GOAL_SIZE), YELLOW, 'left');
}

function drawRideReadout(right: number): number {
  // A ride without a limit, or with a limit of 0, shows its rating alone.
  const limit = LS.fareT[LS.fare];
  const rating = Math.round(LS.q);
  // The colour goes by the unrounded rating: 70.4 is written as 70 but is already teal.
  if (!limit) return drawReadout(`★${rating}`, LS.q > 70 ? TEAL : LS.q > 40 ? YELLOW : RED, right);
  const left = Math.max(0, limit - LS.ft);
  // The seconds are rounded but the colour is not, so 5.8 is shown as a red 6.
  return drawReadout(`${left.toFixed(0)}${unitSign('s')} ★${rating}`, clockColour(left), right);
}

function drawTaxiStatus(fares: Fare[], right: number): void {
  const fare = fares[LS.fare];
  // LS.fare may point at no entry, for instance past the last fare; then only the level's number
  // remains.
  if (!fare) return;
  const fetching = LS.phase === 'pick';
  // The sign tells the direction: a pick-up at 300 with the car at 320 gives -20, written as 20 m
  // behind.
  const ahead = Math.round((fetching ? fare.pick : fare.drop) - S.dist);
  const target = fetching ? _L('🙋 Müşteri ') : _L('🎯 Hedef ');
  const where = ahead >= 0 ? _L(' m ileride') : _L(' m GERİDE');
  // The readout is drawn while this call's arguments are worked out, and its result limits the
  // text. On the way to a customer there is no readout, so the text may run up to `right`.
  drawGoal(
    `${target}${Math.abs(ahead)}${where}  [${LS.fare + 1}/${fares.length}]`,
    fetching ? right : drawRideReadout(right),
  );
}

function drawVipMissionStatus(drop: NonNullable<ReturnType<typeof vipDropState>>, right: number): void {
  const width = Math.max(80, right - GOAL_X);
  // The clock takes 42 percent of the width, at most 180. Of 400 px it gets 168 and the target
  // 220, with 12 between them; of 500 px, 180 and 308.
  const clockRoom = Math.min(180, 0.42 * width);
  const targetRoom = width - clockRoom - 12;
  // Reaching the area and driving past it both switch the text from the distance to the metres
  // that remain.
  const arrived = drop.inside || drop.missed;
  const colour = arrived || drop.distance <= 100 ? YELLOW : '#6cc8ff';
  label(
    arrived ? _L('DUR — KALAN ALAN') : _L('İNİŞ NOKTASI'),
    GOAL_X,
    BAR_Y + 10,
    boldFont(10),
    colour,
    'left',
    targetRoom,
  );
  label(`${arrived ? drop.remaining : drop.distance} m`, GOAL_X, BAR_Y + 25, boldFont(14), colour, 'left', targetRoom);

  // The bonus counts in both figures, so the maximum on the right rises together with the time
  // left.
  const total = lvlTlim() + LS.bonusT;
  const left = Math.max(0, total - LS.t);
  const clock = `${decimalText(left, 1)} / ${Math.ceil(total)}${_L(' sn')}`;
  label(_L('KALAN / MAKS'), right, BAR_Y + 10, boldFont(10), clockColour(left), 'right', clockRoom);
  label(clock, right, BAR_Y + 25, boldFont(14), clockColour(left), 'right', clockRoom);
}

function drawLevelStatus(ref: LevelRef, right: number): void {
  const level = curLevel();
  const drop = vipDropState(level, S.dist);
  label(`${_L('BÖLÜM ')}${ref.idx + 1}`, BAR_PADL, MIDDLE, boldFont(13), YELLOW, 'left', 64);
  // The order matters: a mode with its own status shows just the level's text, even if the level
  // also has a drop or fares.
  if (modeHas('ownStatus')) drawGoal(level.t, right);
  else if (drop) drawVipMissionStatus(drop, right);
  else if (level.taxi) drawTaxiStatus(level.taxi.fares, right);
  else drawLevelGoal(level, ref, drawLevelReadout(level, right));
}

const drawTitle = (text: string): void => label(text, BAR_PADL, MIDDLE, boldFont(11), '#4ea3cd', 'left', 100);

function drawFreeStatus(right: number): void {
  const x = BAR_PADL + 106;
  // The tutorial leaves out the hint about changing lanes.
  const tail = ONB.on ? ' m' : _L(' m   ·   trafikte ▲▼ ile şerit değiştir');
  drawTitle(ONB.on ? _L('ÖĞRETİCİ') : _L('SERBEST SÜRÜŞ'));
  label(`📏 ${Math.round(Math.max(0, S.dist))}${tail}`, x, MIDDLE, font(12), PALE, 'left', right - x);
}

/**
 * A chosen level comes before everything else, then a mode with its own status, then free driving.
 * A networked race that is neither gets no text here.
 */
export function drawRunStatus(right: number): void {
  if (career.LEVEL) drawLevelStatus(career.LEVEL, right);
  else if (modeHas('ownStatus')) drawTitle(ofMode('caption')?.().title ?? '');
  else if (!MPR.on) drawFreeStatus(right);
}
