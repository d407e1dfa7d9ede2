/** The hook's button, the chance to swing the container, and the siren's switch. */

import { decimalText, secondsText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { fillPath, line, plate, strokePath } from '../../../shell/draw/shapes';
import { label, widthOf, writeFitted } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { blink, pulse } from '../../chase/view';
import { msn3HookCond } from '../hook/condition';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import { CALM_BORDER, DARK, msn3BtnRect, panelRect } from './layout';

const INK = '#0b1a10';
const GREY = '#8593a8';

/**
 * Shared by the hook and release buttons. The dark plate comes first and the colour is laid over
 * it only when the button is usable, so an unusable one stays dark with grey text.
 */
function drawFace(colour: string, usable: boolean, title: string, subtitle: string): void {
  const { ctx } = shell;
  const { x, y, w, h } = msn3BtnRect();
  plate('rgba(30,40,54,0.75)', x, y, w, h, 12);
  if (usable) {
    // The alpha belongs to the shared context, so it must be back at 1 before the border and texts
    // are drawn, or they would pulse too.
    ctx.globalAlpha = 0.85 * pulse(12);
    fillPath(colour);
    ctx.globalAlpha = 1;
  }
  strokePath(usable ? '#dfffe8' : CALM_BORDER, MSN3.hook ? 3.5 : 2);
  const ink = usable ? INK : GREY;
  writeFitted(title, x + w / 2, y + h / 2 - 6, 16, ink, 'center', w - 14);
  writeFitted(subtitle, x + w / 2, y + h / 2 + 12, 11, ink, 'center', w - 14, font);
}

function partnerHint(): void {
  const text = _L('Ortağın da dorsenin arkasına gelsin');
  // Measured in the same font that label uses below, with 10 px to spare on either side. In
  // another font the plate would no longer fit its text.
  const w = widthOf(text, boldFont(12)) + 20;
  const y = msn3BtnRect().y - 30;
  plate(DARK, (shell.DW - w) / 2, y, w, 22, 8);
  label(text, shell.DW / 2, y + 11, boldFont(12), CHASE_COL.caution);
}

function hookButton(): void {
  // A verdict kept in hookWin is used as it stands; the condition is worked out here only when
  // there is none.
  const { ok, own, pOk, why } = MSN3.hookWin ?? msn3HookCond();
  // gyzBek blocks a new hook but not one already under way, which must stay usable until it is let
  // go.
  const usable = ok && MSN3.hookCool <= 0 && (MSN3.hook !== null || !MSN3.gyzBek);
  let subtitle = _L(why);
  // Takes the half after the separator, here 'yeşilde bırak'. A translation has to keep ' · ', or
  // the subtitle is empty.
  if (MSN3.hook) subtitle = _L('basılı tut · yeşilde bırak').split(' · ')[1] ?? '';
  else if (MSN3.hookCool > 0) subtitle = `⏳ ${decimalText(MSN3.hookCool, 1)}`;
  else if (MSN3.gyzBek) subtitle = '⏳';
  drawFace(CHASE_COL.good, usable, _L('🪝 KANCA'), subtitle);
  if (own && !pOk && !MSN3.hook) partnerHint();
}

export function msn3DrawButton(): void {
  // Outside 'kanca' a button appears only in 'pull', and then only while relWin exists, because
  // its remaining time is the subtitle.
  if (MSN3.ph === 'kanca') hookButton();
  else if (MSN3.ph === 'pull' && C.relOn && MSN3.relWin)
    drawFace(CHASE_COL.caught, true, _L('🪝 BIRAK'), secondsText(MSN3.relWin.t, 1));
}

/** A lane change would swing the container into a police car: away from the camera (1) or towards it. */
export function drawSwingChip(dir: number): void {
  const { ctx } = shell;
  const panel = panelRect();
  // The chip is 104 wide, so starting 116 to the left leaves a gap of 12 before the panel.
  const x = panel.x - 116;
  const y = panel.y + 8;
  // Swings between 0.7 and 1, so the chip never fades out.
  ctx.globalAlpha = 0.85 + 0.15 * Math.sin(10 * S.time);
  plate(CHASE_COL.warn, x, y, 104, 22, 8);
  ctx.globalAlpha = 1;
  writeFitted(`${_L('SAVUR')} ${dir > 0 ? '▲' : '▼'}`, x + 52, y + 11, 12, INK, 'center', 96);
}

export function drawSiren(): void {
  const { ctx, DW } = shell;
  const x = DW / 2 + 180;
  const sounds = MSN3.ph === 'fren' || MSN3.ph === 'drop' || MSN3.ph === 'pull' || MSN3.ph === 'release';
  // Switched off, the lamp stays at 0.28. Switched on, it flips between 1 and 0.35 in the four
  // phases above and rests at 0.35 in the others.
  ctx.globalAlpha = MSN3.sirOff ? 0.28 : sounds && blink(9) ? 1 : 0.35;
  label('🚨', x, ROAD_Y + 50, font(20), '#fff', 'left');
  ctx.globalAlpha = 1;
  // Drawn after the alpha is back at 1, so the stroke stands out at full strength across the
  // dimmed lamp.
  if (MSN3.sirOff) line(CHASE_COL.bad, 2.5, x - 2, ROAD_Y + 62, x + 26, ROAD_Y + 38);
}
