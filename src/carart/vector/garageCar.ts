/*
 * Draws the car in its own frame, moved and scaled to the given place, then a pulsing marker on
 * the selected part. Body panels come from the panel table and mechanical parts from the levels in
 * shared state, and the opacity set before each draw call carries the selection. The marker comes
 * after the frame is restored, so its place is worked out in the caller's coordinates.
 */
import { own } from '../../core/json';
import { paint } from '../../garage/paint';
import { bodyVar } from '../../garage/variants';
import { framedDisc, framedOval } from '../../shell/draw/panels';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { S, UPG } from '../../vehicle/state';
import type { Xy } from '../pixels/image';
import { PANELS } from './body';
import { gcClutch, gcEngine, gcExhaust, gcTurbo, gcWheel, gcWing } from './parts';

const DIMMED = 0.22;

/** Where each part's marker stands. */
const ANCHORS: Record<string, Xy> = {
  paint: [66, 12],
  wing: [24, -24],
  exhaust: [-12, 29],
  motor: [110, 6],
  turbo: [113, 17],
  clutch: [72, 38],
  wheels: [96, 36],
  tires: [96, 36],
  fbump: [124, 22],
  rbump: [-8, 22],
  hood: [108, 8],
  trunk: [10, 14],
  shell: [70, -6],
};

/** The garage's stand-in for the photo: the vector car as a cut-away, all but the selected part dimmed. */
export function drawGarageCar(x: number, y: number, scale: number, selected: string | null): void {
  const { ctx } = shell;
  const focus = (part: string) => {
    ctx.globalAlpha = !selected || selected === part ? 1 : DIMMED;
  };
  ctx.save();
  ctx.translate(x, y);
  ctx.scale(scale, scale);
  ctx.globalAlpha = selected ? 0.15 : 0.4;
  framedOval(58, 48, 74, 8, '#000');
  for (const { slot, draw } of PANELS) {
    // Paint covers every panel rather than one slot, so while it is selected each panel is
    // compared with the selection itself and stays opaque.
    focus(selected === 'paint' ? selected : slot);
    draw(bodyVar(slot), paint());
  }
  focus('clutch');
  gcClutch(UPG.clutch);
  focus('exhaust');
  gcExhaust(UPG.exhaust);
  focus('wing');
  gcWing(UPG.wing, selected === 'wing');
  focus('motor');
  gcEngine(UPG.motor);
  focus('turbo');
  gcTurbo(UPG.turbo);
  focus('wheels');
  gcWheel(22, 36, bodyVar('wheels'), UPG.tires);
  gcWheel(96, 36, bodyVar('wheels'), UPG.tires);
  ctx.restore();

  const anchor = own(ANCHORS, selected);
  if (!anchor) return;
  // With x 100 and scale 2, the wing's anchor at 24 lands on 148. Only the place is scaled: the
  // ring's radius swings between 12 and 16 at any scale.
  const markerX = x + anchor[0] * scale;
  const markerY = y + anchor[1] * scale;
  framedDisc(markerX, markerY, 14 + 2 * Math.sin(6 * S.time), '', INK.gold, 2);
  framedDisc(markerX, markerY, 2.5, INK.gold);
}
