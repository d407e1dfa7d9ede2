/** The words of the three pages. They must stay true to what the services store. */

import { REPORT_DAYS } from '../reports/records';

interface Page {
  title: string;
  /** A heading, then its paragraphs. */
  sections: string[][];
}

export const PAGE_NAMES = ['terms', 'privacy', 'deletion'] as const;

interface Edition extends Record<(typeof PAGE_NAMES)[number], Page> {
  /** The heading over the operator's name and address. */
  operator: string;
  /** How to reach him from inside the game. */
  inGame: string;
}

const en: Edition = {
  operator: 'Who runs this service',
  inGame: 'You can also write to us from the account tab of the game’s settings.',
  terms: {
    title: 'Terms of use',
    sections: [
      ['The game', 'You may play Torvessa for your own enjoyment. We offer the game and its online services as they are, and may change, interrupt or end them.'],
      [
        'Your account',
        'Your account is made when you first start the game, without an e-mail address or a password. Whoever has your device, or a transfer code that you have asked for, can use it: never give such a code to anybody else.',
      ],
      [
        'Fair play',
        'Do not cheat, change the game or its traffic, disturb the service, or choose a name that offends or passes you off as somebody else. We may lock an account that does. If we are wrong, appeal from the lock screen.',
      ],
      ['Coins, gems and items', 'They exist only in the game, are worth no money, and cannot be sold or paid out. They are lost when the account is deleted.'],
      ['Driving', 'Nothing in this game is advice for a real road. Never play while you drive.'],
      ['Your rights', 'These terms take nothing from the rights that the law gives you as a consumer.'],
    ],
  },
  privacy: {
    title: 'Privacy policy',
    sections: [
      [
        'What we keep until you delete your account',
        'A random player number, your pilot name and picture, and your friend code.',
        'Your saved game: coins, gems, cars, progress, statistics, settings, your last 32 purchases with coins, the coins that you won and spent in the last 50 launches on each of your last 8 devices, and when you accepted the terms.',
        'What you bought with money or gems, refunds, the offers that you were shown, and whether you may buy. The store’s receipt is kept only as a hash, and stays without your number after a deletion, so that it cannot be used twice.',
        'The rewards that you were paid, who invited you, and whether your account is locked.',
        'Your best recorded drag runs, which other players can race against, and how many races against others you have driven and won.',
        'Who your friends are, and when you were last in the game.',
        'Messages that you send us, with the game’s version and your device’s model.',
        'Only as hashes: the keys of your account, the id of the app’s installation, and the id of your game-services sign-in if you link one. Its name, e-mail address and photo are not stored.',
      ],
      [
        'What we keep for a short time',
        `For ${REPORT_DAYS} days: which screens a launch reached and which errors it met, and, if we are looking into a problem of yours, the game’s speed with a description of your device.`,
        'For 7 days: the notices in your inbox, your entries to the daily mission with their results, your races against other players with theirs, friend requests, and what you paid to enter prize races. For five weeks: your points and prizes in the weekly league. For 10 minutes: a transfer code, as a hash. For less than 3 minutes: that you are online.',
        'Your IP address is held in memory for up to a day, to limit requests, and is not written to our records or logs.',
      ],
      ['Why', 'To run the game for you and to bring your progress to another device, to keep play fair, and to find faults. We sell none of it.'],
      [
        'What other players see',
        'Your player number, pilot name and picture, your car and its rating, your progress and online wins, your recorded runs, your place in the league, and whether you are online. On your card, also your cars and when you were last in the game.',
      ],
      [
        'On your device',
        'The game keeps your progress and the key of your account in the device’s own storage. A browser also keeps that key in a cookie, so that you get your account back if it deletes the storage; a second cookie only says that there is one. They expire 400 days after your last game, or when you delete your account there. The game sets no others.',
      ],
      ['Your rights', 'You may ask what we keep about you, have it corrected, object to its use, and complain to your data protection authority. You can delete your account in the game at any time.'],
    ],
  },
  deletion: {
    title: 'Data deletion',
    sections: [
      ['In the game', 'Open the settings, then the account tab and the account screen. Tap the red button, type DELETE, and hold the button for 5 seconds.'],
      ['Without the game', 'If you cannot get in, for instance because your account is locked, write to us with your player number and pilot name.'],
      [
        'What is deleted',
        'At once and for good: your name and profile, your saved game, coins and gems, rewards, invitations, messages, and the reports of your launches. Your name becomes free for others.',
      ],
      [
        'What stays',
        'Your former player number with the hashes of its keys, and nothing beside them, so that the account cannot return. Backups hold older data until they are replaced; if one is restored, your account is deleted from it again.',
      ],
    ],
  },
};

