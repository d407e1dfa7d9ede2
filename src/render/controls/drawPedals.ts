/** The three pedals: anodised pads on polished rods, in wells that light up as far as the pedal has travelled. */

import { hexA } from '../../core/color';
import { grown, type Rect } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { wholePercent } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { box, disc, fillPath, line, plate, polygon, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label, lettered } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { drawPartOf, keptPicture, screenPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { BITE_BAND, PED_H, PED_Y, PEDAL_KEYS, PEDALS, type PedalKey, pedalKnobY } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import {
  across,
  brush,
  casting,
  darker,
  down,
  embossed,
  evenly,
  fillRounded,
  lighter,
  ROD,
  traceRect,
  well,
  within,
} from '../hud/materials';
import { GREY, LIGHT, TEAL } from '../hud/style';

/** A pad begins a little above the finger's line, and leaves the ladders at its sides free. */
const PAD = { rise: 4, h: 37, inset: 10, radius: 7, thickness: 3.5, shadow: 9 };
/** The ladder of lamps down each side of a well. */
const LADDER = { top: PED_Y + 10, rungs: 22, pitch: 6, inset: 3.5, w: 4, h: 3.6 };
/** Where the rods stand, from the middle of the well: the clutch has two, clear of the bite point's name. */
const RODS: Record<PedalKey, number[]> = { clutch: [-40, 40], brake: [0], gas: [0] };
const RUBBER = '#0d1015';
/** A pedal counts as pressed from this travel. */
const PRESSED = 0.02;

/**
 * The wells differ in place and width only; top and height are shared.
 */
const wellOf = (key: PedalKey): Rect => ({ x: PEDALS[key].x, y: PED_Y, w: PEDALS[key].w, h: PED_H });

/**
 * Used twice at the same places: dark in `paintPedalWells` and bright in `paintTravel`, so each
 * lit lamp covers its unlit one exactly. All rungs go into one path and take a single fill.
 */
function paintLadders({ x, w }: Rect, colour: string): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let rung = 0; rung < LADDER.rungs; rung++) {
    const y = LADDER.top + rung * LADDER.pitch;
    ctx.rect(x + LADDER.inset, y, LADDER.w, LADDER.h);
    ctx.rect(x + w - LADDER.inset - LADDER.w, y, LADDER.w, LADDER.h);
  }
  fillPath(colour);
}

/**
 * `BITE_BAND` holds fractions of the well's height, so the band moves and grows with `PED_H`.
 */
function paintBiteBand({ x, w }: Rect): void {
  const band = { x, y: PED_Y + BITE_BAND.from * PED_H, w, h: (BITE_BAND.to - BITE_BAND.from) * PED_H };
  const middle = band.y + band.h / 2;
  fillRounded(band, 0, down(band, evenly('#17514f', '#0e2f31', '#17514f')));
  for (const y of [band.y, band.y + band.h]) {
    const glow = evenly(hexA(TEAL, 0), hexA(TEAL, 0.2), hexA(TEAL, 0));
    box(verticalGradient(y - 6, y + 6, glow), x, y - 6, w, 12);
    line(TEAL, 1.2, x, y, x + w, y);
  }
  polygon(TEAL, [x + 11, middle - 5, x + 18, middle, x + 11, middle + 5]);
  polygon(TEAL, [x + w - 11, middle - 5, x + w - 18, middle, x + w - 11, middle + 5]);
  // Lines stand 12 apart, the first 5.5 above the middle, so two lines lie at -5.5 and +6.5. The
  // width limit leaves 31 free at each side, clear of the arrows, whose tips reach 18 inwards.
  const lines = _L('KAVRAMA\nNOKTASI').split('\n');
  for (const [i, text] of lines.entries()) embossed(text, x + w / 2, middle - 5.5 + 12 * i, 11, '#a9f3ed', w - 62);
}

