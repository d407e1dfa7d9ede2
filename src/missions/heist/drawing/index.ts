/** Gives the race's picture all that the heist draws. */

import * as race from '../../hooks';
import { msn3TrfDeco, msn3TrfFx, msn3TrfXf } from './cars';
import { msn3TrfDraw } from './convoy';
import { msn3SceneTop } from './throw';

race.msn3TrfDraw.define(msn3TrfDraw);
race.msn3TrfXf.define(msn3TrfXf);
race.msn3TrfDeco.define(msn3TrfDeco);
race.msn3TrfFx.define(msn3TrfFx);
race.msn3SceneTop.define(msn3SceneTop);
