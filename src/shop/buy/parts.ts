import { GEMS } from '../../account/state';
import { equipSound } from '../../audio/sfx/chimes';
import { bijonSes } from '../../audio/sfx/wrench';
import { garageFx } from '../../garage/feedback';
import { upgCost, upgMax } from '../../garage/levels';
import { bodyAvail, bodyImgVar } from '../../garage/parts';
import { gemGarKaydi } from '../../garage/record';
import { saveNeon, saveShop, saveSkins, saveUpg } from '../../garage/saves';
import { garage, NEON, SKIN, UOWN, VIEW } from '../../garage/state';
import { eqViewIdx, partOwned, partVar, wornSkin } from '../../garage/variants';
import { spendCoins } from '../../garage/wallet';
import { _L } from '../../i18n/text';
import { skinGemPrice } from '../../rules/gems';
import { NEON_PRICE } from '../../rules/prices';
import { SKINS } from '../../rules/skins.data';
import { INK, UI } from '../../shell/palette';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import { BODY, GAR_ALL } from '../../vehicle/fitted';
import { UPG, vehicle } from '../../vehicle/state';
import type { UpgradePart } from '../../vehicle/upgrades.data';
import { gemBuySkin } from '../gemsSkins';
import { askBuy } from './dialog';
import { openGemShop } from './gemItems';
import { celebrate, levelLabel, variantLabel } from './partTexts';

// What the buttons of the part panel do. Every action changes and stores first, and sounds and shows after.

function boltOn(): void {
  if (!bijonSes(0)) equipSound();
}

/** Asks to buy the next level of an upgrade. */
export function upgAct(part: UpgradePart): void {
  const level = UOWN[part.key] + 1;
  if (level > upgMax(part.key)) return;
  const price = upgCost(part);
  const unchanged = (): boolean => UOWN[part.key] + 1 === level && upgCost(part) === price;
  askBuy(() => buyUpgrade(part), price, levelLabel(part, level), { kind: 'upg', id: part.key, lvl: level }, unchanged);
}

/** Buys the next level with coins and fits it. */
export function buyUpgrade(part: UpgradePart): void {
  const level = UOWN[part.key] + 1;
  const price = upgCost(part);
  if (level > upgMax(part.key) || garage.MONEY < price) return;
  spendCoins('parca', price, { kind: 'upg', id: part.key, lvl: level, car: garage.GARCUR });
  UOWN[part.key] = level;
  UPG[part.key] = level;
  saveUpg();
  saveShop();
  celebrate(price, _L('YÜKSELTİLDİ: ') + levelLabel(part, level), part.key !== 'paint');
}

/** Fits the next owned level, for free. */
export function equipUpgrade(part: UpgradePart): void {
  if (UPG[part.key] >= UOWN[part.key]) return;
  const level = ++UPG[part.key];
  saveUpg();
  boltOn();
  garageFx(0, _L('TAKILDI: ') + levelLabel(part, level));
}

/** Takes one level off; it stays owned. */
export function removeUpgrade(part: UpgradePart): void {
  if (UPG[part.key] <= 0) return;
  const level = --UPG[part.key];
  saveUpg();
  equipSound();
  garageFx(0, level > 0 ? _L('DÜŞÜRÜLDÜ: ') + levelLabel(part, level) : _L('ÇIKARILDI: ') + _L(part.name));
}

/** A skin is painted on the stock body, so the kit comes off. */
function stripKit(car: string): void {
  if (car === garage.GARCUR) BODY.kit.eq = 0;
  else gemGarKaydi(car).b.kit = { eq: 0, own: GAR_ALL[car]?.b.kit?.own ?? [0] };
  saveShop();
}

function buySkin(skin: string): void {
  const price = skinGemPrice(skin);
  if (GEMS.bal < price) {
    openGemShop(price, _L(' · paket seç'));
    return;
  }
  gemBuySkin(skin, (bought, message) => {
    if (bought) {
      stripKit(SKINS[skin].car);
      // The skin has moved among the owned ones; the old index now names another, with a live buy button.
      VIEW.kit = eqViewIdx('kit');
      equipSound();
    }
    garageFx(0, message, bought ? UI.gold : INK.orange);
  });
}

function takeSkinOff(): void {
  delete SKIN.eq[vehicle.CAR];
  saveSkins();
}

function toggleSkin(skin: string): void {
  const worn = wornSkin() === skin;
  if (worn) takeSkinOff();
  else {
    SKIN.eq[vehicle.CAR] = skin;
    saveSkins();
    stripKit(vehicle.CAR);
  }
  equipSound();
  garageFx(0, (worn ? _L('ÇIKARILDI: ') : _L('TAKILDI: ')) + SKINS[skin].label);
}

function toggleVariant(part: BodyPart, index: number): void {
  const slot = BODY[part.key];
  const fitted = slot.eq === index;
  if (fitted && index === 0) return;
  slot.eq = fitted ? 0 : index;
  VIEW[part.key] = slot.eq;
  saveShop();
  if (fitted) equipSound();
  else boltOn();
  garageFx(0, fitted ? _L('ÇIKARILDI: ') + _L(part.name) : _L('TAKILDI: ') + variantLabel(part, index));
}

/** Does what the variant on show calls for: fits it, takes it off, or asks to buy it. */
export function bodyAct(part: BodyPart): void {
  const index = VIEW[part.key];
  const variant = partVar(part, index);
  if (!variant || !bodyAvail(part, index)) return;
  if (!bodyImgVar(part, index)) {
    garageFx(0, _L("Bu parçanın görseli cihazında yok — Google Play'den güncelle."));
    return;
  }
  if (variant.skin) {
    if (SKIN.own[variant.skin]) toggleSkin(variant.skin);
    else buySkin(variant.skin);
    return;
  }
  if (part.key === 'kit' && wornSkin()) takeSkinOff();
  if (partOwned(part, index)) {
    toggleVariant(part, index);
    return;
  }
  // The preview may have ended by the time of the answer: what is bought is what was asked for.
  const unchanged = (): boolean => !partOwned(part, index) && part.variants[index].price === variant.price;
  const item = { kind: 'body', id: part.key, lvl: index } as const;
  askBuy(() => buyBody(part, index), variant.price, variantLabel(part, index), item, unchanged);
}

/** Buys a variant with coins and fits it. */
export function buyBody(part: BodyPart, index = VIEW[part.key]): void {
  if (index < 0 || !bodyAvail(part, index) || !bodyImgVar(part, index) || partOwned(part, index)) return;
  const { price } = part.variants[index];
  if (garage.MONEY < price) return;
  spendCoins('kasa', price, { kind: 'body', id: part.key, lvl: index, car: garage.GARCUR });
  BODY[part.key].own.push(index);
  BODY[part.key].eq = index;
  VIEW[part.key] = index;
  saveShop();
  celebrate(price, _L('SATIN ALINDI: ') + variantLabel(part, index), true);
}

export function buyNeon(): void {
  if (NEON.own || garage.MONEY < NEON_PRICE) return;
  spendCoins('neon', NEON_PRICE, { kind: 'neon' });
  NEON.own = 1;
  NEON.on = 1;
  saveNeon();
  saveShop();
  celebrate(NEON_PRICE, _L('NEON MONTAJ'), false);
}
