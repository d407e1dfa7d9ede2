/** The shop's line on each car. */
export const EN_CARS = {
  '1.6 atmosferik — 101 hp, RWD, 5 ileri, mahallenin arkadan itişli efsanesi':
    "1.6 non-turbo — 101 hp, RWD, 5-speed, the neighborhood's rear-drive legend",
  '1.5 atmosferik — 88 hp, FWD, 5 ileri, hafif ve affedici ilk araba':
    '1.5 non-turbo — 88 hp, FWD, 5-speed, a light, forgiving first car',
  '1.3 atmosferik — 76 hp, FWD, 5 ileri, 6.500 devir, virajların minik devi (1965)':
    '1.3 non-turbo — 76 hp, FWD, 5-speed, 6,500 rpm, tiny giant of the corners (1965)',
  '1.6 turbo dizel — 90 hp, FWD, 5 ileri, 4.800 devir, sakin şehir hatchback (2012)':
    '1.6 turbo diesel — 90 hp, FWD, 5-speed, 4,800 rpm, a calm city hatchback (2012)',
  '1.7 turbo dizel — 100 hp, FWD, 5 ileri, 4.800 devir, kara duman (2004)':
    '1.7 turbo diesel — 100 hp, FWD, 5-speed, 4,800 rpm, black smoke (2004)',
  '1.6 turbo dizel — 109 hp, FWD, 5 ileri, 4.800 devir, sürüş keyfi yüksek hatchback (2009)':
    "1.6 turbo diesel — 109 hp, FWD, 5-speed, 4,800 rpm, a hatchback that's a joy to drive (2009)",
  '1.5 turbo dizel — 110 hp, FWD, 5 ileri, 4.800 devir, dengeli Fransız hatchback (2011)':
    '1.5 turbo diesel — 110 hp, FWD, 5-speed, 4,800 rpm, a well-balanced French hatchback (2011)',
  '1.6 turbo dizel — 120 hp, FWD, 5 ileri, 4.800 devir, geniş gövdeli aile sedanı (2018)':
    '1.6 turbo diesel — 120 hp, FWD, 5-speed, 4,800 rpm, a roomy family sedan (2018)',
  '1.6 atmosferik — 120 hp, FWD, 5 ileri, 7.200 devir, hafif Fransız hot hatch (1998)':
    '1.6 non-turbo — 120 hp, FWD, 5-speed, 7,200 rpm, a light French hot hatch (1998)',
  '1.8 atmosferik 16 supap — 139 hp, FWD, 5 ileri, tüy gibi klasik hot hatch (1987)':
    '1.8 non-turbo 16-valve — 139 hp, FWD, 5-speed, a featherweight classic hot hatch (1987)',
  '1.9 turbo dizel — 130 hp, FWD, 5 ileri, 5.000 devir, alt devirde tork tokadı (2005)':
    '1.9 turbo diesel — 130 hp, FWD, 5-speed, 5,000 rpm, a slap of low-end torque (2005)',
  "2.7 atmosferik V6 — 172 hp, FWD, 5 ileri, 6.800 devir, 2000'lerin keskin hatchback kupesi (2003)":
    '2.7 non-turbo V6 — 172 hp, FWD, 5-speed, 6,800 rpm, a sharp hatchback coupe of the 2000s (2003)',
  '2.0 atmosferik — 177 hp, FWD, 5 ileri, kıvrak Fransız cep roketi (2004)':
    '2.0 non-turbo — 177 hp, FWD, 5-speed, a nimble French pocket rocket (2004)',
  '1.6 atmosferik — 182 hp, FWD, 5 ileri, 8.800 devir, devir sevdalısı hatchback':
    '1.6 non-turbo — 182 hp, FWD, 5-speed, 8,800 rpm, a hatchback in love with revs',
  '3.0 sıralı-6 atmosferik — 188 hp, RWD, 5 ileri, sakin lüks (1991)':
    '3.0 non-turbo inline-6 — 188 hp, RWD, 5-speed, quiet luxury (1991)',
  '1.6 turbo 4 silindir — 201 hp, FWD, 5 ileri, 6.500 devir, hafif ve canlı spor sedan (2019)':
    '1.6 turbo 4-cylinder — 201 hp, FWD, 5-speed, 6,500 rpm, a light, lively sports sedan (2019)',
  '1.6 turbo 4 silindir — 201 hp, FWD, 6 ileri, 6.750 devir, ralli ruhlu ufaklık (2021)':
    '1.6 turbo 4-cylinder — 201 hp, FWD, 6-speed, 6,750 rpm, a little one with a rally soul (2021)',
  '6.6 atmosferik V8 — 220 hp, RWD, 5 ileri, 5.200 devir, kaputu alevli kaçak (1977)':
    '6.6 non-turbo V8 — 220 hp, RWD, 5-speed, 5,200 rpm, an outlaw with a flaming hood (1977)',
  '2.0 turbo 4 silindir — 245 hp, FWD, 5 ileri, 6.500 devir, rahat ama hızlı aile sedanı (2016)':
    '2.0 turbo 4-cylinder — 245 hp, FWD, 5-speed, 6,500 rpm, a comfy but quick family sedan (2016)',
  '2.0 atmosferik — 247 hp, RWD, 6 ileri, 9.000 devir, üstü açık saf sürüş (1999)':
    '2.0 non-turbo — 247 hp, RWD, 6-speed, 9,000 rpm, pure top-down driving (1999)',
  '2.0 turbo 4 silindir — 245 hp, FWD, 6 ileri, her güne uyan hot hatch (2021)':
    '2.0 turbo 4-cylinder — 245 hp, FWD, 6-speed, a hot hatch for every day (2021)',
  '2.0 turbo 4 silindir — 265 hp, FWD, 6 ileri, 6.800 devir, alçak ve geniş omuzlu (2010)':
    '2.0 turbo 4-cylinder — 265 hp, FWD, 6-speed, 6,800 rpm, low and broad-shouldered (2010)',
  '3.8 sıralı-6 atmosferik — 265 hp, RWD, 5 ileri, upuzun burunlu zarafet (1961)':
    '3.8 non-turbo inline-6 — 265 hp, RWD, 5-speed, long-nosed elegance (1961)',
  '1.3 çift turbo rotary — 276 hp, RWD, 5 ileri, 9.000 devir, açılır farlı hafif coupe':
    '1.3 twin-turbo rotary — 276 hp, RWD, 5-speed, 9,000 rpm, a light coupe with pop-up lights',
  '3.8 turbo V6 — 276 hp, RWD, 5 ileri, 5.500 devir, simsiyah ışık avcısı (1987)':
    '3.8 turbo V6 — 276 hp, RWD, 5-speed, 5,500 rpm, a jet-black stoplight hunter (1987)',
  '2.0 turbo 4 silindir — 280 hp, AWD, 5 ileri, yola çıkmış ralli arabası':
    '2.0 turbo 4-cylinder — 280 hp, AWD, 5-speed, a rally car let loose on the road',
  '4.0 sıralı-6 atmosferik — 282 hp, RWD, 5 ileri, smokinli İngiliz gezgini (1964)':
    '4.0 non-turbo inline-6 — 282 hp, RWD, 5-speed, a British tourer in a tuxedo (1964)',
  '2.0 turbo 4 silindir — 276 hp, FWD, 5 ileri, 6.500 devir, sert ayarlı pist odaklı sedan (2022)':
    '2.0 turbo 4-cylinder — 276 hp, FWD, 5-speed, 6,500 rpm, a stiff, track-focused sedan (2022)',
  '3.5 atmosferik V6 — 287 hp, RWD, 6 ileri, drift okulunun gözdesi (2003)':
    '3.5 non-turbo V6 — 287 hp, RWD, 6-speed, the drift school favorite (2003)',
  '2.0 turbo 4 silindir — 290 hp, FWD, 6 ileri, 6.800 devir, sıcakkanlı İspanyol (2016)':
    '2.0 turbo 4-cylinder — 290 hp, FWD, 6-speed, 6,800 rpm, a hot-blooded Spaniard (2016)',
  '2.5 turbo 4 silindir — 290 hp, FWD, 5 ileri, 6.500 devir, alçak çizgili güçlü sedan (2021)':
    '2.5 turbo 4-cylinder — 290 hp, FWD, 5-speed, 6,500 rpm, a low-slung, powerful sedan (2021)',
  '2.0 turbo boxer — 300 hp, AWD, 6 ileri, ralli etaplarının homurtusu':
    '2.0 turbo boxer — 300 hp, AWD, 6-speed, the growl of the rally stages',
  '3.6 atmosferik V6 — 300 hp, AWD, 6 ileri, 6.500 devir, belli etmeyen aile sedanı (2008)':
    '3.6 non-turbo V6 — 300 hp, AWD, 6-speed, 6,500 rpm, a sleeper of a family sedan (2008)',
  '2.0 turbo 4 silindir — 295 hp, AWD, 5 ileri, 7.000 devir, çekiş gücü yüksek ralli soyundan sedan (2010)':
    '2.0 turbo 4-cylinder — 295 hp, AWD, 5-speed, 7,000 rpm, a rally-bred sedan with grip to spare (2010)',
  '3.0 çift turbo sıralı-6 — 321 hp, RWD, 6 ileri, modifiyeye doymayan blok':
    "3.0 twin-turbo inline-6 — 321 hp, RWD, 6-speed, a block that can't get enough tuning",
  '2.6 çift turbo sıralı-6 — 330 hp, RWD, 6 ileri, gece otoyollarının kralı (1999)':
    '2.6 twin-turbo inline-6 — 330 hp, RWD, 6-speed, king of the midnight highways (1999)',
  '2.0 turbo 4 silindir — 320 hp, FWD, 6 ileri, 7.200 devir, kanatlı tur avcısı (2018)':
    '2.0 turbo 4-cylinder — 320 hp, FWD, 6-speed, 7,200 rpm, a winged lap-time hunter (2018)',
  '7.0 atmosferik V8 — 355 hp, RWD, 5 ileri, çift şeritli fastback (1967)':
    '7.0 non-turbo V8 — 355 hp, RWD, 5-speed, a twin-striped fastback (1967)',
  '3.8 atmosferik V6 — 348 hp, RWD, 5 ileri, 6.800 devir, arkadan itişli sürüş keyfi (2013)':
    '3.8 non-turbo V6 — 348 hp, RWD, 5-speed, 6,800 rpm, rear-drive fun (2013)',
  '3.3 çift turbo V6 — 365 hp, RWD, 5 ileri, 6.300 devir, keskin sürüşlü spor sedan (2019)':
    '3.3 twin-turbo V6 — 365 hp, RWD, 5-speed, 6,300 rpm, a sharp-handling sports sedan (2019)',
  '3.3 çift turbo V6 — 365 hp, RWD, 5 ileri, 6.300 devir, uzun gövdeli hızlı fastback (2018)':
    '3.3 twin-turbo V6 — 365 hp, RWD, 5-speed, 6,300 rpm, a long, quick fastback (2018)',
  '7.2 atmosferik V8 — 375 hp, RWD, 5 ileri, gizli farlı kas arabası (1969)':
    '7.2 non-turbo V8 — 375 hp, RWD, 5-speed, muscle with hidden headlights (1969)',
  '7.2 atmosferik V8 — 375 hp, RWD, 5 ileri, krom çeneli çeyrek mil canavarı (1970)':
    '7.2 non-turbo V8 — 375 hp, RWD, 5-speed, a chrome-jawed quarter-mile monster (1970)',
  '6.5 atmosferik V8 — 375 hp, RWD, 5 ileri, sokakların kısa kuyruklu kabadayısı (1969)':
    '6.5 non-turbo V8 — 375 hp, RWD, 5-speed, the short-tailed street bully (1969)',
  '3.5 çift turbo V6 — 375 hp, RWD, 5 ileri, 6.000 devir, sessiz ve hızlı lüks sedan (2021)':
    '3.5 twin-turbo V6 — 375 hp, RWD, 5-speed, 6,000 rpm, a quiet, quick luxury sedan (2021)',
  '4.0 atmosferik V8 — 380 hp, RWD, 6 ileri, plakalı yarış arabası (2001)':
    '4.0 non-turbo V8 — 380 hp, RWD, 6-speed, a race car with license plates (2001)',
  '7.2 atmosferik V8 — 390 hp, RWD, 5 ileri, üç karbüratörlü çöl yolcusu (1970)':
    '7.2 non-turbo V8 — 390 hp, RWD, 5-speed, a triple-carb desert cruiser (1970)',
  "4.9 yatık 12 silindir atmosferik — 385 hp, RWD, 5 ileri, 6.800 devir, geniş yan hava girişli 80'ler ikonu (1986)":
    '4.9 non-turbo flat-12 — 385 hp, RWD, 5-speed, 6,800 rpm, an 80s icon with huge side intakes (1986)',
  '3.0 turbo sıralı-6 — 382 hp, RWD, 6 ileri, 7.000 devir, kısa dingilli modern sporcu coupe (2021)':
    '3.0 turbo inline-6 — 382 hp, RWD, 6-speed, 7,000 rpm, a short-wheelbase modern sports coupe (2021)',
  '3.6 biturbo boxer-6 — 408 hp, RWD, 6 ileri, hava soğutmalıların sonuncusu (1995)':
    '3.6 twin-turbo boxer-6 — 408 hp, RWD, 6-speed, last of the air-cooled (1995)',
  '7.0 atmosferik V8 — 425 hp, RWD, 5 ileri, kaputu titreten büyük blok (1970)':
    '7.0 non-turbo V8 — 425 hp, RWD, 5-speed, a hood-shaking big block (1970)',
  '7.0 atmosferik V8 — 425 hp, RWD, 5 ileri, dev kanatlı oval pist kuşu (1970)':
    '7.0 non-turbo V8 — 425 hp, RWD, 5-speed, a giant-winged bird of the ovals (1970)',
  '7.4 atmosferik V8 — 450 hp, RWD, 5 ileri, kas çağının ağır sıkleti (1970)':
    '7.4 non-turbo V8 — 450 hp, RWD, 5-speed, heavyweight of the muscle era (1970)',
  '6.2 atmosferik V8 — 457 hp, RWD, 6 ileri, takım elbiseli gök gürültüsü (2012)':
    '6.2 non-turbo V8 — 457 hp, RWD, 6-speed, thunder in a business suit (2012)',
  '3.0 çift turbo sıralı-6 — 460 hp, RWD, 6 ileri, kısa, geniş ve kavgacı':
    '3.0 twin-turbo inline-6 — 460 hp, RWD, 6-speed, short, wide and scrappy',
  '2.9 biturbo V8 — 471 hp, RWD, 5 ileri, 7.800 devir, hafif ve vahşi pist canavarı (1987)':
    '2.9 twin-turbo V8 — 471 hp, RWD, 5-speed, 7,800 rpm, a light, savage track monster (1987)',
  '5.0 atmosferik V8 — 480 hp, RWD, 6 ileri, 7.500 devir, klasik Amerikan kas aracı ruhu, modern yüz (2024)':
    '5.0 non-turbo V8 — 480 hp, RWD, 6-speed, 7,500 rpm, classic American muscle with a modern face (2024)',
  '5.0 atmosferik V10 — 507 hp, RWD, 6 ileri, 8.250 devir, yarış sesli makam arabası (2005)':
    '5.0 non-turbo V10 — 507 hp, RWD, 6-speed, 8,250 rpm, an executive car with a racing voice (2005)',
  '4.7 V12 atmosferik — 513 hp, RWD, 6 ileri, 8.500 devir, yarış motorundan türeme yol arabası (1995)':
    '4.7 non-turbo V12 — 513 hp, RWD, 6-speed, 8,500 rpm, a road car with a race-bred engine (1995)',
  '5.4 kompresörlü V8 — 550 hp, RWD, 6 ileri, dayanıklılık yarışlarına selam (2005)':
    '5.4 supercharged V8 — 550 hp, RWD, 6-speed, a salute to endurance racing (2005)',
  '4.8 atmosferik V10 — 552 hp, RWD, 6 ileri, 9.000 devir, karbon gövdeli senfoni (2011)':
    '4.8 non-turbo V10 — 552 hp, RWD, 6-speed, 9,000 rpm, a carbon-bodied symphony (2011)',
  '4.5 V8 atmosferik — 562 hp, RWD, 6 ileri, 9.000 devir, çift kavramalı orta motor (2011)':
    '4.5 non-turbo V8 — 562 hp, RWD, 6-speed, 9,000 rpm, mid-engined with a twin clutch (2011)',
  '4.0 çift turbo V8 — 591 hp, AWD, 6 ileri, 6.800 devir, ailelik gövdede süper otomobil gücü (2020)':
    '4.0 twin-turbo V8 — 591 hp, AWD, 6-speed, 6,800 rpm, supercar power in a family body (2020)',
  '6.1 atmosferik V12 — 627 hp, RWD, 6 ileri, 7.500 devir, direksiyonu ortada (1994)':
    '6.1 non-turbo V12 — 627 hp, RWD, 6-speed, 7,500 rpm, the driver sits in the middle (1994)',
  '5.2 atmosferik V10 — 640 hp, AWD, 6 ileri, orta motorlu çığlık (2019)':
    '5.2 non-turbo V10 — 640 hp, AWD, 6-speed, a mid-engined scream (2019)',
  '8.4 atmosferik V10 — 645 hp, RWD, 6 ileri, dev kanatlı pist yılanı (2016)':
    '8.4 non-turbo V10 — 645 hp, RWD, 6-speed, a giant-winged track snake (2016)',
  '6.2 kompresörlü V8 — 650 hp, RWD, 6 ileri, viraj da dönen kas arabası (2018)':
    '6.2 supercharged V8 — 650 hp, RWD, 6-speed, a muscle car that corners too (2018)',
  '5.5 atmosferik V8 — 670 hp, RWD, 6 ileri, 8.600 devir, düz kranklı orta motor (2023)':
    '5.5 non-turbo V8 — 670 hp, RWD, 6-speed, 8,600 rpm, mid-engined with a flat-plane crank (2023)',
  '6.0 atmosferik V12 — 660 hp, RWD, 6 ileri, 8.200 devir, pistten doğan başyapıt':
    '6.0 non-turbo V12 — 660 hp, RWD, 6-speed, 8,200 rpm, a masterpiece born on the track',
  '3.8 biturbo boxer-6 — 640 hp, AWD, 6 ileri, her havada fırlatma rampası (2021)':
    '3.8 twin-turbo boxer-6 — 640 hp, AWD, 6-speed, an all-weather launch pad (2021)',
  '4.0 çift turbo V8 — 755 hp, RWD, 6 ileri, 8.100 devir, uzun kuyruklu hafif sıklet (2021)':
    '4.0 twin-turbo V8 — 755 hp, RWD, 6-speed, 8,100 rpm, a long-tailed lightweight (2021)',
  '5.2 kompresörlü V8 — 760 hp, RWD, 6 ileri, 7.500 devir, ıslık çalan balyoz (2020)':
    '5.2 supercharged V8 — 760 hp, RWD, 6-speed, 7,500 rpm, a whistling sledgehammer (2020)',
  '6.2 kompresörlü V8 — 900 hp, RWD, 6 ileri, kalkışta şaha kalkan drag canavarı (2023)':
    '6.2 supercharged V8 — 900 hp, RWD, 6-speed, a drag monster that rears up at launch (2023)',
};
