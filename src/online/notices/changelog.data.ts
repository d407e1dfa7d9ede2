/*
 * Holds the news of each build as plain data, with its texts passed through _T() where they are
 * written. The build number decides which releases a player has yet to see, while the other fields
 * are there to be shown. A new build needs its own entry at the top, or the test that compares the
 * first entry with the running build fails.
 */
import { _T } from '../../i18n/text';

export interface Release {
  /**
   * Compared with the last build a player has seen: after 537, the releases 547, 541 and 539 are
   * all news.
   */
  vc: number;
  /**
   * Has to equal GAME_VER in the first entry.
   */
  ver: string;
  /** The date as it is shown, in every language. */
  d: string;
  title?: string;
  items: readonly string[];
  outro?: string;
}

/** Listed only where the ad network wants those options offered. */
export const AD_PRIVACY_ITEM = _T('Hesap ayarlarına reklam gizlilik seçenekleri eklendi.');

/** Newest first. The first is this build. */
export const CHANGELOG: readonly Release[] = [
  {
    vc: 547,
    ver: '0.38.40',
    d: '6 Kas 2026',
    title: _T('Garajın artık bulutta'),
    items: [
      _T('Bulut kaydı: paran, araçların ve ilerlemen hesabında saklanır; bağlantı kopsa da kaybolmaz.'),
      _T('Posta kutusu: duyurular ve hediyeler menüdeki 📨 düğmesinde seni bekler.'),
      _T('Günlük giriş ödülü: yedi gün üst üste gel, her gün altın, son gün bir de gem al.'),
      _T('Davet et ve kazan: kodunla katılan arkadaşın hedefe ulaşınca sana sürpriz kutu açılır.'),
      AD_PRIVACY_ITEM,
    ],
    outro: _T('Bir fikrin ya da derdin varsa Ayarlar › HESAP’tan bize yaz. İyi sürüşler!'),
  },
  {
    vc: 541,
    ver: '0.38.34',
    d: '28 Eki 2026',
    items: [
      _T('Yeni yollar: Boğaz, fiyort, Japonya, Amerika ve Avrupa.'),
      _T('Motor sesleri yenilendi: birçok araç artık devre ve gaza göre değişen kendi sesiyle çalışıyor.'),
      _T('Yağmur tünelde kesiliyor, yol içeride yavaş yavaş kuruyor.'),
    ],
  },
  {
    vc: 539,
    ver: '0.38.32',
    d: '21 Eki 2026',
    items: [
      _T('Grafik kalitesi cihazına göre kendiliğinden ayarlanıyor; istersen Ayarlar’dan elle seçebilirsin.'),
      _T('Usta, bir bölümde takıldığında neyin ters gittiğini söylüyor.'),
      _T('Dinamometre: parça taktıkça gücün ve torkun nasıl değiştiğini gör.'),
    ],
  },
];
