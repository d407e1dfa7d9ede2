/** Where the top bar's shortcuts stand. */
import { R } from '../shell/canvas';
import { BAR_PADR, UIM } from '../shell/margins';
import { shell } from '../shell/state';

/** Skips the tutorial. */
export const ONB_SKIP = R(() => ({ x: shell.DW - 272 - UIM, y: 3, w: 84, h: 30 }));

/** Skips the training. */
export const SKIP_BTN = R(() => ({ x: shell.DW - 168 - BAR_PADR, y: 3, w: 84, h: 30 }));
