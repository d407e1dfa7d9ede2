/** The screens at a desk: the window that Enter and Escape answer, and what the arrow keys and the wheel leaf through. */

import { monoNow } from '../../core/clock';
import { middleOf } from '../../core/geometry';
import { buyConfirmTap, confirmRects } from '../../garage/buy/dialog';
import { airkHpClose, airkHpOn } from '../../garage/horn/preview';
import { garage } from '../../garage/state';
import { KAYIT_BEKLE } from '../../i18n/state';
import { ligEndHold } from '../../league/hooks';
import { LIG3Q, league, PRIZE_END } from '../../league/state';
import { ML } from '../../multiplayer/state';
import { pinvPopupActive } from '../../online/hooks';
import { ACILIS_YUK, GATE } from '../../online/state';
import { ONAY } from '../../profile/state';
import { kfxHpOn, kfxHpRects, kfxTap } from '../../render/fx/skins/garageWindow';
import { lvsSayfaGit, lvsSayfaN, lvsUygun } from '../../screens/career/listGestures';
import { careerWindowOpen, karDevamGit, karGeriAdim, karHedefGit } from '../../screens/career/navigation';
import { LVW } from '../../screens/career/state';
import { stepCarousel } from '../../screens/garage/carousel';
import { garCarousel } from '../../screens/garage/tabs';
import { MENU_PLAY } from '../../screens/menu/layout';
import { menuTap } from '../../screens/menu/taps';
import { screens } from '../../screens/state';
import { onScreen } from '../../shell/navigation';
import { txtOpen } from '../../shell/widgets/textEntry';
import { GYK, SHOPF } from '../../shop/cars/state';
import { sellConfirmOpen } from '../../shop/hooks';
import { asAdim, asKartAcik, asKartKapat } from '../../shop/showroom/motion';
import { AD_RET } from '../../shop/state';

/** A touchpad sends its wheel in many small steps: so much travel turns one page, and no sooner than this. */
const WHEEL_PAGE = { travel: 40, ms: 160 };

interface Dialog {
  open(): unknown;
  close(): unknown;
  /** What Enter does; without it, Enter closes the window too. */
  confirm?(): unknown;
}

/** Whether something lies over the screen that keeps touches from it; keys and the wheel stop there too. */
export function screenCovered(): boolean {
  const waiting = ACILIS_YUK.on || ML.on || AD_RET.on || KAYIT_BEKLE.on || KAYIT_BEKLE.kilit;
  const barred = GATE.kapi || ONAY.ac || ONAY.kilit || txtOpen();
  const inLeague = league.LIG_DAMAGE || (LIG3Q.on && !LIG3Q.bg) || PRIZE_END.on || ligEndHold();
  return Boolean(waiting || barred || inLeague || pinvPopupActive() || (onScreen('cars') && sellConfirmOpen()));
}

/** Those of the car shop, topmost first. The phone's back button closes them too. */
export const SHOP_WINDOWS: readonly Dialog[] = [
  {
    open: () => onScreen('cars', 'garage') && garage.BUY_CONF,
    close: () => (garage.BUY_CONF = null),
    confirm: () => buyConfirmTap(middleOf(confirmRects().coin)),
  },
  { open: () => onScreen('cars') && SHOPF.panel, close: () => (SHOPF.panel = '') },
  { open: () => onScreen('cars') && asKartAcik(), close: asKartKapat },
];

/** Topmost first. */
const WINDOWS: readonly Dialog[] = [
  { open: () => onScreen('garage') && kfxHpOn(), close: () => kfxTap(middleOf(kfxHpRects().close)) },
  { open: () => onScreen('garage') && airkHpOn(), close: airkHpClose },
  ...SHOP_WINDOWS,
  { open: () => onScreen('levels') && careerWindowOpen(), close: karGeriAdim },
];

const topWindow = (): Dialog | undefined => WINDOWS.find(({ open }) => open());

/** True when there was a window to close. */
export function closeWindow(): boolean {
  const top = topWindow();
  top?.close();
  return top !== undefined;
}

/** Enter, anywhere but in a race. */
export function confirmScreen(): void {
  const top = topWindow();
  if (top) (top.confirm ?? top.close)();
  else if (onScreen('menu')) menuTap({ x: MENU_PLAY.x + 1, y: MENU_PLAY.y + 1 });
  else if (onScreen('levels') && LVW.gor === 'kart') karDevamGit(LVW.hedef);
}

/** One step back (−1) or on through the cars, kits, rims, chapters or pages on show. */
export function leaf(direction: number): void {
  if (topWindow()) return;
  if (onScreen('cars') && !GYK.kat) asAdim(direction);
  else if (onScreen('garage') && garCarousel()) stepCarousel(direction);
  else if (onScreen('levels') && LVW.gor === 'kart') karHedefGit(LVW.hedef + direction);
  else if (onScreen('levels') && lvsUygun()) lvsSayfaGit(screens.LV_PAGE + direction, lvsSayfaN());
}

const wheel = { travel: 0, turnedAt: Number.NEGATIVE_INFINITY };

export function leafByWheel(travel: number): void {
  if (monoNow() - wheel.turnedAt < WHEEL_PAGE.ms) return;
  wheel.travel += travel;
  if (Math.abs(wheel.travel) < WHEEL_PAGE.travel) return;
  leaf(Math.sign(wheel.travel));
  wheel.travel = 0;
  wheel.turnedAt = monoNow();
}
