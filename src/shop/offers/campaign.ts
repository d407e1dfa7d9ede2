/** The gem campaign: for a while one pack gives more. The server adds the bonus; the game only shows it. */

import { wallNow } from '../../core/clock';
import { fieldsOf, finite } from '../../core/json';
import { twoDigits } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { campaignBonus, type GemPack } from '../../rules/gems';
import { GEM_PACKS } from '../../rules/gems.data';
import type { Campaign } from '../../rules/wire/shop';

export const GK = {
  /** The pack ("ürün"), its bonus in percent, the end in the server's ms, and whether the first purchase is kept. */
  k: null as { urun: string; yuzde: number; bit: number; ilk: boolean } | null,
  /** The server's clock minus the device's, ms. */
  skew: 0,
  /** Game time at which the menu last refreshed the wallet. */
  t: -1e9,
  /** Monotonic time of the last tap on the menu's icon, after which the card is emphasised ("vurgu"). */
  vurguT: -1e9,
};

/** Takes ("al") the campaign of the wallet's answer; anything that is none ends the running one. */
export function gkAl(campaign: unknown): void {
  const { urun, ilk, ...figures } = fieldsOf<Campaign>(campaign);
  const [yuzde, bit, now] = [figures.yuzde, figures.bit, figures.now].map((figure) => finite(figure, Number.NaN));
  const pack = GEM_PACKS.find(({ id }) => id === urun);
  const valid = pack && Number.isInteger(yuzde) && yuzde >= 1 && yuzde <= 100 && bit > now;
  GK.k = valid ? { urun: pack.id, yuzde, bit, ilk: ilk === 1 } : null;
  if (valid) GK.skew = now - wallNow();
}

/** The time that is left ("kalan"), ms. */
export const gkKalan = (): number => (GK.k ? GK.k.bit - wallNow() - GK.skew : 0);

export const gkAktif = (): boolean => gkKalan() > 0;

export const gkBonus = ({ id, gems }: GemPack): number =>
  GK.k?.urun === id && gkAktif() ? campaignBonus(gems, GK.k.yuzde) : 0;

/** Fills the percentage into a translated text. */
export const withPercent = (text: string, percent: number): string => text.replace('{P}', String(percent));

/** The badge ("rozet"). */
export const gkRozet = (): string => (GK.k ? withPercent(_L('+%{P}'), GK.k.yuzde) : '');

const wholeSeconds = (ms: number): number => Math.max(0, Math.ceil(ms / 1000));

/** A countdown ("sayaç") in minutes and seconds. */
export function nySayac(ms: number): string {
  const seconds = wholeSeconds(ms);
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}

/** The same with hours, however many. */
export function gkSayac(ms: number): string {
  const seconds = wholeSeconds(ms);
  return `${twoDigits(Math.floor(seconds / 3600))}:${nySayac(1000 * (seconds % 3600))}`;
}
