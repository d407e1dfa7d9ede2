/** Gems for money, the offers, ads, the nitro market, and selling a car. */
export const EN_STORE = {
  'Araç ve parçalar 🪙 ile alınır · GEM eksiği tamamlar · kaplamalar yalnız GEM':
    'Cars and parts cost 🪙 · GEMS cover the rest · liveries take GEMS only',
  'GEM paraya çevrilmez, ödüllü yarışta kullanılmaz, alınan araç ve parça geri satılmaz.':
    "GEMS can't be cashed in or used in prize races, and what they buy can't be sold back.",
  '1 GEM ≈ 🪙 1.000': '1 GEM ≈ 🪙 1,000',
  'YAKINDA · GOOGLE PLAY': 'COMING SOON · GOOGLE PLAY',
  '⏳ GOOGLE PLAY': '⏳ GOOGLE PLAY',
  '⏳ Google Play…': '⏳ Google Play…',
  "Paket Google Play'de henüz listelenmedi — daha sonra tekrar dene.":
    "This pack isn't listed on Google Play yet — try again later.",
  'YAKINDA — GEM satışı Google Play sürümüyle aktifleşecek 🛒':
    'COMING SOON — GEMS go on sale with the Google Play version 🛒',

  '🚫 REKLAMSIZ': '🚫 AD-FREE',
  'AKTİF ✓': 'ACTIVE ✓',
  'Aktif — bölüm aralarında reklam çıkmıyor.': 'Active — no ads between levels.',
  'Bölüm aralarındaki reklamlar tamamen kalkar · ödüllü reklamlar sende kalır':
    'No more ads between levels · you keep the rewarded ones',
  'Reklamsız paket zaten sende ✓': 'You already have the Ad-Free Pack ✓',
  '✓  Tüm reklamları sonsuza dek siler.': '✓  Removes all ads forever.',
  '✓  Ekstra kazançlar için opsiyonel reklamları': '✓  You can still watch optional ads',
  '    izlemeye devam edebilirsin.': '    for extra rewards.',
  '✓ PAKET AKTİF — iyi sürüşler!': '✓ PACK ACTIVE — enjoy the drive!',
  'SATIN AL — ': 'BUY — ',
  'Google Play üzerinden — tek seferlik': 'Through Google Play — pay once',
  'Google Play üzerinden — YAKINDA': 'Through Google Play — COMING SOON',
  'Satın alma Google Play hesabına bağlıdır; cihaz değişse de geri yüklenir':
    'Tied to your Google Play account, and restored on any new device',
  'Satın alma yayına girdiğinde bu ekrandan aktifleşecek': 'You can buy it here once purchases go live',
  "Ürün Google Play'de henüz listelenmedi.": "This item isn't listed on Google Play yet.",
  'YAKINDA — Google Play sürümüyle aktifleşecek 🛒': 'COMING SOON — with the Google Play version 🛒',

  '+%{P}': '+{P}%',
  '-%{P}': '-{P}%',
  '+%{P} BONUS': '+{P}% BONUS',
  REKLAMSIZ: 'AD-FREE',
  'İLK ALIM': 'FIRST BUY',
  'YENİ OYUNCU İNDİRİMİ': 'NEW PLAYER DEAL',
  'YENİ OYUNCU FIRSATI': 'NEW PLAYER OFFER',
  'Reklamsız Paket sana özel %{P} indirimli. Süre dolmadan al!':
    'The Ad-Free Pack is {P}% off, just for you. Get it before time runs out!',
  'Yeni oyuncuya ilk GEM paketi %{P} indirim · {T}': 'New players get {P}% off their first GEM pack · {T}',
  'İlk alım hakkınız yanmaz': 'Keeps your first-pack discount',

  'Bu hesapta satın alma kapalı.': 'Purchases are disabled on this account.',
  'Bu sürümde mağaza köprüsü yok — Google Play sürümünü kur.':
    'This version has no store — install the Google Play version.',
  "Google Play'e bağlanılıyor…": 'Connecting to Google Play…',
  'Google Play yanıt vermedi (kod ': "Google Play didn't answer (code ",
  'Google Play paketleri döndürmedi — birkaç dakika sonra tekrar aç. (P0/':
    'Google Play sent no packs — come back in a few minutes. (P0/',
  'Paketler yükleniyor… (P': 'Loading packs… (P',
  'Satın alma başlatılamadı (': "Couldn't start the purchase (",
  '⏳ Ödeme onay bekliyor — tamamlanınca paket açılır.': '⏳ Payment pending — your pack unlocks once it clears.',
  ' GEM hesabına yüklendi': ' GEMS added to your account',
  '✓ Satın alma tamamlandı — teşekkürler!': '✓ Purchase complete — thank you!',
  'Satın alma doğrulaması henüz açık değil.': "Purchases can't be verified yet.",
  'Satın alma doğrulanamadı — Google Play ile iletişime geç.': "Couldn't verify the purchase — contact Google Play.",
  'Bu satın alma başka bir hesaba işlenmiş.': 'This purchase went to another account.',
  'Satın alma işlenemedi — açılışta yeniden denenir.': "Couldn't process the purchase — we'll retry at the next start.",
  'Satın alma işlenemedi — internet? Açılışta yeniden denenir.':
    "Couldn't process the purchase — offline? We'll retry at the next start.",
  'Satın alma işlenemedi. Destek ile iletişime geç.': "Couldn't process the purchase. Please contact support.",
  'Reklamsız Paket zaten hesabında. Google Play bu ödemeyi iade edecek.':
    'You already have the Ad-Free Pack. Google Play will refund this payment.',
  'İlk GEM paketi alımını zaten yaptığın veya teklif süresi dolduğu için indirim uygulanamadı ve GEM hesabına eklenmedi. Google Play bu ödemeyi iade edecek.':
    'You already bought your first GEM pack or the offer ended, so no GEMS were added. Google Play will refund this payment.',

  'DENEME MAĞAZASI': 'TEST STORE',
  'Bu gerçek bir mağaza değil: hiçbir para ödenmez.': 'This is not a real store: no money is paid.',
  ÖDE: 'PAY',
  'SONRA ÖDE': 'PAY LATER',
  'HATA VER': 'FAIL',
  'DENEME REKLAMI · gerçek bir reklam değildir': 'TEST AD · not a real ad',
  'Garajında yeri hazır.': "There's a spot for it in your garage.",

  'Sonraki reklam için bekle: ': 'Next ad in: ',
  'Sonraki nitro reklamı için bekle: ': 'Next nitro ad in: ',
  'Nitro her yarışta (hayalet dahil) çantandan düşer · sığmayan paket kapalıdır.':
    "Every race (ghosts too) uses nitro from your bag · a pack that won't fit is closed.",
  ' NİTRO': ' NITRO',
  'stok ': 'stock ',
  'önce nitro kullan — sığmıyor': "use some nitro first — won't fit",
  'bugün ': 'today ',
  ' hak': ' left',
  'bugünlük reklam hakkın doldu': 'no ads left today',
  'REKLAM İZLE': 'WATCH AD',
  ' nitro hakkı 🔵 (stok ': ' nitro 🔵 (stock ',
  'Nitro stoğun dolu (15) — önce nitro kullan.': 'Your nitro is full (15) — use some first.',
  'Bu paket sığmıyor — önce nitro kullan (stok ': "This pack won't fit — use some nitro first (stock ",
  'Bugünlük nitro reklamı hakkın doldu.': 'No nitro ads left today.',
  'Stok sığmıyor — reklam boşa gitmesin, önce nitro kullan.': "No room — don't waste the ad, use some nitro first.",

  'Aracı sat?': 'Sell this car?',
  'Satış bedeli': 'Sale price',
  'Araç: 🪙 ': 'Car: 🪙 ',
  ' · Parçalar: 🪙 ': ' · Parts: 🪙 ',
  'Satış geri alınamaz; araç, alınmış parçaları ve ayarlarıyla garajdan çıkar.':
    'A sale is final; the car leaves your garage with its parts and tuning.',
  "Araç ve alınmış parçaların bedelinin %40'ı hesaplanır; 💎 ile ödenen kısım 🪙 karşılığıyla dahil edilir.":
    'You get 40% of what the car and its parts cost; what 💎 paid counts at its 🪙 value.',
  '💎 kaplamaların hesabında kalır.': 'Your 💎 liveries stay on your account.',
  'Son kalan aracın satılamaz.': "You can't sell your last car.",
  'Hediye araçları satamazsın.': "You can't sell gift cars.",
  'Bu ay kalan satış hakkın: ': 'Sales left this month: ',
  SAT: 'SELL',
  'Satılıyor…': 'Selling…',
  'Satış bedeli alınıyor…': 'Getting the price…',
  ' satıldı · +🪙': ' sold · +🪙',
  ' hesabına ekleniyor': ' on its way to your account',
  'Satış yapılamadı — tekrar dene': 'The sale failed — try again',
  'Bu ay satış hakkın doldu.': 'No sales left this month.',
  'Bu aracı son 30 günde sattın; tekrar satamazsın.': "You sold this car in the last 30 days; you can't sell it again.",
  'Araç satışı şu an kapalı.': 'Car sales are closed right now.',
  'Bu hesapta araç satışı kapalı.': 'Car sales are disabled on this account.',
  'Satılamaz (💎 ile alındı)': "Can't be sold (bought with 💎)",
  'Satılamaz (mağazadan alındı)': "Can't be sold (bought in the store)",
  'Son aracın satılamaz': "You can't sell your last car",
  'Bu araç satılamaz': "This car can't be sold",
  'Çok sık deneme — biraz bekle': 'Too many tries — wait a moment',
  'İnternet gerekiyor — araç satışı sunucuda yapılır': 'You need to be online — cars are sold on the server',
};
