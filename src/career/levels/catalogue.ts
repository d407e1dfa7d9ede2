/** The chapters, in the order of the career map. */

import { CHAPTERS } from '../../drive/level';
import type { Chapter } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { faultRows, stormRows, winterRows } from './adversity.data';
import { championship100, championship150 } from './championships';
import { cityRows } from './city.data';
import { runLoadPasses } from './passes';
import { pursuitRows } from './police.data';
import { expertRows, longRoadRows, taxiRows } from './professional.data';
import { dragRows, laneRows, raceWeekRows, trafficRaceRows } from './racing.data';
import { mountainRows, parkingRows, vipRows } from './roadCraft.data';
import { mk } from './rows';
import { chaseSeries, escapeSeries, teamChaseSeries } from './series';
import { trainingLessons } from './training';

/** The team chase is built but not offered (açık: open). */
const TAKIP2_ACIK = 0;

/** Every chapter with its raw levels, those switched off included. */
export function buildChapters(): Chapter[] {
  // Held in a constant because two chapters use it: these are the levels of 'takip', and the same
  // array goes to teamChaseSeries() for 'takip2'. That call runs even while 'takip2' is switched
  // off, since `off` only marks the finished chapter and loadCatalogue() drops it afterwards.
  const TAKIP = chaseSeries();
  // Held in a constant because its length also decides whether the chapter is offered. With no
  // escape levels `off` becomes true and loadCatalogue() leaves the chapter out, so the career map
  // gets no chapter without levels here; with one level or more it is shown.
  const KACAK = escapeSeries();
  // biome-ignore format: one chapter a line
  return [
    { key: 'egitim', name: _L('EĞİTİM AKADEMİSİ'), desc: _L('Mekanikleri sıfırdan öğren'), levels: trainingLessons() },
    { key: 'sehir', name: _L('ŞEHİR SÜRÜŞÜ'), desc: _L('Trafik, ışıklar, yayalar'), levels: mk(cityRows()) },
    { key: 'kargo', name: _L('VIP YOLCU TAŞIMA'), desc: _L('Yolcu konforu, yumuşak sürüş'), levels: mk(vipRows()) },
    { key: 'manevra', name: _L('MANEVRA PARKI'), desc: _L('Park, geri vites, hassasiyet'), levels: mk(parkingRows()) },
    { key: 'dag', name: _L('DAĞ YOLLARI'), desc: _L('Dik rampalar, hararet, fren'), levels: mk(mountainRows()) },
    { key: 'kis', name: _L('KIŞ HARİTASI'), desc: _L('Kar, buz, patinaj, zincir'), levels: mk(winterRows(), { winter: 1 }) },
    { key: 'firtina', name: _L('FIRTINA HATTI'), desc: _L('Sağanak, birikinti, ıslak zemin'), levels: mk(stormRows(), { rain: true }) },
    { key: 'ariza', name: _L('ARIZA MODU'), desc: _L('Her bölümde farklı arıza'), levels: mk(faultRows()) },
    { key: 'taksi', name: _L('TAKSİ KARİYERİ'), desc: _L('Müşteri al, sürede bırak'), levels: mk(taxiRows()) },
    { key: 'takip', name: _L('POLİS: KAÇAĞI DURDUR'), desc: _L('Devriye aracıyla kaçakları durdur'), levels: TAKIP, yan: 'taksi' },
    { key: 'yaris', name: _L('YARIŞ HAFTASI'), desc: _L('Bilgisayar rakipleri: düello, şerit değişimi, farklı hava'), levels: mk(raceWeekRows(), { lanes: 3 }) },
    { key: 'drag', name: _L('DRAG PİSTİ'), desc: _L('Kalkış ışıkları, bilgisayar rakibi, saf hız'), levels: mk(dragRows()) },
    { key: 'takip2', name: _L('POLİS: EKİP TAKİBİ'), desc: _L('EMP ile kaçağı yavaşlat, ekip arkadaşına geçip önünü kes'), levels: teamChaseSeries(TAKIP), yan: 'takip', yuzde: 1, off: !TAKIP2_ACIK },
    { key: 'serit', name: _L('ŞERİT USTASI'), desc: _L('Şerit değişimi, trafik, süre kapıları'), levels: mk(laneRows()) },
    { key: 'sokak', name: _L('TRAFİK YARIŞI'), desc: _L('4 şerit: araçların arasından geç, bilgisayar rakipleri'), levels: mk(trafficRaceRows(), { lanes: 4 }) },
    { key: 'kacak', name: _L('KAÇAK: POLİSTEN KAÇ'), desc: _L('Polisten kaç, izini kaybettir'), levels: KACAK, yan: 'sokak', yuzde: 1, off: KACAK.length === 0 },
    { key: 'polis', name: _L('POLİS TAKİBİ'), desc: _L('Barikattan TOPRAK bankete kaç'), levels: mk(pursuitRows(), { lanes: 6 }), off: true },
    { key: 'uzun', name: _L('UZUN YOL'), desc: _L('Yakıt, mola, gece sürüşü'), levels: mk(longRoadRows()) },
    { key: 'usta', name: _L('USTA ŞOFÖR'), desc: _L('Tüm becerilerini son sınavda göster'), levels: mk(expertRows()) },
    { key: 'yuz', name: _L('ŞAMPİYONA 100'), desc: _L('100 yarış: botlar, trafik, süre — git gide sertleşir'), levels: championship100() },
    { key: 'yuz2', name: _L('ŞAMPİYONA 150'), desc: _L('150 yarış: önerilen ZQR, sabit botlar — en az ZQR 800'), levels: championship150() },
  ];
}

/** Fills `CHAPTERS`, in the language and the units of this launch. */
export function loadCatalogue(): void {
  // Replaces the contents and keeps the array itself, so every module that imported CHAPTERS sees
  // the new list. The arguments are worked out before splice() removes anything: if
  // buildChapters() throws, the old catalogue is still there. The filter drops 'polis', 'takip2'
  // while its switch is 0, and an empty 'kacak', so the load passes never touch their levels.
  CHAPTERS.splice(0, CHAPTERS.length, ...buildChapters().filter((chapter) => !chapter.off));
  // Works on the levels in place, so it must follow the fill and run once for each build. The
  // passes multiply what they find: a taxi limit of 100 s becomes 85 s, and a second run over the
  // same level would make it 72 s. Calling loadCatalogue() again starts from a new buildChapters()
  // result, not from the entries already rebalanced.
  runLoadPasses(CHAPTERS);
}
