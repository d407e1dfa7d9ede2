import { _T } from '../../i18n/text';
import type { LevelRow } from './rows';
import { crossings, li, slopes, zone } from './rows';
import { arrivedInChains, wheelspinFails } from './rules';

/** Winter; the catalogue lays snow on every level. */
// biome-ignore format: one level a line
export const winterRows = (): LevelRow[] => [
  [_T('İlk Kar'), _T('300 m: lastikler tutmuyor, her şeyi yavaş yap'), { goalDist: 300, grip: 0.6 }],
  [_T('İz Bırakma'), _T('350 m boyunca bir kez bile patinaj çekme'), { goalDist: 350, grip: 0.58, fail: wheelspinFails }],
  [_T('Gizli Buz'), _T('400 m: buzda ne gaz ne fren, önündeki aracı kolla'), { goalDist: 400, grip: 0.57, ice: [zone(150, 190), zone(300, 350)], lanes: 3, traf: { gap: 340, v0: 38 } }],
  [_T('Zincir Vakti'), _T('Dururken ZİNCİR tak, 300 m git; en çok 60 km/s'), { goalDist: 300, grip: 0.5, fuelMin: 1.5, chainOk: true, chainMax: 60, check: arrivedInChains }],
  [_T('Buz Pisti'), _T('450 m, üç buz tabakası; 60 km/s hızı aşma'), { goalDist: 450, grip: 0.45, spdLim: 60, ice: [zone(100, 160), zone(240, 300), zone(380, 430)], chainOk: true, lanes: 3, traf: { gap: 320, v0: 40 } }],
  [_T('Beyaz Rampa'), _T('400 m karlı yokuş: geri kaydırmadan kalk'), { goalDist: 400, grip: 0.55, grade: 0.06, rollLim: 4, chainOk: true, lanes: 3, traf: { gap: 330, v0: 38 } }],
  [_T('Kayak Oteli'), _T('Misafiri 500 m karda taşı; konfor en az %70'), { goalDist: 500, grip: 0.6, cargo: { limit: 4, min: 70 }, chainOk: true, lanes: 3, traf: { gap: 360, v0: 36 } }],
  [_T('Tipi Bastırdı'), _T('Yol kapanmadan 600 m git — 80 saniye'), { goalDist: 600, tlim: 80, winter: 2, grip: 0.55, chainOk: true, lanes: 3, traf: { gap: 300, v0: 40 } }],
  [_T('Kızak Gibi'), _T('500 m buzlu iniş: en çok 55 km/s, frenleri yakma'), { goalDist: 500, grip: 0.58, profile: slopes({ 0: -6, 500: -8 }), spdLim: 55, brkLim: 590, ice: [zone(180, 240), zone(360, 420)], chainOk: true, lanes: 3, traf: { gap: 320, v0: 38 } }],
  [_T('Final: Kar Geçidi'), _T('700 m: zinciri tak, kazanın yanından sıyrıl — 2 dk'), { goalDist: 700, tlim: 120, winter: 2, grip: 0.5, profile: slopes({ 0: 6, 250: 8, 400: -5, 600: -7, 700: 0 }), rollLim: 4, ice: [zone(120, 170), zone(450, 520)], chainOk: true, lanes: 3, traf: { gap: 280, v0: 42 }, pileup: [{ d: 350, free: 0 }] }],
  [_T('Ayaz'), _T('Gece 500 m: asfalt cam gibi, trafik ağır'), { goalDist: 500, night: true, grip: 0.55, chainOk: true, lanes: 3, traf: { gap: 320, v0: 38 } }],
  [_T('Zincirleme Kaza'), _T('550 m: açık şeridi erken bul, 55 km/s hızı aşma'), { goalDist: 550, grip: 0.53, spdLim: 55, ice: [zone(120, 220), zone(360, 470)], chainOk: true, lanes: 3, traf: { gap: 300, v0: 40 }, pileup: [{ d: 330, free: 2 }] }],
  [_T('Şıngır Mıngır'), _T('500 m derin kar: zincir takarsan sınır 50 km/s'), { goalDist: 500, grip: 0.48, chainOk: true, chainMax: 50 }],
  [_T('Göz Gözü Görmüyor'), _T('Gece tipisinde 600 m, stopları izle — 95 saniye'), { goalDist: 600, tlim: 95, night: true, winter: 2, grip: 0.55, chainOk: true, lanes: 3, traf: { gap: 290, v0: 40 } }],
  [_T('Buzlu Bayır'), _T('500 m: zincirsiz çıkılmaz, buzda hızını kaybetme'), { goalDist: 500, grip: 0.5, grade: 0.07, rollLim: 3, ice: [zone(200, 280), zone(380, 440)], chainOk: true, lanes: 3, traf: { gap: 300, v0: 38 } }],
  [_T('Salep Sıcakken'), _T('Yolcunun bardağı dolu: 550 m, konfor en az %70'), { goalDist: 550, grip: 0.55, cargo: { limit: 4, min: 70 }, chainOk: true, lanes: 3, traf: { gap: 350, v0: 36 } }],
  [_T('Köy Yolu Kapalı'), _T('Karda 600 m için 1.8 litre; boşa dönen teker yakar'), { goalDist: 600, grip: 0.56, fuel: 1.8, chainOk: true }],
  [_T('Donmuş Vadi'), _T('550 m buzlu iniş: 50 km/s altında kal, freni koru'), { goalDist: 550, grip: 0.5, profile: slopes({ 0: -7, 550: -9 }), spdLim: 50, brkLim: 520, ice: [zone(150, 230), zone(400, 480)], chainOk: true, lanes: 3, traf: { gap: 300, v0: 38 } }],
  [_T('Beş Ayna'), _T("700 m'de beş buz tabakası, hızını taşı — 110 saniye"), { goalDist: 700, tlim: 110, grip: 0.5, ice: [zone(90, 150), zone(210, 270), zone(340, 400), zone(470, 530), zone(600, 660)], chainOk: true, lanes: 3, traf: { gap: 280, v0: 40 } }],
  [_T('Final: Zemheri'), _T('900 m: zinciri tak; tipi, rampa ve iki kaza — 150 saniye'), { goalDist: 900, tlim: 150, night: true, winter: 2, grip: 0.48, profile: slopes({ 0: 5, 250: 8, 450: -4, 650: -7, 900: 0 }), rollLim: 3, ice: [zone(150, 220), zone(500, 580), zone(750, 820)], chainOk: true, lanes: 3, traf: { gap: 260, v0: 42 }, pileup: [{ d: 310, free: 2 }, { d: 640, free: 0 }] }],
];

