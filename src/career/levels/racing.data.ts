import { _T } from '../../i18n/text';
import type { LevelRow } from './rows';
import { camera, gset, strip } from './rows';

/** Race week; three lanes unless a level has more. */
// biome-ignore format: one level a line
export const raceWeekRows = (): LevelRow[] => [
  [_T('Mahalle Düellosu'), _T('600 m, tek rakip: yeşili bekle ve önde bitir'), { goalDist: 600, race: { bots: 1, pow: 0.68, react: 1.2, needPos: 1 }, traf: { gap: 800, v0: 50 } }],
  [_T('Üç Kişilik Yol'), _T("900 m, iki rakip: ilk 2'ye gir"), { goalDist: 900, race: { bots: 2, pow: 0.74, react: 1.1, needPos: 2 }, traf: { gap: 400, v0: 48 } }],
  [_T('Kalabalık Grid'), _T("1200 m, üç rakip: trafiğe takılma, ilk 2'ye gir"), { goalDist: 1200, race: { bots: 3, pow: 0.78, react: 1, needPos: 2 }, traf: { gap: 340, v0: 48 } }],
  [_T('Far Selamı'), _T('Gece 1000 m, iki rakip: birinci ol'), { goalDist: 1000, race: { bots: 2, pow: 0.8, react: 0.95, needPos: 1 }, night: true, traf: { gap: 420, v0: 50 } }],
  [_T('Dört Şerit'), _T("1600 m yoğun trafik: boşluğu bul, ilk 2'ye gir"), { goalDist: 1600, race: { bots: 3, pow: 0.82, react: 0.9, needPos: 2 }, lanes: 4, traf: { gap: 240, v0: 50 } }],
  [_T('Hafif Depo'), _T('1200 m, yalnızca 1.2 L: yakıt bitmeden kazan'), { goalDist: 1200, race: { bots: 2, pow: 0.8, react: 0.9, needPos: 1 }, fuel: 1.2, traf: { gap: 500, v0: 50 } }],
  [_T('Yağmur Lastiği'), _T("1400 m ıslak pist: patinajı kes, ilk 2'ye gir"), { goalDist: 1400, race: { bots: 3, pow: 0.86, react: 0.85, needPos: 2 }, rain: true, traf: { gap: 360, v0: 50 } }],
  [_T('Gülümse, Çekiyorum'), _T("1800 m, ortada radar: yavaşla, yine de ilk 2'ye gir"), { goalDist: 1800, race: { bots: 3, pow: 0.88, react: 0.8, needPos: 2 }, traf: { gap: 320, v0: 52 }, radar: [camera(900, 1100, 120)] }],
  [_T('Kısa ve Sert'), _T('800 m, üç rakip: kalkışı kaçırma, birinci ol'), { goalDist: 800, race: { bots: 3, pow: 0.9, react: 0.75, needPos: 1 }, traf: { gap: 600, v0: 52 } }],
  [_T('Final: Cuma Gecesi'), _T('2200 m, dört rakip: tek kupa var, birinci ol'), { goalDist: 2200, race: { bots: 4, pow: 0.94, react: 0.7, needPos: 1 }, night: true, lanes: 4, traf: { gap: 280, v0: 52 } }],
  [_T('Dişli Rakipler'), _T('1000 m: ikisi de senin kadar hızlı, birinci ol'), { goalDist: 1000, race: { bots: 2, pow: 0.98, react: 0.65, needPos: 1 }, traf: { gap: 500, v0: 55 } }],
  [_T('Kar Rallisi'), _T("Karda 1200 m: tutuşu bul, ilk 2'ye gir"), { goalDist: 1200, race: { bots: 2, pow: 0.9, react: 0.8, needPos: 2 }, winter: 1, grip: 0.6, chainOk: true, traf: { gap: 420, v0: 45 } }],
  [_T('Göz Açıp Kapayana Dek'), _T('500 m, üç rakip: vites kaçırmadan birinci ol'), { goalDist: 500, race: { bots: 3, pow: 1, react: 0.6, needPos: 1 }, traf: { gap: 900, v0: 55 } }],
  [_T('Stop Lambası Nehri'), _T("Gece 2000 m sıkışık trafik: ilk 2'ye gir"), { goalDist: 2000, race: { bots: 3, pow: 1, react: 0.6, needPos: 2 }, night: true, lanes: 4, traf: { gap: 230, v0: 55 } }],
  [_T('Çifte Flaş'), _T("2400 m, iki radar: freni zamanla, ilk 2'ye gir"), { goalDist: 2400, race: { bots: 3, pow: 1.02, react: 0.6, needPos: 2 }, lanes: 4, traf: { gap: 300, v0: 55 }, radar: [camera(800, 1000, 125), camera(1700, 1900, 135)] }],
  [_T('Hesaplı Hız'), _T("1600 m, 1.4 L: depoyu kurutmadan ilk 2'ye gir"), { goalDist: 1600, race: { bots: 3, pow: 1, react: 0.6, needPos: 2 }, fuel: 1.4, traf: { gap: 400, v0: 52 } }],
  [_T('Su Perdesi'), _T('Yağmurda 2200 m, dört rakip: birinci ol'), { goalDist: 2200, race: { bots: 4, pow: 1.04, react: 0.55, needPos: 1 }, rain: true, lanes: 4, traf: { gap: 300, v0: 55 } }],
  [_T('Nefes Yarışı'), _T("3000 m tam gaz: motoru yakma, ilk 2'ye gir"), { goalDist: 3000, race: { bots: 4, pow: 1.06, react: 0.55, needPos: 2 }, lanes: 4, traf: { gap: 280, v0: 55 } }],
  [_T('Kara Yağmur'), _T('Islak gecede 2600 m, dört rakip: birinci ol'), { goalDist: 2600, race: { bots: 4, pow: 1.08, react: 0.5, needPos: 1 }, night: true, rain: true, lanes: 4, traf: { gap: 300, v0: 55 } }],
  [_T('Final: Haftanın Kupası'), _T('3600 m, en hızlı dörtlü karşında: birinci ol'), { goalDist: 3600, race: { bots: 4, pow: 1.12, react: 0.5, needPos: 1 }, lanes: 4, traf: { gap: 260, v0: 58 } }],
];

