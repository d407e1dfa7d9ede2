import { _T } from '../../i18n/text';
import type { LevelRow } from './rows';

/** The police chapter: escapes on six lanes. The distance sizes time and fuel; it is no finish line. */
// biome-ignore format: one level a line
export const pursuitRows = (): LevelRow[] => [
  [_T('Dur İhtarı'), _T('İki ekip peşinde: arayı aç ve izini kaybettir'), { goalDist: 2000, traf: { gap: 850, v0: 45, solo: true }, polis: { cop: 0.78, pack: 2 } }],
  [_T('Aynadaki Mavi'), _T('Sıkıştıran ekipten şerit değiştirerek sıyrıl'), { goalDist: 2400, traf: { gap: 820, v0: 46, solo: true }, polis: { cop: 0.84, pack: 2 } }],
  [_T('Gece Devriyesi'), _T('Karanlıkta üç ekip: yavaşlarsan kelepçe hazır'), { goalDist: 2800, night: true, traf: { gap: 800, v0: 48, solo: true }, polis: { cop: 0.88, pack: 3 } }],
  [_T('Toz Duman'), _T('Yol tıkanınca toprak bankete kaç'), { goalDist: 3200, traf: { gap: 780, v0: 50, solo: true }, polis: { cop: 0.94, pack: 3 } }],
  [_T('Islak Sirenler'), _T('Yağmurda üç ekip: kaymadan uzaklaş'), { goalDist: 3400, rain: true, traf: { gap: 760, v0: 50, solo: true }, polis: { cop: 0.96, pack: 3 } }],
  [_T('Telsiz Anonsu'), _T('Hamleyi telsizden duy, ters şeride geç'), { goalDist: 3800, traf: { gap: 740, v0: 52, solo: true }, polis: { cop: 1.0, pack: 3 } }],
  [_T('Çember Daralıyor'), _T('Gece ekipleri senin kadar hızlı: hata yapma'), { goalDist: 4200, night: true, traf: { gap: 720, v0: 54, solo: true }, polis: { cop: 1.03, pack: 3 } }],
  [_T('Sağanakta Sürek Avı'), _T('Islak yolda görsel teması kopar'), { goalDist: 4600, rain: true, traf: { gap: 700, v0: 54, solo: true }, polis: { cop: 1.05, pack: 3 } }],
  [_T('Bütün Birimler'), _T('En hızlı ekipler çağrıldı: gazdan ayağını çekme'), { goalDist: 5200, traf: { gap: 660, v0: 56, solo: true }, polis: { cop: 1.08, pack: 3 } }],
  [_T('Final: Hayalet'), _T('Şehrin bütün sirenlerini geceye göm'), { goalDist: 6000, night: true, traf: { gap: 620, v0: 58, solo: true }, polis: { cop: 1.1, pack: 3 } }],
];

