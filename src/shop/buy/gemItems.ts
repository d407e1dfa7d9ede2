import { ev } from '../../account/events';
import { adoptGems, type GemReply, gemsNeededText, gemsText, spendGems } from '../../account/gems';
import { cloudPush, cloudRegister } from '../../account/hooks';
import { hasAccount } from '../../account/server';
import { GEMS } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { finite, isCount, isOneOf, own } from '../../core/json';
import { clamp } from '../../core/math';
import { garageFx, tellCarShop } from '../../garage/feedback';
import { saveShop } from '../../garage/saves';
import { garage, type PurchaseItem } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { GEM_RATE, gemFullFor } from '../../rules/money';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { showMsg } from '../../vehicle/message';
import { vehicle } from '../../vehicle/state';
import { deliverGemItem } from './gemDelivery';
import { type GemMark, gemBekAnahtar, gemBekOku, gemBekYaz, SHARE_OPEN } from './gemMarks';
import { gemNeedFor, gemPriceOf } from './price';

/** One attempt to pay an item with gems. */
interface Attempt {
  meta: PurchaseItem;
  price: number;
  run: () => void;
  /** The car that it stays bound to, whatever the player does meanwhile. */
  car: string;
  /** The coins offered, and the gems for the rest. */
  coin: number;
  need: number;
  markKey: string;
  /** What an earlier attempt left. */
  earlier: GemMark | undefined;
}

function complain(message: string): void {
  garageFx(0, message, INK.red);
  if (shell.SCREEN === 'cars') tellCarShop(message, 2.6);
}

/** Opens the gem shop, where it says how many gems are needed. */
export function openGemShop(need: number, advice = ''): void {
  GEMS.err = gemsNeededText(need) + advice;
  navPush('gemshop');
}

/** For a purchase already on record the first attempt's share counts; otherwise never more than was offered. */
function coinShare({ coin, earlier }: Attempt, reply: GemReply): number {
  if (!reply.already) return clamp(finite(reply.coin, coin), 0, coin);
  return Math.max(0, finite(reply.coins, earlier && earlier.c >= 0 ? earlier.c : coin));
}

function onPaid(attempt: Attempt, reply: GemReply): void {
  adoptGems(reply);
  const share = coinShare(attempt, reply);
  const delivered = deliverGemItem(attempt.meta, attempt.car, attempt.price, share, attempt.run);
  if (!delivered) ev('gem_teslim_yok');
  gemBekYaz(attempt.markKey, delivered ? null : share);
  saveShop();
  cloudPush();

  if (delivered) {
    const gems = reply.already ? '' : ` + 💎 ${gemsText(finite(reply.gemsUsed, attempt.need))}`;
    showMsg(`${_L('Satın alındı')} · 🪙 ${fmtMoney(share)}${gems}`, INK.gem, 3);
    return;
  }
  const message =
    garage.MONEY < share
      ? `${_L('Yetersiz bakiye — 🪙')} ${fmtMoney(share)}${_L(' gerekli.')}`
      : _L('İŞLEM YAPILAMADI — TEKRAR DENE');
  complain(message);
}

/** The server's price ("fiyat") is higher than what was shown. The next dialog counts its gems by that one. */
function takeServerPrice({ markKey, coin }: Attempt, reply: GemReply): void {
  adoptGems(reply);
  if (isCount(reply.need)) GEMS.asked[markKey] = coin + reply.need * GEM_RATE;
}

function onRefused(attempt: Attempt, reply: GemReply): void {
  const { error } = reply;
  // Only these refusals promise that no gems were taken.
  if (isOneOf(['gems', 'nogem', 'notown', 'fiyat'], error) && !attempt.earlier) gemBekYaz(attempt.markKey, null);

  // The server's save may hold what is missing here: the next push brings it.
  if (isOneOf(['nogem', 'notown'], error)) {
    markUnsaved();
    cloudPush();
  }
  if (error === 'fiyat') takeServerPrice(attempt, reply);
  if (error === 'gems') {
    adoptGems(reply);
    openGemShop(finite(reply.need) || attempt.need);
  } else if (error === 'notown') complain(_L('Bu araç garajında değil — kayıt yenileniyor'));
  else if (isOneOf(['schema', 'skin', 'kind'], error)) complain(_L('GEM SİSTEMİ SUNUCUDA HAZIR DEĞİL'));
  else complain(_L('İŞLEM YAPILAMADI — TEKRAR DENE'));
}

/**
 * Pays an item with `coinPay` coins (null: all there are) and gems for the rest. Only the server spends gems;
 * the item is delivered when it has answered.
 */
export function gemBuyItem(
  meta: PurchaseItem,
  price: number,
  run: () => void,
  _label: string,
  coinPay: number | null = null,
): void {
  const coin = clamp(coinPay ?? garage.MONEY, 0, price);
  const gemPrice = gemPriceOf(meta, price);
  const need = coinPay === null ? gemNeedFor(price, gemPrice).need : gemFullFor(gemPrice - coin);
  const car = meta.car || vehicle.CAR;
  const markKey = gemBekAnahtar(meta, car);
  const attempt: Attempt = { meta, price, run, car, coin, need, markKey, earlier: own(gemBekOku(), markKey) };

  if (GEMS.bal < need && !attempt.earlier) {
    openGemShop(need, _L(' — paket seç'));
    return;
  }
  if (!hasAccount()) {
    complain(_L('SUNUCUYA BAĞLANILAMADI'));
    cloudRegister();
    return;
  }
  if (GEMS.busy) return;

  gemBekYaz(markKey, SHARE_OPEN);
  GEMS.ucus = wallNow();
  const order = { kind: meta.kind, id: meta.id ?? '', lvl: Math.trunc(meta.lvl ?? 0), coin, car, need };
  void spendGems(order, (reply) => {
    if (!reply) complain(_L('BAĞLANTI HATASI'));
    else if (reply.ok) storeTogether(() => onPaid(attempt, reply));
    else onRefused(attempt, reply);
  });
}
