import type { Screen } from '../../shell/screen';
export const noAdsScreen: Screen = { draw() {}, tap() {} };
