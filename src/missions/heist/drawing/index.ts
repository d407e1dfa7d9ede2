/** Gives the race's picture all that the heist draws. */

import { onRamp } from '../../../render/world/vehicles';
import * as race from '../../hooks';
import { decorateHeistCar, drawAroundHeistCar, turnHeistCar } from './cars';
import { drawConvoyCar } from './convoy';
import { drawCrewOnTop } from './throw';

// The module exports nothing: importing it fills these hooks as a side effect, so an import that
// looks unused is what gets the heist drawn.
race.msn3TrfDraw.define(drawConvoyCar);
race.msn3TrfXf.define(turnHeistCar);
race.msn3TrfDeco.define(decorateHeistCar);
race.msn3TrfFx.define(drawAroundHeistCar);
race.msn3SceneTop.define(() => onRamp(drawCrewOnTop));
