/** Every screen by its name. */

import { filmScreen } from '../firstrun/film/screen';
import { shiftPatternScreen } from '../firstrun/pickers/shiftPattern';
import { starterScreen } from '../firstrun/pickers/starter';
import { dailyRewardScreen } from '../online/rewards/dailyScreen';
import { inviteScreen } from '../online/rewards/inviteScreen';
import { accountScreen } from '../profile/account/screen';
import { ownCardScreen } from '../profile/screens/card';
import { avatarScreen } from '../profile/screens/picker';
import { trophyScreen } from '../profile/screens/trophyList';
import { settingsScreen } from '../profile/settings/screen';
import { careerScreen } from '../screens/career/screen';
import { dynoScreen } from '../screens/dyno/screen';
import { playerCardScreen } from '../screens/friends/card';
import { friendsScreen } from '../screens/friends/screen';
import { garageScreen } from '../screens/garage/screen';
import { tuningScreen } from '../screens/garage/tuningScreen';
import { ghostScreen } from '../screens/ghosts/screen';
import { leagueScreen } from '../screens/league/screen';
import { lobbyScreen } from '../screens/lobby/screen';
import { mapChoiceScreen } from '../screens/menu/mapSelect';
import { menuScreen } from '../screens/menu/screen';
import { missionScreen } from '../screens/mission/screen';
import { roomScreen } from '../screens/room/screen';
import type { Screen } from '../shell/screen';
import { type ScreenName, shell } from '../shell/state';
import { carShopScreen } from '../shop/cars/screen';
import { gemShopScreen } from '../shop/market/gemShop';
import { nitroMarketScreen } from '../shop/market/nitro';
import { noAdsScreen } from '../shop/market/noAds';
import { skinShopScreen } from '../shop/market/skinScreen';
import { raceScreen } from './race';

export const SCREENS: Record<ScreenName, Screen> = {
  game: raceScreen,
  menu: menuScreen,
  levels: careerScreen,
  mapselect: mapChoiceScreen,
  garage: garageScreen,
  geartune: tuningScreen,
  dyno: dynoScreen,

  cars: carShopScreen,
  skinshop: skinShopScreen,
  gemshop: gemShopScreen,
  market: nitroMarketScreen,
  noads: noAdsScreen,

  starter: starterScreen,
  shiftsel: shiftPatternScreen,
  intro: filmScreen,
  daily: dailyRewardScreen,
  invite: inviteScreen,

  settings: settingsScreen,
  account: accountScreen,
  pcard: ownCardScreen,
  avasel: avatarScreen,
  trophies: trophyScreen,

  mplobby: lobbyScreen,
  mproom: roomScreen,
  ghost: ghostScreen,
  mplb: leagueScreen,
  friends: friendsScreen,
  mpcard: playerCardScreen,
  gorev: missionScreen,
};

/** The record of the screen on show. */
export const shownScreen = (): Screen => SCREENS[shell.SCREEN];
