/** The cargo mission's code, which comes behind the first menu. */

import { updateAudio } from '../../audio/hooks';
import { drawPoliceAt } from '../../crash3d/police/driving';
import { addWrecks } from '../../crash3d/police/wreckDrawing';
import * as hooks from '../hooks';
import './backdrop';
import './camera';
import { openDemolition } from './demolition';
import './final/autopilot';
import './final/overlay';
import './final/ridgeDrawing';
import './final/staged/cinematic';
import './flight/rampPicture';
import './leave';
import { startMemoryRelease } from './memoryRelease';
import './panel/release';
import './plane/drawing';
import './plane/load';
import './plane/motion';
import './plane/scene';
import './harpoon/attempt';
import { kuEmpGlitchKur } from './harpoon/interference';
import './harpoon/launcher';
import './harpoon/scene';
import { openDrawGuard } from './hud/drawGuard';
import './hud/failText';
import './hud/hud';
import './hud/resultCard';
import './hud/touches';
import './police/attack';
import './police/avoidance';
import './police/barricade';
import './police/escape';
import './police/finalSqueeze';
import { kuVitesKanca } from './police/gearChange';
import './police/make';
import './police/pursuit';
import './police/signs';
import './radio/dialogue';
import './radio/card';
import './radio/transmission';
import './radio/voices';
import { openSeries } from './series';
import { silence } from './sound';
import { kasTick } from './sound/carFade';
import './sky';
import './start';
import { KU } from './state';
import './tick';
import './wreck/drawing';

export { kuGlCiz } from '../../crash3d/plane/renderer';

/** The car's engine, while the player sits in the plane. */
const CAR_FROM_PLANE = 0.5;

hooks.silenceCargo.define(silence);

export function open(): void {
  updateAudio.wrap((playCar) => () => {
    kasTick();
    playCar();
  });
  openDrawGuard();
  kuVitesKanca();
  kuEmpGlitchKur();
  openSeries();
  openDemolition();
  startMemoryRelease();
  hooks.kuPolisCiz.define(drawPoliceAt);
  hooks.kuPlRcEkle.define(addWrecks);
  hooks.kuAracSesK.define(() => (KU.on && KU.oto ? CAR_FROM_PLANE : 1));
}
