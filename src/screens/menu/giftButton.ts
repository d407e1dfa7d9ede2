import { CLOUD } from '../../account/state';
import { _L } from '../../i18n/text';
import { DAILY, dailyKalan, dailyKapiAcik, PREPARING } from '../../online/rewards/daily';
import { disc } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { MENU_GIFT } from './layout';

/** The login reward's square in the top bar: lit when there is one to claim, else faint, over the time to wait. */
export function drawDailyGiftBtn(): void {
  if (!CLOUD.uid) return;
  const { ctx } = shell;
  const { x, y, w, h } = MENU_GIFT;
  if (DAILY.can && dailyKapiAcik()) {
    menuButton(MENU_GIFT, '🎁', INK.green, 15);
    disc('#e0483e', x + w - 5, y + 5, 6);
    return;
  }
  ctx.globalAlpha = 0.4;
  menuButton(MENU_GIFT, '🎁', INK.purple, 15);
  ctx.globalAlpha = 0.75;
  label(DAILY.can ? _L(PREPARING) : dailyKalan() || '—', x + w / 2, y + h + 9, font(9), INK.grey);
  ctx.globalAlpha = 1;
}