/** Storm; the catalogue makes it rain on every level. */
// biome-ignore format: one level a line
export const stormRows = (): LevelRow[] => [
  [_T('İlk Damlalar'), _T('400 m ıslak yol: ışık için freni erken başlat'), { goalDist: 400, lights: [li(220, 5)] }],
  [_T('Silecekler Yetişmiyor'), _T('450 m sağanak, iki ışık: kaymadan dur'), { goalDist: 450, lights: [li(150, 3), li(360, 8)] }],
  [_T('Göle Dönen Cadde'), _T('500 m su birikintisi: tutuş yok, gazı okşa'), { goalDist: 500, grip: 0.56 }],
  [_T('Doludan Kaç'), _T('Kapalı otopark 550 m ötede — 50 saniye'), { goalDist: 550, tlim: 50 }],
  [_T('Şimşek Işığında'), _T('Gece 600 m: gök gürlerken iki ışığı kaçırma'), { goalDist: 600, night: true, lights: [li(200, 4), li(460, 9)] }],
  [_T('Sel Yatağı'), _T('550 m: su aşağı akıyor, sen yukarı; geri kaydırma'), { goalDist: 550, profile: slopes({ 0: 6, 200: 8, 350: -5, 550: 2 }), rollLim: 4 }],
  [_T('Gök Gürültüsünden Korkuyor'), _T('Yolcunu 600 m sakin taşı; konfor en az %72'), { goalDist: 600, cargo: { limit: 3.8, min: 72 } }],
  [_T('Su Kayağı'), _T('700 m kaygan zemin: 70 km/s hızı aşma'), { goalDist: 700, grip: 0.55, spdLim: 70 }],
  [_T('Lodos'), _T('Gece 750 m, iki ışık ve bir geçit — 80 saniye'), { goalDist: 750, tlim: 80, night: true, lights: [li(180, 2), li(520, 7)], peds: crossings(350) }],
  [_T('Final: Fırtınanın Gözü'), _T('900 m kaygan tepe, yolcu konforu %65 — 110 saniye'), { goalDist: 900, tlim: 110, night: true, grip: 0.58, profile: slopes({ 0: 4, 300: 7, 550: -5, 900: 0 }), cargo: { limit: 4.2, min: 65 } }],
];

