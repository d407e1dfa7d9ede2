/*
 * Describes coupes as plain records of measurements, each with a function that adds the small
 * parts. A record spreads a shared body style first, so a field written after it overrides the
 * style's value. Lengths are in millimetres from the rear axle toward the nose, which puts the
 * front axle at the wheelbase. A coordinate that begins with a letter is an offset from some
 * reference on the car, while a bare number is a fixed position that stays put when proportions
 * change. In details the order of calls matters where parts overlap, since trim laid on a vent has
 * to follow it.
 */
import type { Car } from '../body/model';
import { barrelled, CLIMBING, classic, crisp, modern, rounded, SWEPT, tucked, WAISTED } from '../body/styles';

/** A long, round turbo coupe with a hoop for a wing. */
export const supra: Car = {
  ...rounded,
  wheelbase: 2550,
  tyre: 322,
  sill: 140,
  swells: [['-700,560 -650,830 350,810 480,520', 18, 80]],
  outline:
    '-800,260 -975,340,90 -1005,590,50 -965,640,14 ~10 -945,925,60 -640,945,200 ~36 380,1268,520 ~22 1150,1255,340 ~20 1880,890,50 ~62 f+850,590,190 f+962,430,70 f+945,250,40 f+930,160',
  belt: '-950,870 -200,915 700,865 1780,835 f+100,790 f+880,520',
  window: '140,b -20,950,30 ~46 760,1225',
  backlight: [-600, 220],
  windscreen: [1250, 1870],
  doors: [1850, 580],
  posts: [[520, 100, 70]],
  handle: 'flush',
  flap: '-420,b-120',
  pipe: { radius: 54 },
  wing: { x: -985, h: 1150, chord: 320, post: 200, thickness: 44 },
  details(p) {
    p.head('f+440,690,20 ~16 f+780,590 n-30,520 n-50,490 f+560,560,60', { kind: 'clear', eyes: 3 });
    p.tail('t-20,680 t-20,815 -800,820,30 -700,760,40 -790,685,30', { eyes: 3 });
    // Fits between the rear tyre, which reaches 322 ahead of the axle, and the door, whose rear
    // edge is at 580: the vent spans 420 to 560.
    p.vent('440,300,10 420,500,20 ~14 560,330,20', 'plain');
    p.vent('f+700,230,20 f+720,360,30 n+20,370 n+20,225');
    p.marker('f+640,450', 130, 34);
    // Passes no size, so this lamp takes whatever marker falls back on and not the 130 and 34 of
    // the one in front.
    p.marker('-720,520');
  },
};

/** A low rotary sports car without a straight line. */
export const rx7: Car = {
  ...rounded,
  wheelbase: 2425,
  tyre: 314,
  sill: 135,
  handle: 'none',
  swells: [['520,330 700,560 1750,560 1900,330', -14, 80]],
  outline:
    '-740,260 -905,340,100 -935,580,70 ~16 -905,800,60 -740,890,180 ~66 340,1228,460 ~20 960,1212,300 ~26 1620,838,70 ~74 f+790,520,220 f+925,385,70 f+900,240,40 f+905,150',
  belt: '-900,760 -300,875 700,818 1540,790 f+50,770 f+850,455',
  window: '330,b 190,930,70 ~40 760,1180',
  backlight: [-640, 200],
  windscreen: [1070, 1610],
  doors: [1650, 420],
  doorLine: '1610,b+4 ~30 1620,s+80,90 680,s+80,260 ~50 310,b+4',
  posts: [[400, 30, 110]],
  flap: '-330,b-110',
  pipe: { radius: 48 },
  details(p) {
    // The lamp lid is given in bare positions, 405 and 705 ahead of the front axle at 2425. A
    // change of wheelbase must be added to both by hand, whereas the f corners below are offsets.
    p.popup(2830, 3130);
    p.tail('t-20,650 t-20,775 -740,785,30 -630,730,30 -720,655,30', { eyes: 2 });
    p.marker('f+770,440', 170, 46);
    p.vent('f+690,220,20 f+700,320,20 n+20,330 n+20,215');
    // Sits in the wing between the front edge of the door at 1650 and the back of the front tyre
    // at 2425 - 314 = 2111.
    p.vent('1880,380,10 1860,560,14 1950,580,10 1945,390,10', 'slats', 44);
    p.marker('f+500,500', 70, 24);
    p.marker('-660,500');
  },
};

