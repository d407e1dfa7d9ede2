import { guardDrawing } from '../shell/draw/guardDrawing';

/** Draws a mission's rollover of the own car. One that fails is dropped, so that the car is back in the next frame. */
export function drawRollover(mission: { pk: object | null }, draw: () => void): void {
  let drawn = false;
  guardDrawing(() => {
    draw();
    drawn = true;
  });
  if (!drawn) mission.pk = null;
}
