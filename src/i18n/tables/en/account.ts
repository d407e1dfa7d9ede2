/** The account: its name, the terms, the cloud save, transfer and deletion. */
export const EN_ACCOUNT = {
  '💸 Araç satışı hesabına yüklendi: +🪙': '💸 Car sale added to your account: +🪙',
  '🏆 HAFTALIK LİG ÖDÜLÜ hesabına yüklendi: +🪙': '🏆 WEEKLY LEAGUE REWARD added to your account: +🪙',
  '🎁 GEÇMİŞ SP ÖDÜL FARKI hesabına yüklendi: +🪙': '🎁 CAREER BACK PAY added to your account: +🪙',
  '🏙 Sokak Yarışı katılım bedeli ayrıldı: −🪙': '🏙 Street Race entry fee set aside: −🪙',
  '🏙 Sokak Yarışı katılım bedelin iade edildi: +🪙': '🏙 Street Race entry fee refunded: +🪙',
  '🎁 HEDİYE GELDİ: +🪙': '🎁 GIFT RECEIVED: +🪙',
  '🎁 Hoş geldin +🪙': '🎁 Welcome +🪙',
  ' · davet ödülü +🪙': ' · invite reward +🪙',
  '🎁 Davetle geldin — hoş geldin bonusu +🪙': '🎁 You were invited — welcome bonus +🪙',
  '🎉 Davet ettiğin arkadaş oyuna ısındı — +🪙': '🎉 The friend you invited is up to speed — +🪙',
  '☁ Kayıt başka cihazda güncellendi — yeni kayıt yükleniyor': '☁ Save updated on another device — loading the new one',
  'Kayıt bu cihaza yazılamadı — depolama alanını kontrol et.':
    "Couldn't write the save to this device — check your storage space.",

  'PİLOT ADINI SEÇ': 'CHOOSE YOUR DRIVER NAME',
  'Skor tablolarında ve çok oyunculu yarışlarda bu isimle görüneceksin.':
    "You'll go by this name on leaderboards and in multiplayer races.",
  '4-14 karakter · yalnız harf ve rakam': '4-14 characters · letters and digits only',
  "Hesap yok — anonim kimlikle oynarsın. Devam ederek {link}'nı kabul etmiş olursun. Verilerini istediğin an MENÜ → 🔑 HESAP'tan silebilirsin.":
    'No sign-up — you play under an anonymous ID. By continuing you accept the {link}. Delete your data any time under MENU → 🔑 ACCOUNT.',

  'BAŞLAMADAN ÖNCE': 'BEFORE YOU START',
  "Hizmet Şartları güncellendi. Oyuna devam etmek için Hizmet Şartları'nı oku ve kabul et.":
    'The Terms of Service have changed. Read and accept them to keep playing.',
  "Oyuna devam etmek için aşağıdaki belgeleri oku ve Hizmet Şartları'nı kabul et.":
    'To continue, read the documents below and accept the Terms of Service.',
  'Hizmet Şartları': 'Terms of Service',
  'Gizlilik Politikası': 'Privacy Policy',
  'Kişisel verilerin işlenmesi, KVKK aydınlatma metni ve GDPR bilgisi bu sayfada yer alır.':
    'That page covers how personal data is processed, the KVKK notice and GDPR information.',
  'Tarayıcıda aç: ': 'Open in your browser: ',
  "En az 13 yaşındayım ve ülkemin yaş sınırını karşılıyorum. Reşit değilsem veli gözetiminde oynuyorum. Hizmet Şartları'nı okudum ve kabul ediyorum. Gizlilik Politikası'nı okudum.":
    "I am at least 13 and meet my country's age limit. If I am a minor, I play under a guardian's supervision. I have read and accept the Terms of Service. I have read the Privacy Policy.",
  'Devam etmek için kutuyu işaretle.': 'Check the box to continue.',
  'KABUL ET': 'ACCEPT',
  BİLDİRİMLER: 'NOTIFICATIONS',
  'Büyük güncellemeler ve oyun içi etkinlikler için bildirimlere izin verebilirsin. Seyrek gönderilir; izin vermek zorunlu değil.':
    "You can allow notifications for big updates and in-game events. They're rare, and you don't have to.",
  'İZİN VER': 'ALLOW',
  'ŞİMDİ DEĞİL': 'NOT NOW',
  'Bu tercihi daha sonra telefonunun ayarlarından değiştirebilirsin.':
    "You can change this later in your phone's settings.",

  'Mesaj göndermek için internet gerekiyor.': 'You need to be online to send a message.',
  'Az önce gönderdin — biraz sonra tekrar yazabilirsin.': 'You just sent one — you can write again in a moment.',
  'İtirazını yaz: neden hata olduğunu düşünüyorsun? (en çok 400 karakter)':
    'Write your appeal: why do you think this is a mistake? (400 characters max)',
  'Bize yaz: öneri, hata, istek… (en çok 400 karakter)': 'Write to us: ideas, bugs, wishes… (400 characters max)',
  'Mesaj çok kısa.': 'That message is too short.',
  'Gönderiliyor…': 'Sending…',
  'İtirazın bize ulaştı, ekibimiz inceleyecek.': 'We got your appeal, and our team will review it.',
  'Mesajın bize ulaştı — teşekkürler! 💌': 'We got your message — thank you! 💌',
  'Bugünlük yeterli mesaj gönderdin, yarın devam edebilirsin.':
    "That's enough messages for today. You can write again tomorrow.",
  'Gönderilemedi — biraz sonra tekrar dene.': "Couldn't send — try again in a moment.",
  'Gönderilemedi — internetini kontrol et.': "Couldn't send — check your connection.",

  '🔑 HESAP': '🔑 ACCOUNT',
  'E-posta veya şifre gerekmez. Oyuncu numaran: ': 'No email or password needed. Your player ID: ',
  '  ·  İsim: ': '  ·  Name: ',
  'Cihaz değiştirirken KAYIT KODU al, yeni cihazda KODU GİR — garaj ve para taşınır.':
    'Switching devices? GET A SAVE CODE, then ENTER CODE on the new one — garage and coins come along.',
  '📱 Hesabın bu cihaza bağlı. Oyunu yeniden kurunca profilin kendiliğinden geri gelir.':
    '📱 Your account is tied to this device. Reinstall the game and your profile comes back by itself.',
  '📱 Tarayıcıda oynuyorsun. Hesabını başka cihaza taşımak için KAYIT KODU kullan.':
    "📱 You're playing in a browser. Use a SAVE CODE to move your account to another device.",
  '🎮 Google Play Games: BAĞLI — kod olmadan da hesabın geri gelir.':
    '🎮 Google Play Games: LINKED — your account comes back even without a code.',
  "🎮 Google Play Games: bağlı değil — ana menüdeki GOOGLE'A BAĞLA yeter.":
    '🎮 Google Play Games: not linked — just tap LINK TO GOOGLE on the main menu.',
  '📤 KAYIT KODU AL': '📤 GET A SAVE CODE',
  '📥 KODU GİR (hesabı buraya getir)': '📥 ENTER CODE (bring an account here)',
  '10 dk geçerli — diğer cihazda KODU GİR ile kullan': 'Valid for 10 min — use ENTER CODE on the other device',
  '🗑 HESABIMI VE VERİLERİMİ SİL': '🗑 DELETE MY ACCOUNT AND DATA',
  'Reklam gizlilik seçenekleri': 'Ad privacy options',
  '🔒 GİZLİLİK POLİTİKASI': '🔒 PRIVACY POLICY',
  '📜 KULLANIM KOŞULLARI': '📜 TERMS OF USE',
  'Gizlilik, koşullar ve veri silme: ': 'Privacy, terms and data deletion: ',
  'Politika: ': 'Policy: ',
  'Koşullar: ': 'Terms: ',
  'Sunucuya bağlanılamadı.': "Couldn't reach the server.",
  'Kod alınamadı — tekrar dene.': "Couldn't get a code — try again.",
  'Kod alınamadı — internet?': "Couldn't get a code — are you online?",
  '8 haneli kayıt kodu': '8-character save code',
  'Kod 8 harf/rakam olmalı.': 'A code has 8 letters/digits.',
  'Hesap getiriliyor…': 'Fetching the account…',
  'Kod geçersiz/süresi dolmuş.': 'That code is invalid/expired.',
  'Hesap taşınamadı. Kodu kontrol et.': "Couldn't move the account. Check the code.",
  'Hesap taşınamadı. İnterneti kontrol et.': "Couldn't move the account. Check your connection.",

  '🗑 HESABIMI SİL': '🗑 DELETE MY ACCOUNT',
  'Bu işlem geri alınamaz. Hesabını silince şunlar tüm sunucularımızdan kalıcı olarak silinir:':
    "This can't be undone. Deleting your account removes these from all our servers for good:",
  '• Oyuncu kimliğin, takma adın ve profilin (profil resmi, kupalar)':
    '• Your player ID, nickname and profile (picture, trophies)',
  '• Bulut oyun kaydın: garajın, araçların, kaplamaların, ilerlemen ve bölümlerin':
    '• Your cloud save: garage, cars, liveries, progress and levels',
  '• 🪙 ve 💎 bakiyen ile satın aldığın sanal içerikler; bunlar geri getirilemez':
    "• Your 🪙 and 💎 balances and the virtual items you bought; they can't be restored",
  '• Lig puanların, çok oyunculu sonuçların ve hayalet sürüş kayıtların':
    '• Your league points, multiplayer results and ghost runs',
  '• Arkadaş listen, oda davetlerin, ödül tahsil ve günlük görev kayıtların':
    '• Your friends list, room invites, and your reward and daily mission records',
  '• Geri bildirimlerin, oturum kayıtların ve bu cihazdaki oyun kaydın':
    '• Your feedback, your session logs and the save on this device',
  'Google hesabın silinmez. Satın alma kayıtları gibi yasal olarak saklamamız gereken bilgiler, hesabınla bağı koparılarak yasal süre boyunca tutulur. Ayrıntılar ve diğer talepler için: Veri Silme sayfası / ':
    'Your Google account is not deleted. What we must keep by law, such as purchase records, is unlinked from your account and kept for the legal period. For details and other requests: the Data Deletion page / ',
  'Onaylamak için kutuya büyük harflerle DELETE yaz, ardından kırmızı düğmeyi 5 saniye basılı tut.':
    'To confirm, type DELETE in capitals in the box, then hold the red button for 5 seconds.',
  'Buraya DELETE yaz': 'Type DELETE here',
  'Önce kutuya büyük harflerle DELETE yaz.': 'First type DELETE in capitals in the box.',
  '🗑 SİLMEK İÇİN 5 SN BASILI TUT': '🗑 HOLD FOR 5 S TO DELETE',
  'Basılı tut… {n} sn': 'Keep holding… {n} s',
  'Silmek için düğmeyi 5 saniye basılı tut (geri alınamaz)':
    "Hold the button for 5 seconds to delete (can't be undone)",
  'Siliniyor…': 'Deleting…',
  'Silme başarısız — tekrar dene.': 'Deletion failed — try again.',
  'Silme başarısız — internet?': 'Deletion failed — are you online?',
  'Sorun sürerse: ': 'If the problem persists: ',
};
