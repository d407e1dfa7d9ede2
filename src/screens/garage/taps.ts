import { inRect, type Point } from '../../core/geometry';
import { garage } from '../../garage/state';
import { garOnizlemeBitir } from '../../garage/variants';
import { crewTap } from '../../league/hooks';
import { MP } from '../../multiplayer/state';
import { kfxTap } from '../../render/fx/skins/garageWindow';
import { navBack, navPush } from '../../shell/navigation';
import { NAV, shell } from '../../shell/state';
import { carouselTap } from './carousel';
import { gridTap } from './grid';
import { airkGarTap, airkHpTap } from './hornPicker';
import { DYNO_BTN, GARAGE_BACK, TAB_CARS, TUNE_BTN, YG } from './layout';
import { paintTap } from './paintTab';
import { repairTap } from './repairCard';
import { garCarousel, tabsTap } from './tabs';

/** Garage and car shop are two tabs of one place: going over must not leave the shop on the back stack. */
function switchToCarShop(): void {
  if (NAV.at(-1) === 'cars') NAV.pop();
  shell.SCREEN = 'cars';
}

function topBarTap(g: Point): boolean {
  if (inRect(g, GARAGE_BACK)) {
    garOnizlemeBitir();
    navBack();
  } else if (inRect(g, TUNE_BTN)) navPush('geartune');
  else if (inRect(g, DYNO_BTN)) navPush('dyno');
  else if (inRect(g, TAB_CARS) && !MP.active) switchToCarShop();
  else return false;
  return true;
}

/** Hands a press on the garage screen to exactly one control, topmost first. */
export function garageTapY(g: Point): void {
  if (kfxTap(g) || airkHpTap(g) || crewTap(g) || airkGarTap(g) || topBarTap(g) || tabsTap(g)) return;
  if (garCarousel()) carouselTap(g);
  else if (garage.GTAB === 'paint') paintTap(g);
  else if (!gridTap(g) && !repairTap(g) && g.x < YG.px - 12) garage.GARAGE_SEL = null;
}
