import { _T } from '../../i18n/text';
import type { LevelRow } from './rows';
import { crossings, fare, li, slopes, zone } from './rows';

/** Taxi fares. Only a lone fare may state its time: the text can show but one budget. */
// biome-ignore format: one level a line
export const taxiRows = (): LevelRow[] => [
  [_T('Siftah'), _T('Durağa yanaş, müşteriyi al, adresinde tam dur'), { taxi: { fares: [fare(60, 240)] } }],
  [_T('Abi Acelem Var'), _T('Yolcuyu 35 saniyede yetiştir'), { taxi: { fares: [fare(50, 260, 35)] } }],
  [_T('Bahşişi Bol Teyze'), _T("Yumuşak sür: puan 60'ın altına inerse iner gider"), { taxi: { fares: [{ pick: 60, drop: 280, tip: 120 }], minQ: 60 }, tmul: 1.15 }],
  [_T('Biri İner Biri Biner'), _T('İki müşteriyi sırayla al ve bırak'), { taxi: { fares: [fare(50, 200), fare(260, 430)] } }],
  [_T('Taksi! Taksiii!'), _T('Müşteri arkanda kaldı: geri vitesle durağa dön'), { taxi: { fares: [fare(-25, 180)] } }],
  [_T('İş Görüşmesi'), _T('Yolcuyu 55 saniyede yetiştir, kırmızıda geçme'), { taxi: { fares: [fare(60, 320, 55)] }, lights: [li(180, 5)], tmul: 1.1 }],
  [_T('Okul Yolu'), _T('Öğretmeni okula bırak; geçitte öğrencileri bekle'), { taxi: { fares: [fare(50, 300)] }, peds: crossings(170) }],
  [_T('Vardiya Değişimi'), _T('İki aceleci müşteri: ikisini de vaktinde bırak'), { taxi: { fares: [fare(40, 220, 30), fare(280, 460, 32)] } }],
  [_T('Bereketli Sabah'), _T('Üç müşteri sırada; durakları kaçırma'), { taxi: { fares: [fare(40, 180), fare(240, 400), fare(460, 620)] } }],
  [_T('Final: Durağın Gözdesi'), _T("Üç acele iş, iki ışık; puan 50'nin altına inmesin"), { taxi: { fares: [fare(40, 200, 32), fare(260, 430, 35), fare(490, 680, 38)], minQ: 50 }, lights: [li(120, 4), li(340, 9)], tmul: 1.12 }],
  [_T('Gece Tarifesi'), _T('Karanlıkta el kaldıran iki müşteriyi evine bırak'), { taxi: { fares: [fare(50, 230), fare(290, 470)] }, night: true }],
  [_T('Yağmurda Taksi Bulmak'), _T('Sırılsıklam yolcuyu 40 saniyede yetiştir'), { taxi: { fares: [fare(60, 330, 40)] }, rain: true }],
  [_T('Telsiz Susmuyor'), _T('Art arda üç çağrı, üçünün de acelesi var'), { taxi: { fares: [fare(40, 190, 28), fare(250, 420, 30), fare(480, 650, 31)] } }],
  [_T('Bavullu Turist'), _T('Geride bekliyor: geri git, al, oteline götür'), { taxi: { fares: [fare(-30, 240)] } }],
  [_T('Çarşı Pazar'), _T('İki müşteri, iki ışık: sert fren bahşişi götürür'), { taxi: { fares: [fare(50, 260), fare(320, 520)] }, lights: [li(150, 3), li(420, 8)] }],
  [_T('Gurme Eleştirmen'), _T('Bahşiş büyük, sabır küçük: puan en az 70 kalsın'), { taxi: { fares: [{ pick: 60, drop: 340, tip: 250 }], minQ: 70 } }],
  [_T('Son Metro Kaçtı'), _T('Gece iki telaşlı yolcu ve bir kırmızı ışık'), { taxi: { fares: [fare(40, 230, 30), fare(290, 480, 32)] }, night: true, lights: [li(180, 5)] }],
  [_T('Dolmuş Gibi'), _T('Dört kısa mesafe: dur, kalk, sarsma'), { taxi: { fares: [fare(40, 170), fare(230, 360), fare(420, 560), fare(620, 760)] } }],
  [_T('Sabahçı Kahvesi'), _T('Islak gecede iki acele iş; puan en az 55 kalsın'), { taxi: { fares: [fare(50, 250, 32), fare(310, 520, 34)], minQ: 55 }, night: true, rain: true }],
  [_T('Final: Altın Plaka'), _T('Dört acele müşteri, iki ışık; puan en az 55 kalsın'), { taxi: { fares: [fare(40, 200, 30), fare(260, 430, 32), fare(490, 660, 33), fare(720, 900, 35)], minQ: 55 }, lights: [li(130, 4), li(560, 9)] }],
];

