import { drawMenuBackdrop } from '../../carpark/backdrop';
import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { caption } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { backButton } from '../../shell/widgets/buttons';

export const PALE = '#aab6c8';
export const ERROR_INK = '#ff8a80';

/** What both screens of rewards begin with: the car park, the way back, a title at `titleX` and a line under them. */
export function drawRewardPage(back: Rect, titleX: number, title: string, subtitle: string): void {
  drawMenuBackdrop();
  backButton(back, _L('← MENÜ'));
  caption(title, titleX, 42, boldFont(28), INK.gold, 'left');
  caption(subtitle, back.x, 78, boldFont(14), INK.white, 'left');
}