/** The drag strip. The seconds after "S:" become the time that earns that grade. */
// biome-ignore format: one level a line
export const dragRows = (): LevelRow[] => [
  [_T('Çeyrek Mil'), _T('402 m: yeşilde kalk, ikizini geç · S: 22 sn'), { ...strip(402, 22) }],
  [_T('Refleks'), _T('402 m: devri hazır tut, ışığı bekle · S: 20.5 sn'), { ...strip(402, 20.5) }],
  [_T('Yarım Mil'), _T('803 m: vitesi rakipten geç at · S: 30 sn'), { ...strip(803, 30) }],
  [_T('Kırmızı Çizgi'), _T('402 m: kesiciye değmeden çevir · S: 18.5 sn'), { ...strip(402, 18.5) }],
  [_T('Projektörler Altında'), _T('Gece 803 m, tribünler dolu · S: 28 sn'), { ...strip(803, 28), night: true }],
  [_T('Islak Kalkış'), _T('402 m: patinaj çeken kaybeder · S: 23 sn'), { ...strip(402, 23), rain: true }],
  [_T('Tam Kilometre'), _T('1000 m: her geçiş temiz olsun · S: 32 sn'), { ...strip(1000, 32) }],
  [_T('Soğumadan Rövanş'), _T("803 m: yağ 138°C'yi geçmesin · S: 29 sn"), { ...strip(803, 29), hotOil: 112, oilLim: 138 }],
  [_T('Karda Çeyrek'), _T('402 m: gazı gıdım gıdım ver · S: 25 sn'), { ...strip(402, 25), winter: 1, grip: 0.6 }],
  [_T('Gece Ekspresi'), _T('1200 m: nitroyu doğru ana sakla · S: 36 sn'), { ...strip(1200, 36), night: true }],
  [_T('Yanık Lastik'), _T('402 m: kusursuz kalkış şart · S: 17 sn'), { ...strip(402, 17) }],
  [_T('Final: Tam Mil'), _T('1609 m: son vitese kadar bas · S: 38 sn'), { ...strip(1609, 38) }],
  [_T('Gece Yarısı Çeyreği'), _T('402 m: karanlıkta tek ışık yeşil · S: 18 sn'), { ...strip(402, 18), night: true }],
  [_T('Su Sıçratan'), _T('Yağmurda 803 m: tutuşu bekle · S: 29.5 sn'), { ...strip(803, 29.5), rain: true }],
  [_T('Buz Üstünde Düello'), _T('402 m: sabırlı ayak kazanır · S: 24 sn'), { ...strip(402, 24), winter: 1, grip: 0.55 }],
  [_T('Karanlık Kilometre'), _T('1000 m: devri kulağınla bul · S: 31 sn'), { ...strip(1000, 31), night: true }],
  [_T('Kaynama Noktası'), _T("803 m: yağ 135°C'yi geçmesin · S: 28 sn"), { ...strip(803, 28), hotOil: 118, oilLim: 135 }],
  [_T('Foto Finiş'), _T('402 m: tampon farkıyla biter · S: 16.5 sn'), { ...strip(402, 16.5) }],
  [_T('Şanzıman Sınavı'), _T('803 m: debriyajda oyalanma · S: 26.5 sn'), { ...strip(803, 26.5) }],
  [_T('Sağanak Düzlüğü'), _T('1000 m ıslak pist · S: 33 sn'), { ...strip(1000, 33), rain: true }],
  [_T('Beyaz Yarım Mil'), _T('Karda 803 m: tekeri boşa döndürme · S: 29 sn'), { ...strip(803, 29), winter: 1, grip: 0.6 }],
  [_T('Ay Işığı Mili'), _T('Gece 1609 m, ibre sona dayansın · S: 37 sn'), { ...strip(1609, 37), night: true }],
  [_T('Pist Rekoru'), _T('402 m: adını tabelaya yazdır · S: 16 sn'), { ...strip(402, 16) }],
  [_T('Final: Milin Efendisi'), _T('1609 m: tek hata hakkın yok · S: 36.5 sn'), { ...strip(1609, 36.5) }],
];

