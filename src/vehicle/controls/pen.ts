/** The few strokes that the control row is drawn with. */
import { TAU } from '../../core/math';
import { gradG } from '../../shell/gradients';
import { shell } from '../../shell/state';

export function circle(x: number, y: number, r: number): void {
  shell.ctx.beginPath();
  shell.ctx.arc(x, y, r, 0, TAU);
}

/** A text in the alignment and on the baseline that are set. */
export function inscribe(text: string, x: number, y: number, font: string, colour: string, maxWidth?: number): void {
  const { ctx } = shell;
  ctx.font = font;
  ctx.fillStyle = colour;
  ctx.fillText(text, x, y, maxWidth);
}

/** A vertical gradient that is made once; the function gives it. */
export function shading(key: string, span: () => readonly [top: number, bottom: number], from: string, to: string) {
  const make = (): CanvasGradient => {
    const [top, bottom] = span();
    const gradient = shell.ctx.createLinearGradient(0, top, 0, bottom);
    gradient.addColorStop(0, from);
    gradient.addColorStop(1, to);
    return gradient;
  };
  return (): CanvasGradient => gradG(key, make);
}
