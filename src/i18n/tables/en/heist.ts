/** The container heist. */
export const EN_HEIST = {
  '🚛 TIR SOYGUNU': '🚛 TRUCK HEIST',
  EKİP: 'CREW',
  ÇEKİCİ: 'TOW',

  // The crew's radio.
  TELSİZ: 'RADIO',
  'EKİP TELSİZİ': 'CREW RADIO',
  '📻 TELSİZ: Konvoy 400 m ileride. Kanca sende, biz çekeriz.':
    "📻 RADIO: Convoy 400 m ahead. You throw the hook, we'll pull.",
  '🛑 FRENE BAS — konteyner kaysın!': '🛑 HIT THE BRAKE — slide that container off!',
  '▲▼ şerit değiştir → konteyner polise savrulur': '▲▼ change lanes → the container swings into the police',
  '📻 ŞİMDİ! Bırak!': '📻 NOW! Let go!',

  // Hook and brake.
  KANCA: 'HOOK',
  '🪝 KANCA': '🪝 HOOK',
  'basılı tut · yeşilde bırak': 'hold · release on green',
  'yeşilde bırak': 'release on green',
  'AYNI ŞERİDE GEÇ': 'GET IN ITS LANE',
  'HIZINI EŞLE': 'MATCH ITS SPEED',
  'ORTAĞI BEKLE': 'WAIT FOR YOUR PARTNER',
  'Ortağın da dorsenin arkasına gelsin': 'Your partner must be behind the trailer too',
  'PERFECT!': 'PERFECT!',
  'TUTTU!': 'HOOKED!',
  '✗ ISKA — pencereden çıktın': '✗ MISS — you left the window',
  '✗ ISKA — kanca sarılıyor': '✗ MISS — reeling the hook in',
  '✗ KANCA KOPTU — frene basmadın': "✗ HOOK TORN OFF — you didn't brake",
  '⚠ TIR HIZLANDI!': '⚠ THE TRUCK IS SPEEDING UP!',
  '🛑 FRENE BAS!': '🛑 HIT THE BRAKE!',
  '📦 KONTEYNER KAYIYOR!': '📦 CONTAINER SLIDING OFF!',
  '🔗 BAĞLANDI': '🔗 TIED ON',

  // The pull.
  KAÇIŞ: 'ESCAPE',
  YAKALANMA: 'CAUGHT IN',
  SAVUR: 'SWING',
  '💥 KONTEYNER YERDE — öne geç, çekiyoruz!': "💥 CONTAINER DOWN — get past it, we're pulling!",
  '📻 Polis peşimizde! Şerit değiştir → konteyneri savur!': '📻 Police behind us! Change lanes → swing the container!',
  '⚠ SENDELEDİ — telafi et!': '⚠ SLIPPED — make up for it!',
  '🚨 POLİS TAKVİYESİ!': '🚨 MORE POLICE!',
  '🚨 HIZLI POLİS!': '🚨 FAST POLICE CAR!',
  '🚓 POLİS ÖNÜNÜ KESİYOR!': '🚓 POLICE CUTTING IN!',
  '🚨 POLİS SENİ SIKIŞTIRDI — HIZLAN!': '🚨 POLICE BOXED YOU IN — SPEED UP!',
  '🚨 Polis burnu dorsenin önünde!': '🚨 Police ahead of the trailer!',
  '🚓 POLİS SENDELEDİ!': '🚓 POLICE CAR WOBBLING!',
  '📻 Geçen polise yandan çarp → sendeler, yavaşlar!':
    '📻 Ram a passing police car from the side → it wobbles and drops back!',
  '🚓 POLİS KAZA YAPTI!': '🚓 POLICE CAR CRASHED!',
  '🚓 ZİNCİRLEME KAZA!': '🚓 PILE-UP!',
  '💥 SİVİL ARAÇ KAZA YAPTI': '💥 CIVILIAN CAR CRASHED',
  '🚓 POLİS ÇARPTI': '🚓 POLICE HIT YOU',
  '💥 DORSE ÇARPTI': '💥 TRAILER HIT',
  '🪝 BIRAK': '🪝 LET GO',
  'pencere kaçtı — 15 s sonra tekrar': 'too late — again in 15 s',
  '🪝 HALATLAR KOPTU!': '🪝 ROPES CUT!',
  '🚛 DORSE POLİSİN ÖNÜNE!': '🚛 TRAILER INTO THE POLICE!',

  // Why it has failed.
  'Polis konteyneri geçti — yakalandınız': 'The police passed the container — caught',
  '5 ıska — tır kaçtı': '5 misses — the truck got away',
  'Süre doldu': "Time's up",
  'Ekip aracı hizmet dışı': 'Your car is out of action',
};
