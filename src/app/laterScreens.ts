/** The screens that the game's start does without. Their code comes behind the first menu. */

import { inviteScreen } from '../online/rewards/inviteScreen';
import { accountScreen } from '../profile/account/screen';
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
import { missionScreen } from '../screens/mission/screen';
import type { Screen } from '../shell/screen';
import { carShopScreen } from '../shop/cars/screen';
import { gemShopScreen } from '../shop/market/gemShop';
import { nitroMarketScreen } from '../shop/market/nitro';
import { noAdsScreen } from '../shop/market/noAds';
import { skinShopScreen } from '../shop/market/skinScreen';
import type { LaterScreen } from './screens';

export const LATER_SCREENS: Record<LaterScreen, Screen> = {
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

  invite: inviteScreen,

  settings: settingsScreen,
  account: accountScreen,
  avasel: avatarScreen,
  trophies: trophyScreen,

  mplobby: lobbyScreen,
  ghost: ghostScreen,
  mplb: leagueScreen,
  friends: friendsScreen,
  mpcard: playerCardScreen,
  gorev: missionScreen,
};
