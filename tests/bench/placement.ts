/** Whether the texts of a screen keep clear of each other and of its edges. */
import type { DrawCall, Game } from '../bench';

/** Stands in for a language whose every text is half as long again. */
export const LONG_TEXTS = `
  I18N.en = new Proxy({}, { get: (_, text) => text + text.replace(/[{}]/g, '').slice(0, text.length / 2) });
  i18n.LANG = 'en';`;

function boxOf({ args, width = 0, align, font, transform }: DrawCall) {
  const [text, x, y, room = width] = args;
  const w = Math.min(width, Number(room));
  const left = transform[4] + Number(x) - (align === 'center' ? w / 2 : 0) - (align === 'right' ? w : 0);
  const size = Number(/([\d.]+)px/.exec(font)?.[1]);
  return { text, left, right: left + w, middle: transform[5] + Number(y), size };
}

/** The texts of a frame that leave the screen or run into another. */
export async function misplacedTexts(game: Game, width: number): Promise<string[]> {
  const boxes = (await game.drawn()).filter(({ name, args }) => name === 'fillText' && args[0]).map(boxOf);
  return boxes.flatMap((a, i) => {
    const hit = boxes
      .slice(0, i)
      .find(
        (b) =>
          b.text !== a.text &&
          a.left < b.right &&
          b.left < a.right &&
          Math.abs(a.middle - b.middle) < 0.35 * (a.size + b.size),
      );
    if (hit) return [`${a.text} over ${hit.text}`];
    return a.left < 0 || a.right > width ? [`${a.text} off screen`] : [];
  });
}
