import type { Car } from '../body/model';
import { barrelled, boxy, CLIMBING, classic, crisp, modern, rounded, SWEPT, tucked, WAISTED } from '../body/styles';

/** A plain wedge of the 1980s in black plastic. */
export const hatch: Car = {
  ...boxy,
  wheelbase: 2460,
  tyre: 282,
  sill: 190,
  side: barrelled(0.6, 0.8),
  stance: {
    wheels: [
      [306, 515],
      [1090, 515],
    ],
    tyres: [90, 90],
    wr: 96,
  },
  outline:
    '-640,300 -730,350 -735,600,10 -715,900,24 -610,935,30 ~14 -60,1372,90 ~34 1290,1368,150 ~16 1990,925,20 ~22 f+690,735,24 f+745,560,10 f+745,340 f+620,250',
  belt: '-730,880 -200,905 1900,872 f+200,810 f+700,700',
  window: '-270,b 130,1340',
  backlight: [-590, -110],
  windscreen: [1330, 1980],
  doors: [1960, 960, 170],
  posts: [
    [960, 50, 96],
    [190, -40, 70],
  ],
  flap: '-400,b-110',
  pipe: { radius: 20, finish: 'steel' },
  details(p) {
    p.rubStrip(505, 570);
    p.panel('0,0 0,s+52 f+0,s+52 f+0,0');
    p.archLips(24);
    p.bumper('f+335,440', 230, 'black');
    p.bumper('-335,470', 230, 'black');
    p.head('f+560,585 f+570,722 f+680,706 n+20,700 n+20,580', { kind: 'ribbed', amber: 0.5 });
    p.tail('t-20,625 t-20,810 -600,812 -585,625', { kind: 'ribbed', amber: 0.34, white: 0.2 });
    p.marker('2075,690', 56, 28);
    p.marker('f+640,420', 130, 44);
    p.marker('-620,440', 110, 30);
    p.slots('-430,945 -420,962 -360,962 -372,945', 3, 44, 44);
    p.piece('-735,925,6 -715,950,6 -570,962,20 -620,915', 'black');
  },
};

/** The square-cut hot hatch with the broad rear pillar. */
export const golf: Car = {
  ...boxy,
  archSquare: 2.15,
  wheelbase: 2475,
  tyre: 306,
  sill: 190,
  outline:
    '-600,290 -690,350 -700,620,10 -690,905,40 ~8 -400,1400,60 ~28 1290,1404,120 ~12 1860,950,20 ~22 f+690,810,44 f+725,560,10 f+725,330 f+620,215',
  belt: '-690,880 -100,915 1800,890 f+200,850 f+700,765',
  window: '-160,b ~-6 40,1370',
  backlight: [-665, -430],
  windscreen: [1320, 1850],
  doors: [1900, 770],
  posts: [[750, 50, 84]],
  flap: '-420,b-120',
  pipe: { radius: 26 },
  details(p) {
    p.rubStrip(490, 560);
    p.panel('0,0 0,s+66 f+0,s+66 f+0,0');
    p.archLips(44);
    p.bumper('f+350,430', 250, 'black');
    p.bumper('-350,450', 240, 'black');
    p.grille(570, 770, 52);
    p.roundHead('f+708,668', 86);
    p.stripe('f+560,790 f+720,772', 12, 'red');
    for (const line of ['-735,500 -370,500', 'f+370,480 f+760,480']) p.piping(line, 'red');
    p.marker('f+650,400', 120, 46);
    p.tail('t-20,590 t-20,750 -590,750 -580,590', { kind: 'ribbed', amber: 0.36 });
    p.marker('2030,700', 60, 28);
    p.piece('-500,1366,6 -490,1398,6 -310,1412,10 -390,1336', 'black');
  },
};

