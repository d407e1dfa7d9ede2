/** In the page: records what is drawn on the main canvas. */
import { STEADY } from '../../src/shell/steady';

export interface DrawCall {
  name: string;
  /** A picture stands as its file's name, or as "canvas 100x50". */
  args: (string | number | boolean)[];
  /** a, b, c, d, e, f, in design units. */
  transform: number[];
  alpha: number;
  /** A colour, or "gradient". */
  fill: string;
  stroke: string;
  font: string;
  align: string;
  /** Of a text, in the units of its transform. */
  width?: number;
}

function describe(value: unknown): string | number | boolean {
  if (value instanceof HTMLImageElement) return value.src.replace(/^.*\/assets\//, '');
  if (value instanceof HTMLCanvasElement || value instanceof ImageBitmap)
    return `canvas ${value.width}x${value.height}`;
  if (value instanceof CanvasGradient) return 'gradient';
  return typeof value === 'number' || typeof value === 'boolean' ? value : String(value);
}

export async function recordDrawing(
  main: CanvasRenderingContext2D,
  scale: number,
  draw: () => Promise<void>,
): Promise<DrawCall[]> {
  const calls: DrawCall[] = [];
  const prototype = CanvasRenderingContext2D.prototype;
  const { getTransform, measureText } = prototype;
  const originals = Object.entries(Object.getOwnPropertyDescriptors(prototype)).filter(
    ([name, { value }]) => typeof value === 'function' && name !== 'constructor',
  );
  for (const [name, { value: original }] of originals) {
    Reflect.set(prototype, name, function (this: CanvasRenderingContext2D, ...args: unknown[]) {
      if (this === main) {
        const { a, b, c, d, e, f } = getTransform.call(this);
        calls.push({
          name,
          args: args.map(describe),
          transform: [a, b, c, d, e, f].map((entry) => entry / scale),
          alpha: this.globalAlpha,
          fill: String(describe(this.fillStyle)),
          stroke: String(describe(this.strokeStyle)),
          font: this.font,
          align: this.textAlign,
          width: name === 'fillText' ? measureText.call(this, String(args[0])).width : undefined,
        });
      }
      return typeof original === 'function' && Reflect.apply(original, this, args);
    });
  }
  // Parts that stay the same would only be copied.
  STEADY.on = false;
  try {
    await draw();
  } finally {
    STEADY.on = true;
    for (const [name, descriptor] of originals) Object.defineProperty(prototype, name, descriptor);
  }
  return calls;
}
