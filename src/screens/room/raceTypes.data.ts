import { SOKAKMP } from '../../drive/lanes';
import { _T } from '../../i18n/text';
import { INK } from '../../shell/palette';

/** The kinds of race, each with its choices: an index that the room knows, and what it is called. */
export const RM_TYPES = [
  {
    label: _T('🏁 DRAG'),
    colour: INK.gold,
    options: [
      { di: 0, label: '500 m' },
      { di: 1, label: '1000 m' },
      { di: 2, label: '2000 m' },
    ],
    rules: [_T('• Işıklar HERKESTE aynı anda yanar (3 sarı → yeşil).'), _T('• Yeşilden önce çıkan +3 sn ceza yer.'), _T('• İlk bitiren kazanır; sıralama panosu canlıdır.')],
  },
  {
    label: _T('⚔ ELEME'),
    colour: INK.orange,
    options: [
      { di: 3, label: '5000 m' },
      { di: 4, label: '8000 m' },
    ],
    rules: [
      _T('• ELEME: kapı sürelerine yetişemeyen ELENİR!'),
      _T('• Trafik var: ▲▼ ile şerit değiştir; çarpışma yavaşlatır!'),
      _T('• Aynı şeride yan yana girmek = 60 km/h ceza. N₂O şansı geride kalana.'),
    ],
  },
  {
    label: _T('🚀 ROLL'),
    colour: INK.blue,
    options: [
      { di: 5, label: _T('60 km/h') },
      { di: 6, label: _T('100 km/h (4. vites)') },
    ],
    rules: [_T('• Seyir hızında başlar — yeşile kadar hız KİLİTLİ.'), _T('• Yeşilde bas: vites & tork yönetimi kazandırır.'), _T('• İlk bitiren kazanır; sıralama panosu canlıdır.')],
  },
  {
    label: _T('🌃 SOKAK'),
    colour: INK.purple,
    options: [{ di: 7, label: `${SOKAKMP.DIST} m` }],
    rules: [
      _T('• SOKAK YARIŞI: 4 şerit, YOĞUN trafik — makas atmadan gidilmez!'),
      _T('• Işık kuyruğunda 3 şerit DURAN araçla kapalı, 1 şerit boş: haritadan oku!'),
      _T('• Yanıp sönen "İLERİDE TRAFİK" levhası gelince yavaşla, boş şeridi bul.'),
    ],
  },
] as const;

/** Drag and rolling starts: a straight road, for which traffic and lanes can be chosen. */
export const isStraightRace = (type: number): boolean => type === 0 || type === 2;