/** A square-shouldered Japanese coupe with four round tail lamps. */
export const r34: Car = {
  ...crisp,
  wheelbase: 2665,
  tyre: 328,
  sill: 145,
  flare: [80, 26, 24],
  noseRound: 280,
  tailRound: 180,
  seats: 'bucket',
  creases: [['-900,800 -100,820 800,760', 12, -14, 80]],
  outline:
    '-820,260 -985,330,40 -1005,600,16 -970,630,8 -960,990,30 ~6 -490,1015,50 ~18 240,1338,280 ~26 1290,1335,240 ~14 1980,955,24 ~32 f+820,755,50 f+885,590,14 f+925,560,20 f+920,280,20 f+935,160',
  belt: '-965,945 -200,955 1900,885 f+200,840 f+850,705',
  window: '110,b 70,1000,20 ~22 520,1310',
  backlight: [-470, 160],
  windscreen: [1360, 1970],
  doors: [2010, 730],
  posts: [[690, 70, 70]],
  handle: 'flap',
  flap: '-440,b-130',
  pipe: { radius: 56, finish: 'titanium' },
  wing: { x: -985, h: 1175, chord: 300, post: 130, plate: 64 },
  details(p) {
    p.head('f+500,640,8 f+490,765,8 f+800,722 n+10,700 n+10,615', { kind: 'clear', eyes: 2 });
    p.tail('t-20,715 t-20,885 -890,885,70 -880,715,70', { kind: 'clear', eyes: 1 });
    p.vent('f+790,250 f+770,480 n+20,490 n+20,245');
    p.vent('f+540,270 f+560,400 f+720,400 f+720,270', 'slats', 42);
    p.marker('f+680,480', 120, 44);
    // The small repeater has a bare position, chosen between the door's front edge at 2010 and the
    // front tyre, which begins at 2665 - 328 = 2337.
    p.marker('2130,660', 60, 26);
  },
};

/** A two-seater with upright door handles: a long, round bonnet, and a tiny cabin over the rear wheels. */
export const z350: Car = {
  ...rounded,
  wheelbase: 2650,
  tyre: 336,
  sill: 135,
  flare: [90, 25, 44],
  handle: 'none',
  noseRound: 440,
  stance: {
    wheels: [
      [330, 498],
      [1094, 505],
    ],
    tyres: [101, 97],
    wr: 101,
  },
  side: [
    [0, 0, -24],
    [0.12, -10, 14],
    [0.3, -9, -9],
    [0.8, 5, 20],
    [1, 24, 0],
  ],
  outline:
    '-610,275 -735,350,70 -760,590,55 ~10 -715,890,60 ~70 590,1290,500 ~12 1020,1283,310 ~22 1770,955,40 ~58 f+725,712,170 f+838,540,75 f+835,250,40 f+838,160',
  belt: '-710,865 -150,965 550,938 1700,892 f+100,852 f+790,595',
  window: '270,b 80,1040,14 ~23 585,1252',
  backlight: [-520, 290],
  windscreen: [1110, 1750],
  doors: [1780, 490],
  posts: [[450, 60, 59]],
  flap: '-275,b-140',
  pipe: { radius: 46 },
  details(p) {
    p.head('f+310,812,6 ~16 f+695,672 f+755,588,8 f+595,592,14', { kind: 'clear', eyes: 2 });
    p.tail('t-10,705 t+10,825 -395,905,4 -590,702,14', { kind: 'clear', strip: 'bottom' });
    // This upright bar, 45 wide and 137 high, is the door handle; the record sets handle to 'none'
    // so that no ordinary one is drawn as well. It starts 50 ahead of the door's rear edge at 490.
    p.piece('540,725,10 540,862,10 585,862,10 585,725,10', 'chrome');
    p.grille(250, 440, 60);
    // The first size is the smaller one here, so the lamp is turned the other way from the 130 by
    // 34 marker of supra.
    p.marker('f+600,400', 30, 130);
  },
};