/** Tiny, on ten-inch wheels, with a roof of its own colour. */
export const mini65: Car = {
  ...classic,
  edge: 36,
  pillar: [92, 72],
  noseRound: 200,
  tailRound: 200,
  wheelbase: 2036,
  tyre: 252,
  sill: 180,
  outline:
    '-440,250 -530,330,60 ~20 -512,840,70 ~8 -455,915,40 ~6 -150,1262,130 ~64 1230,1262,110 ~8 1670,905,30 ~30 f+350,775,150 f+410,420,60 f+390,290 f+300,235',
  belt: '-520,850 -200,880 1560,870 f+100,810 f+380,700',
  window: '-300,b -90,1210',
  backlight: [-435, -190],
  windscreen: [1260, 1655],
  doors: [1560, 660],
  posts: [
    [630, 10, 86, 'paint'],
    [1090, 0, 20, 'chrome'],
  ],
  flap: false,
  pipe: { radius: 20 },
  details(p) {
    p.inlay('-400,1216 ~20 1450,1220 1450,1500 -400,1500', 'white');
    p.stripe('-340,1214 ~20 1390,1218', 14, 'black');
    p.gap('1570,870 ~14 1740,480');
    p.gap('-420,880 ~-14 -450,380');
    p.archLips(26);
    p.chrome('0,s+14 f+0,s+14', 16);
    p.grille(400, 640, 44, 'chrome');
    p.roundHead('f+358,690', 92);
    p.tail('t-20,520 t-20,720 -462,716,30 -478,520,30', { kind: 'ribbed', amber: 0.4, bezel: true });
    p.bumper('f+290,345', 50);
    p.bumper('-400,360', 50);
    p.marker('f+370,520', 44, 44);
    p.cap('-300,760', 36);
    for (const h of [470, 770]) p.piece(`1535,${h} 1535,${h + 34} 1630,${h + 28} 1630,${h + 6}`, 'paint');
  },
};

/** Light and high-revving, from the 1990s. */
export const honda: Car = {
  ...crisp,
  flare: [80, 14, 16],
  wheelbase: 2620,
  tyre: 314,
  sill: 160,
  outline:
    '-560,250 -635,330,60 -645,570,20 -610,600,10 ~8 -618,905,26 -560,945,30 ~10 -60,1250,120 ~32 1080,1318,300 ~20 2030,862,30 ~36 f+720,605,120 f+815,460,50 f+800,300,60 f+770,185',
  belt: '-590,880 -100,890 1900,822 f+200,735 f+760,550',
  window: '-190,b ~12 70,1250',
  backlight: [-535, -110],
  windscreen: [1160, 2020],
  doors: [2000, 760],
  posts: [[730, 90, 92]],
  pipe: { radius: 40 },
  details(p) {
    p.rubStrip(490, 528, 'paint');
    p.head('f+400,570 f+430,668,30 ~8 f+680,618 n+20,555 n+20,505 f+600,520', { kind: 'clear', eyes: 1, amber: 0.3 });
    p.tail('t-20,640 t-20,880 -505,884,20 -445,800,60 -450,644,20', { kind: 'ribbed', amber: 0.3, white: 0.16 });
    p.vent('f+620,270 f+640,390 n+20,400 n+20,265');
    p.marker('2170,640', 56, 26);
  },
};

/** A very small, very light French hot hatch. */
export const p106: Car = {
  ...crisp,
  noseRound: 240,
  archSquare: 2.1,
  wheelbase: 2385,
  tyre: 296,
  sill: 180,
  outline:
    '-480,270 -570,340,50 -580,590,20 -545,620,10 ~6 -535,900,50 ~3 -392,1300,16 -375,1326,18 -180,1346,90 ~16 1110,1340,130 ~10 1790,912,16 ~24 f+650,718,60 f+720,530,40 f+712,300,50 f+670,205',
  belt: '-530,880 0,895 1760,862 f+200,785 f+680,655',
  window: '-190,b -150,1040,50 ~4 -40,1320',
  backlight: [-528, -398],
  windscreen: [1190, 1800],
  doors: [1800, 660],
  posts: [[635, 55, 90]],
  handle: 'flap',
  mirrorFinish: 'satin',
  flap: '-300,b-140',
  pipe: { radius: 28 },
  details(p) {
    p.archLips(58, 'paint');
    p.rubStrip(480, 560, 'black', true);
    p.head('f+430,600 f+470,715,20 f+640,690 n+20,670 n+20,590', { kind: 'ribbed', amber: 0.36 });
    p.tail('t-20,630 t-20,860 -450,862,20 -400,640,20', { kind: 'clear', amber: 0.28 });
    p.fog('f+620,350', 36);
    p.marker('1975,690', 46, 30);
  },
};

