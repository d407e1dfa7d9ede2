/** The weather that is in force. */

import { missions } from '../../state';
import { type Atmosphere, KU_HAVA, type WeatherId } from './weathers.data';

export const kuAtmHvId = (): WeatherId => missions.KU_HV?.id ?? 'acik';
export const kuAtmHv = (): Atmosphere => KU_HAVA[kuAtmHvId()];