/** A roadster with its soft top up: all bonnet, and the seats on the rear axle. */
export const s2000: Car = {
  ...crisp,
  wheelbase: 2400,
  tyre: 316,
  sill: 140,
  edge: 36,
  noseRound: 520,
  flare: [110, 20, 18],
  seats: 'bucket',
  pillar: [70, 100],
  side: [
    [0, 0, -24],
    [0.14, -8, 16],
    [0.34, -7, -7],
    [0.76, 2, 18],
    [1, 24, 0],
  ],
  outline:
    '-640,290 -800,400,60 -838,620,40 -830,800,60 -760,870,40 ~14 -330,925,40 ~30 170,1238,180 ~18 900,1250,130 ~10 1480,895,30 ~52 f+730,615,150 f+825,450,60 f+810,250,40 f+800,160',
  belt: '-800,820 -300,890 1480,845 f+50,795 f+770,545',
  window: '400,b ~14 480,1230',
  backlight: [-270, 60],
  windscreen: [950, 1460],
  doors: [1520, 420],
  posts: [],
  flap: '-330,b-120',
  pipe: { radius: 44 },
  details(p) {
    // The fabric reaches up to 1400, well over the 1250 of the roof, so its upper edge doesn't
    // have to follow the curve. The lower corners are offsets from the belt and stay just above
    // it.
    p.inlay('-345,915 -345,1400 920,1400 905,1190 480,1010 400,b+2 20,b+14 -200,b+20', 'fabric');
    // Seams of the soft top, leaning 60 forward over a height of 100: 240 to 300, then 600 to 660.
    // They must follow the inlay or the fabric would cover them.
    for (const x of [300, 660]) p.gap(`${x - 60},1200 ${x},1300`, false, 0.6);
    p.head('f+350,735,8 ~14 f+680,615 n-30,550 n-60,520 f+500,580,50', { kind: 'clear', eyes: 1, amber: 0.24 });
    p.tail('t-20,680 t-20,810 -690,810,20 -600,750,20 -670,685,30', { kind: 'clear', eyes: 2 });
    // The undefined holds the place of the finish, which c63 fills with 'chrome', so that 'mesh'
    // arrives as the pattern and the finish keeps its default.
    p.grille(240, 400, 80, undefined, 'mesh');
    p.vent('f+540,260 f+560,370 f+660,360 f+660,260', 'plain');
    p.marker('1900,620', 54, 26);
  },
};

/** A racing coupe of the early 2000s with boxed arches. */
export const m3gtr: Car = {
  ...crisp,
  wheelbase: 2730,
  tyre: 332,
  sill: 100,
  flare: [70, 30, 42],
  seats: 'bucket',
  lower: 'carbon',
  side: [
    [0, 0, -20],
    [0.14, -10, 14],
    [0.3, -9, -9],
    [0.8, 2, 22],
    [1, 14, 0],
  ],
  outline:
    '-800,240 -940,320,40 -955,580,20 -920,620,10 -930,1000,20 ~6 -530,1015,50 ~18 60,1350,240 ~22 1180,1352,220 ~14 1900,965,24 ~30 f+715,780,50 f+750,600,20 f+745,220,14 f+850,120,6 f+840,100',
  belt: '-930,945 -200,955 1880,895 f+200,840 f+700,735',
  window: '30,b -90,1020,40 ~26 420,1325',
  backlight: [-500, 10],
  windscreen: [1230, 1890],
  doors: [2020, 760],
  posts: [[720, 70, 70]],
  flap: '-450,b-130',
  pipe: { radius: 44, finish: 'steel' },
  wing: { x: -1040, h: 1335, chord: 340, post: 70, plate: 120, finish: 'carbon' },
  details(p) {
    p.rubStrip(505, 540, 'satin');
    p.head('f+400,640,10 f+400,735,10 f+690,690 n-10,670 n-10,595 f+620,585,40', {
      kind: 'clear',
      eyes: 2,
      amber: 0.26,
    });
    p.grille(570, 680, 22, 'chrome');
    p.tail('t-20,690 t-20,860 -800,858,14 -720,700,14', { kind: 'clear', white: 0.3 });
    // Lies in the space behind the front wheel: the door starts at 2020 and the tyre at 2730 - 332
    // = 2398, while the vent spans 2130 to 2310.
    p.vent('2130,640 2140,730 2310,720 2280,640', 'ribs', 44);
    // Runs along the middle of the vent: halfway between 640 and 730 at the back is 685, and
    // between 640 and 720 at the front is 680. It has to come after the vent to show.
    p.chrome('2125,685 2300,680');
    p.vent('f+560,210,20 f+560,400,20 n+20,420 n+20,205');
    // Four slots in the bonnet, each 90 further forward and 12 lower than the one before, which
    // follows the fall of the bonnet. The last one begins at f-120 + 3 * 90, that is f+150.
    p.slots('f-120,u-40 f-110,u-10 f-60,u-10 f-70,u-40', 4, 90, -12);
  },
};