/** Lane driving against the clock. */
// biome-ignore format: one level a line
export const laneRows = (): LevelRow[] => [
  [_T('Sinyalini Ver'), _T('2 km: ▲▼ ile şerit değiştir, her kapı +16 sn — 45 saniye'), { goalDist: 2000, tlim: 45, lanes: 3, traf: { gap: 260, v0: 45 }, gates: gset(500, 2000, 16) }],
  [_T('Boşluğu Gör'), _T('2.5 km: iki araç sonrasını düşün, kapı +16 sn — 45 saniye'), { goalDist: 2500, tlim: 45, lanes: 3, traf: { gap: 250, v0: 45 }, gates: gset(500, 2500, 16) }],
  [_T('Dördüncü Şerit'), _T('3 km ve ilk radar; her kapı +15 sn — 45 saniye'), { goalDist: 3000, tlim: 45, lanes: 4, traf: { gap: 210, v0: 50 }, radar: [camera(1500, 1700, 110)], gates: gset(500, 3000, 15) }],
  [_T('Islak Otoban'), _T('Yağmurda 4 km, bir radar; kapı +14 sn — 51 saniye'), { goalDist: 4000, tlim: 51, rain: true, lanes: 4, traf: { gap: 230, v0: 50 }, radar: [camera(2000, 2200, 105)], gates: gset(500, 4000, 14) }],
  [_T('Kırmızı Noktalar'), _T('Gece 4.5 km: stopları oku, kapı +13 sn — 53 saniye'), { goalDist: 4500, tlim: 53, night: true, lanes: 4, traf: { gap: 215, v0: 55 }, radar: [camera(2500, 2700, 115)], gates: gset(500, 4500, 13) }],
  [_T('Final: Köprü Trafiği'), _T('5 km, iki radar; kapılar yalnızca +9 sn — 40 saniye'), { goalDist: 5000, tlim: 40, lanes: 4, traf: { gap: 190, v0: 55 }, radar: [camera(1800, 2000, 110), camera(3800, 4000, 120)], gates: gset(500, 5000, 9) }],
  [_T('Bayram Dönüşü'), _T('5.5 km: bütün şehir yolda, kapı +12 sn — 50 saniye'), { goalDist: 5500, tlim: 50, lanes: 4, traf: { gap: 200, v0: 50 }, radar: [camera(2500, 2700, 115)], gates: gset(500, 5500, 12) }],
  [_T('Tır Serpintisi'), _T('Yağmurda 6 km: erken sıyrıl, kapı +12 sn — 55 saniye'), { goalDist: 6000, tlim: 55, rain: true, lanes: 4, traf: { gap: 210, v0: 55 }, radar: [camera(3000, 3200, 110)], gates: gset(500, 6000, 12) }],
  [_T('Kar Küreyicinin Ardından'), _T('Karda 5 km: hızını koru, kapı +13 sn — 60 saniye'), { goalDist: 5000, tlim: 60, winter: 1, grip: 0.6, lanes: 4, traf: { gap: 230, v0: 50 }, gates: gset(500, 5000, 13) }],
  [_T('Uykusuz Otoyol'), _T('Gece 6.5 km, iki radar; kapı +11 sn — 55 saniye'), { goalDist: 6500, tlim: 55, night: true, lanes: 4, traf: { gap: 200, v0: 55 }, radar: [camera(2200, 2400, 115), camera(4800, 5000, 120)], gates: gset(500, 6500, 11) }],
  [_T('İğne İplik'), _T('7 km tampon tampona; her kapı +10 sn — 50 saniye'), { goalDist: 7000, tlim: 50, lanes: 4, traf: { gap: 185, v0: 60 }, radar: [camera(3500, 3700, 115)], gates: gset(500, 7000, 10) }],
  [_T('Final: Şeritlerin Efendisi'), _T('Gece 8 km, üç radar; kapı +9 sn — 45 saniye'), { goalDist: 8000, tlim: 45, night: true, lanes: 4, traf: { gap: 175, v0: 60 }, radar: [camera(2000, 2200, 110), camera(4500, 4700, 120), camera(6500, 6700, 125)], gates: gset(500, 8000, 9) }],
];

