import { guard } from '../../core/guard';
import { screenBg } from '../../shell/buttons';
import { decodedAhead, drawable } from '../../shell/decoded';
import { veil } from '../../shell/draw/panels';
import { zyfCihaz } from '../../shell/graphics/device';
import { imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { newSurface, tvkSifirla, withContext } from '../../shell/surface';

const ART = 'hero_garage';
/** With the room of the side photo, which is a tap away. */
const LARGE_PICTURES = [ART, 'garaj_bg'];
const WITHOUT_ART = '#0b0e13';

/** The finished background at the canvas's pixel size, for weak devices; `k` is that size, empty once it is lost. */
const GARBG = { cx: null as CanvasRenderingContext2D | null, k: '' };

/** The art under a veil, so that the car in it does not compete with the player's. */
function paintBackground(): void {
  const { ctx, DW, DH } = shell;
  const art = drawable(ART);
  const scale = Math.max(DW / art.width, DH / art.height);
  const w = art.width * scale;
  const h = art.height * scale;
  ctx.drawImage(art, (DW - w) / 2, (DH - h) / 2, w, h);
  veil('rgba(9,12,17,0.9)');
}

function bakedBackground(): HTMLCanvasElement {
  const { width, height } = shell.cv;
  const size = `${width}x${height}`;
  if (!GARBG.cx || GARBG.k !== size) {
    tvkSifirla(GARBG.cx?.canvas);
    GARBG.cx = newSurface(width, height, { alpha: false });
    GARBG.cx.canvas.addEventListener('contextrestored', () => {
      GARBG.k = '';
    });
    GARBG.cx.scale(width / shell.DW, height / shell.DH);
    withContext(GARBG.cx, paintBackground);
    GARBG.k = size;
  }
  return GARBG.cx.canvas;
}

function copyBakedBackground(): void {
  const { ctx } = shell;
  const picture = guard(bakedBackground);
  if (!picture) {
    veil(WITHOUT_ART);
    return;
  }
  ctx.save();
  ctx.resetTransform();
  ctx.drawImage(picture, 0, 0);
  ctx.restore();
}

export function drawGarageBackground(): void {
  if (!imgOk(ART)) screenBg();
  else if (zyfCihaz()) copyBakedBackground();
  else if (decodedAhead(LARGE_PICTURES)) paintBackground();
  else veil(WITHOUT_ART);
}
