import { attempt } from '../core/guard';
import { bridges } from '../host/bridges';
import { PRODUCT_NAME } from './build';

/**
 * Shares a text through the native shell, else the browser's share sheet, else the clipboard. The first two show
 * themselves; only when it comes down to the clipboard is `tell` told whether that has taken the text.
 */
export function shareOutside(text: string, link: string, tell: (copied: boolean) => void): void {
  // Each way answers whether it was there to be tried. A dismissed sheet needs no word.
  const ways: (() => unknown)[] = [
    () => {
      bridges.ZQSHARE?.share?.(text);
      return bridges.ZQSHARE?.share;
    },
    () => navigator.share({ title: PRODUCT_NAME, text, url: link }).catch(() => {}),
    () =>
      navigator.clipboard.writeText(text).then(
        () => tell(true),
        () => tell(false),
      ),
  ];
  if (!ways.some((way) => attempt(way, false))) tell(false);
}