/** The long road: fuel stops and oil heat. */
// biome-ignore format: one level a line
export const longRoadRows = (): LevelRow[] => [
  [_T('İlk Mola'), _T('800 m, depoda 1.6 L: azalırsa benzinliğe yavaşça gir'), { goalDist: 800, fuel: 1.6, stations: [400] }],
  [_T('Yarım Depo'), _T('1 km yol, 1.3 L yakıt: yarı yoldaki pompayı kaçırma'), { goalDist: 1000, fuel: 1.3, stations: [500] }],
  [_T('Bozkır Sıcağı'), _T("800 m: yağ 125°C'yi geçmesin, gerekirse mola ver"), { goalDist: 800, oilLim: 125, fault: { heat: true } }],
  [_T('Gece Otobüsü'), _T('900 m, 1.8 L: karanlıkta benzinliğin ışığını ara'), { goalDist: 900, night: true, fuel: 1.8, stations: [450] }],
  [_T('İki Çay Molası'), _T('1.4 km, 1.5 L: iki istasyon var, hesabını yap'), { goalDist: 1400, fuel: 1.5, stations: [450, 950] }],
  [_T('Dinlenme Tesisi'), _T("Gece 1 km, 1.8 L; yağ 125°C'yi geçmesin"), { goalDist: 1000, night: true, oilLim: 125, fuel: 1.8, stations: [500], fault: { heat: true } }],
  [_T('Tuz Gölü'), _T('1.2 km boyunca tek pompa yok: 2.0 L yetmeli'), { goalDist: 1200, fuel: 2 }],
  [_T('Memlekete Dönüş'), _T('Annenle 1 km, 1.8 L; konfor en az %70'), { goalDist: 1000, fuel: 1.8, stations: [500], cargo: { limit: 4.2, min: 70 } }],
  [_T('Doğu Ekspresi'), _T('Karlı gecede 1.1 km, 2.0 L: pompaya kaymadan yanaş'), { goalDist: 1100, night: true, winter: 1, grip: 0.6, fuel: 2, stations: [550], chainOk: true }],
  [_T('Final: Sabaha Karşı'), _T('2 km, 1.8 L, yağ sınırı 128°C — 4 dk'), { goalDist: 2000, tlim: 240, night: true, oilLim: 128, fuel: 1.8, stations: [600, 1300], fault: { heat: true } }],
  [_T('Radyoda Türküler'), _T('Gece 1.2 km, 1.6 L: dalıp istasyonu geçme'), { goalDist: 1200, night: true, fuel: 1.6, stations: [600] }],
  [_T('Küçük Depo'), _T('1.6 km için 1.4 L: iki pompadan hangisinde durmalı?'), { goalDist: 1600, fuel: 1.4, stations: [500, 1100] }],
  [_T('Bulutla Yarış'), _T('Yağmurda 1.3 km, 1.9 L: cebe erken yavaşla'), { goalDist: 1300, rain: true, fuel: 1.9, stations: [650] }],
  [_T('Ağustos Öğlesi'), _T('1.1 km: radyatör tıkalı, yağ sınırı 122°C'), { goalDist: 1100, oilLim: 122, stations: [550], fault: { heat: true } }],
  [_T('Asker Uğurlaması'), _T('Gece 1.4 km, 1.8 L; yolcu uyusun, konfor %70'), { goalDist: 1400, night: true, fuel: 1.8, stations: [700], cargo: { limit: 4.2, min: 70 } }],
  [_T('Kıyı Kıyı'), _T('1.8 km sahil, 1.7 L ve iki istasyon'), { goalDist: 1800, fuel: 1.7, stations: [600, 1250] }],
  [_T('Beyaz Gece'), _T('Karda 1.3 km, 2.0 L: yolda kalan donar'), { goalDist: 1300, night: true, winter: 1, grip: 0.6, fuel: 2, stations: [650], chainOk: true }],
  [_T('Son Benzinlik Geride'), _T('1.6 km, 2.2 L ve hiç istasyon yok: süzülmeyi bil'), { goalDist: 1600, fuel: 2.2 }],
  [_T('Feribota Yetiş'), _T('Yağmurda 1.5 km, 1.9 L, yağ sınırı 126°C — 200 saniye'), { goalDist: 1500, tlim: 200, rain: true, oilLim: 126, fuel: 1.9, stations: [750] }],
  [_T("Final: Edirne'den Kars'a"), _T('2.6 km, 1.8 L, yağ sınırı 126°C — 5 dk'), { goalDist: 2600, tlim: 300, night: true, oilLim: 126, fuel: 1.8, stations: [700, 1700], fault: { heat: true } }],
];