/** The ribbed floor, and the slots that the rods run in. */
function paintFloor(key: PedalKey, r: Rect): void {
  // Ribs share the lamps' pitch and so keep step with them: ribs lie 3, 9, 15 below the well's
  // top, rungs 10, 16, 22.
  for (let y = r.y + 3; y < r.y + r.h; y += LADDER.pitch) {
    box('rgba(150,175,210,0.07)', r.x + PAD.inset, y, r.w - 2 * PAD.inset, 1);
    box('rgba(0,0,0,0.35)', r.x + PAD.inset, y + 1, r.w - 2 * PAD.inset, 2);
  }
  // Each slot is 7 wide, and `paintTravel` centres a rod 8 wide on the same offset, which hides
  // the slot as far as the light has come.
  for (const offset of RODS[key]) {
    plate('#030407', r.x + r.w / 2 + offset - 3.5, r.y - 4, 7, r.h - 12, 3.5);
    strokePath('rgba(150,175,210,0.16)', 0.7);
  }
  if (key === 'clutch') paintBiteBand(r);
}

/** What stands still of the pedals. */
export function paintPedalWells(): void {
  for (const key of PEDAL_KEYS) {
    const r = wellOf(key);
    well(r, 12, () => paintFloor(key, r));
    paintLadders(r, darker(PEDALS[key].color, 0.7));
    embossed(_L(PEDALS[key].label), r.x + r.w / 2, PED_Y + PED_H + 13.5, 13, LIGHT, r.w + 6);
  }
}

/** The well as it looks with the pedal right down. */
function paintTravel(key: PedalKey): void {
  const r = wellOf(key);
  const { color } = PEDALS[key];
  // These tints are translucent, strongest at the sides, so the floor and the clutch's bite band
  // still show through.
  fillRounded(r, 12, across(r, evenly(hexA(color, 0.4), hexA(color, 0.14), hexA(color, 0.14), hexA(color, 0.4))));
  // Inside the rounded path they could cast no shadow.
  traceRect(r, 0);
  // The sleeves start 3 above the well; the clip cuts that part off, so the rods seem to come out
  // from under the edge.
  within(() => {
    for (const offset of RODS[key]) {
      const rod = { x: r.x + r.w / 2 + offset - 4, y: r.y, w: 8, h: r.h - 20 };
      const sleeve = { x: rod.x - 3, y: r.y - 3, w: 14, h: 13 };
      fillRounded(rod, 0, across(rod, ROD));
      casting('#000', 3, 2, () =>
        fillRounded(sleeve, 2, across(sleeve, evenly('#14181f', '#667182', '#2a313c', '#0b0e13'))),
      );
    }
    casting(color, 5, 0, () => paintLadders(r, lighter(color, 0.35)));
  });
}

/**
 * The column count follows the width. For a face 60 wide it is 4, with a pitch of 13: the outer
 * rows get 4 studs from x + 10.5, the middle row 3 from x + 17, half a pitch further on.
 */
function paintStuds({ x, y, w, h }: Rect, glint: string): void {
  const columns = Math.round(w / 14);
  const pitch = (w - 8) / columns;
  for (let row = -1; row <= 1; row++) {
    const shift = row === 0 ? 1 : 0.5;
    for (let column = shift; column < columns; column++) {
      const studX = x + 4 + column * pitch;
      const studY = y + h / 2 + 8.6 * row;
      disc(glint, studX, studY + 0.7, 3.5);
      disc(RUBBER, studX, studY, 3.3);
      disc('#39424f', studX - 0.6, studY - 0.9, 1.5);
    }
  }
}

/**
 * Five ribs whatever the width: they span 49.6 about the middle. The glint plate ends 1 lower than
 * the rubber, which leaves a bright lower edge.
 */
function paintRibs({ x, y, w, h }: Rect, glint: string): void {
  for (let rib = -2; rib <= 2; rib++) {
    const left = x + w / 2 + 11 * rib - 2.8;
    plate(glint, left - 0.2, y + 6, 6, h - 10.4, 3);
    plate(RUBBER, left, y + 5.4, 5.6, h - 10.8, 2.8);
    plate('#39424f', left + 1.1, y + 7, 1.6, h - 15, 0.8);
  }
}

/**
 * Here y counts from the finger's line, not from the screen's top, so one picture serves every
 * position of the pedal. The pad reaches from -4 to 33.
 */
const padOf = (key: PedalKey): Rect => ({
  x: PEDALS[key].x + PAD.inset,
  y: -PAD.rise,
  w: PEDALS[key].w - 2 * PAD.inset,
  h: PAD.h,
});

