/** The night's city lights and the haze, behind the cars. */

import { guardDrawing } from '../../shell/draw/guardDrawing';
import { kuZcOn } from './final/tracks';
import { kuAtmHaze, kuAtmSehir } from './sky/draw';
import { KU } from './state';

/** Under the final camera they lie over the cars, and are drawn there. */
export function kuSceneArka(horizon: number, viewDist: number): void {
  if (!KU.on || kuZcOn()) return;
  guardDrawing(() => {
    kuAtmSehir(horizon, viewDist);
    kuAtmHaze(horizon);
  });
  KU.arkaVar = true;
}
