/** The lane buttons, and the warnings of the lane road. */

import type { Rect } from '../../core/geometry';
import type { LaneButtons } from '../../drive/laneButtons';
import { laneBtnL, laneBtnR } from '../../drive/laneButtons';
import { LANE_SOLUK_A, laneKilitSoluk } from '../../drive/laneLock';
import { LNS, SOKAKMP } from '../../drive/lanes';
import { activeLevel, career, LS, levelOver } from '../../drive/level';
import { MPR } from '../../drive/netRace';
import { y100BotOnde } from '../../drive/standing';
import { trfPos } from '../../drive/traffic';
import { rankText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { plate, strokePath } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { screenPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { drawLaneStrip, STRIP_FILL } from './laneStrip';
import { arrowhead, casting, pushKey } from './materials';
import { drawPursuit } from './pursuit';
import { ALARM, BLUE, GREEN, ORANGE, OUTLINE, YELLOW } from './style';

/** Metres within which traffic in the own lane is announced, and within which it and a blocked road turn red. */
const TRAFFIC = { shown: 300, near: 60 };
const JAM_NEAR = 110;

const BUTTON_LOOKS = {
  enabled: { state: 'ready', colour: BLUE, glyph: '#d5f0ff' },
  disabled: { state: 'off', colour: BLUE, glyph: OUTLINE },
  changing: { state: 'down', colour: BLUE, glyph: '#fff' },
  blocked: { state: 'down', colour: ALARM, glyph: '#fff' },
} as const;
/** A button stays lit until the car is this near its new lane, in lanes. */
const NEARLY_THERE = 0.25;

/** No lanes are changed before a networked race has its green. */
const changesAllowed = (): boolean => !MPR.on || MPR.green;

function canChange(direction: 1 | -1): boolean {
  const target = S.lane + direction;
  return changesAllowed() && S.laneCd <= 0 && target >= 0 && target < LNS.lanes;
}

/** The direction in which a change has just been refused, or 0. */
const blockedDirection = (): number => (S.laneBlkT > S.time ? S.laneBlkD : 0);

function lookOf(direction: 1 | -1) {
  if (blockedDirection() === direction) return BUTTON_LOOKS.blocked;
  if ((S.lane - S.laneVis) * direction > NEARLY_THERE) return BUTTON_LOOKS.changing;
  return canChange(direction) ? BUTTON_LOOKS.enabled : BUTTON_LOOKS.disabled;
}

function laneBtn(r: Rect, direction: 1 | -1): void {
  const { state, colour, glyph } = lookOf(direction);
  const y = pushKey(r, 10, colour, state);
  const size = Math.min(15, 0.3 * r.w);
  casting(state === 'off' ? '#000' : colour, 9, 0, () => arrowhead(r.x + r.w / 2, y, size, direction, glyph));
}

function keptPair(pairNow: () => LaneButtons | null): () => void {
  const area = { x: 0, y: 0, w: 0, h: 0 };
  const draw = screenPicture(area, () => {
    const pair = pairNow();
    if (!pair) return;
    laneBtn(pair.up, 1);
    laneBtn(pair.dn, -1);
  });
  return () => {
    const pair = pairNow();
    if (!pair) return;
    Object.assign(area, pair.up);
    area.h = pair.dn.y + pair.dn.h - pair.up.y;
    draw(lookOf(1), lookOf(-1));
  };
}

const drawRightPair = keptPair(laneBtnR);
const drawLeftPair = keptPair(laneBtnL);

function drawPlaceAmongBots(strip: Rect): void {
  const level = activeLevel();
  if (!level || !LS.green || LS.bots.length === 0) return;
  let ahead = 0;
  for (const bot of LS.bots) if (y100BotOnde(bot, level)) ahead++;
  const middle = strip.x + strip.w - 34;
  plate(STRIP_FILL, middle - 34, strip.y - 25, 68, 24, 6);
  const text = `${rankText(ahead + 1)} / ${LS.bots.length + 1}`;
  label(text, middle, strip.y - 12, boldFont(16), ahead ? YELLOW : GREEN, 'center', 62);
}

function drawTrafficChip(y: number): void {
  const ahead = LNS.trf[LNS.trfA];
  const gap = ahead ? trfPos(ahead) - S.dist : 0;
  if (gap <= 0 || gap >= TRAFFIC.shown) return;
  const text = `${_L('⚠ TRAFİK ')}${Math.round(gap)}${_L(' m — ŞERİDİNDE!')}`;
  const width = widthOf(text, boldFont(11)) + 16;
  plate(STRIP_FILL, (shell.DW - width) / 2, y - 9, width, 18, 5);
  label(text, shell.DW / 2, y, boldFont(11), gap < TRAFFIC.near ? ALARM : YELLOW);
}

/** It blinks the faster the nearer the road is blocked. */
function drawJamBanner(y: number): void {
  const jam = LNS.jams[LNS.jamA];
  const gap = jam ? jam.d - S.dist : 0;
  if (gap <= 0 || gap >= SOKAKMP.WARN_D) return;
  const rate = 6 + (1 - gap / SOKAKMP.WARN_D) * 12;
  if (Math.sin(rate * S.time) <= -0.35) return;
  const near = gap < JAM_NEAR;
  const text = `${MPR.on ? _L('⚠ DİKKAT — İLERİDE TRAFİK  ') : _L('⚠ DİKKAT — İLERİDE KAZA  ')}${Math.round(gap)} m`;
  const width = widthOf(text, boldFont(15)) + 28;
  plate('rgba(40,8,6,0.88)', (shell.DW - width) / 2, y - 15, width, 30, 8);
  strokePath(near ? ALARM : ORANGE, 2);
  label(text, shell.DW / 2, y, boldFont(15), near ? '#ff8a7a' : YELLOW);
}

/** The lane buttons and the lane strip, with the traffic chip at `chipY`. */
export function drawLaneControls(chipY: number): void {
  if (!LNS.on || !LNS.btns || (!MPR.on && levelOver())) return;
  const { ctx } = shell;
  ctx.save();
  if (laneKilitSoluk()) ctx.globalAlpha *= LANE_SOLUK_A;
  drawRightPair();
  drawLeftPair();
  ctx.restore();

  const strip = drawLaneStrip();
  drawPlaceAmongBots(strip);
  if (career.LEVEL && LS.pol) drawPursuit(LS.pol, strip);
  if (!changesAllowed()) return;
  if (MPR.on) drawTrafficChip(chipY);
  drawJamBanner(chipY + 22);
}