/** Traffic races on four lanes. */
// biome-ignore format: one level a line
export const trafficRaceRows = (): LevelRow[] => [
  [_T('İlk Makas'), _T("2 km, iki rakip: araçların arasından ak, ilk 2'ye gir"), { goalDist: 2000, race: { bots: 2, pow: 0.72, react: 1.1, needPos: 2 }, traf: { gap: 300, v0: 45 } }],
  [_T('Sol Şerit Dolu'), _T("2.4 km: boş şeridi önce sen bul, ilk 2'ye gir"), { goalDist: 2400, race: { bots: 2, pow: 0.78, react: 1, needPos: 2 }, traf: { gap: 280, v0: 48 } }],
  [_T('Sokak Lambaları'), _T("Gece 2.8 km, üç rakip: ilk 2'ye gir"), { goalDist: 2800, race: { bots: 3, pow: 0.82, react: 0.9, needPos: 2 }, night: true, traf: { gap: 260, v0: 50 } }],
  [_T('Köşede Radar Var'), _T("3.2 km: flaşa yakalanmadan ilk 2'ye gir"), { goalDist: 3200, race: { bots: 3, pow: 0.86, react: 0.85, needPos: 2 }, traf: { gap: 240, v0: 50 }, radar: [camera(1500, 1700, 130)] }],
  [_T('Ayna Gibi Asfalt'), _T("Yağmurda 3 km, üç rakip: ilk 2'ye gir"), { goalDist: 3000, race: { bots: 3, pow: 0.88, react: 0.8, needPos: 2 }, rain: true, traf: { gap: 250, v0: 52 } }],
  [_T('İkincilik Yok'), _T('3.6 km: artık yalnızca birinci kazanır'), { goalDist: 3600, race: { bots: 3, pow: 0.89, react: 0.75, needPos: 1 }, traf: { gap: 230, v0: 52 } }],
  [_T('Beşi Bir Yerde'), _T('4 km, dört rakip ve bir radar: birinci ol'), { goalDist: 4000, race: { bots: 4, pow: 0.95, react: 0.7, needPos: 1 }, traf: { gap: 220, v0: 55 }, radar: [camera(2000, 2200, 135)] }],
  [_T('Gece Kuşları'), _T('Karanlıkta 4.2 km, dört rakip: birinci ol'), { goalDist: 4200, race: { bots: 4, pow: 0.98, react: 0.65, needPos: 1 }, night: true, traf: { gap: 210, v0: 55 } }],
  [_T('Gök Delindi'), _T('Yağmurda 4 km, radar pusuda: birinci ol'), { goalDist: 4000, race: { bots: 4, pow: 1, react: 0.6, needPos: 1 }, rain: true, traf: { gap: 205, v0: 55 }, radar: [camera(2400, 2600, 125)] }],
  [_T('İş Çıkışı'), _T('4.8 km kilit trafik: hız kesmeden birinci ol'), { goalDist: 4800, race: { bots: 4, pow: 1.04, react: 0.55, needPos: 1 }, traf: { gap: 195, v0: 58 } }],
  [_T('Çifte Kapan'), _T('Gece 5.4 km, iki radar: birinci ol'), { goalDist: 5400, race: { bots: 4, pow: 1.08, react: 0.5, needPos: 1 }, night: true, traf: { gap: 190, v0: 58 }, radar: [camera(2200, 2400, 130), camera(4300, 4500, 135)] }],
  [_T('Final: Asfaltın Ağası'), _T('6 km, iki radar, şehrin en hızlıları: birinci ol'), { goalDist: 6000, race: { bots: 4, pow: 1.12, react: 0.5, needPos: 1 }, night: true, traf: { gap: 180, v0: 60 }, radar: [camera(2500, 2700, 130), camera(4800, 5000, 140)] }],
];
