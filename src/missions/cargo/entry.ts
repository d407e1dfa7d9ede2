/** The cargo mission's code, which comes behind the first menu. */

import { kuPolisCiz } from '../../crash3d/police/driving';
import { kuPlRcEkle } from '../../crash3d/police/wreckDrawing';
import * as hooks from '../hooks';

export { kuGlCiz } from '../../crash3d/plane/renderer';

export function open(): void {
  hooks.kuPolisCiz.define(kuPolisCiz);
  hooks.kuPlRcEkle.define(kuPlRcEkle);
}
