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
 *     kaplama    livery        jant               rim            takmak      fit            kupa      trophy
 *     sn, saniye s             dk                 min            litre       L              km/s      km/h
 */
import type { TextTable } from '../../state';
import { career } from './career';
import { cars } from './cars';
import { driving } from './driving';
import { firstRun } from './firstRun';
import { garage } from './garage';
import { levelsCity } from './levelsCity';
import { levelsPolice } from './levelsPolice';
import { levelsRacing } from './levelsRacing';
import { levelsRoad } from './levelsRoad';
import { levelsWeather } from './levelsWeather';
import { menus } from './menus';
import { parts } from './parts';
import { profile } from './profile';
import { shop } from './shop';

/** The table's files by name. */
export const EN_TOPICS: Record<string, TextTable> = {
  career,
  cars,
  driving,
  firstRun,
  garage,
  levelsCity,
  levelsPolice,
  levelsRacing,
  levelsRoad,
  levelsWeather,
  menus,
  parts,
  profile,
  shop,
};

export const EN: TextTable = Object.assign({}, ...Object.values(EN_TOPICS));
