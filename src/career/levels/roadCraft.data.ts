import { _T } from '../../i18n/text';
import type { LevelRow } from './rows';
import { crossings, li, slopes } from './rows';
import { markStart, reversedBy, reversingTooFast } from './rules';

/** VIP passengers: every level ends with a stop in the drop window. */
// biome-ignore format: one level a line
export const vipRows = (): LevelRow[] => [
  [_T('İlk Misafir'), _T('200 m taşı, iniş noktasında DUR; konfor en az %60'), { goalDist: 200, cargo: { limit: 5, min: 60 } }],
  [_T('Çay Dökülmesin'), _T('Elinde ince belli var: 250 m, konfor en az %70'), { goalDist: 250, cargo: { limit: 4.2, min: 70 } }],
  [_T('Uyuyan Bebek'), _T('300 m boyunca uyandırma; konfor en az %70'), { goalDist: 300, cargo: { limit: 3.8, min: 70 } }],
  [_T('Müdür Bey'), _T('300 m: ışıkta kravatı bile oynamasın, konfor %70'), { goalDist: 300, cargo: { limit: 4.2, min: 70 }, lights: [li(160, 5)] }],
  [_T('Cilalı Ayakkabılar'), _T('350 m: patinajdan nefret ediyor, konfor en az %70'), { goalDist: 350, cargo: { limit: 4.5, min: 70, spinX: 2 } }],
  [_T('Üç Katlı Pasta'), _T('Pastacı ve eseri 400 m gidecek; konfor en az %72'), { goalDist: 400, cargo: { limit: 3.7, min: 72 } }],
  [_T('Toplantıya Geç Kaldı'), _T('400 m, sarsmadan acele et: konfor %65 — 55 saniye'), { goalDist: 400, tlim: 55, cargo: { limit: 4.5, min: 65 } }],
  [_T('Gelin Arabası'), _T('450 m, iki ışık: duvak bozulmasın, konfor %70'), { goalDist: 450, cargo: { limit: 4.3, min: 70 }, lights: [li(140, 3), li(320, 8)] }],
  [_T('Tutumlu Milyoner'), _T('600 m için 1.6 litre verdi; konfor en az %75'), { goalDist: 600, fuel: 1.6, cargo: { limit: 4, min: 75 } }],
  [_T('Final: Büyükelçi'), _T('600 m, ışık ve geçit; konfor en az %72 — 70 saniye'), { goalDist: 600, tlim: 70, cargo: { limit: 3.9, min: 72 }, lights: [li(200, 4)], peds: crossings(420), tmul: 1.08 }],
  [_T('Assolist'), _T('Sahne bitti, başı ağrıyor: 450 m, konfor %70'), { goalDist: 450, night: true, cargo: { limit: 4, min: 70 } }],
  [_T('Kırmızı Halı'), _T('Yağmurda 500 m: patinaj çift yazar, konfor %70'), { goalDist: 500, rain: true, cargo: { limit: 4.2, min: 70, spinX: 2 } }],
  [_T('Ressamın Tablosu'), _T('Boya daha yaş! 550 m, üç ışık, konfor en az %72'), { goalDist: 550, cargo: { limit: 4, min: 72 }, lights: [li(130, 3), li(300, 7), li(470, 11)] }],
  [_T('Antika Vazo'), _T('500 m: en ufak sarsıntıyı duyar, konfor en az %80'), { goalDist: 500, cargo: { limit: 3.2, min: 80 } }],
  [_T('Tepedeki Köşk'), _T('450 m yokuş, geri kaydırma; konfor en az %75'), { goalDist: 450, profile: slopes({ 0: 5, 220: 7, 450: 2 }), rollLim: 3, cargo: { limit: 3.8, min: 75 } }],
  [_T('Gizli Tanık'), _T('Gece 600 m, iki ışık: dikkat çekme, konfor %75'), { goalDist: 600, night: true, cargo: { limit: 4, min: 75 }, lights: [li(180, 4), li(430, 9)] }],
  [_T('Çevreci Profesör'), _T('650 m, 1.7 litre: gözü ibrede, konfor en az %75'), { goalDist: 650, fuel: 1.7, cargo: { limit: 3.8, min: 75 } }],
  [_T('Babaannem'), _T('Yağmurda 600 m ve bir geçit; konfor en az %80'), { goalDist: 600, rain: true, cargo: { limit: 3.4, min: 80 }, peds: crossings(350) }],
  [_T('Maestro'), _T('Perde açılıyor: 700 m, konfor en az %78 — 85 saniye'), { goalDist: 700, tlim: 85, night: true, cargo: { limit: 3.8, min: 78 }, lights: [li(320, 5)] }],
  [_T('Final: Devlet Konuğu'), _T('Yağmurda 800 m, konfor en az %85 — 95 saniye'), { goalDist: 800, tlim: 95, rain: true, cargo: { limit: 3.4, min: 85 }, lights: [li(200, 3), li(560, 8)], peds: crossings(400), tmul: 1.06 }],
];

