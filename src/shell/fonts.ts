import { roundTo } from '../core/math';
import { i18n, type Language } from '../i18n/state';
import { shell } from './state';

const TABLET_FONT_K = 0.88;
const TABLET_SHORT_SIDE = 600;
const FONT_PX_RE = /(\d+(?:\.\d+)?)px/;
/** Animated sizes would fill the caches of font texts without end. */
const MOST_CACHED = 512;

function cached<K>(make: (key: K) => string): (key: K) => string {
  const texts = new Map<K, string>();
  return (key) => {
    let text = texts.get(key);
    if (text === undefined) {
      if (texts.size >= MOST_CACHED) texts.clear();
      text = make(key);
      texts.set(key, text);
    }
    return text;
  };
}

/** The game font at a size in design units. */
export const font = cached((size: number) => `${size}px ZQFont,monospace`);
export const boldFont = cached((size: number) => `bold ${size}px ZQFont,monospace`);

/** Without it, some desktops space letters by whole design units, which shows as soon as a text is scaled. */
const EVEN_LETTERS = 'geometricPrecision';

/** They share letters, but not their shapes. A canvas beside the page would take those of the browser's language. */
const SHARED_LETTERS: readonly Language[] = ['ja', 'ko', 'zh'];

/**
 * A font makes a context dear to the browser, to have and to let go, and so are all states that are saved under it:
 * pictures without letters never call this, and on the main context it is called within a saved state.
 */
export function setFont(context: CanvasRenderingContext2D, face: string): void {
  if (context.textRendering !== EVEN_LETTERS) context.textRendering = EVEN_LETTERS;
  // With each font, since a saved state forgets it.
  if (SHARED_LETTERS.includes(i18n.LANG) && 'lang' in context) context.lang = i18n.LANG;
  context.font = face;
}

const tabletFont = cached((text: string) =>
  text.replace(FONT_PX_RE, (_, size: string) => `${roundTo(Number(size) * TABLET_FONT_K, 2)}px`),
);

/** The platform's own `font` property of 2D contexts. */
let FONT_D0: PropertyDescriptor | undefined;

/**
 * Shrinks the fonts of every context on tablets, and costs nothing elsewhere.
 * A font that was read and is written back shrinks twice: keep one with `save` and `restore`.
 */
function fontHookAll(): void {
  const prototype = CanvasRenderingContext2D.prototype;
  FONT_D0 ??= Object.getOwnPropertyDescriptor(prototype, 'font');
  const write = FONT_D0?.set;
  if (!FONT_D0 || !write) return;
  const scaling = {
    ...FONT_D0,
    set(this: CanvasRenderingContext2D, text: string) {
      write.call(this, tabletFont(text));
    },
  };
  Object.defineProperty(prototype, 'font', shell.FONT_K === 1 ? FONT_D0 : scaling);
}

/** "Tablet scale": decides the device class from the window. True when the font scale has changed. */
export function tabletOlcek(): boolean {
  const before = shell.FONT_K;
  shell.TABLET = Math.min(window.innerWidth, window.innerHeight) >= TABLET_SHORT_SIDE;
  shell.FONT_K = shell.TABLET ? TABLET_FONT_K : 1;
  if (shell.FONT_K === before) return false;
  fontHookAll();
  return true;
}
