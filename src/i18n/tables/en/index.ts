/**
 * The English table: Turkish source text → English. `npm run texts` tells which rows are missing and where they go.
 *
 * Plain, lively American English, about as short as the Turkish. A row keeps its source's figures, symbols,
 * placeholders, capitals and the blanks at its ends; pieces that code joins are worded as a set.
 *
 *     debriyaj   clutch        kavrama (noktası)  bite (point)   stop etmek  stall          kesici    limiter
 *     gaz        gas           vites kolu         lever          patinaj     wheelspin      devir     revs, rpm
 *     kalkış     launch        kontak             ignition       hararet     heat           cep       bay
 *     bölüm      level (a group of them: chapter)                usta        mentor         rütbe     rank
 *     ekip       patrol        kaçak              suspect        radar       camera         müşteri   fare
 *     kaplama    livery        jant               rim            takmak      equip          kupa      trophy
 *     sn, saniye s             dk                 min            litre       L              km/s      km/h
 */
import type { TextTable } from '../../state';
import { EN_ACCOUNT } from './account';
import { EN_CAREER } from './career';
import { EN_CARGO } from './cargo';
import { EN_CARGO_RADIO } from './cargoRadio';
import { EN_CARS } from './cars';
import { EN_CHASE } from './chase';
import { EN_DAILY_MISSION } from './dailyMission';
import { EN_DRIVING } from './driving';
import { EN_FIRST_RUN } from './firstRun';
import { EN_GARAGE } from './garage';
import { EN_HEIST } from './heist';
import { EN_LEAGUES } from './leagues';
import { EN_LEVELS_CITY } from './levelsCity';
import { EN_LEVELS_POLICE } from './levelsPolice';
import { EN_LEVELS_RACING } from './levelsRacing';
import { EN_LEVELS_ROAD } from './levelsRoad';
import { EN_LEVELS_WEATHER } from './levelsWeather';
import { EN_MENUS } from './menus';
import { EN_ONLINE } from './online';
import { EN_PARTS } from './parts';
import { EN_PROFILE } from './profile';
import { EN_RACES } from './races';
import { EN_SHOP } from './shop';
import { EN_STORE } from './store';

/** The table's files by name. */
export const EN_TOPICS: Record<string, TextTable> = {
  account: EN_ACCOUNT,
  career: EN_CAREER,
  cargo: EN_CARGO,
  cargoRadio: EN_CARGO_RADIO,
  cars: EN_CARS,
  chase: EN_CHASE,
  dailyMission: EN_DAILY_MISSION,
  driving: EN_DRIVING,
  firstRun: EN_FIRST_RUN,
  garage: EN_GARAGE,
  heist: EN_HEIST,
  leagues: EN_LEAGUES,
  levelsCity: EN_LEVELS_CITY,
  levelsPolice: EN_LEVELS_POLICE,
  levelsRacing: EN_LEVELS_RACING,
  levelsRoad: EN_LEVELS_ROAD,
  levelsWeather: EN_LEVELS_WEATHER,
  menus: EN_MENUS,
  online: EN_ONLINE,
  parts: EN_PARTS,
  profile: EN_PROFILE,
  races: EN_RACES,
  shop: EN_SHOP,
  store: EN_STORE,
};

export const EN: TextTable = Object.assign({}, ...Object.values(EN_TOPICS));