/** One sweep from the nose to the roof, with cat's eyes. */
export const p206: Car = {
  ...rounded,
  noseRound: 460,
  tailRound: 260,
  flare: [100, 18, 18],
  wheelbase: 2442,
  tyre: 316,
  sill: 170,
  outline:
    '-500,270 -600,350,70 -612,600,50 -575,640,10 ~20 -535,960,140 ~60 60,1392,260 ~30 1180,1392,380 ~26 2230,905,120 ~30 f+690,640,200 f+785,470,80 f+770,290,60 f+720,190',
  belt: '-540,900 -100,975 1000,915 2120,872 f+200,775 f+720,575',
  window: '30,b -40,1060,60 ~30 330,1340',
  backlight: [-470, -60],
  windscreen: [1300, 2200],
  doors: [2070, 740],
  posts: [[710, 80, 90]],
  flap: '-270,b-160',
  pipe: { radius: 32 },
  details(p) {
    p.rubStrip(520, 575);
    p.head('f+270,765,6 ~16 f+630,662 n+10,570 n-10,540 ~26 f+440,615,60', { kind: 'clear', eyes: 2 });
    p.tail('t-20,720 t-20,950 -470,940 ~8 -330,850,14 ~14', { kind: 'clear', eyes: 1 });
    p.vent('f+660,260 f+610,410,30 n+20,440 n+20,250');
    p.fog('f+540,340', 36);
    p.marker('2020,700', 44, 26);
    p.cap('-270,b-160', 52, 'steel');
  },
};

/** A tall city car whose tail lamps climb the pillars. */
export const corsac: Car = {
  ...crisp,
  flare: [80, 22, 24],
  seats: 'comfort',
  wheelbase: 2491,
  tyre: 306,
  sill: 190,
  outline:
    '-480,290 -575,360,60 -590,620,30 -555,665,10 ~10 -548,940,60 ~12 -215,1385,45 ~48 1270,1435,330 ~22 2130,985,50 ~32 f+670,750,150 f+765,520,60 f+750,310,60 f+690,220',
  belt: '-548,925 0,940 1900,890 f+200,840 f+710,655',
  window: '-210,b -170,1110,60 ~10 70,1395',
  windscreen: [1350, 2110],
  doors: [2000, 940, 70],
  posts: [
    [940, 60, 100],
    [100, -50, 80],
  ],
  handle: 'flap',
  flap: '-290,b-150',
  pipe: { radius: 24, finish: 'steel' },
  details(p) {
    p.rubStrip(520, 585, 'black', true);
    p.archLips(22);
    p.head('f+340,800,14 ~12 f+620,745 n+10,660 n+10,610 f+450,650,50', { kind: 'clear', eyes: 2 });
    p.tail('t-20,860 t-20,1060 t-20,1250 -225,1250,20 ~-12 -410,860,30', { kind: 'ribbed', white: 0.14 });
    p.vent('f+610,290 f+600,400 n+20,410 n+20,285', 'slats');
    p.marker('2040,735', 40, 30);
  },
};

/** A small diesel: a tall, upright cabin under a roof that seems to float on dark pillars. */
export const fabiars: Car = {
  ...crisp,
  wheelbase: 2462,
  tyre: 318,
  sill: 175,
  noseRound: 300,
  outline:
    '-600,270 -700,350,50 -708,610,20 -675,650,10 ~8 -665,970,60 ~16 -480,1440,110 ~30 1130,1508,300 ~16 2060,1020,40 ~40 f+700,800,170 f+810,580,70 f+810,300,60 f+760,195',
  belt: '-670,955 0,970 1950,935 f+200,920 f+770,800',
  window: '-350,b ~10 -180,1465',
  backlight: [-655, -480],
  windscreen: [1380, 2050],
  doors: [1980, 940, 90],
  posts: [
    [940, 50, 104],
    [40, -30, 96],
  ],
  pipe: { radius: 36 },
  flap: '-420,b-190',
  details(p) {
    p.rubStrip(530, 580, 'paint', true);
    p.head('f+480,680,20 f+500,806,24 f+730,790 n+10,765 n+10,665', { kind: 'clear', eyes: 1, amber: 0.22 });
    p.tail('t-20,660 t-20,905 -580,905,20 -545,665,24', { kind: 'clear', white: 0.24 });
    p.grille(670, 790, 30, 'chrome');
    p.vent('f+560,270 f+570,410 n+20,420 n+20,262');
    p.fog('f+650,342', 36);
    p.marker('2050,720', 52, 24);
  },
};

