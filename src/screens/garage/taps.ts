import { inRect, type Point } from '../../core/geometry';
import { MP } from '../../drive/racers';
import { garage } from '../../garage/state';
import { GARAGE_BACK, garCarousel } from '../../garage/tabs';
import { crewTap } from '../../league/crew/speech';
import { go, navBack, navPush } from '../../shell/navigation';
import { NAV } from '../../shell/state';
import { carouselTap } from './carousel';
import { gridTap } from './grid';
import { airkGarTap } from './hornPicker';
import { DYNO_BTN, TAB_CARS, TUNE_BTN, YG } from './layout';
import { paintTap } from './paintTab';
import { repairTap } from './repairCard';
import { tabsTap } from './tabs';

/** Garage and car shop are two tabs of one place: going over must not leave the shop on the back stack. */
function switchToCarShop(): void {
  if (NAV.at(-1) === 'cars') NAV.pop();
  go('cars');
}

function topBarTap(g: Point): boolean {
  if (inRect(g, GARAGE_BACK)) navBack();
  else if (inRect(g, TUNE_BTN)) navPush('geartune');
  else if (inRect(g, DYNO_BTN)) navPush('dyno');
  else if (inRect(g, TAB_CARS) && !MP.active) switchToCarShop();
  else return false;
  return true;
}

/** Hands a press on the garage screen to exactly one control, topmost first. */
export function garageTapY(g: Point): void {
  if (crewTap(g) || airkGarTap(g) || topBarTap(g) || tabsTap(g)) return;
  if (garCarousel()) carouselTap(g);
  else if (garage.GTAB === 'paint') paintTap(g);
  else if (!gridTap(g) && !repairTap(g) && g.x < YG.px - 12) garage.GARAGE_SEL = null;
}
