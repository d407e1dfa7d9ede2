/*
 * Holds the thirty levels of the escape series as rows of title, goal and settings, built anew on
 * each call so that changing one result leaves the next untouched. `units` packs the police
 * figures of a row and gives every level the same `pin`. The rows get harder in steps: the first
 * seven ask for the easy tables, the EMP comes in with the sixth, and from the sixteenth on its
 * two timings shrink or hold from row to row. Rows 15 and 30 are the finals with the plane; they
 * have a shorter `kacisT` and leave out `atkK` and `tipler`, so both keys exist but hold
 * undefined.
 */
import type { EscapeLevel } from '../../drive/types/police';
import { _T } from '../../i18n/text';

/** Unless a row says otherwise: normal traffic, no plane, the hard base tables. */
type Usual = 'trafik' | 'ucak' | 'tabana';
/**
 * Takes the name and the three usual settings out of EscapeLevel, then adds those three back as
 * optional. A row therefore states only its exceptions: the first one gives `tabana` but neither
 * `trafik` nor `ucak`, and whoever turns rows into levels has to fill the gaps. The name is the
 * row's first element, so writing `ad` among the settings is a type error. A new required field in
 * EscapeLevel must be added to every row before this compiles, unless it joins `Usual`. In the
 * rows, `tipler` has one entry for each car in `cops` wherever it is given; keep the two in step.
 */
type EscapeRow = [title: string, goal: string, settings: Omit<EscapeLevel, 'ad' | Usual> & Partial<Pick<EscapeLevel, Usual>>];

/** The police: most cars at once, speed factor, damage of a hit, factor on the waits between attacks, roles. */
const units = (cops: number, spd: number, dmg: number, atkK?: number, tipler?: number[]): EscapeLevel['polis'] => ({ cops, spd, dmg, pin: 5, atkK, tipler });

