/** The wait for the return from an ad. */

import { AD_RET } from '../../account/ads';
import { adRetCancel } from '../../ads/adReturn';
import { _L } from '../../i18n/text';
import { veil } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { always, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';

export function drawAdRetOverlay(): void {
  const { ctx, DW, DH, RS } = shell;
  ctx.save();
  ctx.setTransform(RS, 0, 0, RS, 0, 0);
  veil('rgba(6,8,13,0.82)');
  label(_L('Yükleniyor…'), DW / 2, DH / 2, boldFont(20), INK.white);
  ctx.restore();
}

/** The frame draws it over everything, also over a race. The back button ends the wait, and goes on. */
export const adWaitWindow: Window = {
  open: () => AD_RET.on,
  tap: always,
  key: always,
  back() {
    adRetCancel();
    return false;
  },
  covers: always,
  barrier: true,
};