/** A short, muscular coupe. */
export const m2: Car = {
  ...modern,
  wheelbase: 2693,
  tyre: 367,
  sill: 160,
  // The complete skin's wheels are fixed; on the same ones, its lamps lie where the base picture's do.
  stance: {
    wheels: [
      [344, 510],
      [1092, 510],
    ],
    tyres: [102, 102],
    wr: 102,
  },
  flare: [120, 24, 26],
  mirrorFinish: 'gloss',
  seats: 'bucket',
  noseRound: 420,
  side: tucked(SWEPT, 0.8),
  outline:
    '-760,290 -905,360,50 -930,600,40 -890,760,20 -940,1065,8 -850,1045,40 -570,1062,90 ~16 170,1380,240 ~12 1080,1402,260 ~12 1930,955,30 ~26 f+600,835,110 f+775,690,60 f+802,500,40 f+800,280,24 f+822,170',
  belt: '-930,965 -200,975 1100,915 1900,900 f+200,850 f+760,710',
  window: '40,b -70,1110,40 ~26 470,1370',
  backlight: [-525, 130],
  windscreen: [1180, 1920],
  doors: [1960, 690],
  posts: [[650, 75, 76]],
  flap: '-400,b-150',
  pipe: { radius: 46, finish: 'steel' },
  details(p) {
    p.head('f+360,828,6 ~10 f+700,775 n-30,728 n-40,665 f+520,688,40', { eyes: 2, strip: 'bottom' });
    p.grille(620, 765, 30);
    // The light strip gets a path of its own in place of a named edge: level at 850, then rising
    // by 45 to 895 at the front, as the lamp's lower edge rises there.
    p.tail('t-20,800 t-20,945 -740,945,20 -590,900,8 -690,815,30', { strip: ['-920,850 -740,850 -660,895'] });
    p.vent('f+560,250,8 f+520,470,8 f+640,500,8 n-50,440 n-60,255');
    // Space is short here: the front tyre begins at 2693 - 367 = 2326, only 36 beyond the end of
    // the vent. A larger tyre or a longer vent would make them meet.
    p.vent('2120,700,6 2130,745,6 2290,738,6 2260,698,6', 'plain');
    // Stays 15 to 20 inside the ends of the vent, and is drawn after it so that it lies on top.
    p.chrome('2135,722 2270,718');
    p.marker('-720,520', 24, 130);
  },
};

