import { _T } from '../i18n/text';
import type { UpgradeKey } from '../vehicle/state';
import type { FailClass } from './failClass';

/** A tip, and what is added to it while an upgrade can still be bought. */
type Tip = [text: string, upgrade?: UpgradeKey, suffix?: string];

/** For one who did brake, only too late. */
export const LATE_BRAKING_TIP: Tip = [
  _T('Zamanında durabilmek için motor freni kullan; motor freni fren mesafesini büyük ölçüde düşürür. Frene de daha erken bas.'),
  'brakes',
  _T(' Garajdan FREN DİSKİ geliştirmesi yapmak duruş mesafesini daha da kısaltır.'),
];

/** By the class of the failure; hot oil has advice of its own. */
export const TIPS: Record<Exclude<FailClass, 'oil'>, Tip> = {
  brake: [_T('Zamanında durabilmek için motor freni kullan; motor freni fren mesafesini büyük ölçüde düşürür. Işığı ve yayayı ileriden oku, gazı erken bırak.')],
  overshoot: [
    _T('İniş noktasını geçiyorsun. Hedefi görünce gazı bırak, vites küçültüp motor freniyle yaklaş; son metrelerde frenle dur.'),
    'brakes',
    _T(' FREN DİSKİ geliştirmesi yapmak duruşu kolaylaştırır.'),
  ],
  fade: [_T('Frenlerin ısınıp yanıyor. İnişte vites küçült, motor freniyle yavaşla; freni kesik kesik kullan.'), 'brakes', _T(' FREN DİSKİ geliştirmesi yapmak frenleri ısıya dayanıklı kılar.')],
  slow: [_T('Zaman kalkışta ve viteslerde gidiyor. Kavrama noktasından sonra debriyajı yavaş bırak, yeşil bandda vites at.'), 'motor', _T(' Güç yetmiyorsa MOTOR yükseltmesi fark yaratır.')],
  sprint: [_T('Hedefe yetişemiyorsun. Kalkışta patinajsız çık, her vitesi yeşil bandda at, kesiciye dayanma.'), 'motor', _T(' Güç yetmiyorsa MOTOR yükseltmesi fark yaratır.')],
  race: [_T("Rakip önde bitirdi. Yeşil bandda vites at, kesiciye dayanma; slipstream'de arkasına yaklaş."), 'motor', _T(' Güç farkı varsa MOTOR ve TURBO yükseltmesi kapatır.')],
  police: [_T('Polisi 4 saniyeden uzun arkanda tutma. Şerit değiştir, hızını koru; barikatı uzaktan görünce boş şeride geç.')],
  barricade: [_T('Barikata dalıyorsun. Barikat uzaktan görünür: erkenden boş şeride geç, gerekirse hızı azalt. Lastik patlatma hakkını son çare sakla.')],
  stall: [_T('Motor stop ediyor. Kalkışta biraz gaz ver; kavrama noktasından sonra debriyajı yavaş bırak. Debriyaj barındaki KAVRAMA NOKTASI çizgisini izle.')],
  spin: [_T('Patinaj yapıyorsun. Gazı azalt; patinaj kesilince yavaşça artır. Debriyajı daha yavaş bırak.'), 'tires', _T(' LASTİK yükseltmesi çekişi artırır.')],
  roll: [_T('Yokuşta geri kayıyorsun. Debriyajı kavrama noktasına getir, gazı verirken freni bırak. Kavrama tutunca araç toplar; acele etme.')],
  overrev: [_T('Devir sınırını aşıyorsun. Bu bölümde devir saatini izle; sınıra yaklaşınca gazı kes ya da bir üst vitese geç.')],
  fuel: [_T('Yakıt yetmiyor. Yüksek devir ve boost çok yakar; daha erken vites yükselt. Teknik ayarda boostu kıs ya da karışımı zayıflat.')],
  comfort: [_T('Yolcu sert sürüşten şikayetçi. Gazı yumuşak ver, erken ve yumuşak frenle, patinaj yapma.')],
  reverse: [_T('Geri viteste hız hassas. Gaza değil debriyaja oyna: yarı kavramayla süründür, gerekirse frenle tut.')],
  limit: [_T('Hız sınırını aşıyorsun. Göstergeyi izle, sınıra yaklaşınca gazı bırak; vites küçültüp motor freniyle hızı sabitle.')],
  jump: [_T('Erken çıkıyorsun. Yeşil yanmadan hareket etme; debriyajı kavrama noktasında bekle, yeşilde bırak.')],
  other: [_T('Bu bölüm inatçı çıktı. Görev şeridindeki hedefi yeniden oku, ilk denemede hızı değil doğruluğu hedefle.'), 'motor', _T(' Garajdaki yükseltmeler işi kolaylaştırır.')],
};

/** Said as a lesson begins, until it is won; by level key. */
export const USTA_START: Record<string, string | undefined> = {
  'egitim:1': TIPS.stall[0],
  'egitim:6': _T("Geri vites için ÖNCE tamamen dur, DEBRİYAJA bas ve vitesi R'ye al. Debriyajı yavaş bırakıp az gaz ver; hız 10 km/s altında kalsın."),
};

/** The lessons in which already the first failure gets a tip. */
export const USTA_EARLY = ['egitim:1', 'egitim:4', 'egitim:6'];