/** A pad, with the finger's line at y 0. Pressed, it lies closer to the floor and glows. */
function paintPad(key: PedalKey, pressed: boolean): void {
  const body = padOf(key);
  const colour = pressed ? lighter(PEDALS[key].color, 0.1) : PEDALS[key].color;
  // The rim stops short of the body, whose uncovered foot is the pad's visible thickness: 3.5 at
  // rest, 1.75 when pressed.
  const rim = { ...body, h: body.h - (pressed ? 0.5 : 1) * PAD.thickness };
  const face = grown(rim, -2);
  casting(pressed ? colour : '#000', pressed ? 7 : 5, pressed ? 0 : 4, () =>
    fillRounded(body, PAD.radius, darker(colour, 0.68)),
  );
  fillRounded(rim, PAD.radius, down(rim, evenly('#ffffff', '#aab4c2', '#7d8898', '#c5ced9')));
  fillRounded(
    face,
    PAD.radius - 2,
    down(face, evenly(lighter(colour, 0.12), darker(colour, 0.08), darker(colour, 0.42))),
  );
  within(() => {
    brush(face, 0.09);
    const shine = evenly('rgba(0,0,0,0.22)', 'rgba(255,255,255,0.13)', 'rgba(255,255,255,0)', 'rgba(0,0,0,0.25)');
    fillRounded(face, 0, across(face, shine));
  });
  // The shine has left a path with square corners, so the rounded one must be traced again before
  // the stroke.
  traceRect(face, PAD.radius - 2);
  strokePath(darker(colour, 0.55), 0.6);
  (key === 'gas' ? paintRibs : paintStuds)(face, lighter(colour, 0.55));
}

/**
 * Neither the well nor the pads are repainted as a pedal moves. The full-travel picture is shown
 * down to the height reached, and one of two finished pads is shifted to its place.
 */
function pedalDrawer(key: PedalKey) {
  const slot = R(() => wellOf(key));
  // The margin must hold the resting pad's shadow, blurred by 5 and dropped by 4, as well as the
  // pressed pad's glow of 7. A heavier shadow needs a larger `PAD.shadow`.
  const padArea = R(() => grown(padOf(key), PAD.shadow));
  const drawTravel = screenPicture(slot, () => paintTravel(key));
  const drawRestingPad = keptPicture(padArea, () => paintPad(key, false));
  const drawPressedPad = keptPicture(padArea, () => paintPad(key, true));
  const litFigures = lighter(PEDALS[key].color, 0.35);
  const isPressed = () => clamp01(S[key]) > PRESSED;
  function draw(): void {
    const { ctx } = shell;
    const value = clamp01(S[key]);
    // The light's lower end follows from this line: at value 0 it lies at y - 2, hidden behind the
    // pad whose top is y - 4, and at value 1 at y + 33, the pad's foot.
    const y = pedalKnobY(value);
    // The light runs from the pad's top at rest to its foot at full travel.
    drawPartOf(drawTravel, slot.x, slot.y, slot.w, y - slot.y + value * (PAD.h - PAD.rise) - 2 * (1 - value));
    // The shift is undone by hand two lines on, without save and restore, so the drawing between
    // must leave the transform as it found it.
    ctx.translate(0, y);
    (isPressed() ? drawPressedPad : drawRestingPad)();
    ctx.translate(0, -y);
  }
  function writeTravel(): void {
    const travel = wholePercent(Math.round(clamp01(S[key]) * 100));
    // The figure's colour goes by the exact travel, not the rounded one: 0.02 and 0.021 both read
    // 2 percent, but only the second is lit.
    label(travel, slot.x + slot.w / 2, PED_Y + PED_H + 28.5, boldFont(11), isPressed() ? litFigures : GREY);
  }
  return { draw, writeTravel };
}

/**
 * Made once, on loading, in the order of `PEDAL_KEYS`, so the pictures are kept between frames.
 */
const PEDAL_DRAWERS = PEDAL_KEYS.map(pedalDrawer);

function writeTravels(): void {
  for (const { writeTravel } of PEDAL_DRAWERS) writeTravel();
}

export function drawPedals(): void {
  for (const { draw } of PEDAL_DRAWERS) draw();
  // The figures of all the pedals are written together in one `lettered` call, after the last pad.
  lettered(writeTravels);
}