/** The fugitive series. */
// biome-ignore format: one level a line
export const escapeRows = (): EscapeRow[] => [
  [_T('Yanlış Zaman, Yanlış Yer'), _T('İki ekip peşinde: yakalanmadan dayan'), { harita: ['us3d'], hava: 'acik', kacisT: 60, polis: units(2, 1, 0.12, 1.5, [0,1]), emp: false, tabana: 'kolay' }],
  [_T('Benzinlikte Kıvılcım'), _T('Önüne kıran ekipten sıyrıl, patlamadan uzak dur'), { harita: ['eu3d'], hava: 'acik', kacisT: 70, polis: units(2, 1.03, 0.16, 1.2, [0,1]), emp: false, tabana: 'kolay', yik: [{ t: 'Y1', f: 0.5 }] }],
  [_T('Farları Söndür'), _T('Çöl gecesinde üç ekibi atlat'), { harita: ['us3d'], hava: 'gece', kacisT: 75, polis: units(3, 1.05, 0.2, 1, [0,1,1]), emp: false, tabana: 'kolay', yik: [{ t: 'Y1B', f: 0.5 }] }],
  [_T('Su Kulesi'), _T('Fırtınada kaç; kule devrilirken altında kalma'), { harita: ['fjord'], hava: 'firtina', kacisT: 80, polis: units(3, 1.06, 0.24, 0.9, [0,1,1]), emp: false, tabana: 'kolay', yik: [{ t: 'Y2', f: 0.5 }] }],
  [_T('İki Kıta Arası'), _T('Boğaz trafiğinde üç ekibe izini kaybettir'), { harita: ['bogaz3d'], hava: 'acik', kacisT: 85, polis: units(3, 1.08, 0.28, 0.8, [0,1,1]), emp: false, tabana: 'kolay', yik: [{ t: 'Y1', f: 0.5 }] }],
  [_T('Zıpkın'), _T("Artık EMP'leri var: nişan alırlarken şerit değiştir"), { harita: ['eu3d'], hava: 'acik', kacisT: 90, polis: units(3, 1.1, 0.38, 0.75, [0,1,1]), emp: true, tabana: 'kolay', yik: [{ t: 'Y1B', f: 0.5 }] }],
  [_T('Kiraz Çiçekleri Altında'), _T('Yoğun trafikte dört ekipten kurtul'), { harita: ['jp3d'], hava: 'acik', kacisT: 95, polis: units(4, 1.1, 0.46, 0.7, [0,1,1,1]), emp: true, trafik: 'yogun', tabana: 'kolay', yik: [{ t: 'Y2', f: 0.5 }] }],
  [_T('Kırmızı Bülten'), _T('Şaka bitti: gece ekipleri sert vuruyor'), { harita: ['eu3d'], hava: 'gece', kacisT: 100, polis: units(4, 1.1, 0.56, 0.65, [0,1,1,1]), emp: true, yik: [{ t: 'Y1', f: 0.45 }] }],
  [_T('Fiyortta Kapan'), _T('Fırtınada dört ekip, her darbe ağır'), { harita: ['fjord'], hava: 'firtina', kacisT: 110, polis: units(4, 1.14, 0.82, 0.6, [0,1,1,1]), emp: true, yik: [{ t: 'Y1B', f: 0.5 }] }],
  [_T('Köprüden Önce Son Çıkış'), _T('Önünü kesenlere takılma, hızını düşürme'), { harita: ['bogaz3d'], hava: 'acik', kacisT: 110, polis: units(4, 1.16, 0.85, 0.5, [0,1,1,1]), emp: true, yik: [{ t: 'Y1', f: 0.55 }] }],
  [_T('Neon Otoyol'), _T('Gece trafiğini kalkan yap; tek darbe yeter'), { harita: ['us3d'], hava: 'gece', kacisT: 115, polis: units(4, 1.16, 1, 0.5, [0,1,1,1]), emp: true, trafik: 'yogun', yik: [{ t: 'Y1', f: 0.5 }] }],
  [_T('Kum ve Şimşek'), _T('Fırtınada iki yıkımın arasından geç'), { harita: ['us3d'], hava: 'firtina', kacisT: 120, polis: units(4, 1.18, 1.12, 0.35, [0,1,1,1]), emp: true, yik: [{ t: 'Y1B', f: 0.3 }, { t: 'Y2', f: 0.65 }] }],
  [_T('Doğu Ekspresi Kaçağı'), _T('Sıkışık trafikte enkazdan enkaza kaç'), { harita: ['jp3d'], hava: 'acik', kacisT: 130, polis: units(4, 1.22, 1.3, 0.3, [0,1,1,1]), emp: true, trafik: 'yogun', yik: [{ t: 'Y2', f: 0.3 }, { t: 'Y1B', f: 0.65 }] }],
  [_T('Sınıra Az Kala'), _T('Gece boyu dayan: uçak yarın seni bekliyor'), { harita: ['eu3d'], hava: 'gece', kacisT: 134, polis: units(4, 1.2, 1.32, 0.35, [0,1,1,1]), emp: true, yik: [{ t: 'Y1', f: 0.3 }, { t: 'Y1B', f: 0.6 }] }],
  [_T('Final: Kargo Kapısı'), _T('Ekipleri atlat, inen uçağın rampasına gir'), { harita: ['eu3d'], hava: 'acik', kacisT: 65, polis: units(3, 1.14, 0.5), emp: true, empIlk: 5, empAra: 3, ucak: true }],
  [_T('Yeniden Aranıyor'), _T('Döndüğünü duydular: çölde dört ekip bekliyor'), { harita: ['us3d'], hava: 'acik', kacisT: 130, polis: units(4, 1.22, 1.3, 0.35, [0,1,1,1]), emp: true, empIlk: 6, empAra: 8, yik: [{ t: 'Y1', f: 0.3 }, { t: 'Y2', f: 0.65 }] }],
  [_T('Kuzey Rüzgârı'), _T('Fırtınada iki benzinlik, dört ekip, tek yol'), { harita: ['fjord'], hava: 'firtina', kacisT: 132, polis: units(4, 1.22, 1.34, 0.34, [0,1,1,1]), emp: true, empIlk: 5.85, empAra: 7.75, yik: [{ t: 'Y1B', f: 0.35 }, { t: 'Y1', f: 0.7 }] }],
  [_T('Martılar Şahit'), _T('Boğaz boyunca zıpkınlardan sıyrıl'), { harita: ['bogaz3d'], hava: 'acik', kacisT: 133, polis: units(4, 1.23, 1.38, 0.33, [0,1,1,1]), emp: true, empIlk: 5.7, empAra: 7.5, yik: [{ t: 'Y2', f: 0.3 }, { t: 'Y1B', f: 0.62 }] }],
  [_T('Yükselen Güneş'), _T('Kalabalık otoyolda ekiplere boşluk bırakma'), { harita: ['jp3d'], hava: 'acik', kacisT: 135, polis: units(4, 1.24, 1.4, 0.32, [0,1,1,1]), emp: true, empIlk: 5.55, empAra: 7.25, trafik: 'yogun', yik: [{ t: 'Y1', f: 0.3 }, { t: 'Y2', f: 0.65 }] }],
  [_T('Domino'), _T('Gece üç yıkım art arda: hiçbirine yakalanma'), { harita: ['eu3d'], hava: 'gece', kacisT: 136, polis: units(4, 1.24, 1.44, 0.31, [0,1,1,1]), emp: true, empIlk: 5.4, empAra: 7, yik: [{ t: 'Y1B', f: 0.25 }, { t: 'Y1', f: 0.5 }, { t: 'Y2', f: 0.75 }] }],
  [_T('Şehir Uyumuyor'), _T('Gece trafiği kilit, zıpkınlar hazır'), { harita: ['us3d'], hava: 'gece', kacisT: 138, polis: units(4, 1.25, 1.46, 0.3, [0,1,1,1]), emp: true, empIlk: 5.25, empAra: 6.75, trafik: 'yogun', yik: [{ t: 'Y2', f: 0.3 }, { t: 'Y1B', f: 0.65 }] }],
  [_T('Kuzeyin Gazabı'), _T('Fırtınada üç enkazı ve dört ekibi aş'), { harita: ['fjord'], hava: 'firtina', kacisT: 139, polis: units(4, 1.25, 1.48, 0.29, [0,1,1,1]), emp: true, empIlk: 5.1, empAra: 6.5, yik: [{ t: 'Y1', f: 0.25 }, { t: 'Y2', f: 0.5 }, { t: 'Y1B', f: 0.75 }] }],
  [_T('Akşam Köprüsü'), _T("İş çıkışı trafiğinde Boğaz'dan sıvış"), { harita: ['bogaz3d'], hava: 'acik', kacisT: 141, polis: units(4, 1.26, 1.5, 0.28, [0,1,1,1]), emp: true, empIlk: 4.95, empAra: 6.25, trafik: 'yogun', yik: [{ t: 'Y1B', f: 0.3 }, { t: 'Y1', f: 0.65 }] }],
  [_T('Dağın Gölgesinde'), _T('Yoğun trafikte üç yıkım: gözünü yoldan ayırma'), { harita: ['jp3d'], hava: 'acik', kacisT: 142, polis: units(4, 1.26, 1.52, 0.27, [0,1,1,1]), emp: true, empIlk: 4.8, empAra: 6, trafik: 'yogun', yik: [{ t: 'Y2', f: 0.25 }, { t: 'Y1', f: 0.5 }, { t: 'Y1B', f: 0.78 }] }],
  [_T('Karartma Gecesi'), _T('Zıpkınlar sıklaştı: aynı şeritte oyalanma'), { harita: ['eu3d'], hava: 'gece', kacisT: 144, polis: units(4, 1.27, 1.54, 0.26, [0,1,1,1]), emp: true, empIlk: 4.65, empAra: 5.75, yik: [{ t: 'Y1', f: 0.25 }, { t: 'Y1B', f: 0.5 }, { t: 'Y2', f: 0.75 }] }],
  [_T('Hortum Yolu'), _T('Fırtına arkanda, enkaz önünde, ekipler yanında'), { harita: ['us3d'], hava: 'firtina', kacisT: 145, polis: units(4, 1.27, 1.56, 0.26, [0,1,1,1]), emp: true, empIlk: 4.5, empAra: 5.5, yik: [{ t: 'Y1B', f: 0.25 }, { t: 'Y2', f: 0.5 }, { t: 'Y1', f: 0.75 }] }],
  [_T('Buz Gibi Ter'), _T('Fiyort fırtınasında tek temas her şeyi bitirir'), { harita: ['fjord'], hava: 'firtina', kacisT: 147, polis: units(4, 1.28, 1.58, 0.25, [0,1,1,1]), emp: true, empIlk: 4.35, empAra: 5.25, yik: [{ t: 'Y2', f: 0.25 }, { t: 'Y1', f: 0.5 }, { t: 'Y1B', f: 0.75 }] }],
  [_T('Yedi Tepe Alarmda'), _T('Bütün şehir peşinde, trafik de cabası'), { harita: ['bogaz3d'], hava: 'acik', kacisT: 148, polis: units(4, 1.28, 1.58, 0.25, [0,1,1,1]), emp: true, empIlk: 4.2, empAra: 5, trafik: 'yogun', yik: [{ t: 'Y1', f: 0.2 }, { t: 'Y2', f: 0.45 }, { t: 'Y1B', f: 0.7 }] }],
  [_T('Son Gece'), _T('Yarın özgürsün: bu geceyi çiziksiz atlat'), { harita: ['us3d'], hava: 'gece', kacisT: 150, polis: units(4, 1.29, 1.62, 0.24, [0,1,1,1]), emp: true, empIlk: 4.05, empAra: 5, trafik: 'yogun', yik: [{ t: 'Y1B', f: 0.2 }, { t: 'Y1', f: 0.45 }, { t: 'Y2', f: 0.7 }] }],
  [_T('Final: Tek Yön Bilet'), _T('Zıpkın yağmurundan çık, uçağa yetiş'), { harita: ['eu3d'], hava: 'acik', kacisT: 75, polis: units(4, 1.18, 0.7), emp: true, empIlk: 4, empAra: 2.5, ucak: true, yik: [{ t: 'Y1B', f: 0.4 }] }],
];
