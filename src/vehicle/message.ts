import { monoNow } from '../core/clock';
import { hook } from '../core/hook';
import { clamp01 } from '../core/math';
import { plate, strokePath, tint } from '../shell/draw/shapes';
import { boldFont, setFont } from '../shell/fonts';
import { ROAD_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { gpgNote } from '../shell/toast';
import { S } from './state';

const DEFAULT_COLOUR = '#ffd166';
const DEFAULT_SECONDS = 2.2;
const FADE_SECONDS = 0.4;
const DROP = { height: 10, ms: 160 };
const BOX = { top: 96, height: 36, padding: 36, margin: 30, radius: 10 };

/** What is left of a message once the running drive has had its say; null drops it. */
export const filterMsg = hook((text: string): string | null => text);

/** Replaces the race's message line with a translated text. Other screens have no such line and show it as a note. */
export function showMsg(text: string, colour?: string, seconds?: number): void {
  const shown = filterMsg(text);
  if (shown === null) return;
  S.msg = shown;
  S.msgCol = colour || DEFAULT_COLOUR;
  S.msgT = seconds || DEFAULT_SECONDS;
  if (shell.SCREEN !== 'game') gpgNote(shown, S.msgCol);
}

/** Fades out the message that begins so, if it still shows: it has stopped being true. */
export function withdrawMsg(beginning: string): void {
  if (S.msg.startsWith(beginning)) S.msgT = Math.min(S.msgT, FADE_SECONDS);
}

const measured = { text: '', width: 0, since: 0 };

export function drawMessage(top = ROAD_Y + BOX.top): void {
  if (S.msgT <= 0) return;
  const { ctx, DW } = shell;
  ctx.save();
  ctx.globalAlpha = Math.min(1, S.msgT / FADE_SECONDS);
  setFont(ctx, boldFont(15));
  if (measured.text !== S.msg) {
    measured.text = S.msg;
    measured.since = monoNow();
    measured.width = ctx.measureText(S.msg).width;
  }
  const width = Math.min(DW - BOX.margin, measured.width + BOX.padding);
  const left = (DW - width) / 2;
  // It drops in from a little above, so that a new message is noticed out of the corner of the eye.
  ctx.translate(0, -DROP.height * (1 - clamp01((monoNow() - measured.since) / DROP.ms)) ** 2);
  plate('rgba(9,12,18,0.92)', left, top, width, BOX.height, BOX.radius);
  tint(S.msgCol, 0.12);
  strokePath('rgba(2,4,8,0.7)', 3.5);
  strokePath(S.msgCol, 1.5);
  plate('rgba(210,230,255,0.07)', left + 3, top + 3, width - 6, 0.4 * BOX.height, BOX.radius - 3);
  ctx.fillStyle = S.msgCol;
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.fillText(S.msg, DW / 2, top + BOX.height / 2, width - BOX.padding / 2);
  ctx.restore();
}
