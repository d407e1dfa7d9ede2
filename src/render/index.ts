import './cars';
import './frame';
import './hud';
import './lights/beams';
import './lights/groundGlow';
import './lights/halos';
import './lights/trails';
import './missionFuel';
import './torqueRoll';
import './world/sky/storm/ceiling';
import './world/level/vipSign';
import { fjSpr } from '../maps/hooks';
import { loadCameraSetting } from './camera';
import { preloadFerry } from './scenery/ferry';
import { ayFjSpr } from './world/sky/moon';
import { cek4Img } from './world/towTruck';

/** The tow truck's picture is asked for once the launch's own pictures are under way. */
const TOW_PICTURE_DELAY_MS = 3000;

export function startRender(): void {
  loadCameraSetting();
  fjSpr.wrap(ayFjSpr);
  preloadFerry();
  setTimeout(cek4Img, TOW_PICTURE_DELAY_MS);
}
