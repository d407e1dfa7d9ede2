/** Gates, updates, the inbox, the menu's notices, signing in, and the rewards for coming back and for inviting. */
export const EN_ONLINE = {
  // Gates.
  'Bildirimin alındı, teşekkürler! Play Store’u kapatıp açmayı dene.':
    'Got your report, thanks! Try closing and reopening the Play Store.',
  GÜNCELLE: 'UPDATE',
  'Güncelleme Google Play üzerinden yapılır.': 'Updates come through Google Play.',
  'Güncellemeyi göremiyorsan Play Store’u kapatıp tekrar açabilirsin.':
    "Can't see the update? Try closing and reopening the Play Store.",
  'Yeni iyileştirmeler seni bekliyor! Oynamaya devam etmek için Google Play’den güncelle.':
    'New improvements are waiting! Update from Google Play to keep playing.',
  'Yeni sürüm seni bekliyor!': 'A new version is waiting!',
  'Zaten bildirdin, teşekkürler! Play Store’u kapatıp açmayı dene.':
    "You've already told us, thanks! Try closing and reopening the Play Store.",
  'Hesabın askıya alındı': 'Your account is suspended',
  'Hesabın askıya alındı. Hata olduğunu düşünüyorsan bize yaz.':
    'Your account has been suspended. If you think this is a mistake, write to us.',
  'Hesabın hileli uygulama kullanımı nedeniyle yasaklandı. Bu uygulamalar cihazının güvenliğini riske atabilir. Yeniden oynamak için hileli uygulamayı kaldırıp oyunu Google Play’den indirmen gerekir. Bu işlem mevcut hesap yasağını kaldırmaz. İhlalin tekrarı kalıcı yasak sebebidir ve cihazının da yasaklanmasına yol açabilir. Hata olduğunu düşünüyorsan bize yaz.':
    "Your account has been banned for using a modified app. Such apps can put your device's security at risk. To play again, remove the modified app and download the game from Google Play. This does not lift the current ban. A repeat offense is grounds for a permanent ban, and may get your device banned too. If you think this is a mistake, write to us.",
  'Hesabın incelemede': 'Your account is under review',
  'Hesabın yasaklandı': 'Your account is banned',
  'Hesabında olağan dışı hareket var. Ekibimiz inceliyor; bitene kadar giriş yapamazsın. Hata olduğunu düşünüyorsan bize yaz.':
    "There is unusual activity on your account. Our team is looking into it; you can't play until they are done. If you think this is a mistake, write to us.",
  'Satın alımlarını tekrar tekrar iade ettiğin için hesabın askıya alındı. İade edilen ürünleri kullanmaya devam etmek kurallarımıza aykırı. Hata olduğunu düşünüyorsan bize yaz.':
    'Your account has been suspended for repeatedly refunding purchases. Keeping refunded items is against our rules. If you think this is a mistake, write to us.',
  'Bakım bitince oyun kendiliğinden açılır.': 'The game opens by itself once we are done.',
  Bakımdayız: 'Down for maintenance',
  'Kalan süre: {sure}': 'Time left: {sure}',
  'Sunucularımızı yeniliyoruz. {saat} civarında geri döneceğiz.':
    "We're working on our servers. We'll be back around {saat}.",
  'Çok az kaldı, birazdan açılıyoruz.': "Almost there, we'll be open in a moment.",
  'Güncelleme gerekli': 'Update required',
  'Tek seferlik uyarı. Yeniden açınca oyuna girebilirsin.': 'A one-time notice. Reopen the game and you can play.',
  'sunucuya bağlanıyor…': 'connecting to the server…',

  // The inbox.
  'Önce ödülünü al.': 'Claim your reward first.',
  'EMİN MİSİN?': 'ARE YOU SURE?',
  'Henüz mesaj yok.': 'No messages yet.',
  KATIL: 'JOIN',
  'SÜRESİ GEÇTİ': 'EXPIRED',
  '✓ KABUL': '✓ ACCEPT',
  '✕ REDDET': '✕ DECLINE',
  '📨 MESAJLAR': '📨 MESSAGES',
  '🗑 SİL': '🗑 DELETE',
  '🧹 TEMİZLE': '🧹 CLEAR',
  AL: 'CLAIM',
  ALINDI: 'CLAIMED',
  'Ödül alınamadı — tekrar dene.': "Couldn't claim the reward — try again.",
  '{n} dakika önce': '{n} minutes ago',
  ' seni odasına davet ediyor.': ' is inviting you to their room.',
  'Arkadaş listene eklendi ✓': 'Added to your friends ✓',
  'Bu istek artık geçerli değil.': 'This request is no longer valid.',
  Reddedildi: 'Declined',
  'az önce': 'just now',
  'sana arkadaşlık isteği gönderdi.': 'sent you a friend request.',

  // The menu's notices.
  'Bir fikrin ya da derdin varsa Ayarlar › HESAP’tan bize yaz. İyi sürüşler!':
    'Got an idea or a problem? Write to us from Settings › ACCOUNT. Enjoy the drive!',
  'Bulut kaydı: paran, araçların ve ilerlemen hesabında saklanır; bağlantı kopsa da kaybolmaz.':
    'Cloud save: your coins, cars and progress are kept in your account, even if the connection drops.',
  'Davet et ve kazan: kodunla katılan arkadaşın hedefe ulaşınca sana sürpriz kutu açılır.':
    'Invite and earn: when a friend who joined with your code hits the goal, you open a surprise box.',
  'Dinamometre: parça taktıkça gücün ve torkun nasıl değiştiğini gör.':
    'Dyno: see how power and torque change as you fit parts.',
  'Garajın artık bulutta': 'Your garage is in the cloud',
  'Grafik kalitesi cihazına göre kendiliğinden ayarlanıyor; istersen Ayarlar’dan elle seçebilirsin.':
    'Graphics quality now adjusts to your device; you can still choose it yourself in Settings.',
  'Günlük giriş ödülü: yedi gün üst üste gel, her gün altın, son gün bir de gem al.':
    'Daily login reward: come back seven days in a row for coins every day, and gems on the last.',
  'Hesap ayarlarına reklam gizlilik seçenekleri eklendi.':
    'Ad privacy options have been added to the account settings.',
  'Motor sesleri yenilendi: birçok araç artık devre ve gaza göre değişen kendi sesiyle çalışıyor.':
    'New engine sounds: many cars now have a voice of their own that follows revs and gas.',
  'Posta kutusu: duyurular ve hediyeler menüdeki 📨 düğmesinde seni bekler.':
    "Inbox: news and gifts wait for you behind the menu's 📨 button.",
  'Usta, bir bölümde takıldığında neyin ters gittiğini söylüyor.':
    "When you're stuck on a level, the mentor tells you what went wrong.",
  'Yağmur tünelde kesiliyor, yol içeride yavaş yavaş kuruyor.':
    'Rain stops in tunnels, and the road slowly dries inside.',
  'Yeni yollar: Boğaz, fiyort, Japonya, Amerika ve Avrupa.':
    'New roads: the Bosphorus, the fjord, Japan, the USA and Europe.',
  ' altın kazan': ' in coins',
  ATLA: 'SKIP',
  'Bir saati geçti — umarız keyif alıyorsundur.': "It's been over an hour — we hope you're having fun.",
  'Bu pencere bir daha kendiliğinden çıkmaz.': "This window won't open by itself again.",
  'Değerlendirme yap, 🪙 ': 'Rate us and earn 🪙 ',
  'Kısa bir değerlendirme oyunu daha çok kişiye ulaştırır.': 'A quick rating helps more people find the game.',
  '⭐ BİZİ DEĞERLENDİRİR MİSİN?': '⭐ WOULD YOU RATE US?',
  '⭐ DEĞERLENDİR': '⭐ RATE',
  "Gerçek korna sesleri ve son düzeltmeler için oyunu Play Store'dan güncelle.":
    'Update the game from the Play Store for real horn sounds and the latest fixes.',
  'Yeni sürüm hazır! 🚗': 'A new version is ready! 🚗',
  'Bu pencere bir daha çıkmaz.': "This window won't show again.",
  "Eski düzeni istersen Ayarlar › OYNANIŞ'tan geri alabilirsin.":
    'Prefer the old layout? Switch back in Settings › DRIVING.',
  'Fren pedalı artık vitesin SOLUNDA duruyor.': 'The brake pedal is now to the LEFT of the lever.',
  '🔀 KONTROL DÜZENİ DEĞİŞTİ': '🔀 THE CONTROLS HAVE MOVED',
  '8 yeni araç ve yakında gelecek 2 özel görev için uygulamayı Google Play’den güncelle!':
    'Update the app from Google Play for 8 new cars and 2 special missions coming soon!',
  'GÜNCELLEME HAZIR': 'UPDATE READY',
  SONRA: 'LATER',
  ' yüklendi — neler değişti?': ' installed — what changed?',
  'güncel sürüm v': 'current version v',
  '← KAPAT': '← CLOSE',
  '🆕 YENİLİKLER': "🆕 WHAT'S NEW",
  '📋 SÜRÜM NOTLARI': '📋 RELEASE NOTES',

  // Names, players online, invitations.
  'ODA DAVETİ': 'ROOM INVITE',
  REDDET: 'DECLINE',
  '⏳ {n} sn': '⏳ {n} s',
  'Bu ad dolu — {N} olarak kaydedildi.': 'That name is taken — saved as {N}.',
  'Bu nick kullanımda.': 'That name is taken.',
  ' davet edildi': ' has been invited',
  'Davet artık geçerli değil — yeni bir davet iste.': 'The invite is no longer valid — ask for a new one.',
  'Davet gönderilemedi — internet?': "Couldn't send the invite — are you online?",
  'Davet gönderilemedi.': "Couldn't send the invite.",
  'Davet sınırı: 20 sn bekle; 10 dakikada en çok 20 davet.':
    'Invite limit: wait 20 s; in 10 minutes, 20 invites at most.',
  'Oyuncu artık çevrimdışı.': 'That player has gone offline.',
  'Önce bir oda oluştur/katıl — davet oda kodunu taşır.':
    "Create or join a room first — an invite carries the room's code.",
  ' oyuncu çevrimiçi': ' players online',
  DAVET: 'INVITE',
  'ada dokun → kart': 'tap a name → card',
  'çevrimiçi bilgisi bekleniyor…': 'waiting for the player count…',
  'Şu an listelenecek oyuncu yok.': 'No players to show right now.',
  '↕ kaydır': '↕ scroll',
  '👥 OYUNCU DAVET ET': '👥 INVITE A PLAYER',

  // Rewards.
  ' dk': ' min',
  ' sa ': ' h ',
  'Bugünkü ödülü zaten aldın.': "You've already claimed today's reward.",
  'Ödül alınamadı — internet?': "Couldn't claim the reward — are you online?",
  'Ödülün gelen kutunda — oradan alabilirsin.': 'Your reward is in your inbox — claim it there.',
  ' sonra': ' from now',
  '7 GÜN ÜST ÜSTE GİR — TOPLAM 🪙30.000 + 💎5': 'LOG IN 7 DAYS IN A ROW — 🪙30,000 + 💎5 IN ALL',
  'BUGÜN ALINDI ✓': 'CLAIMED TODAY ✓',
  'Bir gün kaçırırsan döngü baştan başlar.': 'Miss a day and the cycle starts over.',
  'GÜN ': 'DAY ',
  'Gün sınırı 00:00 (UTC) — telefon saatinden bağımsız.':
    "The day changes at 00:00 (UTC) — whatever your phone's clock says.",
  'Sıradaki ödül: ': 'Next reward: ',
  'ÖDÜLÜ AL · +🪙': 'CLAIM · +🪙',
  '🎁 GÜNLÜK GİRİŞ ÖDÜLÜ': '🎁 DAILY LOGIN REWARD',
  '{n} KUTU': '{n} BOX',
  ' kutu daha': ' more to open',
  ' oyuna ısındı (🪙': ' is up to speed (🪙',
  'Davet ettiğin ': 'Your guest ',
  SÜRPRİZ: 'SURPRISE',
  arkadaşın: 'your friend',
  'kutuya dokun → aç': 'tap the box → open',
  'paran yazıldı  ·  dokun → devam': 'coins added  ·  tap → continue',
  '🎁 SÜRPRİZ KUTU GELDİ!': '🎁 A SURPRISE BOX FOR YOU!',
  '🎉 KUTU AÇILDI!': '🎉 BOX OPENED!',
  ' arkadaş katıldı   ·   🏁 ': ' friends joined   ·   🏁 ',
  ' bakiyeye ulaşınca sana': ' in the bank, you get',
  ' hedefe ulaştı   ·   🎁 ': ' hit the goal   ·   🎁 ',
  ' hoş geldin.': ' as a welcome.',
  ' kutu açıldı': ' opened',
  ' kutu.': ' boxes.',
  ' şans': ' chance',
  'ARKADAŞIN KATILSIN': 'YOUR FRIEND JOINS',
  'ARKADAŞINI ÇAĞIR, SÜRPRİZ KUTUYU AÇ': 'INVITE A FRIEND, OPEN A SURPRISE BOX',
  'Arkadaşın kodunla katılıp': 'When a friend with your code has',
  'DAVETLE GELDİN ✓': 'JOINED BY INVITE ✓',
  'KOD GİR': 'ENTER CODE',
  'KODUNU PAYLAŞ': 'SHARE YOUR CODE',
  'Kutu içeriğini sunucu çeker; her arkadaş için bir kutu, en fazla ':
    "The server draws what's inside; one box per friend, up to ",
  'SÜRPRİZ KUTU AÇ': 'OPEN YOUR BOX',
  'SÜRPRİZ KUTU KADEMELERİ': 'SURPRISE BOX TIERS',
  'SÜRPRİZ KUTU açılır; ona da': 'a SURPRISE BOX, and they get',
  'kodun hazırlanıyor…': 'getting your code…',
  '🎁  DAVET KODUN': '🎁  YOUR INVITE CODE',
  '🎁 DAVET ET & KAZAN': '🎁 INVITE & EARN',
  '📤 PAYLAŞ · DAVET ET': '📤 SHARE · INVITE',
  '🔑 KOD GİR': '🔑 ENTER CODE',
  ' bakiyeye ulaşınca ikinize de ödül!': ' in the bank and you both get a reward!',
  ' ile arkadaş oldunuz. ': ' is now your friend. ',
  'Arkadaşının 6 haneli davet kodu': "Your friend's 6-character invite code",
  'Bu cihazda daha önce davet kullanılmış.': 'An invite has already been used on this device.',
  'Böyle bir kod yok.': "There's no such code.",
  ELMAS: 'DIAMOND',
  'Kendi kodunu giremezsin.': "You can't enter your own code.",
  'Kod 6 karakter olmalı.': 'A code has 6 characters.',
  'Kod girme süresi geçmiş (yalnız yeni oyuncular).': 'Too late to enter a code (new players only).',
  'Olmadı — tekrar dene.': "That didn't work — try again.",
  'Sunucuya ulaşılamadı.': "Couldn't reach the server.",
  'Zaten bir davetle katılmışsın.': "You've already joined with an invite.",
  '🎉 Davet kabul edildi — ': '🎉 Invite accepted — ',

  // Signing in.
  'Bağlanamadı — internet?': "Couldn't link — are you online?",
  'Bağlanamadı — tekrar dene.': "Couldn't link — try again.",
  'Bağlanıyor…': 'Connecting…',
  'Google Play Games bu sürümde kullanılamıyor.': "Google Play Games isn't available in this version.",
  'Google bağlama henüz açık değil.': "Linking with Google isn't open yet.",
  'Google doğrulaması başarısız — tekrar dene.': 'Google verification failed — try again.',
  'Google girişi başlatılamadı.': "Couldn't start Google sign-in.",
  'Google girişi bu cihazda kullanılamıyor.': "Google sign-in isn't available on this device.",
  'Google girişi tamamlanmadı — tekrar dene.': "Google sign-in didn't finish — try again.",
  'Google hesabı isteniyor…': 'Asking for your Google account…',
  'Google izni alınamadı — tekrar dene.': "Google permission wasn't granted — try again.",
  'Hesabın aranıyor — sunucu yoğun, birazdan otomatik tekrar denenecek.':
    "Looking for your account — the server is busy, we'll try again shortly.",
  '✓ Bağlandı — cihaz değiştirsen bile hesabın geri gelir.': '✓ Linked — your account comes back even on a new device.',
  "✓ Bu hesap zaten Google'a bağlı.": '✓ This account is already linked to Google.',
  'BU GOOGLE HESABI ZATEN KAYITLI': 'THIS GOOGLE ACCOUNT IS ALREADY IN USE',
  'Cihaz değiştirsen, oyunu silip kursan bile garaj, para ve ilerlemen geri gelir.':
    'Switch devices or reinstall: your garage, coins and progress come back.',
  'GOOGLE İLE GİRİŞ': 'SIGN IN WITH GOOGLE',
  'Gemlerin ve arkadaşların geride kalır.': 'Your gems and friends stay behind.',
  'Google adın, e-postan, fotoğrafın saklanmaz. Google hesabın oyun hesabına bağlanır.':
    "Your Google name, email and photo aren't stored. Your Google account is linked to your game account.",
  'Kayıtlı hesap:': 'Linked account:',
  "Misafir ilerlemesi bu cihazda kalır; istediğin zaman Ayarlar › HESAP'tan Google ile bağlayabilirsin.":
    'Guest progress stays on this device; link it with Google any time in Settings › ACCOUNT.',
  "Misafir olarak devam — adını ve Google bağlantısını Ayarlar › HESAP'tan yapabilirsin.":
    'Playing as a guest — set your name and link Google in Settings › ACCOUNT.',
  'O HESABA GEÇ: eski garaj ve paran geri gelir,': 'SWITCH: your old garage and coins come back,',
  "Oyun içi adın Google profilinden alınır — sonra ⚙ AYARLAR › HESAP'tan değiştirebilirsin.":
    'Your name comes from your Google profile — change it later in ⚙ SETTINGS › ACCOUNT.',
  'Sıfırdan başlamak istiyorsan: VAZGEÇ → MİSAFİR OLARAK DEVAM.': 'To start from scratch: CANCEL → CONTINUE AS GUEST.',
  'Torvessa hesabın Google Play Games hesabına bağlanır.':
    'Your Torvessa account is linked to your Google Play Games account.',
  'Sunucu bu hesabı artık tanımıyor. Bu cihazdaki her şeyi devralan yeni bir hesapla devam edilsin mi?':
    'The server no longer knows this account. Go on with a new one that takes over everything on this device?',
  'VAZGEÇ: hiçbir şey değişmez, bu cihazdaki hesapla devam edersin.':
    'CANCEL: nothing changes, you keep the account on this device.',
  'bu cihazdaki mevcut ilerleme YERİNE geçer.': 'REPLACING the progress on this device.',
  '⏳ Google hesabı isteniyor…': '⏳ Asking for your Google account…',
  '▶  GOOGLE İLE GİRİŞ': '▶  SIGN IN WITH GOOGLE',
  '✓ O HESABA GEÇ': '✓ SWITCH',
  '👤 MİSAFİR OLARAK DEVAM': '👤 CONTINUE AS GUEST',

  // Updates.
  MAĞAZA: 'STORE',
  YENİLE: 'REFRESH',
  '🔄 Güncelle — dokun': '🔄 Update — tap',
  '🔄 Güncelleme bekliyor — dokun, yeniden başlatsın': '🔄 Update waiting — tap to restart',
  '🔄 Güncelleme iniyor  %': '🔄 Downloading update  %',
  '🔄 Güncellemek için internete bağlan': '🔄 Go online to update',
  "🔄 Mağaza'dan güncelle": '🔄 Update from the store',
  '🔄 Yeni sürüm hazır — menüdeyken dokun, yenilensin': '🔄 New version ready — tap on the menu to refresh',
  '🔄 Çevrimiçi için güncelleme şart': '🔄 Online play needs an update',
  'Güncelleme mevcut. Lütfen bağlantıdan güncelle.': 'An update is available. Please use the link.',
};
