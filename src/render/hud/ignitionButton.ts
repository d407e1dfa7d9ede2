/** The ignition key, which starts and stops the engine. */

import { TAU } from '../../core/math';
import { _L, _T } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { arc, disc, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { START_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { blink, DANGER, GLASS, GREY, OUTLINE, TEAL, YELLOW } from './style';

const RADIUS = 18;
const PULSE_SECONDS = 0.5;
const LOOKS = {
  running: { colour: TEAL, fill: '#12332f', text: _T('STOP') },
  cranking: { colour: YELLOW, fill: '#3a2f12', text: _T('MARŞ') },
  off: { colour: '#e05548', fill: '#3a1714', text: _T('START') },
};

const lookNow = () => (S.running ? LOOKS.running : S.cranking > 0 ? LOOKS.cranking : LOOKS.off);

function paintButton(): void {
  const { ctx } = shell;
  const x = START_BTN.x + START_BTN.w / 2;
  const y = START_BTN.y + 26;
  const look = lookNow();
  framed(START_BTN, 10, GLASS, OUTLINE, 1.5);
  if (S.ignPulse > 0) {
    const left = S.ignPulse / PULSE_SECONDS;
    ctx.save();
    ctx.globalAlpha *= left;
    arc(S.ignBad > 0 ? DANGER : YELLOW, 3, x, y, RADIUS + 14 * (1 - left), 0, TAU);
    ctx.restore();
  }
  disc(look.fill, x, y, RADIUS);
  strokePath(look === LOOKS.cranking && blink(16) ? '#fff2c4' : look.colour, 2.5);
  label(_L(look.text), x, y, boldFont(9), look.colour, 'center', 2 * RADIUS - 6);
  label(_L('KONTAK'), x, START_BTN.y + START_BTN.h - 11, boldFont(10), GREY, 'center', START_BTN.w - 10);
}

const drawRestingButton = keptPicture(START_BTN, paintButton);

export function drawIgnition(): void {
  if (S.ignPulse > 0 || S.cranking > 0) paintButton();
  else drawRestingButton(lookNow());
}