const tr: Edition = {
  operator: 'Hizmeti sunan',
  inGame: 'Bize oyunun ayarlarındaki hesap sekmesinden de yazabilirsin.',
  terms: {
    title: 'Kullanım Koşulları',
    sections: [
      ['Oyun', 'Torvessa’yı kişisel eğlencen için oynayabilirsin. Oyunu ve çevrimiçi hizmetlerini olduğu gibi sunarız; bunları değiştirebilir, durdurabilir veya sonlandırabiliriz.'],
      ['Hesabın', 'Hesabın, oyunu ilk açtığında e-posta veya şifre olmadan oluşturulur. Cihazına veya aldığın bir kayıt koduna sahip olan herkes hesabını kullanabilir: bu kodu kimseyle paylaşma.'],
      [
        'Adil oyun',
        'Hile yapma, oyunu veya trafiğini değiştirme, hizmeti aksatma; hakaret içeren ya da seni başkası gibi gösteren bir isim seçme. Bunları yapan hesapları kilitleyebiliriz. Hata olduğunu düşünüyorsan kilit ekranından itiraz edebilirsin.',
      ],
      ['Para, elmas ve eşyalar', 'Yalnızca oyunun içinde vardır, parasal değerleri yoktur; satılamaz ve nakde çevrilemezler. Hesap silindiğinde kaybolurlar.'],
      ['Sürüş', 'Bu oyundaki hiçbir şey gerçek yol için tavsiye değildir. Araç kullanırken asla oynama.'],
      ['Hakların', 'Bu koşullar, yasaların sana tüketici olarak tanıdığı hakları kısıtlamaz.'],
    ],
  },
  privacy: {
    title: 'Gizlilik Politikası',
    sections: [
      [
        'Hesabını silene kadar sakladıklarımız',
        'Rastgele bir oyuncu numarası, pilot adın, profil resmin ve arkadaş kodun.',
        'Oyun kaydın: paran, elmasların, araçların, ilerlemen, istatistiklerin, ayarların, oyun parasıyla yaptığın son 32 harcama, son 8 cihazının her birinde son 50 açılışta kazandığın ve harcadığın oyun parası ve koşulları kabul ettiğin zaman.',
        'Parayla ya da GEM ile aldıkların, iadeler, sana gösterilen teklifler ve satın almanın açık olup olmadığı. Mağaza makbuzu yalnızca özet olarak tutulur; iki kez kullanılamasın diye hesap silindikten sonra da numaran olmadan kalır.',
        'Sana ödenen ödüller, seni kimin davet ettiği ve hesabının kilitli olup olmadığı.',
        'Diğer oyuncuların yarışabildiği en iyi kayıtlı drag sürüşlerin; diğer oyuncularla kaç yarış yaptığın ve kaçını kazandığın.',
        'Arkadaşların ve oyuna en son ne zaman girdiğin.',
        'Bize gönderdiğin mesajlar; oyunun sürümü ve cihazının modeliyle birlikte.',
        'Yalnızca özet (hash) olarak: hesabının anahtarları, uygulama kurulumunun kimliği ve bağladıysan oyun hizmetleri girişinin kimliği. O hesabın adı, e-postası ve fotoğrafı saklanmaz.',
      ],
      [
        'Kısa süre sakladıklarımız',
        `${REPORT_DAYS} gün: bir oturumda hangi ekranlara ulaşıldığı ve hangi hataların yaşandığı; bir sorununu inceliyorsak oyunun hızı ve cihazının özellikleri.`,
        '7 gün: posta kutundaki mesajlar, günlük göreve girişlerin ve sonuçları, diğer oyuncularla yarışların ve sonuçları, arkadaşlık istekleri ve ödüllü yarışlara ödediğin katılım bedelleri. 5 hafta: haftalık ligdeki puanların ve ödüllerin. 10 dakika: kayıt kodu, özet olarak. 3 dakikadan az: çevrimiçi olduğun bilgisi.',
        'IP adresin, istekleri sınırlamak için en çok bir gün bellekte tutulur; kayıtlarımıza ve günlüklerimize yazılmaz.',
      ],
      ['Neden', 'Oyunu senin için çalıştırmak, ilerlemeni başka bir cihaza taşımak, oyunu adil tutmak ve hataları bulmak için. Bu verilerin hiçbirini satmayız.'],
      [
        'Diğer oyuncuların gördükleri',
        'Oyuncu numaran, pilot adın, profil resmin, aracın ve puanı, ilerlemen ve çevrimiçi galibiyetlerin, kayıtlı sürüşlerin, ligdeki yerin ve çevrimiçi olup olmadığın. Oyuncu kartında araçların ve oyuna en son ne zaman girdiğin de görünür.',
      ],
      [
        'Cihazında',
        'Oyun, ilerlemeni ve hesabının anahtarını cihazın kendi depolamasında tutar. Tarayıcı bu anahtarı bir çerezde de saklar; böylece depolamayı silerse hesabını geri alırsın. İkinci bir çerez yalnızca bunun var olduğunu belirtir. İkisi de son oyunundan 400 gün sonra ya da hesabını orada sildiğinde silinir. Oyun başka çerez kullanmaz.',
      ],
      [
        'Hakların',
        'Hakkında ne sakladığımızı sorabilir, düzeltilmesini isteyebilir, kullanımına itiraz edebilir ve veri koruma kurumuna şikâyette bulunabilirsin. Hesabını istediğin an oyunun içinden silebilirsin.',
      ],
    ],
  },
  deletion: {
    title: 'Veri Silme',
    sections: [
      ['Oyunun içinden', 'Ayarlardan hesap sekmesini, oradan hesap ekranını aç. Kırmızı düğmeye dokun, DELETE yaz ve düğmeyi 5 saniye basılı tut.'],
      ['Oyun olmadan', 'Oyuna giremiyorsan, örneğin hesabın kilitliyse, oyuncu numaran ve pilot adınla bize yaz.'],
      ['Silinenler', 'Hemen ve kalıcı olarak: adın ve profilin, oyun kaydın, paran ve elmasların, ödüllerin, davetlerin, mesajların ve oturum kayıtların. Adın başkaları için serbest kalır.'],
      [
        'Kalanlar',
        'Hesabın geri gelmemesi için yalnızca eski oyuncu numaran ve anahtarlarının özetleri. Yedekler, yenileriyle değiştirilene kadar eski verileri içerir; bir yedek geri yüklenirse hesabın ondan da yeniden silinir.',
      ],
    ],
  },
};

export const EDITIONS = { en, tr };