/** Faults. */
// biome-ignore format: one level a line
export const faultRows = (): LevelRow[] => [
  [_T('Debriyaj Kaçırıyor'), _T('300 m: devir fırlarsa gazı azalt, kavramasını bekle'), { goalDist: 300, fault: { clutch: 0.6 } }],
  [_T('Pedal Yumuşadı'), _T("Frenler zayıf: 350 m'lik yolda ışığa çok erken yavaşla"), { goalDist: 350, fault: { brake: 0.45 }, lights: [li(200, 7)] }],
  [_T('Öksüren Motor'), _T('Tekleye tekleye 350 m: devri yüksek tut'), { goalDist: 350, fault: { mis: true } }],
  [_T('Turbo Sustu'), _T('Basınç yok, iş viteste: 400 m — 50 saniye'), { goalDist: 400, tlim: 50, fault: { turbo: true }, tmul: 0.95 }],
  [_T('Kaputtan Buhar'), _T("Radyatör tıkalı: 400 m'yi düşük devirle geç"), { goalDist: 400, fault: { heat: true } }],
  [_T('Yanık Kokusu'), _T('Kaçıran debriyajla 300 m yokuş; geri kaydırma'), { goalDist: 300, grade: 0.06, rollLim: 4, fault: { clutch: 0.55 } }],
  [_T('Frensiz İniş'), _T('450 m: küçük viteste kal, 60 km/s hızı aşma'), { goalDist: 450, profile: slopes({ 0: -6, 450: -8 }), spdLim: 60, fault: { brake: 0.4 } }],
  [_T('Sanayi Kapanıyor'), _T('Tekleyen motorla ustaya 400 m — 55 saniye'), { goalDist: 400, tlim: 55, fault: { mis: true } }],
  [_T('Çaktırma'), _T('Motor kaynıyor, yolcu bilmiyor: 450 m, konfor %70'), { goalDist: 450, cargo: { limit: 4.2, min: 70 }, fault: { heat: true } }],
  [_T('Final: Kelepir Araba'), _T('Debriyaj, fren, motor dertli: 500 m — 110 saniye'), { goalDist: 500, tlim: 110, fault: { clutch: 0.7, brake: 0.6, mis: true } }],
  [_T('Nefesi Kesildi'), _T('Turbosuz 400 m yokuş: vitesi geç büyüt'), { goalDist: 400, grade: 0.07, rollLim: 4, fault: { turbo: true } }],
  [_T('Bujiler Uykuda'), _T('Gece 450 m, iki ışık: tekleyen motoru stop ettirme'), { goalDist: 450, night: true, fault: { mis: true }, lights: [li(150, 4), li(340, 9)] }],
  [_T('Dert Bir Değil'), _T('Debriyaj kaçırıyor, turbo yok: 450 m sabır'), { goalDist: 450, fault: { clutch: 0.55, turbo: true } }],
  [_T('Islak Balata'), _T('Yağmur ve yarım fren: 500 m, ışığı uzaktan kolla'), { goalDist: 500, rain: true, fault: { brake: 0.5 }, lights: [li(280, 6)] }],
  [_T('Çaydanlık'), _T('Soğutma bozuk, yol yokuş: 450 m, hararete dikkat'), { goalDist: 450, profile: slopes({ 0: 6, 220: 8, 450: 4 }), rollLim: 4, fault: { heat: true } }],
  [_T('Hıçkırık'), _T('Motor teklerken yolcuyu 500 m taşı; konfor %65'), { goalDist: 500, cargo: { limit: 4.5, min: 65 }, fault: { mis: true } }],
  [_T('Son Balata'), _T('Bitik debriyajla 350 m dik rampa; geri kaydırma'), { goalDist: 350, grade: 0.08, rollLim: 3, fault: { clutch: 0.45 } }],
  [_T('Islıksız Gece'), _T('Turbo öldü, yol uzun: 500 m — 60 saniye'), { goalDist: 500, tlim: 60, night: true, fault: { turbo: true } }],
  [_T('Muayeneden Kaldı'), _T('Fren, motor, radyatör: üç kusurla 550 m'), { goalDist: 550, fault: { brake: 0.5, mis: true, heat: true } }],
  [_T('Final: Hurdalıktan Dönüş'), _T('Dört arıza birden, 700 m: yürüt şunu! — 150 saniye'), { goalDist: 700, tlim: 150, fault: { clutch: 0.6, brake: 0.5, mis: true, heat: true } }],
];
