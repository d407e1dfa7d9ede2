/** Leagues, prize races and friends. */
export const EN_LEAGUES = {
  ' (SEN)': ' (YOU)',
  ' Puan': ' Pts',
  '0 puana ödül yok; ödüller gelen kutuna gelir.': 'No prize for 0 points; prizes come to your inbox.',
  'Araç bilgisi yok': 'Car unknown',
  'Aynı rakiple günde en çok 5 lig yarışı sayılır.': 'At most 5 league races a day count against the same rival.',
  'Aynı rakiple günde en çok 5 lig yarışı sayılır; sınıra gelen iki oyuncu o gün tekrar eşleşmez.':
    'At most 5 league races a day count against the same rival; two players at that limit are not matched again that day.',
  'Açılış haftası yakında başlıyor.': 'The opening week starts soon.',
  'Başlamasına: ': 'Starts in: ',
  Beraberlik: 'Draws',
  'Bitiş bilgisi yok': 'No end time yet',
  'Bugün bu rakiple lig sınırındasın — bu yarış puan getirmedi.':
    "You're at today's league limit with this rival — this race brought no points.",
  DNF: 'DNF',
  'DÜNYA SIRALAMASI': 'WORLD RANKING',
  'Dönem her pazar 21:00 GMT’de yenilenir.': 'A new week begins every Sunday at 21:00 GMT.',
  'Dönem yenileniyor…': 'A new week is starting…',
  'EN GÜÇLÜ GARAJLAR': 'STRONGEST GARAGES',
  'En güçlü garajlar': 'Strongest garages',
  GALİBİYET: 'WINS',
  'GM — SIRALAMA DIŞI': 'GM — NOT RANKED',
  'Galibiyet +5 puan; katılım ve beraberlik puan getirmez.':
    'A win brings +5 points; taking part or a draw brings none.',
  'Galibiyet +5, mağlubiyet −2 puan; beraberlik ve katılım puan getirmez. Haftalık puan 0’ın altına düşmez.':
    'A win brings +5 points, a loss −2; a draw or taking part brings none. The weekly score never drops below 0.',
  'Galibiyet yüzdesi': 'Win rate',
  Galibiyet: 'Wins',
  'Galibiyet: ': 'Wins: ',
  'Galibiyet: 3 puan': 'Win: 3 points',
  'Genel: {car}': 'Mostly: {car}',
  'Gün: {n}': 'Days: {n}',
  'Haftalık Puan': 'Weekly Points',
  'Henüz geçerli lig yarışı yok.': 'No league race has counted yet.',
  'Henüz kariyer yarışı yok; ilk galibiyeti sen al.': 'Nobody has raced yet; take the first win.',
  'Henüz kayıtlı garaj yok.': 'No garage is listed yet.',
  'Henüz sıralaman yok': 'Not ranked yet',
  'KAYITLI GARAJ': 'LISTED GARAGES',
  KURALLAR: 'RULES',
  Kayıp: 'Losses',
  'Lig yarışları {km} km ({m} m).': 'League races are {km} km ({m} m) long.',
  'Liste alınamadı — internet?': "Couldn't get the list — internet?",
  'Liste alınamadı — tekrar dene.': "Couldn't get the list — try again.",
  'LİG KURALLARI': 'LEAGUE RULES',
  PUAN: 'POINTS',
  PUANLAMA: 'SCORING',
  'Puan: ': 'Points: ',
  'RAKİP ARA': 'FIND A RIVAL',
  'SENİN YERİN': 'YOUR PLACE',
  SIRA: 'RANK',
  SIRALAMALAR: 'RANKINGS',
  SIRALAMAN: 'YOUR RANK',
  'Sıfırlanma: ': 'Resets in: ',
  'Sıra: ': 'Rank: ',
  'TÜM ZAMANLAR SIRALAMASI': 'ALL-TIME RANKING',
  'YARIŞAN PİLOT': 'RACING DRIVERS',
  'Yalnız otomatik eşleşme sayılır; özel oda ve rövanş lig dışıdır.':
    'Only automatic matches count; private rooms and rematches are not part of the league.',
  'Yarış parası: kazanana 🪙{w}, yarışı bitirene 🪙{l}.': 'Race pay: 🪙{w} to the winner, 🪙{l} to a finisher.',
  'Yarış: 1 puan': 'Race: 1 point',
  'Yarışa gireceğin aracın ZQR değerine göre rakiplerle eşleşirsin.':
    'You are matched by the ZQR of the car that you enter with.',
  'ZQR SIRALAMASI': 'ZQR RANKING',
  'bot maçları sayılmaz': "bot races don't count",
  'güç + modifiye': 'power + tuning',
  'kariyer boyunca': 'in their careers',
  'sunucu hesaplar, beyan yok': 'reckoned by the server',
  'toplam pilot': 'drivers in all',
  'tüm zamanlar': 'all time',
  ÖDÜLLER: 'PRIZES',
  'Ödül teslimi geçici olarak bekliyor.': 'Prizes are held back for the moment.',
  'Ödüller gelen kutuna gelir; yaklaşık 3 gün içinde almazsan otomatik hesabına geçer.':
    "Prizes come to your inbox; after about 3 days they're added to your balance by themselves.",
  'Ödülün gelen kutunda ya da hesabında: 🪙 {COIN}': 'Your prize is in your inbox or balance: 🪙 {COIN}',
  'Ödülün gelen kutunda: 🪙 {COIN} — almak için AL’a dokun.':
    'Your prize is in your inbox: 🪙 {COIN} — tap CLAIM to get it.',
  'Ödülün hazırlanıyor; kısa süre içinde gelen kutuna gelir.':
    'Your prize is being prepared; it will be in your inbox soon.',
  'Ödülün hesabına geçti: 🪙 {COIN}': 'Your prize is in your balance: 🪙 {COIN}',
  'Ödülün incelemede; hakkın korunuyor.': 'Your prize is under review; it stays yours.',
  'Önceki dönem kesinleşiyor.': 'The last week is being settled.',
  '⇄ DÜNYA': '⇄ WORLD',
  '⇄ HAFTALIK': '⇄ WEEKLY',
  '🏁 YARIŞA GİT': '🏁 GO RACE',
  '🏙 SOKAK EKİBİ': '🏙 STREET CREW',
  'dokun → gidelim': "tap → let's go",
  'Hey! Sokak ekibine katıl, yeteneklerini çevrimiçi yarışçılara karşı göster!':
    'Hey! Join the street crew and show online racers what you can do!',
  'Katılım bedeli 2.500 🪙. Kazanan 5.000 🪙 alır. Ödülünü araçlarını geliştirmek için kullan!':
    'Entry costs 2,500 🪙. The winner gets 5,000 🪙. Spend your prize on your cars!',
  'Kanka, konteyner yine elimizden kaçtı! Bak şöyle yapıyoruz:':
    "Buddy, the container got away again! Here's how we do it:",
  '• Tıra yetiş ve tırın tam arkasına geç, hızını tırın hızına eşitle.':
    '• Catch the truck, get right behind it and match its speed.',
  '• Gazı bırak, sonra 🪝 KANCA düğmesini basılı tut.': '• Let go of the gas, then hold the 🪝 HOOK button.',
  '• Ekranın üstündeki çubuğu izle; çubuk yeşile geldiğinde düğmeyi bırak.':
    '• Watch the bar at the top; let go when it turns green.',
  '• Kanca takılınca frene bas.': '• Once the hook is on, brake.',
  '🏙 SOKAK EKİBİ · KANCA TÜYOSU': '🏙 STREET CREW · HOOK TIP',
  '1. Katılım bedeli 2.500 🪙. Yalnız rastgele rakiple yarışılır.': '1. Entry costs 2,500 🪙. You race a random rival.',
  '2. Kazanan 5.000 🪙 alır; yenilen ödül almaz.': '2. The winner gets 5,000 🪙; the loser gets nothing.',
  '3. Günün iki ZQR aralığından birine uyan araç ve çantanda en az 1 nitro gerekir.':
    "3. You need a car in one of the day's two ZQR ranges and at least 1 nitro in your bag.",
  '4. Yarış berabere biterse veya 5 dakikada kimse bitiremezse katılım bedelleri iade edilir.':
    '4. After a draw, or if nobody finishes within 5 minutes, both entries are refunded.',
  '5. Yeşil ışıktan sonra MENÜ ile çıkarsan yenilmiş sayılırsın.':
    '5. If you leave by MENU after green, you have lost.',
  '6. Bağlantın koparsa dönemezsin. Rakibin bitirirse yenilirsin; ikiniz de koparsanız iade yapılır.':
    "6. If you lose your connection, you can't come back. If your rival finishes, you lose; if you both drop out, you're refunded.",
  '7. Rakip bulunamazsa veya yarış başlamazsa katılım bedelin iade edilir.':
    '7. If there is no rival or no race, your entry is refunded.',
  '8. Mod kapalıyken katılamazsın. Sunucu yarışı iptal ederse katılım bedelleri iade edilir.':
    "8. You can't enter while the mode is closed. If the server cancels the race, the entries are refunded.",
};