/** A big eight-cylinder coupe with a falling shoulder line. */
export const c63: Car = {
  ...modern,
  wheelbase: 2840,
  tyre: 342,
  sill: 145,
  windowTrim: 'chrome',
  edge: 40,
  flare: [130, 22, 22],
  side: barrelled(WAISTED, '-1000,800 400,820 2400,830 3600,700', SWEPT),
  outline:
    '-900,290 -1020,380,60 -1045,640,40 ~8 -1030,900,40 -985,1000,36 -380,1035,70 ~14 230,1382,200 ~12 1290,1382,240 ~12 2000,980,30 ~22 f+720,865,110 f+835,755,60 f+842,450,40 f+835,280,30 f+858,170',
  belt: '-1010,890 -200,985 600,965 1800,930 f+200,890 f+800,740',
  window: '100,b -40,1060,14 ~30 520,1350',
  backlight: [-350, 170],
  windscreen: [1400, 1990],
  doors: [2050, 790],
  posts: [[740, 60, 40]],
  flap: '-440,b-170',
  pipe: { radius: 46 },
  details(p) {
    p.head('f+370,835,6 ~16 f+740,775,30 n-50,705 n-70,640,20 f+560,675,60', { eyes: 1, strip: 'top' });
    p.grille(500, 740, 34, 'chrome', 'ribs');
    p.tail('t-20,760 t-20,870 -800,885 -600,860,4 -820,770,40', { strip: 'ring' });
    p.vent('f+560,260,20 f+560,470,30 n-70,440,20 n-70,255', 'slats', 64);
    // Passes just under the vent, whose lower corners are at 260 and 255, so lowering the vent
    // means lowering this strip.
    p.chrome('f+520,235 f+860,245', 14);
    // Begins 180 ahead of the door's front edge at 2050 and stops at 2410, short of the tyre at
    // 2840 - 342 = 2498.
    p.vent('2230,640,8 2230,676,8 2410,672,8 2400,640,8', 'plain');
  },
};

/** The air-cooled, rear-engined coupe: an upright screen, then one slope to the tail. */
export const p993: Car = {
  ...rounded,
  scene: 'exotic',
  wheelbase: 2272,
  tyre: [320, 314],
  sill: 145,
  pillar: [62, 98],
  lower: 'black',
  noseRound: 420,
  swells: [['-800,480 -600,790 300,790 480,460', 26, 85]],
  outline:
    '-820,260 -985,330,80 -1030,520,90 ~8 -990,715,40 -945,758,40 ~66 330,1290,620 ~14 1130,1285,230 ~14 1640,900,30 ~14 f+500,782,180 ~30 f+880,580,130 ~8 f+955,320,50 f+905,165',
  belt: '-960,640 -500,830 0,885 1560,850 f+100,812 f+600,735',
  window: '20,b -130,935,40 ~52 640,1255',
  backlight: [-520, 120],
  windscreen: [1200, 1630],
  doors: [1690, 560],
  posts: [[520, 50, 44]],
  flap: false,
  pipe: { radius: 40 },
  wing: { x: -1030, h: 925, chord: 440, post: 230, thickness: 50 },
  details(p) {
    // A round lamp is placed by one point and two sizes, not by a string of corners, so it has no
    // corners to fit to the wing; moving it means changing the point.
    p.roundHead('f+655,678', 108, 44);
    p.tail('t-20,585 t-20,685 -800,690,20 -700,660,14 -720,590,14', { kind: 'clear', amber: 0.36 });
    p.gap('f+400,530 f+860,530');
    p.marker('f+760,440', 230, 54);
    p.vent('f+780,250 f+790,320 n+20,325 n+20,245', 'slats');
    // Each slot in the engine lid is 52 further forward and 34 higher than the last, climbing with
    // the tail. The fourth ends at -836 + 3 * 52 = -680, well behind the rear window, which starts
    // at -520.
    p.slots('-870,u-46 -862,u-14 -836,u-14 -844,u-46', 4, 52, 34);
    p.marker('1850,600', 50, 26);
  },
};

