/** The ignition key, which starts and stops the engine. */

import { TAU } from '../../core/math';
import { _L, _T } from '../../i18n/text';
import { arc, disc, standAt, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { START_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { bezel, casting, darker, dialGlass, embossed, evenly, glassPanel, lighter } from './materials';
import { blink, DANGER, LEGEND, TEAL, YELLOW } from './style';

/** The button's cap, and the ring of light round it. */
const RADIUS = 18;
const RING = 20;
const MIDDLE = { x: START_BTN.x + START_BTN.w / 2, y: START_BTN.y + 27.5 };
const PULSE_SECONDS = 0.5;
const LOOKS = {
  running: { colour: TEAL, cap: '#17403d', text: _T('STOP') },
  cranking: { colour: YELLOW, cap: '#8a6414', text: _T('MARŞ') },
  off: { colour: '#ff6a5c', cap: '#c9281e', text: _T('START') },
};

type Look = (typeof LOOKS)[keyof typeof LOOKS];

const lookNow = (): Look => (S.running ? LOOKS.running : S.cranking > 0 ? LOOKS.cranking : LOOKS.off);
const pushedIn = (): boolean => S.cranking > 0 || S.ignPulse > PULSE_SECONDS / 2;

function paintButton({ colour, cap, text }: Look, pushed: boolean): void {
  const shades = [lighter(cap, 0.28), cap, darker(cap, 0.5)];
  glassPanel(START_BTN, 10);
  embossed(_L('KONTAK'), MIDDLE.x, START_BTN.y + START_BTN.h - 7.5, 10, LEGEND, START_BTN.w - 10);
  const ctx = standAt(MIDDLE.x, MIDDLE.y);
  bezel(RING + 1, RING + 4);
  casting(colour, 6, 0, () => arc(colour, 1.8, 0, 0, RING - 0.4, 0, TAU));
  if (pushed) ctx.scale(0.93, 0.93);
  disc(verticalGradient(-RADIUS, RADIUS, evenly(...(pushed ? shades.reverse() : shades))), 0, 0, RADIUS);
  strokePath('#04060a', 1);
  dialGlass(RADIUS - 1);
  embossed(_L(text), 0, 0.6, 10.5, lighter(colour, 0.8), 2 * RADIUS - 5);
  ctx.restore();
}

/** For each look the button as it stands, and pushed in: at its start an engine needs the whole frame for itself. */
const BUTTONS = new Map(
  Object.values(LOOKS).map((look) => [
    look,
    [false, true].map((pushed) => keptPicture(START_BTN, () => paintButton(look, pushed))),
  ]),
);

/** Draws it as it will look once it is pressed, for a rehearsal. */
export function drawIgnitionToCome(): void {
  for (const drawers of BUTTONS.values()) for (const draw of drawers) draw();
}

export function drawIgnition(): void {
  BUTTONS.get(lookNow())?.[+pushedIn()]();
  if (lookNow() === LOOKS.cranking && blink(16)) arc('#fff2c4', 2.5, MIDDLE.x, MIDDLE.y, RING, 0, TAU);
  if (S.ignPulse <= 0) return;
  const { ctx } = shell;
  const left = S.ignPulse / PULSE_SECONDS;
  ctx.save();
  ctx.globalAlpha *= left;
  arc(S.ignBad > 0 ? DANGER : YELLOW, 3, MIDDLE.x, MIDDLE.y, RING + 14 * (1 - left), 0, TAU);
  ctx.restore();
}
