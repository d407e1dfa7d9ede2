/** Who the bots are and what they drive, in rooms and in the career. */
import { own } from '../../core/json';
import { i18n } from '../../i18n/state';

export const BOT_CARS: readonly string[] = ['hatch', 'sahin', 'honda', 'rx7', 'supra', 'r34'];

/** Nicknames are not translated: every language but Turkish shows the English one. */
export const BOT_AD_EN: Readonly<Record<string, string>> = {
  'KEMAL USTA': 'OLD MASTER',
  'DELİ HASAN': 'CRAZY HANK',
  ÇITA: 'CHEETAH',
  'GAZCI RIZA': 'FULL THROTTLE',
  TORNACI: 'THE MACHINIST',
  SESSİZ: 'SILENT',
  'RAKİP EFE': 'RIVAL ACE',
  'DELİ DURAN': 'WILD DUKE',
  ŞİMŞEK: 'LIGHTNING',
  'KARA KEDİ': 'BLACK CAT',
  'GECE KUŞU': 'NIGHT OWL',
  MAKASÇI: 'WEAVER',
  'ASFALT AĞASI': 'ASPHALT KING',
  'TURBO CEMİL': 'TURBO JIM',
};

/** A bot's name (ad) as the player reads it. */
export const botAd = (name: string): string => (i18n.LANG === 'tr' ? name : (own(BOT_AD_EN, name) ?? name));