/** Its wide, fast descendant, still with its engine behind the rear wheels: all tail, and hardly a bonnet. */
export const p992: Car = {
  ...rounded,
  scene: 'exotic',
  wheelbase: 2450,
  tyre: [362, 344],
  sill: 125,
  mirror: 'modern',
  handle: 'flush',
  lower: 'black',
  pillar: [60, 116],
  noseRound: 420,
  tailRound: 420,
  side: [
    [0, 0, -24],
    [0.12, -8, 10],
    [0.3, -9, -9],
    [0.62, -1, 2],
    [1, 32, 0],
  ],
  swells: [['-880,480 -700,800 -100,900 420,830 600,480', 30, 85]],
  outline:
    '-820,235 -990,290,60 -1070,420,50 -1080,600,60 ~6 -1035,740,60 ~75 840,1315,600 ~10 1450,1303,320 ~14 2045,950,50 ~12 f+200,860,240 ~30 f+690,670,150 f+825,490,60 f+840,330,40 f+802,200,20 f+825,150',
  belt: '-1010,720 -560,840 0,925 900,900 1960,885 f+100,840 f+690,640',
  window: '120,b -60,980,30 ~40 760,1265',
  backlight: [-520, 260],
  windscreen: [1530, 2030],
  doors: [2080, 720],
  posts: [[590, 80, 50]],
  flap: false,
  pipe: { radius: 50, finish: 'steel' },
  details(p) {
    p.head('f+390,785,60 ~14 f+540,772,50 f+705,625,50 f+630,585,60 f+460,650,70', {
      kind: 'clear',
      eyes: 1,
      strip: 'ring',
    });
    // The lamp is a thin blade, 62 high at the tail, whose upper edge runs on to -640 while the
    // lower one stops at -850.
    p.tail('t-20,650 t-20,712 -860,722 -640,716,4 -850,662,30', { strip: 'top' });
    // Five slots step 64 forward and 33 up, so the last begins at -640 + 4 * 64 = -384 and stands
    // 132 higher than the first.
    p.slots('-640,u-52 -630,u-12 -600,u-12 -610,u-52', 5, 64, 33);
    // The intake ahead of the rear wheel starts at 430, beyond the tyre's reach of 362, and ends
    // at 560, which leaves 160 to the door's rear edge at 720.
    p.vent('430,610,14 455,760,24 ~10 560,740,24 505,600,20', 'plain');
    p.vent('f+480,215,14 f+480,360,16 n+20,370 n+20,210', 'slats', 52);
    p.marker('f+470,470', 80, 20);
    p.marker('-860,470', 110, 20);
  },
};

/** A rear-driven Korean coupe whose side window dips behind the door. */
export const gcoupe: Car = {
  ...modern,
  wheelbase: 2820,
  tyre: 338,
  sill: 150,
  lower: 'paint',
  seats: 'bucket',
  side: barrelled(CLIMBING, 0.94),
  creases: [
    ['700,690 1700,780 2700,820', 18, -18, 110],
    ['-850,930 0,880 1100,760', 18, -18, 110],
  ],
  outline:
    '-740,310 -875,390,60 -905,640,40 -870,760,14 -925,1085,10 -850,1066,40 -760,1072,60 ~30 420,1330,380 ~14 1230,1328,320 ~16 2060,950,30 ~44 f+720,675,140 f+868,500,60 f+865,280,30 f+870,175',
  belt: '-920,1040 -100,1060 200,985 480,920 860,945 1800,905 f+200,830 f+800,590',
  window: '200,b -60,1115,10 ~26 520,1280',
  backlight: [-740, 210],
  windscreen: [1330, 2050],
  doors: [2060, 800],
  posts: [[770, 100, 66]],
  flap: '-380,b-220',
  pipe: { radius: 46 },
  details(p) {
    p.head('f+290,780,4 ~18 f+720,655 n-30,600 n-60,560 f+520,610,60', { kind: 'clear', eyes: 2, strip: 'bottom' });
    p.tail('t-20,830 t-20,965 -740,975 -550,965,4 -760,840,40', { kind: 'clear', strip: 'ring' });
    p.grille(270, 590, 60, undefined, 'mesh');
    p.vent('f+520,340,8 f+560,420,14 f+720,400 f+700,300');
    // Sits inside the vent above and so must be drawn after it. At f+650 that opening spans about
    // 311 to 409, which puts 358 near its middle.
    p.fog('f+650,358', 30);
    // Heights are offsets from the bonnet line, so the ribbed opening, 240 long over the front
    // axle, moves with it when the outline is changed.
    p.vent('f-60,u-36 f-50,u-10 f+180,u-10 f+160,u-34', 'ribs');
  },
};

