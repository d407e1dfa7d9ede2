import { shell } from '../../shell/state';
import { fovApply } from '../camera';
import { prepareTrees } from '../scenery/trees';
import { drawBackdrop } from './backdrop';
import { drawRoadSurface } from './ground';
import { readScene } from './scene';
import { drawSky } from './sky';

/** Bakes what the first frame of a drive will show, by drawing its scenery where nothing shows. */
export function prepareWorld(): void {
  const { ctx, RSD } = shell;
  readScene(shell.GQUAL);
  ctx.save();
  try {
    ctx.beginPath();
    ctx.clip();
    ctx.setTransform(RSD, 0, 0, RSD, 0, 0);
    drawSky();
    fovApply(ctx);
    drawBackdrop();
    drawRoadSurface();
    prepareTrees();
  } finally {
    ctx.restore();
  }
}
