/** Gives the race's picture, and the heist's step, all that the heist draws. */

import * as race from '../../hooks';
import * as heist from '../hooks';
import { msn3TrfDeco, msn3TrfFx, msn3TrfXf } from './cars';
import { msn3TrfDraw } from './convoy';
import { msn3CrewTick } from './crew';
import { msn3FxTick } from './sparks';
import { msn3SceneTop } from './throw';

race.msn3TrfDraw.define(msn3TrfDraw);
race.msn3TrfXf.define(msn3TrfXf);
race.msn3TrfDeco.define(msn3TrfDeco);
race.msn3TrfFx.define(msn3TrfFx);
race.msn3SceneTop.define(msn3SceneTop);
heist.msn3FxTick.define(msn3FxTick);
heist.msn3CrewTick.define(msn3CrewTick);
