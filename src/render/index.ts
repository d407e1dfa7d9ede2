// These define hooks, through which alone they are called.
import './fx/exhaust/popFlames';
import './world/sky/storm/ceiling';
import { loadCameraSetting } from './camera';
import { cek4Img } from './world/towTruck';

/** The tow truck's picture is asked for once the launch's own pictures are under way. */
const TOW_PICTURE_DELAY_MS = 3000;

export function startRender(): void {
  loadCameraSetting();
  setTimeout(cek4Img, TOW_PICTURE_DELAY_MS);
}
