/*
 * Describes hatchbacks as records of measurements, with the trim drawn by a details method on
 * each. A record begins by spreading a shared style, so a field written after the spread replaces
 * the style's value whole, nested arrays and objects included. Path strings list x,height points
 * that run from negative x at the tail towards the nose, and letters such as f, t, n, b and s
 * measure from a reference instead of from zero. Importing draws nothing: the trim appears when a
 * caller hands details a p, and its calls then run from top to bottom. Because index.ts spreads
 * this module into MODELS, an export's name becomes the car's id, and a module spread later there
 * replaces a car of the same name.
 */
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
  // Returns nothing, so the trim exists purely as the effect of these calls on p. The silhouette,
  // glass and doors are set by the fields above; moving one of those does not move the fixed
  // numbers used here, and both places need editing together.
  details(p) {
    p.rubStrip(505, 570);
    // Four points make a rectangle from height 0 to s+52, between x 0 and f. Both the top and the
    // front end hang on references, so the band needs no new numbers when those change, unlike the
    // bumpers' fixed heights below.
    p.panel('0,0 0,s+52 f+0,s+52 f+0,0');
    p.archLips(24);
    p.bumper('f+335,440', 230, 'black');
    p.bumper('-335,470', 230, 'black');
    p.head('f+560,585 f+570,722 f+680,706 n+20,700 n+20,580', { kind: 'ribbed', amber: 0.5 });
    // The outer edge is given as t-20, which lies 20 beyond t in the tail's direction, so the lamp
    // overlaps the end of the body instead of stopping short of it. Headlamps do the same at the
    // other end with n+20. The inner edge is fixed, leaning from -600 at the top to -585 at the
    // bottom.
    p.tail('t-20,625 t-20,810 -600,812 -585,625', { kind: 'ribbed', amber: 0.34, white: 0.2 });
    p.marker('2075,690', 56, 28);
    p.marker('f+640,420', 130, 44);
    p.marker('-620,440', 110, 30);
    // One slot shape is repeated 3 times, each copy shifted by 44 in x and 44 in height. The first
    // corner therefore goes from -430,945 to -386,989 to -342,1033, and the row climbs forwards at
    // 45 degrees.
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
  // The order matters where pieces share a place: the bumpers come before the red piping laid on
  // them, and the grille before the round lamp set in it.
  details(p) {
    p.rubStrip(490, 560);
    p.panel('0,0 0,s+66 f+0,s+66 f+0,0');
    p.archLips(44);
    p.bumper('f+350,430', 250, 'black');
    p.bumper('-350,450', 240, 'black');
    p.grille(570, 770, 52);
    // Height 668 is almost the middle of the grille's band, which runs from 570 to 770 and so
    // centres on 670. If the grille moves, the lamp has to move with it.
    p.roundHead('f+708,668', 86);
    p.stripe('f+560,790 f+720,772', 12, 'red');
    // Lays one red line on each bumper, the rear one first. Each line sits 50 above the height
    // given to its bumper, 500 against 450 at the rear and 480 against 430 at the front, so a
    // change of bumper height must be repeated here.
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
    // The upper points at 1500 stand well clear of the outline's roof at 1262, so the lower edge
    // from 1216 to 1220 is the one that decides where the white begins. The overshoot means a
    // small change to the roof needs no change here.
    p.inlay('-400,1216 ~20 1450,1220 1450,1500 -400,1500', 'white');
    // Runs 2 below the inlay's lower edge with the same bend of 20, which hides the join between
    // white and body colour under a black line. It has to follow the inlay and keep to its curve,
    // or the bare edge shows.
    p.stripe('-340,1214 ~20 1390,1218', 14, 'black');
    p.gap('1570,870 ~14 1740,480');
    // Bends by -14 where the seam before it bends by 14, so the two lines curve opposite ways as
    // they come down towards the wheels.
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
    // Two small blocks from one shape, at base heights 470 and 770. Each is 95 long and tapers
    // forwards: for 470 the rear edge spans 470 to 504, which is 34, and the front edge 476 to
    // 498, which is 22.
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
    // Only 38 tall, from 490 to 528, where the golf's strip starts at the same height and is 70
    // tall. Naming 'paint' replaces the finish that rubStrip uses when it is given none.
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
    '-450,270 -540,350,70 -560,600,60 ~20 -530,900,160 ~90 420,1430,320 ~26 1150,1430,380 ~20 2440,890,160 ~30 f+690,600,200 f+785,440,80 f+770,290,60 f+720,190',
  belt: '-510,880 -100,975 1000,930 2120,885 f+200,765 f+720,540',
  window: '60,b -20,1060,60 ~30 380,1375',
  backlight: [-470, 0],
  windscreen: [1320, 2420],
  doors: [2070, 740],
  posts: [
    [710, 80, 90],
    [1830, 10, 22],
  ],
  flap: '-270,b-160',
  pipe: { radius: 32 },
  details(p) {
    p.rubStrip(520, 575);
    p.head('f+270,755,6 ~16 f+630,640 n+10,550 n-10,520 ~26 f+440,600,60', { kind: 'clear', eyes: 2 });
    // The last ~14 has no point after it, so it bends the side that closes the shape, from
    // -330,850 back to the first point at t-20,720. Adding a point at the end would hand that bend
    // to a different side.
    p.tail('t-20,720 t-20,950 -470,940 ~8 -330,850,14 ~14', { kind: 'clear', eyes: 1 });
    p.vent('f+660,260 f+610,410,30 n+20,440 n+20,250');
    p.fog('f+540,340', 36);
    p.marker('2020,700', 44, 26);
    // Uses the very point given in flap above, '-270,b-160', so that the steel cap lands on the
    // filler flap. The two strings are separate copies and must be changed together.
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
    '-420,290 -490,360,60 -505,620,30 -470,665,10 ~6 -485,975,60 ~10 -420,1420,90 ~50 1000,1540,360 ~30 2430,980,100 ~34 f+505,745,190 f+610,520,80 f+600,310,60 f+550,220',
  belt: '-495,935 0,965 2000,935 f+150,870 f+570,680',
  window: '-210,b -180,1110,60 ~10 20,1480',
  windscreen: [1300, 2410],
  doors: [2150, 940, 70],
  posts: [
    [940, 60, 100],
    [100, -50, 80],
    [1780, 20, 24],
  ],
  handle: 'flap',
  flap: '-290,b-150',
  pipe: { radius: 24, finish: 'steel' },
  details(p) {
    p.rubStrip(520, 585, 'black', true);
    p.archLips(22);
    p.head('f+190,805,14 ~12 f+480,745 n+10,660 n+10,610 f+300,650,50', { kind: 'clear', eyes: 2 });
    // Three points share t-20, at heights 860, 1080 and 1275. The middle one would add nothing if
    // t were a single x; it lets the outer edge keep to the tail's shape between the ends of a
    // lamp 415 tall. The focus2 lamp uses the same device.
    p.tail('t-20,860 t-20,1080 t-20,1275 -300,1275,20 ~-8 -355,860,30', { kind: 'ribbed', white: 0.14 });
    p.vent('f+470,290 f+460,400 n+20,410 n+20,285', 'slats');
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
    '-560,270 -650,350,50 -662,610,30 -632,650,14 ~8 -645,970,60 ~12 -530,1505,100 ~24 1170,1572,240 ~14 1960,1055,40 ~30 f+650,910,130 f+745,750,60 f+742,300,60 f+700,195',
  belt: '-630,960 0,985 1950,970 f+200,955 f+690,860',
  window: '-380,b ~6 -310,1500',
  backlight: [-640, -535],
  windscreen: [1280, 1950],
  doors: [1960, 930, 90],
  posts: [
    [940, 50, 104],
    [40, -30, 96],
  ],
  pipe: { radius: 36 },
  flap: '-420,b-190',
  details(p) {
    p.rubStrip(530, 580, 'paint', true);
    p.head('f+420,715,20 f+440,845,24 f+670,825 n+10,795 n+10,700', { kind: 'clear', eyes: 1, amber: 0.22 });
    p.tail('t-20,660 t-20,925 -535,925,20 -500,665,24', { kind: 'clear', white: 0.24 });
    // The grille's band of 700 to 830 falls inside the headlamp's own heights of 700 to 845, so
    // the two read as one strip across the nose. Raising or lowering one alone breaks that line.
    p.grille(700, 830, 30, 'chrome');
    p.vent('f+470,270 f+480,410 n+20,420 n+20,262');
    p.fog('f+560,342', 36);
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
    '-580,280 -665,350,50 -675,620,30 -645,660,10 ~8 -665,960,60 ~8 -390,1330,50 ~24 900,1428,340 ~22 2060,1000,50 ~34 f+720,775,160 f+830,560,60 f+820,300,50 f+780,205',
  belt: '-620,965 0,985 2100,925 f+200,880 f+770,700',
  window: '-190,b ~6 -90,1330',
  backlight: [-655, -400],
  windscreen: [1320, 2050],
  doors: [2040, 960, 80],
  posts: [
    [960, 50, 104],
    [110, -60, 60],
  ],
  flap: '-330,b-170',
  pipe: { radius: 26, finish: 'steel' },
  details(p) {
    p.head('f+400,815,8 ~8 f+720,752 n+10,705 n+10,640 f+560,660,40', { kind: 'clear', eyes: 2 });
    // The inner edge comes to a point: it runs from -470 at the top forwards to -430 at height
    // 860, then back to -500 at height 745. The order of these points makes the notch, and
    // swapping them would cross the sides.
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
    '-690,290 -780,370,60 -795,620,30 -760,670,10 ~10 -785,990,30 ~4 -700,1215,40 ~70 1050,1560,420 ~20 2540,1065,60 ~38 f+720,800,170 f+815,580,70 f+805,300,50 f+755,205',
  belt: '-770,970 0,1040 2300,985 f+200,930 f+790,725',
  window: '-380,b ~24 120,1400',
  backlight: [-690, -280],
  windscreen: [1560, 2440],
  doors: [2300, 1060, 130],
  posts: [
    [1060, 70, 104],
    [130, -50, 70],
    [1900, 20, 24],
  ],
  flap: '-270,b-150',
  pipe: { radius: 28, finish: 'steel' },
  details(p) {
    p.head('f+225,890,6 ~14 f+665,785 n+0,705 n-10,660 ~10 f+465,725,70', { kind: 'clear', eyes: 2, amber: 0.2 });
    // The inner edge leans, from -600 at height 1150 to -680 at height 810, so the lamp is 80
    // longer at its top. The negative bend hollows that side where a positive one would swell it.
    p.tail('t-20,800 t-20,980 t-20,1150 -600,1150,16 ~-10 -680,810,30', { kind: 'clear', white: 0.18 });
    p.vent('f+700,270 f+650,470 n+20,480 n+20,262');
    p.fog('f+540,380', 44);
    p.marker('-700,470', 100, 26);
  },
};

/** A soft French hatch with long, swept lamps, and a shelf under its steep rear window. */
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
    '-620,290 -730,380,70 -800,640,70 ~10 -780,960,60 -600,1010,40 ~-14 -430,1440,10 -500,1470,14 ~36 900,1560,560 ~36 2560,1030,150 ~60 f+620,740,200 f+740,520,90 f+720,300,50 f+675,205',
  belt: '-760,930 -560,985 -100,1080 700,1040 1300,1010 2300,975 f+200,930 f+700,680',
  window: '-60,b -170,1200,14 ~16 300,1470',
  backlight: [-595, -440],
  windscreen: [1500, 2500],
  doors: [2260, 1060, 110],
  posts: [
    [1050, 60, 104],
    [1900, 10, 24],
  ],
  flap: '-330,b-190',
  pipe: { radius: 28, finish: 'steel' },
  details(p) {
    // A dark insert low on the flank, from height 320 to 400. Its ends at 450 and 2160 are plain x
    // values, so they stay where they are when the wheelbase of 2641 is altered and must then be
    // set again by hand.
    p.panel('450,330 520,400,30 2100,372 2160,320', 'black');
    p.head('f+130,880,6 ~22 f+580,745 n-10,650 n-30,605 ~24 f+340,715,90', { kind: 'clear', eyes: 2 });
    p.tail('t-20,780 t-20,925 -600,940 ~8 -390,885,8 ~16 -640,780,40', { kind: 'clear', strip: 'top' });
    p.vent('f+450,330,20 f+530,450,30 n+20,440 n+20,280 f+590,290');
    p.fog('f+560,372', 32);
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
    '-560,270 -650,350,40 -670,640,30 -630,700,10 -655,990,40 ~8 -565,1345,10 -650,1372,8 -685,1482,8 -610,1482,10 -380,1422,70 ~32 1160,1458,280 ~16 2090,1035,40 ~26 f+715,885,70 f+815,690,50 f+805,280,30 f+820,180',
  belt: '-640,1000 -100,1090 300,1020 2100,950 f+200,935 f+780,820',
  window: '60,b -180,1190,14 ~10 170,1375',
  backlight: [-645, -565],
  windscreen: [1400, 2140],
  doors: [1990, 950, 90],
  flap: '-170,b-215',
  pipe: { radius: 46 },
  details(p) {
    // Seven points describe the roof's lower border, including the drop along the windscreen to
    // 2040,965, and the last two at height 1560 close the shape above the car. The roof tops out
    // at 1482, so those two can stay put unless the outline grows past them.
    p.inlay('-800,1345 -510,1345 -240,1376,200 400,1407,300 1220,1402,200 2040,965 2180,1020 1500,1560 -800,1560');
    // Both ends have height s+62, which keeps the line level. It starts at 480 and stops 420 short
    // of the wheelbase of 2580, leaving the wheels clear; the 2160 is not tied to f and needs a
    // new value if the wheelbase changes.
    p.stripe('480,s+62 2160,s+62', 16, 'red');
    p.stripe('f+390,222 f+840,240', 14, 'red');
    p.head('f+300,915,4 ~6 f+730,855 n+0,795 n-20,735 f+540,770,20', { eyes: 2, strip: 'top' });
    // A strip may be the name of an edge, such as 'top' or 'ring', or a list of paths as here.
    // This single path climbs from 900 to 960 while running forwards, and stays within the lamp's
    // heights of 790 to 985.
    p.tail('t-20,830 t-20,960 -500,975 -290,985,4 -470,880,10 -520,790,8', {
      strip: ['-630,900 -500,915 -370,960'],
    });
    // The fourth argument is passed as undefined so that 'mesh' can reach the fifth place; for
    // grille this is the same as leaving the finish out.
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
    // Follows the lamp's upper edge on its way down to the nose, falling from 768 to 715 while the
    // lamp falls from 775 to 705. It comes after the lamp because it lies across it.
    p.stripe('f+520,768 f+800,715', 11, 'red');
    p.tail('t-20,810 t-20,945 -560,945 -400,915,6 -520,825,24', { strip: ['-750,850 -560,855 -480,905'] });
    p.vent('f+560,270,10 f+520,470,10 f+640,490 n+20,450 n+20,262');
    p.panel('2130,800 2135,824 2290,812 2280,790', 'red');
    p.marker('-660,470', 130, 20);
  },
};

/** A Spanish hatch, cut with a knife: a long bonnet and a short, steep tail. */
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
    '-610,270 -715,360,40 -735,620,30 -685,700,10 -745,995,12 -695,1036,20 -440,1300,6 -570,1320,8 -552,1352,8 ~14 860,1428,400 ~14 1960,1000,30 ~36 f+835,760,50 f+895,620,24 f+860,290,30 f+880,180',
  belt: '-710,995 -100,1080 400,1000 1990,935 f+200,885 f+830,680',
  window: '0,b -160,1160,6 ~8 420,1362',
  backlight: [-690, -450],
  windscreen: [1270, 1945],
  doors: [2030, 985, 100],
  posts: [
    [985, 70, 104],
    [110, -110, 80],
  ],
  flap: '-310,b-230',
  pipe: { radius: 46 },
  details(p) {
    p.head('f+360,785,4 f+780,700 n+10,670 n-20,610,4 f+560,640,6', { eyes: 1, strip: 'ring' });
    // With 'ring' the strip takes its course from the lamp's own outline, so reshaping the four
    // points reshapes the light as well. A strip given as paths would have to be redrawn
    // separately.
    p.tail('t-20,830 t-20,950 -365,945,4 -525,820,6', { strip: 'ring' });
    p.vent('f+600,260,6 f+540,480,6 n-40,470,6 n-80,270,6', 'slats', 60);
    p.grille(480, 600, 40, undefined, 'mesh');
    p.marker('-615,480', 120, 20);
  },
};

/** A low, broad-hipped coupe with a high tail. */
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
    '-660,290 -765,370,60 -785,600,40 -745,720,20 -812,1114,12 -750,1104,40 ~22 180,1320,300 ~10 1110,1360,280 ~12 2120,945,30 ~28 f+770,730,130 f+860,555,60 f+855,280,40 f+840,180',
  belt: '-790,980 -100,1035 600,975 2000,900 f+200,855 f+820,640',
  window: '-20,b -210,1100,16 ~18 200,1300',
  backlight: [-730, 60],
  windscreen: [1310, 2110],
  doors: [2010, 720],
  posts: [[670, 90, 70]],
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
    '-750,260 -880,340,30 -895,640,20 -850,740,10 -905,1060,14 -850,1085,30 ~8 -470,1290,8 -700,1335,8 -720,1425,10 -600,1418,10 -300,1360,70 ~30 1200,1400,360 ~16 2180,985,30 ~44 f+830,750,70 f+935,590,30 f+925,280,20 f+950,165',
  belt: '-880,1000 -200,1075 300,1010 2120,920 f+200,875 f+860,680',
  window: '0,b -210,1115,10 ~16 80,1345',
  backlight: [-850, -500],
  windscreen: [1450, 2170],
  doors: [2160, 1080, 160],
  flap: '-380,b-200',
  pipe: { radius: 48 },
  details(p) {
    p.inlay('-800,1300 -800,1480 -380,1480 -330,1386 -470,1330,60 -520,1296');
    p.head('f+290,825,4 ~8 f+780,722 n-10,680 n-30,625 f+560,670,20', { eyes: 3, strip: 'bottom' });
    // The light path is separate from the lamp and fixed in x: it rises from 820 to 975 inside
    // heights of 780 to 1010. Moving the lamp without moving these four points would leave the
    // light behind.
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