/** A neat, sober city car with a third side window. */
export const polo12: Car = {
  ...modern,
  lower: 'paint',
  noseRound: 400,
  tailRound: 240,
  wheelbase: 2470,
  tyre: 314,
  sill: 180,
  side: barrelled(0.54, 0.8),
  outline:
    '-560,280 -645,350,50 -655,620,30 -625,660,10 ~8 -640,950,50 ~8 -390,1285,8 -490,1312,8 -477,1342,10 -150,1372,200 ~28 1010,1424,380 ~18 2060,985,50 ~34 f+710,775,150 f+805,560,60 f+795,300,50 f+755,205',
  belt: '-620,965 0,985 2100,925 f+200,880 f+770,700',
  window: '-190,b ~6 -90,1330',
  backlight: [-630, -400],
  windscreen: [1170, 2050],
  doors: [2010, 960, 80],
  posts: [
    [960, 50, 104],
    [110, -60, 60],
  ],
  flap: '-330,b-170',
  pipe: { radius: 26, finish: 'steel' },
  details(p) {
    p.head('f+400,815,8 ~8 f+720,752 n+10,705 n+10,640 f+560,660,40', { kind: 'clear', eyes: 2 });
    p.tail('t-20,740 t-20,950 -470,945,14 -430,860,30 -500,745,20', { kind: 'clear', eyes: 1 });
    p.vent('f+560,300 f+590,400 n+20,400 n+20,290', 'slats');
    p.fog('f+660,348', 30);
    p.marker('-540,450', 110, 22);
  },
};

/** A family hatch with a long, falling roof and high tail lamps. */
export const focus2: Car = {
  ...modern,
  lower: 'paint',
  flare: [95, 24, 34],
  mirror: 'sport',
  wheelbase: 2640,
  tyre: 328,
  sill: 180,
  side: barrelled(CLIMBING, 0.8),
  outline:
    '-700,290 -815,370,60 -828,620,30 -790,670,10 ~10 -770,1010,70 ~26 -230,1334,6 -312,1352,8 -296,1378,8 60,1442,300 ~58 1400,1496,380 ~18 2300,1015,40 ~36 f+770,765,140 f+868,530,60 f+850,300,50 f+800,205',
  belt: '-770,1000 0,1040 2180,930 f+200,880 f+800,670',
  window: '-330,b ~36 380,1435',
  windscreen: [1530, 2290],
  doors: [2160, 1060, 130],
  posts: [
    [1060, 70, 104],
    [130, -50, 70],
    [1800, 20, 24],
  ],
  flap: '-270,b-150',
  pipe: { radius: 28, finish: 'steel' },
  details(p) {
    p.head('f+260,845,6 ~14 f+700,745 n+0,670 n-10,630 ~10 f+500,690,70', { kind: 'clear', eyes: 2, amber: 0.2 });
    p.tail('t-20,960 t-20,1100 t-20,1280 -260,1270,16 ~-24 -600,985,30', { kind: 'clear', white: 0.18 });
    p.vent('f+760,270 f+710,470 n+20,480 n+20,262');
    p.fog('f+590,380', 44);
    p.marker('-700,470', 100, 26);
  },
};

/** A soft French hatch with long, swept lamps. */
export const megane3: Car = {
  ...modern,
  edge: 40,
  noseRound: 560,
  wheelbase: 2641,
  tyre: 332,
  sill: 175,
  windowTrim: 'chrome',
  lower: 'black',
  side: barrelled(WAISTED, 0.9),
  outline:
    '-680,290 -785,380,70 -825,640,60 ~14 -800,930,120 ~16 -520,1290,70 ~38 950,1460,560 ~36 2440,945,150 ~46 f+730,715,200 f+850,510,90 f+830,300,50 f+785,200',
  belt: '-770,940 -100,1070 700,1005 1300,965 2150,935 f+200,880 f+800,640',
  window: '50,b -50,1180,14 ~24 620,1425',
  backlight: [-790, -540],
  windscreen: [1380, 2400],
  doors: [2160, 1050, 110],
  posts: [
    [1050, 60, 104],
    [1800, 10, 24],
  ],
  flap: '-330,b-190',
  pipe: { radius: 28, finish: 'steel' },
  details(p) {
    p.panel('450,330 520,400,30 2100,372 2160,320', 'black');
    p.head('f+220,850,6 ~22 f+690,715 n-10,630 n-30,590 ~24 f+430,690,90', { kind: 'clear', eyes: 2 });
    p.tail('t-20,780 t-20,925 -600,940 ~8 -390,885,8 ~16 -640,780,40', { kind: 'clear', strip: 'top' });
    p.vent('f+560,330,20 f+640,450,30 n+20,440 n+20,280 f+700,290');
    p.fog('f+670,372', 32);
  },
};

