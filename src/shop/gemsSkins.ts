import { adoptGems, type GemReply, gemsNeededText, gemsText, spendGems } from '../account/gems';
import { cloudPush, cloudRegister } from '../account/hooks';
import { hasAccount } from '../account/server';
import { GEMS } from '../account/state';
import { markUnsaved } from '../account/unsaved';
import { upgradeBlip } from '../audio/sfx/chimes';
import { finite } from '../core/json';
import { grantSkin } from '../garage/skins';
import { fmtMoney } from '../i18n/figures';
import { _L } from '../i18n/text';
import { skinGemPrice } from '../rules/gems';
import { GEM_TIER } from '../rules/gems.data';
import { SKINS } from '../rules/skins.data';
import { imgOk } from '../shell/images';
import { go, navPush } from '../shell/navigation';
import { SKINSHOP_MSG } from './state';

const SERVER_PRICE_MAX = 100_000;

/** Hears whether the skin was bought, and the text that says so. */
type Outcome = (bought: boolean, message: string) => void;

function tell(message: string, seconds: number): string {
  SKINSHOP_MSG.t = message;
  SKINSHOP_MSG.ttl = seconds;
  return message;
}

/** From the garage, back must lead to the garage; in the market the gem shop is only another tab. */
function showGemShop(fromGarage: boolean): void {
  if (fromGarage) navPush('gemshop');
  else go('gemshop');
}

function onBought(skin: string, reply: GemReply, done: Outcome | undefined): void {
  adoptGems(reply);
  grantSkin(skin);
  upgradeBlip();
  const receipt = `✓ ${SKINS[skin].label}${_L(' alındı ve takıldı · −')}${fmtMoney(finite(reply.price))}${_L(' GEM')}`;
  const message = tell(reply.already ? _L('Bu kaplama zaten sende — takıldı ✓') : receipt, 3);
  markUnsaved();
  cloudPush();
  done?.(true, message);
}

function onRefused(skin: string, reply: GemReply, done: Outcome | undefined): void {
  const { error } = reply;
  const need = finite(reply.need);
  if (error === 'gems' || error === 'fiyat') adoptGems(reply);
  if (error === 'gems') {
    const shortfall = _L('GEM yetersiz (') + fmtMoney(need || skinGemPrice(skin)) + _L(' gerekir) — 💎 GEM sekmesi');
    tell(shortfall, 3);
    done?.(false, shortfall);
    showGemShop(done !== undefined);
    return;
  }
  // The server has another price ("fiyat"): show that one, and send it next time.
  if (error === 'fiyat' && Number.isInteger(need) && need >= 1 && need <= SERVER_PRICE_MAX) GEM_TIER[skin] = need;
  const message =
    error === 'schema' ? _L('GEM sistemi sunucuda henüz açık değil.') : _L('İşlem yapılamadı — tekrar dene.');
  tell(message, 2.5);
  done?.(false, message);
}

/** Buys a skin with gems and puts it on its car. `done` is not called when gems are short or another spend is in flight. */
export function gemBuySkin(skin: string, done?: Outcome): void {
  const price = skinGemPrice(skin);
  const fail = (message: string): void => {
    tell(message, 2.5);
    done?.(false, message);
  };
  // These pictures come with the app: an older app must not sell what it cannot show.
  if ((SKINS[skin].s2 || SKINS[skin].f4) && !imgOk(SKINS[skin].img)) done?.(false, '');
  else if (GEMS.bal < price) {
    tell(_L('GEM yetersiz: ') + gemsText(price - GEMS.bal, _L(' GEM daha gerekir — 💎 GEM sekmesinden paket al')), 3);
    GEMS.err = gemsNeededText(price) + _L(' · paket seç');
    showGemShop(false);
  } else if (!hasAccount()) {
    cloudRegister();
    fail(_L('Sunucuya bağlanılamadı — interneti kontrol et.'));
  } else if (!GEMS.busy) {
    void spendGems({ skin, skinv: 2, gem: price }, (reply) => {
      if (!reply) fail(_L('Bağlantı hatası — tekrar dene.'));
      else if (reply.ok) onBought(skin, reply, done);
      else onRefused(skin, reply, done);
    });
  }
}