/** Parking. */
// biome-ignore format: one level a line
export const parkingRows = (): LevelRow[] => [
  [_T('Kapının Önü'), _T('20 m ilerideki geniş cebe gir ve tam dur'), { park: { c: 20, w: 4 } }],
  [_T('Aynaya Bak'), _T('Cep 22 m arkanda: geri vitese tak, usulca yanaş'), { park: { c: -22, w: 3 } }],
  [_T('İki Araba Arası'), _T("25 m ileride yalnızca 2 m'lik boşluk var"), { park: { c: 25, w: 2 } }],
  [_T('Yokuşta Geri'), _T('Freni azar azar sal, 15 m gerideki cebe kaydır'), { grade: 0.07, rollLim: 2, park: { c: -15, w: 2.4 } }],
  [_T('Çıkmaz Sokak'), _T('Dönecek yer yok: 60 m geri git, 20 km/s hızı aşma'), { init: markStart, check: () => reversedBy(60), fail: reversingTooFast }],
  [_T('Karanlık Otopark'), _T('Stop lambalarının ışığında 28 m gerideki cebi bul'), { night: true, park: { c: -28, w: 2.2 } }],
  [_T('Karda İz'), _T('Zemin kaygan: 20 m gerideki cebe kaymadan otur'), { winter: 1, grip: 0.55, chainOk: true, park: { c: -20, w: 2.6 } }],
  [_T('Bayır Aşağı'), _T('Araba kendi gidiyor; 30 m ilerideki cepte durdur'), { grade: -0.08, park: { c: 30, w: 2.4 } }],
  [_T('İğne Deliği'), _T("35 m geride 1.6 m'lik cep: debriyajla santim santim"), { park: { c: -35, w: 1.6 } }],
  [_T('Final: Vale Sınavı'), _T('Gece, dik yokuş, 25 m geride daracık cep: kaçırma!'), { night: true, grade: 0.09, rollLim: 1, park: { c: -25, w: 1.8 } }],
];