/** A rally-bred supermini, all wedges, with a black roof and a wing. */
export const i20n: Car = {
  ...modern,
  wheelbase: 2580,
  tyre: 328,
  sill: 160,
  seats: 'bucket',
  mirrorFinish: 'gloss',
  side: tucked('-700,s+130 500,s+130 1200,s+160 2100,s+290 3400,s+150', '-700,900 600,850 2400,700 3400,620'),
  outline:
    '-560,270 -660,350,40 -680,640,30 -640,700,10 -665,985,40 ~10 -500,1325,10 -585,1352,8 -620,1450,8 -560,1452,10 -350,1402,70 ~34 1180,1446,300 ~16 2090,1035,40 ~26 f+740,880,80 f+835,690,50 f+820,280,30 f+835,180',
  belt: '-640,1000 -100,1090 300,1020 2100,950 f+200,935 f+780,820',
  window: '60,b -180,1190,14 ~10 170,1375',
  backlight: [-650, -515],
  windscreen: [1360, 2070],
  doors: [1990, 950, 90],
  flap: '-170,b-215',
  pipe: { radius: 46 },
  details(p) {
    p.inlay('-800,1335 -500,1335 -240,1366,200 400,1398,300 1200,1396,200 2030,955 2160,1015 1500,1500 -800,1500');
    p.stripe('480,s+62 2160,s+62', 16, 'red');
    p.stripe('f+390,222 f+840,240', 14, 'red');
    p.head('f+300,915,4 ~6 f+730,855 n+0,795 n-20,735 f+540,770,20', { eyes: 2, strip: 'top' });
    p.tail('t-20,830 t-20,960 -500,975 -290,985,4 -470,880,10 -520,790,8', {
      strip: ['-630,900 -500,915 -370,960'],
    });
    p.grille(300, 670, 70, undefined, 'mesh');
    p.vent('f+520,290,8 f+560,500,8 f+690,450,8 f+660,300,8');
  },
};

/** The modern hot hatch: a boomerang of a rear pillar and one line from lamp to lamp. */
export const golf8: Car = {
  ...modern,
  wheelbase: 2631,
  tyre: 336,
  sill: 165,
  outline:
    '-670,270 -770,360,50 -782,620,30 -740,690,14 -745,900,30 -700,1020,30 ~8 -430,1345,6 -590,1368,8 -580,1396,8 -150,1432,250 ~36 1420,1420,330 ~16 2230,1005,30 ~48 f+790,725,100 f+872,560,50 f+868,290,40 f+850,185',
  belt: '-740,965 0,985 2120,920 f+200,875 f+820,660',
  window: '90,b 20,1050,24 ~4 230,1390',
  backlight: [-695, -440],
  windscreen: [1510, 2220],
  doors: [2140, 1040, 90],
  posts: [
    [1040, 70, 108],
    [280, -50, 22],
  ],
  flap: '-300,b-150',
  pipe: { radius: 44 },
  details(p) {
    p.inlay('-620,1340 -620,1420 -330,1440 -400,1330');
    p.head('f+330,775,6 ~8 f+760,705 n+10,680 n+10,630 f+640,635,20 f+560,690,30', { eyes: 2, strip: 'top' });
    p.stripe('f+520,768 f+800,715', 11, 'red');
    p.tail('t-20,810 t-20,945 -560,945 -400,915,6 -520,825,24', { strip: ['-750,850 -560,855 -480,905'] });
    p.vent('f+560,270,10 f+520,470,10 f+640,490 n+20,450 n+20,262');
    p.panel('2130,800 2135,824 2290,812 2280,790', 'red');
    p.marker('-660,470', 130, 20);
  },
};