/** The police series; `o` holds only what differs from the series' defaults. */
// biome-ignore format: one level a line
export const chaseRows = (): LevelRow[] => [
  [_T('İlk Devriye'), _T('Kaçağa yetiş, peşini bırakma ve durdur'), { takip: { sev: 0, harita: 'us', suclu: 'rx7', o: { followNeed: 70, loseT: 45, chaseCap: 70, range: 60, thCap: 0.93, thRelChase: 0.88, kafaOn: false, nitroOn: false, evadeP: 0.15, fakeP: 0.05, thBurstK: 1.05, hitCivil: 8 } } }],
  [_T('Bariyere Doğru'), _T('Yanına gir, kaçağı kenara sıkıştır'), { takip: { sev: 0, harita: 'eu', suclu: 'supra', ipucu: 'sq', o: { followNeed: 85, loseT: 35, chaseCap: 60, range: 52, thCap: 0.95, kafaOn: false, nitroOn: false, evadeP: 0.25, fakeP: 0.1, thBurstK: 1.08, hitCivil: 10 } } }],
  [_T('Gece İhbarı'), _T('Karanlıkta stoplarını kaybetme, kaçağı durdur'), { night: true, takip: { sev: 0, harita: 'us', suclu: 'rx7', o: { followNeed: 100, loseT: 22, chaseCap: 45, nitroOn: false, evadeP: 0.3, thBurstK: 1.1, hitCivil: 12 } } }],
  [_T('Fiyortta Manevra'), _T('Islak yolda arka çamurluğuna dokun, döndür'), { rain: true, takip: { sev: 0, harita: 'fj', suclu: 'supra', ipucu: 'pit', o: { followNeed: 110, loseT: 20, chaseCap: 42, nitroOn: false, evadeP: 0.35 } } }],
  [_T('Köprüde Kapan'), _T('Önüne geç, çivili şeridi yoluna ser'), { takip: { sev: 0, harita: 'bg', suclu: 'rx7', ipucu: 'spike', o: { followNeed: 120, loseT: 18, chaseCap: 40, spkLives: 4 } } }],
  [_T('Kalabalığa Karıştı'), _T('Yoğun trafikte sivillere çarpmadan yakala'), { takip: { sev: 0, harita: 'us', suclu: 'supra', o: { trfGap: 165, trfCap: 9, hitCivil: 15, kafaDv: 19, rankFast: 55, rankSlow: 140 } } }],
  [_T('Eski Yarışçı'), _T('Bu seferki işini biliyor: gece boyu ensesinde kal'), { night: true, takip: { sev: 2, harita: 'eu', suclu: 'rx7', o: {} } }],
  [_T('Destek Yok'), _T('Ekipler uzakta: kaçağı tek başına durdur'), { takip: { sev: 2, harita: 'jp', suclu: 'supra', o: { npcOn: false } } }],
  [_T('Kuzey Fırtınası'), _T('Gece, yağmur ve gözü kara bir kaçak'), { night: true, rain: true, takip: { sev: 2, harita: 'fj', suclu: 'rx7', o: {} } }],
  [_T('Final: Çetenin Şoförü'), _T('Nitrosu dolu, sinyali yalan: süre bitmeden yakala'), { night: true, rain: true, takip: { sev: 2, harita: 'eu', suclu: 'supra', o: { maxT: 240, loseT: 12, range: 34, evadeP: 0.8, fakeP: 0.35, nitroLives: 3, nitroMax: {1:1,2:2,3:3}, thBurstK: 1.25 } } }],
  [_T('Otoyolda Firar'), _T('Gece trafiğinde makas atan kaçağı durdur'), { night: true, takip: { sev: 2, harita: 'us', suclu: 'rx7', o: { trfGap: 165, trfCap: 9, evadeP: 0.8, thBurstK: 1.25, loseT: 14, range: 36 } } }],
  [_T("Boğaz'da Aldatmaca"), _T('Sinyaline kanma, tekerine bak'), { night: true, takip: { sev: 2, harita: 'bg', suclu: 'supra', o: { fakeP: 0.35, evadeP: 0.8, thBurstK: 1.26, loseT: 13, range: 35 } } }],
  [_T('Yalnız Kurt'), _T('Gece vardiyasında tek ekip sensin'), { night: true, takip: { sev: 2, harita: 'eu', suclu: 'rx7', o: { npcOn: false, evadeP: 0.82, thBurstK: 1.27, loseT: 13, range: 35 } } }],
  [_T('Sis ve Siren'), _T('Yağmurlu gecede, trafiğin içinde izini yitirme'), { night: true, rain: true, takip: { sev: 2, harita: 'fj', suclu: 'supra', o: { trfGap: 165, trfCap: 9, evadeP: 0.82, fakeP: 0.35, thBurstK: 1.28, loseT: 12, range: 34 } } }],
  [_T('Final: Büyük Patron'), _T('Yıllardır aranıyor: bu gece dosyayı kapat'), { night: true, rain: true, takip: { sev: 2, harita: 'eu', suclu: 'rx7', o: { maxT: 240, loseT: 11, range: 33, evadeP: 0.85, fakeP: 0.4, nitroLives: 3, nitroMax: {1:1,2:2,3:3}, thBurstK: 1.3, trfGap: 165, trfCap: 9 } } }],
];

/** The team chase with the EMP. */
// biome-ignore format: one level a line
export const teamChaseRows = (): LevelRow[] => [
  [_T('Yeni Oyuncak'), _T('EMP ile kaçağı yavaşlat, ekip önünü kessin'), { takip: { sev: 0, harita: 'us', suclu: 'rx7', emp: 1, o: {} } }],
  [_T('Pas Ver'), _T('Atışı tuttur, ekip arkadaşına geç ve yolu kapat'), { takip: { sev: 0, harita: 'eu', suclu: 'supra', emp: 1, o: {} } }],
  [_T('Islak Devre'), _T("Yağmurda menzile gir, EMP'yi boşa harcama"), { rain: true, takip: { sev: 0, harita: 'fj', suclu: 'rx7', emp: 1, o: {} } }],
  [_T("Boğaz'da Karartma"), _T('Gece kaçağın motorunu sustur, önünü kes'), { night: true, takip: { sev: 0, harita: 'bg', suclu: 'supra', emp: 1, o: {} } }],
  [_T('Kalabalıkta Nişan'), _T('Trafiğin arasından temiz bir atış bul'), { takip: { sev: 0, harita: 'jp', suclu: 'rx7', emp: 1, o: { trfGap: 165, trfCap: 9 } } }],
  [_T('Çölde Kıskaç'), _T('Hızlı kaçağı gece iki ekiple araya al'), { night: true, takip: { sev: 2, harita: 'us', suclu: 'supra', emp: 1, o: {} } }],
  [_T('Yıldırım Ekibi'), _T('Sağanakta yavaşlat, kaçmadan önünü kes'), { rain: true, takip: { sev: 2, harita: 'eu', suclu: 'rx7', emp: 1, o: {} } }],
  [_T('Kuzey Işıkları'), _T('Islak gecede tek atış, tek şans'), { night: true, rain: true, takip: { sev: 2, harita: 'fj', suclu: 'supra', emp: 1, o: {} } }],
  [_T('Sahte Sinyal'), _T('Şaşırtmacaya kanma, doğru şeridi kapat'), { takip: { sev: 2, harita: 'bg', suclu: 'rx7', emp: 1, o: { fakeP: 0.40 } } }],
  [_T('Final: Fişini Çek'), _T('En azılı kaçağı fırtınada ekipçe durdur'), { night: true, rain: true, takip: { sev: 2, harita: 'eu', suclu: 'supra', emp: 1, o: {} } }],
];
