/** What is said on the cargo mission's radio: by the driver of the getaway car, and by the pilot. */

import { EN_CARGO_RADIO } from '../../../i18n/tables/en/cargoRadio';

export type Speaker = 'drv' | 'plt';

/** Their call signs, which are the same in every language. */
export const KU_KISI: Record<Speaker, string> = { drv: 'CAR 1', plt: 'CARGO 7' };

/** A line's key in the tables of translations is this and its id. */
export const LINE_KEY = 'ku.dlg.';

type IdOf<Key> = Key extends `${typeof LINE_KEY}${infer Id}` ? Id : never;
export type LineId = IdOf<keyof typeof EN_CARGO_RADIO>;

export interface Line {
  id: LineId;
  who: Speaker;
  /** What the voice says, and its Turkish subtitle. */
  en: string;
  tr: string;
}

const by =
  (who: Speaker) =>
  (id: LineId, tr: string): Line => ({ id, who, en: EN_CARGO_RADIO[`${LINE_KEY}${id}`], tr });
const [drv, plt] = [by('drv'), by('plt')];

/** The lines by the moment that they belong to. */
export const KU_DLG = {
  radio: [drv('radio1', 'Cargo 7, ben Car 1! Polis dört yanımda. O uçak bana şimdi lazım!'), plt('radio2', 'Anlaşıldı, Car 1. Kargo uçağı yolda. Hayatta kal, sakın durma.')],
  yaklasma: [plt('yak1', 'Helal olsun, hepsini atlattın! Kumanda artık sende. Uçağı yola indir, dağa değil.')],
  inis: [plt('inis1', 'Takımları indir, flapları iniş konumuna al, yavaşla. Yolun hemen üstünde burnu hafifçe kaldır.')],
  yukleme: [plt('yuk1', 'Yerdeyiz, yuvarlanıyoruz. Rampayı aç, araba içeri kendi girer.')],
  icerde: [drv('ice1', 'İçerideyim! Rampayı kapat!')],
  kalkis: [plt('kal1', 'Gidiyoruz. Rampa yukarı, flap kalkışa, tam güç. Hız tamam olunca çek, ama burnu fazla kaldırma!')],
  kuyruk: [plt('kuy1', 'Lövyeyi yavaş çek! Kuyruk sürtüyor. Burnu biraz indir.')],
  yetis: [drv('yet1', 'Sana yetişemiyorum! Uçağı yavaşlat!')],
  stall: [plt('stl1', 'Burnu indir! Stola giriyoruz! Lövyeyi ileri it, gaz ver!')],
};

export type Group = keyof typeof KU_DLG;

/** Groups that can be said in several ways. */
export const KU_DLG_VAR: Partial<Record<Group, readonly Line[][]>> = {
  yaklasma: [KU_DLG.yaklasma, [plt('yak1b', 'Bu sürüşten sonra uçuşu da sana bırakırım. Kumanda sende. Dağa varmadan yola in.')]],
};