/** Mountain roads. */
// biome-ignore format: one level a line
export const mountainRows = (): LevelRow[] => [
  [_T('Yayla Yolu'), _T("300 m tırman; 3 m'den fazla geri kaydırma"), { goalDist: 300, profile: slopes({ 0: 4, 150: 8, 300: 5 }), rollLim: 3 }],
  [_T('İniş Başlıyor'), _T('350 m iniş: vitesle tut, 70 km/s hızı aşma'), { goalDist: 350, profile: slopes({ 0: -5, 350: -8 }), spdLim: 70 }],
  [_T('Çobanın Yokuşu'), _T('400 m hiç düzelmeyen rampa, devri düşürme — 75 saniye'), { goalDist: 400, tlim: 75, profile: slopes({ 0: 9, 400: 9 }), rollLim: 4 }],
  [_T('Deve Hörgücü'), _T('500 m: çık, in, yine çık; doğru vitesi önceden seç'), { goalDist: 500, profile: slopes({ 0: 7, 100: 8, 150: -5, 250: -6, 300: 8, 400: 7, 450: -4, 500: 0 }), rollLim: 4 }],
  [_T('Balata Kokusu'), _T('600 m dik iniş: motor freni kullan, frenleri yakma'), { goalDist: 600, profile: slopes({ 0: -8, 600: -10 }), brkLim: 540 }],
  [_T('Dedem Yaylaya Çıkıyor'), _T('400 m yokuşta sarsma; konfor en az %70'), { goalDist: 400, profile: slopes({ 0: 7, 400: 7 }), rollLim: 3, cargo: { limit: 4, min: 70 } }],
  [_T('Dağ Postası'), _T('İki tepe ardındaki köye 700 m — 95 saniye'), { goalDist: 700, tlim: 95, profile: slopes({ 0: 5, 200: 9, 350: -6, 500: 6, 600: -5, 700: 0 }), rollLim: 5 }],
  [_T('Keçi Yolu'), _T('250 m duvar gibi rampa; geri kayma payı 1.5 m'), { goalDist: 250, profile: slopes({ 0: 10, 100: 12, 250: 10 }), rollLim: 1.5 }],
  [_T('Uçurum Kenarı'), _T('Yolcuyla 600 m iniş: en çok 50 km/s, konfor %70'), { goalDist: 600, profile: slopes({ 0: -8, 600: -10 }), spdLim: 50, brkLim: 590, cargo: { limit: 4.5, min: 70 } }],
  [_T('Final: Geçit'), _T('800 m: zirveyi aş, inişte frenleri koru — 110 saniye'), { goalDist: 800, tlim: 110, profile: slopes({ 0: 8, 250: 10, 400: 2, 450: -7, 700: -9, 800: -4 }), rollLim: 3, brkLim: 560 }],
  [_T('Yıldızlara Doğru'), _T('Zifiri karanlıkta 500 m tırman, geri kaydırma'), { goalDist: 500, night: true, profile: slopes({ 0: 8, 250: 10, 500: 6 }), rollLim: 3 }],
  [_T('Karadeniz Havası'), _T('600 m ıslak iniş çıkış: gazı ölçülü ver'), { goalDist: 600, rain: true, profile: slopes({ 0: 6, 150: 8, 250: -5, 350: -7, 450: 7, 600: 0 }), rollLim: 4 }],
  [_T('Çay Kamyonunun İzinde'), _T('700 m, art arda iki sert rampa — 100 saniye'), { goalDist: 700, tlim: 100, profile: slopes({ 0: 7, 180: 10, 300: -6, 420: 9, 560: 10, 700: -3 }), rollLim: 4 }],
  [_T('Kaçış Rampası Yok'), _T('700 m dimdik iniş: fren ısınırsa iş biter'), { goalDist: 700, profile: slopes({ 0: -9, 350: -11, 700: -9 }), brkLim: 520 }],
  [_T('Bitmeyen Yokuş'), _T('600 m boyunca %11 eğim; geri kayma payı 2 m'), { goalDist: 600, profile: slopes({ 0: 11, 600: 11 }), rollLim: 2 }],
  [_T('Ay Işığında İniş'), _T('650 m: 60 km/s altında kal, frenleri soğuk tut'), { goalDist: 650, night: true, profile: slopes({ 0: -7, 650: -9 }), spdLim: 60, brkLim: 560 }],
  [_T('Kaplıca Yolcusu'), _T('550 m inişli çıkışlı yol; konfor en az %75'), { goalDist: 550, profile: slopes({ 0: 6, 200: 9, 380: -5, 550: 4 }), rollLim: 3, cargo: { limit: 3.8, min: 75 } }],
  [_T('Heyelan Gelmeden'), _T('Yağmur toprağı yumuşattı: 750 m kaç — 110 saniye'), { goalDist: 750, tlim: 110, rain: true, profile: slopes({ 0: 5, 200: 9, 400: -7, 600: 8, 750: 0 }), rollLim: 4 }],
  [_T('Kartal Yuvası'), _T("350 m, eğim %14'e varıyor; geri kayma payı 1 m"), { goalDist: 350, profile: slopes({ 0: 11, 150: 14, 350: 12 }), rollLim: 1 }],
  [_T('Final: Zirve'), _T('Gece, yağmur, 900 m: tırman ve sağ salim in — 130 saniye'), { goalDist: 900, tlim: 130, night: true, rain: true, profile: slopes({ 0: 9, 250: 12, 420: 3, 500: -8, 750: -10, 900: -5 }), rollLim: 2.5, brkLim: 520 }],
];