/** A wedge of the 2000s with gills behind its front wheels. */
export const tiburon: Car = {
  ...crisp,
  wheelbase: 2530,
  tyre: 314,
  sill: 155,
  edge: 38,
  noseRound: 480,
  tailRound: 320,
  side: barrelled('-900,660 400,620 2000,480 3400,440', '-900,880 400,800 2000,650 3400,560'),
  outline:
    '-620,310 -780,365,70 -858,540,60 -846,760,40 -885,985,8 -790,955,50 -620,972,90 ~22 500,1316,420 ~12 1330,1318,280 ~18 2270,880,60 ~40 f+830,630,190 f+982,460,80 f+965,270,40 f+925,180',
  belt: '-870,880 -200,940 700,895 2050,845 f+200,775 f+890,530',
  window: '300,b 90,1030,14 ~14 740,1270',
  backlight: [-690, 420],
  windscreen: [1420, 2260],
  doors: [2090, 820],
  posts: [[720, 90, 70]],
  flap: '-380,b-170',
  pipe: { radius: 42 },
  details(p) {
    p.head('f+420,745,8 ~10 f+780,645 n-20,590 n-40,545 f+540,600,30', { kind: 'clear', eyes: 2, amber: 0.22 });
    p.tail('t-20,740 t-20,910 -740,915,14 -620,880,8 -740,750,40', { kind: 'clear', white: 0.24 });
    // Two gills, the second 4 further back and 48 lower, which leaves 22 between them (590 - 568
    // at the rear). Their front tip at 2090 is also the door's front edge, so move the two
    // together.
    p.slots('1960,590,6 1966,616,6 2090,610,6 2076,584,6', 2, -4, -48);
    p.vent('f+740,250 f+720,380 n+20,390 n+20,245');
    p.fog('f+620,330', 38);
  },
};

/** Short between the axles, with broad haunches, a ducktail and a visor for a cabin. */
export const supra90: Car = {
  ...modern,
  wheelbase: 2470,
  tyre: 338,
  sill: 125,
  edge: 42,
  noseRound: 600,
  flare: [140, 20, 18],
  seats: 'bucket',
  mirrorFinish: 'gloss',
  side: [
    [0, 0, -22],
    [0.06, -8, 18],
    ['-900,330 0,430 700,330 2100,250 3400,230', 8, -12],
    [0.72, -1, 4],
    [1, 31, 0],
  ],
  swells: [['-850,540 -650,900 330,900 760,700 560,520', 34, 80]],
  outline:
    '-770,270 -910,360,50 -935,620,50 -875,760,40 -960,1075,8 -735,930,140 ~46 230,1292,440 ~18 860,1282,220 ~18 1540,920,40 ~56 f+840,670,150 f+978,500,60 f+945,280,20 f+980,145',
  belt: '-890,910 -200,985 400,940 1600,870 f+50,850 f+920,590',
  window: '170,b -10,1080,10 ~22 500,1250',
  backlight: [-680, 80],
  windscreen: [950, 1530],
  doors: [1590, 420],
  posts: [[380, 70, 50]],
  flap: '-330,b-150',
  pipe: { radius: 50 },
  details(p) {
    p.head('f+330,800,4 ~18 f+800,675 n-40,572 f+670,566,40 f+520,668,60', { eyes: 3, strip: 'bottom' });
    p.tail('t-20,790 t-20,880 -740,885 -560,850,4 -760,795,30', { strip: 'ring' });
    // The front corners stop at n-20, short of that reference, where the vent of supra goes past
    // it with n+20.
    p.vent('f+600,220,10 f+620,400,30 n-20,410 n-20,215');
    p.marker('f+430,500', 90, 22);
    p.marker('-790,520', 90, 22);
  },
};