/** The expert driver: all skills at once. */
// biome-ignore format: one level a line
export const expertRows = (): LevelRow[] => [
  [_T('Müfettiş Arkada'), _T('500 m yokuş: kaydırma, yolcuyu sarsma — 70 saniye'), { goalDist: 500, tlim: 70, profile: slopes({ 0: 6, 250: 8, 500: 3 }), rollLim: 4, cargo: { limit: 4, min: 70 } }],
  [_T('Ateşten Gömlek'), _T("Yağ zaten kızgın: 600 m git, 130°C'yi görme"), { goalDist: 600, hotOil: 118, oilLim: 130, fault: { heat: true } }],
  [_T('Kızgın Diskler'), _T('Frenler sıcak, 600 m iniş var: en çok 60 km/s'), { goalDist: 600, profile: slopes({ 0: -7, 600: -9 }), spdLim: 60, brkLim: 560, hotBrakes: 360 }],
  [_T('Islak Protokol'), _T('Yağmurda 700 m ve bir ışık; konfor en az %70'), { goalDist: 700, rain: true, cargo: { limit: 4, min: 70 }, lights: [li(250, 5)] }],
  [_T('Buharla Giden'), _T('900 m yol, depoda 0.5 L: pompaya ulaş — 2 dk'), { goalDist: 900, tlim: 120, fuel: 0.5, stations: [300] }],
  [_T('Kayan Kayana'), _T('Teker de kayıyor, debriyaj da: buzda 500 m'), { goalDist: 500, winter: 1, grip: 0.55, fault: { clutch: 0.6 }, ice: [zone(180, 240), zone(360, 420)], chainOk: true }],
  [_T('Kör Fren'), _T('Gece 800 m, iki ışık ve yarı yarıya tutan frenler'), { goalDist: 800, night: true, fault: { brake: 0.6 }, lights: [li(250, 3), li(550, 8)] }],
  [_T('Tipide Geçit'), _T('700 m: zinciri tak, karlı dağı aş — 150 saniye'), { goalDist: 700, tlim: 150, winter: 2, grip: 0.5, profile: slopes({ 0: 7, 250: 9, 450: -6, 700: -3 }), rollLim: 3, chainOk: true }],
  [_T('Her Şey Sıcak'), _T('1 km, 0.9 L: yağı, freni, yolcuyu kolla — 4 dk'), { goalDist: 1000, tlim: 240, rain: true, profile: slopes({ 0: 5, 400: 7, 700: -4, 1000: 2 }), brkLim: 560, hotBrakes: 300, hotOil: 115, oilLim: 132, fuel: 0.9, cargo: { limit: 4.2, min: 65 } }],
  [_T('Final: Kalfalık Sınavı'), _T('1.2 km dağ, 1.4 L, tekleyen motor ve yolcu — 5 dk'), { goalDist: 1200, tlim: 300, night: true, profile: slopes({ 0: 5, 300: 8, 550: -5, 800: 6, 1000: -6, 1200: 0 }), brkLim: 560, oilLim: 132, fuel: 1.4, stations: [600], cargo: { limit: 4.5, min: 60 }, fault: { mis: true } }],
  [_T('İpek Debriyaj'), _T('Islak rampada 600 m; konfor en az %72'), { goalDist: 600, rain: true, profile: slopes({ 0: 6, 300: 9, 600: 2 }), rollLim: 3, cargo: { limit: 3.8, min: 72 } }],
  [_T('Önsezi'), _T('Gece 700 m: fren yarım, ışıkları önceden oku'), { goalDist: 700, night: true, fault: { brake: 0.5 }, lights: [li(220, 4), li(520, 9)] }],
  [_T('Ateş ve Buz'), _T('600 m: yol donuyor, yağ kaynıyor; sınır 124°C'), { goalDist: 600, winter: 1, grip: 0.55, oilLim: 124, fault: { heat: true }, ice: [zone(200, 280), zone(450, 520)], chainOk: true }],
  [_T('Doktor Köye Gidiyor'), _T('Tipide 600 m, konfor en az %70 — 130 saniye'), { goalDist: 600, tlim: 130, winter: 2, grip: 0.5, rollLim: 3, cargo: { limit: 3.9, min: 70 }, chainOk: true }],
  [_T('Son Damla'), _T('1 km yol, depoda 0.6 L: pompada oyalanma — 130 saniye'), { goalDist: 1000, tlim: 130, fuel: 0.6, stations: [400] }],
  [_T('Frene Dokunma'), _T('Diskler kor gibi: 700 m iniş, en çok 55 km/s'), { goalDist: 700, profile: slopes({ 0: -8, 350: -10, 700: -8 }), spdLim: 55, brkLim: 560, hotBrakes: 400 }],
  [_T('Yağmurda Vals'), _T('800 m, iki ışık, konfor en az %75 — 110 saniye'), { goalDist: 800, tlim: 110, rain: true, cargo: { limit: 3.6, min: 75 }, lights: [li(250, 3), li(600, 8)] }],
  [_T('Kutup Gecesi'), _T('Karanlık, buz ve bitik debriyaj: 600 m'), { goalDist: 600, night: true, winter: 1, grip: 0.5, fault: { clutch: 0.6 }, ice: [zone(180, 260), zone(420, 500)], chainOk: true }],
  [_T('İp Cambazı'), _T('1.1 km, 1.2 L, kızgın yağ, titiz yolcu — 220 saniye'), { goalDist: 1100, tlim: 220, rain: true, profile: slopes({ 0: 5, 400: 8, 700: -5, 1100: 2 }), hotOil: 116, oilLim: 130, fuel: 1.2, cargo: { limit: 4.4, min: 60 } }],
  [_T('Final: Ustalık Belgesi'), _T('1.5 km, 1.6 L: zinciri tak; dağ, arıza ve yolcu — 320 saniye'), { goalDist: 1500, tlim: 320, night: true, winter: 1, grip: 0.6, profile: slopes({ 0: 5, 350: 8, 650: -5, 950: 6, 1250: -6, 1500: 0 }), brkLim: 560, oilLim: 130, fuel: 1.6, stations: [750], cargo: { limit: 4.5, min: 60 }, fault: { mis: true, heat: true }, ice: [zone(400, 480), zone(1000, 1080)], chainOk: true }],
];
