/** The tutorial, the first choices and the mentor. */
export const EN_FIRST_RUN = {
  ' · ilk sürüş': ' · first drive',
  'dokun → devam': 'tap → continue',
  '⏭ ATLA': '⏭ SKIP',
  Araç: 'Your car',
  ' garajında — iyi yolculuklar!': ' is in your garage — enjoy the ride!',
  TOR: 'TOR',
  VESSA: 'VESSA',
  '🔧 USTA': '🔧 MENTOR',
  'dokun → kapat': 'tap → close',
  ' ve TURBO yükseltmesi hızlandırır.': ' and TURBO upgrades will speed you up.',
  ' Garajdaki yükseltmeler işi kolaylaştırır.': ' Upgrades from the garage make it easier.',
  "20 bölümü H-kalıbıyla götürdün, helal. Bir de PADDLE dene: ▲▼ iki tuş, vites daha hızlı geçiyor — Ayarlar › OYNANIŞ'tan tek dokunuş, beğenmezsen geri alırsın.":
    '20 levels on the H-pattern, respect. Now try PADDLES: ▲▼ two buttons, quicker shifts — one tap in Settings › DRIVING, and you can always switch back.',
  'Zamanında durabilmek için motor freni kullan; motor freni fren mesafesini büyük ölçüde düşürür. Frene de daha erken bas.':
    'Use engine braking to stop in time; it cuts your stopping distance a lot. And get on the brake earlier.',
  ' Garajdan FREN DİSKİ geliştirmesi yapmak duruş mesafesini daha da kısaltır.':
    ' A BRAKE DISC upgrade from the garage shortens your stops even more.',
  'Zamanında durabilmek için motor freni kullan; motor freni fren mesafesini büyük ölçüde düşürür. Işığı ve yayayı ileriden oku, gazı erken bırak.':
    'Use engine braking to stop in time; it cuts your stopping distance a lot. Read lights and pedestrians from afar and lift off early.',
  'İniş noktasını geçiyorsun. Hedefi görünce gazı bırak, vites küçültüp motor freniyle yaklaş; son metrelerde frenle dur.':
    "You're overshooting the drop-off. When you see it, lift off, shift down and let the engine slow you; brake for the last stretch.",
  ' FREN DİSKİ geliştirmesi yapmak duruşu kolaylaştırır.': ' A BRAKE DISC upgrade makes stopping easier.',
  'Frenlerin ısınıp yanıyor. İnişte vites küçült, motor freniyle yavaşla; freni kesik kesik kullan.':
    "You're cooking your brakes. Going downhill, shift down and let the engine slow you; brake in short bursts.",
  ' FREN DİSKİ geliştirmesi yapmak frenleri ısıya dayanıklı kılar.':
    ' A BRAKE DISC upgrade helps the brakes take the heat.',
  'Zaman kalkışta ve viteslerde gidiyor. Kavrama noktasından sonra debriyajı yavaş bırak, yeşil bandda vites at.':
    "You're losing time on the launch and the shifts. Let the clutch out slowly past the bite point, and shift in the green band.",
  ' Güç yetmiyorsa MOTOR yükseltmesi fark yaratır.': " If you're short of power, an ENGINE upgrade makes a difference.",
  'Hedefe yetişemiyorsun. Kalkışta patinajsız çık, her vitesi yeşil bandda at, kesiciye dayanma.':
    "You're missing the target. Launch without wheelspin, make every shift in the green band, stay off the limiter.",
  "Rakip önde bitirdi. Yeşil bandda vites at, kesiciye dayanma; slipstream'de arkasına yaklaş.":
    'Your rival finished ahead. Shift in the green band, stay off the limiter and tuck into his slipstream.',
  ' Güç farkı varsa MOTOR ve TURBO yükseltmesi kapatır.':
    ' If he has more power, ENGINE and TURBO upgrades close the gap.',
  'Polisi 4 saniyeden uzun arkanda tutma. Şerit değiştir, hızını koru; barikatı uzaktan görünce boş şeride geç.':
    "Don't let the police sit behind you for over 4 seconds. Change lanes and keep your speed; when you spot a roadblock, take the open lane.",
  'Barikata dalıyorsun. Barikat uzaktan görünür: erkenden boş şeride geç, gerekirse hızı azalt. Lastik patlatma hakkını son çare sakla.':
    "You're plowing into the roadblock. You can see it from afar: take the open lane early, and slow down if you must. Keep the blowout as a last resort.",
  'Motor stop ediyor. Kalkışta biraz gaz ver; kavrama noktasından sonra debriyajı yavaş bırak. Debriyaj barındaki KAVRAMA NOKTASI çizgisini izle.':
    'An engine stalls easily. Give it some gas as you pull away, and let the clutch out slowly past the bite point. Watch the BITE POINT line on the clutch bar.',
  'Patinaj yapıyorsun. Gazı azalt; patinaj kesilince yavaşça artır. Debriyajı daha yavaş bırak.':
    "You're spinning the wheels. Ease off the gas, then build it slowly once they grip. Let the clutch out more gently.",
  ' LASTİK yükseltmesi çekişi artırır.': ' A TIRE upgrade gives you more traction.',
  'Yokuşta geri kayıyorsun. Debriyajı kavrama noktasına getir, gazı verirken freni bırak. Kavrama tutunca araç toplar; acele etme.':
    "You're rolling back on the hill. Bring the clutch to the bite point and release the brake as you add gas. Once it bites, the car pulls; don't rush.",
  'Devir sınırını aşıyorsun. Bu bölümde devir saatini izle; sınıra yaklaşınca gazı kes ya da bir üst vitese geç.':
    "You're going over the rev limit. Watch the tach on this level; near the limit, lift off or shift up.",
  'Yakıt yetmiyor. Yüksek devir ve boost çok yakar; daha erken vites yükselt. Teknik ayarda boostu kıs ya da karışımı zayıflat.':
    "You're running out of fuel. High revs and boost are thirsty, so shift up earlier. In tuning, cut the boost or lean the mixture.",
  'Yolcu sert sürüşten şikayetçi. Gazı yumuşak ver, erken ve yumuşak frenle, patinaj yapma.':
    "Your passenger doesn't like rough driving. Be gentle on the gas, brake early and softly, and don't spin the wheels.",
  'Geri viteste hız hassas. Gaza değil debriyaja oyna: yarı kavramayla süründür, gerekirse frenle tut.':
    'Reverse is touchy. Work the clutch, not the gas: creep along at the bite and hold it on the brake if you must.',
  'Hız sınırını aşıyorsun. Göstergeyi izle, sınıra yaklaşınca gazı bırak; vites küçültüp motor freniyle hızı sabitle.':
    "You're breaking the speed limit. Watch the dial and lift off near the limit; shift down and let the engine hold your speed.",
  'Erken çıkıyorsun. Yeşil yanmadan hareket etme; debriyajı kavrama noktasında bekle, yeşilde bırak.':
    "You're jumping the start. Don't move before green; wait with the clutch at the bite point and release on green.",
  'Bu bölüm inatçı çıktı. Görev şeridindeki hedefi yeniden oku, ilk denemede hızı değil doğruluğu hedefle.':
    'This level is a stubborn one. Read the goal in the top bar again, and go for accuracy before speed.',
  "Geri vites için ÖNCE tamamen dur, DEBRİYAJA bas ve vitesi R'ye al. Debriyajı yavaş bırakıp az gaz ver; hız 10 km/s altında kalsın.":
    'To reverse, FIRST stop dead, press the CLUTCH and select R. Let the clutch out slowly with a little gas; stay under 10 km/h.',
  ' RADYATÖR soğutmayı artırır.': ' A better RADIATOR adds cooling.',
  'Radyatörün tıkalı (arıza bölümü). Gaz yükünü azalt; uygun yerde gazı bırakıp süzül.':
    "Your radiator is clogged (it's a breakdown level). Go easier on the gas; lift off and coast where you can.",
  'Devri kesiciye dayıyorsun, ısı oradan geliyor. Yeşil bandda vites at.':
    "You're sitting on the limiter, and that's where the heat comes from. Shift in the green band.",
  "Wastegate %100 üstünde, turbo ısıyı katlıyor. Teknik ayardan %100'e indir.":
    'The wastegate is over 100%, so the turbo piles on heat. Bring it down to 100% in tuning.',
  'Turbo ısıyı artırıyor. Turbo ısınmasını azaltmak için garajdan İNTERCOOLER yükselt.':
    'The turbo is adding heat. Upgrade the INTERCOOLER in the garage to keep it cool.',
  'Karışım zayıf, yanma sıcak. Teknik ayarda karışımı varsayılana getir.':
    'The mixture is lean, so it burns hot. Set it back to normal in tuning.',
  'Isı birikiyor. Uygun yerde gazı bırak, süzülerek soğut.':
    'Heat is building up. Lift off where you can and coast to cool down.',
  'H-KALIBI': 'H-PATTERN',
  'H-KALIBI  (manuel kol)': 'H-PATTERN  (stick shift)',
  'Kolu yuvaya sürükle — gerçek şanzıman hissi': 'Drag the lever into its slot — the real gearbox feel',
  'PADDLE ▲▼': 'PADDLES ▲▼',
  'PADDLE ▲▼  (sıralı)': 'PADDLES ▲▼  (sequential)',
  'İki buton: yukarı / aşağı — hızlı ve kolay': 'Two buttons: up / down — quick and easy',
  '🎚 VİTES KALIBINI SEÇ': '🎚 CHOOSE YOUR SHIFTER',
  'Nasıl vites atmak istersin? Sonradan ⚙ AYARLAR ekranından değiştirebilirsin.':
    'How do you want to shift? You can change it later in ⚙ SETTINGS.',
  'KONTROL SIRASI — ekranda hangisi solda dursun?': 'CONTROL ORDER — which one goes on the left?',
  ' — DEVAM': ' — CONTINUE',
  'bir kalıba dokun': 'tap a shifter',
  'yükleniyor…': 'loading…',
  ' ileri': ' gears',
  '  · yetersiz': '  · too pricey',
  'bir araca dokun': 'tap a car',
  ' eksik — daha ucuz bir araç seç': ' short — pick a cheaper car',
  'SATIN AL · ': 'BUY · ',
  '🏁 İLK ARACINI SEÇ': '🏁 CHOOSE YOUR FIRST CAR',
  'Üçü de giriş sınıfı. Birini satın al — kalan parayla modifiyeye başlarsın.':
    "All three are starter cars. Buy one — what's left goes into your first mods.",
  'CÜZDANIN: 🪙': 'YOUR WALLET: 🪙',
  '1/4 — DEBRİYAJA sonuna kadar bas (basılı tut)': '1/4 — Press the CLUTCH all the way (and hold it)',
  '2/4 — KONTAK: motoru çalıştır': '2/4 — IGNITION: start the engine',
  "3/4 — Debriyaj basılıyken VİTESİ 1'e tak": '3/4 — Clutch held down, select GEAR 1',
  '4/4 — GAZI ver, DEBRİYAJI YAVAŞÇA bırak': '4/4 — Add GAS, let the CLUTCH out SLOWLY',
  "Dur, DEBRİYAJA bas, ▼ tuşuyla R'ye in": 'Stop, press the CLUTCH, go down to R with ▼',
  "Dur, DEBRİYAJA bas, vites kolunu sağ alttaki R'ye çek":
    'Stop, press the CLUTCH, pull the lever to R at bottom right',
  'Eğitim geçildi — ilk 8 bölüm açık! İstediğinde geri dönebilirsin.':
    'Training skipped — the first 8 lessons are open! Come back any time.',
  ' Şehri açmak için {n} ders daha kazan.': ' Lessons left to unlock the city: {n}.',
  'Motor durdu — debriyajı biraz hızlı bıraktın.': 'Stalled — you let the clutch out a bit fast.',
  'Motor durdu — kalkışta biraz gaz gerekiyor.': 'Stalled — it needs a little gas to pull away.',
  'Motor durdu — sorun değil, tekrar deneyelim.': 'Stalled — no problem.',
  'Gazı biraz azalt': 'Ease off the gas a little',
  'Biraz gaz ekle — gazı bırakma': "A little more gas — don't lift off",
  'Debriyajı DAHA YAVAŞ bırak': 'Let the clutch out MORE SLOWLY',
  'Motor boğuluyor — debriyaja tekrar bas': "It's bogging down — press the clutch again",
  'Öğretici atlandı — ilk aracını seç.': 'Tutorial skipped — choose your first car.',
  'Öğretici kapatıldı.': 'Tutorial closed.',
  '🎓 Öğretici tamam — şimdi ilk aracını seç!': '🎓 Tutorial done — now choose your first car!',
  '🎓 Öğretici tamam — iyi sürüşler!': '🎓 Tutorial done — enjoy the drive!',
  'Kalkışı tekrar deneyelim.': "Let's try pulling away again.",
  'Stop etti ama durdun — sayılır ✔': 'You stalled, but you stopped — that counts ✔',
  BURAYA: 'HERE',
  KAVRAMA: 'BITE',
  KAVRADI: 'BITING',
  '✔ HARİKA!': '✔ GREAT!',
  '⚠ DEBRİYAJI BIRAKMA — sonuna kadar basılı tut!': "⚠ DON'T RELEASE THE CLUTCH — hold it all the way down!",
  'istersen atlayabilirsin': 'you can skip this',
  '⏸ zaman duruyor — sen hazır olunca devam': "⏸ time is paused — go on when you're ready",
  '4/7 · a — Önce GAZA hafif bas ve BASILI TUT': '4/7 · a — First press the GAS lightly and HOLD IT',
  '4/7 · b — Şimdi DEBRİYAJI yavaşça kavrama bandına getir': '4/7 · b — Now ease the CLUTCH into the bite zone',
  '4/7 · c — KAVRADI! Burada kısa süre tut': '4/7 · c — IT BITES! Hold it there a moment',
  '4/7 · d — Şimdi debriyajı tamamen bırak': '4/7 · d — Now let the clutch all the way out',
  '1/7 — KONTAK: motoru çalıştır': '1/7 — IGNITION: start the engine',
  '2/7 — DEBRİYAJA sonuna kadar bas (basılı tut)': '2/7 — Press the CLUTCH all the way (and hold it)',
  "3/7 — Debriyaj BASILIYKEN vitesi 1'e tak": '3/7 — With the clutch HELD DOWN, select gear 1',
  '5/7 — DEBRİYAJ + VİTES 2, sonra debriyajı bırak': '5/7 — CLUTCH + GEAR 2, then release the clutch',
  "6/7 — HIZLAN: 40 km/h'e çık": '6/7 — SPEED UP: reach 40 km/h',
  '7/7 — DEBRİYAJ + FREN: aracı durdur': '7/7 — CLUTCH + BRAKE: stop the car',
};