/** A gentleman's express of the 1960s. */
export const db5: Car = {
  ...classic,
  wheelbase: 2489,
  tyre: 334,
  sill: 190,
  archSquare: 2.12,
  outline:
    '-900,330 -1170,400,70 -1215,560,30 -1180,820,40 ~10 -640,900,260 ~44 250,1325,460 ~24 1160,1315,200 ~14 1620,945,30 ~26 f+600,815,160 f+850,610,60 f+865,450,60 f+740,290',
  belt: '-1190,790 -400,870 1550,885 f+100,850 f+620,775',
  window: '60,b -10,930,30 ~48 600,1290',
  backlight: [-540, 60],
  windscreen: [1220, 1610],
  doors: [1660, 560],
  posts: [
    [540, 20, 26, 'chrome'],
    [1280, 30, 20, 'chrome'],
  ],
  flap: '-260,b-40',
  pipe: { radius: 26 },
  details(p) {
    p.head('f+570,790,20 ~12 f+810,625,20 f+720,600,40 f+590,660,60', { kind: 'ribbed', eyes: 1, bezel: true });
    p.grille(440, 580, 44, 'chrome');
    p.tail('t-20,610 t-20,800 -1140,800,24 -1160,610,24', { kind: 'ribbed', amber: 0.34, bezel: true });
    p.vent('1780,610,14 1790,690,14 2020,690,20 1990,610,14', 'plain');
    // Crosses the vent at 650, halfway between its 610 and 690, and overruns it by 80 at the back
    // and 20 at the front. Drawn earlier, it would be hidden by the vent where they overlap.
    p.chrome('1700,650 2040,650', 12);
    // A bare position, 39 behind the front axle at 2489, so the scoop must be moved by hand if the
    // wheelbase changes.
    p.scoop(2450, 520, 34);
    p.bumper('f+560,410', 62);
    p.bumper('-780,470', 62);
    // A strip 20 above the sill, which fits between the tyres: they reach 334 at the rear and
    // begin at 2489 - 334 = 2155 in front, leaving about 65 free at either end.
    p.chrome('400,s+20 2090,s+20', 14);
  },
};

/** Half bonnet, half teardrop. */
export const etype61: Car = {
  ...classic,
  wheelbase: 2438,
  tyre: 330,
  sill: 165,
  edge: 50,
  noseRound: 600,
  tailRound: 520,
  spat: 0.86,
  flare: [90, 12, 6],
  side: [
    [0, 0, -40],
    [0.2, -20, -19],
    [0.52, -1, 0],
    [0.8, 14, 14],
    [1, 34, 0],
  ],
  outline:
    '-640,290 -960,400,160 -1075,570,40 -1040,680,90 ~78 250,1222,560 ~14 860,1205,170 ~14 1250,885,30 ~22 f+250,830,600 ~22 f+930,560,70 f+945,450,50 f+640,270,200 f+450,225',
  belt: '-1050,640 -500,810 0,850 1180,820 f+0,800 f+500,705 f+900,520',
  window: '-110,b -200,890,30 ~46 420,1185',
  backlight: [-660, -10],
  windscreen: [920, 1240],
  doors: [1270, 410],
  posts: [[370, 30, 34, 'chrome']],
  flap: '-520,b-70',
  pipe: { radius: 24 },
  details(p) {
    p.head('f+440,755,20 ~14 f+760,620,14 f+690,585,40 f+500,640,70', { kind: 'ribbed', eyes: 1, bezel: true });
    p.tail('t-20,610 t-20,665 -900,668,20 -880,612,20', { kind: 'ribbed', bezel: true });
    p.grille(440, 560, 34, undefined, 'plain');
    // The edge of the long bonnet: it drops from just under the upper line to 90 above the sill,
    // at 255, and runs forward to 2060. That is 48 short of the front tyre, which begins at 2438 -
    // 330 = 2108.
    p.gap('1380,u-10 1400,s+90,40 2060,s+90');
    // Nine narrow louvres, 42 apart. The last begins at 1720 + 8 * 42 = 2056 and is only 4 lower
    // than the first, since the bonnet is nearly level there; a tenth would run into the tyre's
    // space.
    p.slots('1720,u-44 1728,u-14 1742,u-14 1734,u-44', 9, 42, -0.5);
    p.bumper('f+600,500', 46);
    p.bumper('-520,560', 46);
    p.marker('f+640,556', 90, 26);
  },
};
