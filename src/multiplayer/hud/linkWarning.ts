import { monoNow } from '../../core/clock';
import { _L } from '../../i18n/text';
import { RED, YELLOW } from '../../render/hud/style';
import { plate } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { racingOnline } from '../link/quality';
import { MPN } from '../state';
import { RACE_STRIP } from './raceStrip';

const MOST_WIDTH = 230;
const HEIGHT = 25;
/** On a narrower screen there is no room beside the race's header. */
const NARROW = 820;

/** The banner of a weak or lost link. */
export function drawMpNetWarning(): void {
  if (!racingOnline() || !(MPN.warn || MPN.lost)) return;
  const { ctx, DW } = shell;
  const narrow = DW < NARROW;
  const w = Math.min(MOST_WIDTH, narrow ? DW - 24 : RACE_STRIP.x - 24);
  const x = narrow ? (DW - w) / 2 : 12;
  const y = narrow ? 48 : 8;
  ctx.globalAlpha = MPN.lost ? 1 : 0.65 + 0.35 * (0.5 + 0.5 * Math.sin(monoNow() / 220));
  plate('rgba(10,13,19,0.94)', x, y, w, HEIGHT, 7);
  const text = `⚠ ${MPN.lost ? _L('Bağlantı kesildi') : _L('Zayıf bağlantı')}`;
  label(text, x + 8, y + HEIGHT / 2, boldFont(12), MPN.lost ? RED : YELLOW, 'left', w - 16);
  ctx.globalAlpha = 1;
}
