import { _L } from '../../../i18n/text';
import { boldFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { outlined } from '../../chase/hud/layout';
import { blink } from '../../chase/view';
import { CARGO_COL } from '../messages';
import { KU } from '../state';

const CLUTCH_Y = ROAD_Y + 110;

/** Tells the player to release the clutch at the line. */
export function kuIsiHud(): void {
  if (!KU.zorV || KU.ph !== 'kacis' || !KU.fin?.komut || KU.fin.st === 'ok') return;
  shell.ctx.textBaseline = 'middle';
  const colour = blink(12) ? CARGO_COL.perfect : CARGO_COL.plain;
  outlined(_L('DEBRİYAJI BIRAK!'), shell.DW / 2, CLUTCH_Y, boldFont(20), colour, 'center', 4);
}