/** A Spanish hatch, cut with a knife. */
export const leon: Car = {
  ...modern,
  wheelbase: 2636,
  tyre: 338,
  sill: 155,
  mirrorFinish: 'gloss',
  seats: 'bucket',
  side: barrelled(0.6, 0.94, SWEPT),
  creases: [
    ['700,770 1800,800 2900,800', 20, -22, 110],
    ['-720,930 -100,900 750,860', 18, -24, 110],
  ],
  outline:
    '-660,270 -765,360,40 -778,620,30 -730,700,10 -785,985,10 -720,1030,20 ~8 -250,1270,6 -470,1286,8 -450,1314,8 60,1378,320 ~40 1260,1404,340 ~16 2160,985,30 ~40 f+820,715,50 f+880,600,24 f+850,290,30 f+868,180',
  belt: '-740,1000 -100,1090 400,995 2120,915 f+200,865 f+820,660',
  window: '80,b -90,1165,4 ~10 380,1345',
  backlight: [-690, -270],
  windscreen: [1350, 2150],
  doors: [2140, 1040, 110],
  posts: [
    [1040, 70, 104],
    [150, -110, 80],
  ],
  flap: '-330,b-230',
  pipe: { radius: 46 },
  details(p) {
    p.head('f+360,785,4 f+780,700 n+10,670 n-20,610,4 f+560,640,6', { eyes: 1, strip: 'ring' });
    p.tail('t-20,830 t-20,950 -400,945,4 -560,820,6', { strip: 'ring' });
    p.vent('f+600,260,6 f+540,480,6 n-40,470,6 n-80,270,6', 'slats', 60);
    p.grille(480, 600, 40, undefined, 'mesh');
    p.marker('-660,480', 120, 20);
  },
};

/** A low, broad-hipped coupe with an estate's roof. */
export const scirocco: Car = {
  ...modern,
  edge: 40,
  lower: 'black',
  wheelbase: 2578,
  tyre: 340,
  sill: 155,
  seats: 'bucket',
  side: barrelled(WAISTED, 0.88),
  swells: [['-650,650 -600,900 450,880 500,600', 16, 70]],
  outline:
    '-660,290 -765,370,60 -785,600,40 -745,720,20 -785,1010,12 -680,990,40 ~16 -60,1300,150 ~20 1150,1362,340 ~16 2050,960,30 ~34 f+780,755,120 f+865,565,60 f+860,280,40 f+840,180',
  belt: '-760,940 -100,1005 600,955 1950,900 f+200,865 f+820,665',
  window: '20,b -130,1060,20 ~14 160,1300',
  backlight: [-650, -100],
  windscreen: [1260, 2040],
  doors: [2000, 760],
  posts: [[710, 90, 70]],
  flap: '-320,b-190',
  pipe: { radius: 42 },
  details(p) {
    p.head('f+360,760,10 ~12 f+740,675 n+10,640 n+0,590 f+560,610,50', { kind: 'clear', eyes: 2 });
    p.tail('t-20,800 t-20,945 -590,950,30 -480,890,40 -590,800,50', { kind: 'clear', strip: 'bottom' });
    p.vent('f+560,270,20 f+590,420,20 n+20,430 n+20,255', 'slats', 48);
    p.marker('-680,470', 120, 22);
  },
};

/** A track hatch: vents, red lines and a big wing. */
export const civicr: Car = {
  ...modern,
  wheelbase: 2700,
  tyre: 344,
  sill: 145,
  flare: [70, 28, 36],
  lower: 'carbon',
  seats: 'bucket',
  mirrorFinish: 'gloss',
  outline:
    '-750,260 -860,340,30 -875,640,20 -830,740,10 -865,1040,20 -835,1070,40 ~10 -560,1332,8 -655,1352,8 -660,1412,10 -350,1405,60 ~28 1250,1412,360 ~16 2230,985,30 ~44 f+830,735,70 f+925,590,30 f+915,280,20 f+945,165',
  belt: '-880,1000 -200,1075 300,1010 2120,920 f+200,875 f+860,680',
  window: '0,b -210,1115,10 ~16 80,1345',
  backlight: [-815, -580],
  windscreen: [1500, 2220],
  doors: [2160, 1080, 160],
  flap: '-380,b-200',
  pipe: { radius: 48 },
  details(p) {
    p.inlay('-800,1318 -800,1460 -300,1460 -300,1396 -430,1378,60 -530,1318');
    p.head('f+290,825,4 ~8 f+780,722 n-10,680 n-30,625 f+560,670,20', { eyes: 3, strip: 'bottom' });
    p.tail('t-20,790 t-20,1000 -700,1010 -520,985,4 -720,900,20 -740,780,8', {
      strip: ['-860,820 -790,830 -770,940 -620,975'],
    });
    p.vent('f+540,260,8 f+500,470,8 f+700,520,8 n-60,480 n-70,265');
    p.vent('t-10,400 t-10,640 -700,610,10 -620,420,8');
    p.vent('2215,460,6 2195,760,6 2290,800,6 2262,620', 'plain');
    p.stripe('470,s+62 2260,s+62', 14, 'red');
    p.stripe('f+400,212 f+950,228', 14, 'red');
    p.scoop(2800, 300, 26);
  },
};
