import { shell } from '../shell/state';

/** Draws a mission's layer over the race. Texts stand with their middle on their place. */
export function drawHudLayer(running: boolean, draw: () => void): void {
  if (shell.SCREEN !== 'game' || !running) return;
  const { ctx } = shell;
  ctx.save();
  ctx.textBaseline = 'middle';
  try {
    draw();
  } finally {
    ctx.restore();
    ctx.textAlign = 'left';
    ctx.textBaseline = 'alphabetic';
  }
}
