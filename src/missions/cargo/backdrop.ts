/** The night's city lights and the haze, behind the cars. */

import { guardDrawing } from '../../render/guardDrawing';
import { kuSceneArka } from '../hooks';
import { kuZcOn } from './final/tracks';
import { kuAtmHaze, kuAtmSehir } from './hooks';
import { KU } from './state';

/** Under the final camera they lie over the cars, and are drawn there. */
kuSceneArka.define(function kuSceneArka(horizon, viewDist): void {
  if (!KU.on || kuZcOn()) return;
  guardDrawing(() => {
    kuAtmSehir(horizon, viewDist);
    kuAtmHaze(horizon);
  });
  KU.arkaVar = true;
});
