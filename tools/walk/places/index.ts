import { CAREER, RUNS_ON_THE_ROAD } from './career.data';
import { GARAGE, SHOPS } from './garage.data';
import { FORMS, GATES, MENU, SETTINGS } from './menu.data';
import { MISSIONS } from './missions.data';
import { LEAGUE, LOBBY, RACES } from './online.data';

/** The whole way. The gates come last: nothing leads past them. */
export const PLACES = [
  ...MENU,
  ...SETTINGS,
  ...FORMS,
  ...GARAGE,
  ...SHOPS,
  ...CAREER,
  ...RUNS_ON_THE_ROAD,
  ...LOBBY,
  ...LEAGUE,
  ...RACES,
  ...MISSIONS,
  ...GATES,
];
