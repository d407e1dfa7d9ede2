/*
 * Describes a row of cars as plain records for a drawing program, one exported constant to a car.
 * Each record spreads a base first and then its own fields, so the later fields win and anything
 * left unset falls back to the base. Shapes are strings of x,y points, with x growing from boot to
 * bonnet; a signed letter such as f+ or s+ marks an offset instead of a plain coordinate. The
 * helpers behind some side values run once on loading, while details only runs when a caller
 * passes it a painter p. The last car spreads another car rather than a style, so edits to that
 * one reach both.
 */
import type { Car, Stance } from '../body/model';
import { barrelled, boxy, CLIMBING, crisp, modern, SWEPT, tucked, WAISTED } from '../body/styles';

/** Three boxes, from the 1970s. */
export const sahin: Car = {
  ...boxy,
  wheelbase: 2490,
  tyre: 306,
  sill: 210,
  windowTrim: 'chrome',
  handle: 'chrome',
  archSquare: 2.3,
  outline:
    '-820,340 -1010,400 -1030,600,10 -1010,925,24 ~8 -420,965,20 ~8 -30,1378,70 ~24 1330,1378,80 ~10 1830,950,16 ~14 f+700,845,24 f+715,560,10 f+700,380 f+560,270',
  belt: '-1020,890 -300,915 1800,895 f+200,865 f+720,810',
  window: '-130,b 130,1340',
  backlight: [-400, -70],
  windscreen: [1350, 1820],
  doors: [1900, 930, 100],
  posts: [
    [930, 20, 80],
    [200, 0, 22],
    [1560, 0, 18],
  ],
  flap: '-560,b-130',
  pipe: { radius: 22, finish: 'steel' },
  // Returns nothing and reads nothing from the record itself, so p is the only channel for its
  // result. A changed field such as sill can reach these parts only through the lettered offsets;
  // the plain numbers have to be edited by hand.
  details(p) {
    p.rubStrip(540, 590, 'black', true);
    // Four corners make a rectangle from x 0 to f+0 and from height 0 to s+50. Both the length and
    // the top edge use offsets, so neither needs editing when those bases move.
    p.panel('0,0 0,s+50 f+0,s+50 f+0,0');
    p.bumper('f+350,455', 130, 'satin');
    p.bumper('-370,470', 130, 'satin');
    // The front line lies 15 lower than the rear one because its bumper does. Each keeps 35 above
    // the height given to its bumper: 455 + 35 = 490 in front, 470 + 35 = 505 behind. Shift a
    // bumper and its line has to shift with it.
    for (const line of ['-1060,505 -390,505', 'f+370,490 f+740,490']) p.piping(line, 'white');
    p.head('f+600,630 f+600,790 n+20,785 n+20,630', { kind: 'ribbed', amber: 0.5 });
    p.tail('t-20,650 t-20,840 -900,840 -900,650', { kind: 'ribbed', amber: 0.34, white: 0.2 });
    p.slots('-290,990 -283,1003 -215,1003 -222,990', 3, 26, 34);
    p.marker('f+470,700', 60, 28);
    // Height 566 falls within the rub strip's band of 540 to 590, so the chrome belongs to that
    // strip and should be moved together with it.
    p.chrome('-1020,566 f+720,566', 10);
  },
};

/** A solid German saloon whose flanks are clad up to the bumpers' height. */
export const w124: Car = {
  ...boxy,
  edge: 34,
  noseRound: 220,
  tailRound: 200,
  wheelbase: 2800,
  tyre: 330,
  sill: 180,
  flare: [70, 22, 20],
  archSquare: 2.12,
  mirrorFinish: 'paint',
  handle: 'pull',
  side: [
    [0, 0, -26],
    [0.1, -14, -12],
    [0.5, -5, 0],
    [0.8, 7, 14],
    [1, 24, 0],
  ],
  outline:
    '-900,310 -1110,380 -1130,600,16 -1090,620,8 -1085,995,24 ~6 -560,1030,30 ~6 -70,1392,110 ~28 1430,1394,110 ~8 2060,985,20 ~22 f+735,835,40 f+775,560,8 f+815,540,16 f+805,330 f+725,220',
  belt: '-1080,950 -300,965 2000,910 f+200,850 f+750,750',
  window: '-130,b ~14 170,1370',
  backlight: [-530, -110],
  windscreen: [1490, 2050],
  doors: [2130, 1080, 140],
  posts: [
    [1080, 50, 96],
    [260, -20, 24],
  ],
  flap: '-600,b-130',
  pipe: { radius: 26 },
  // The cladding is built from matching heights: the tone's upper edge, the chrome over it and the
  // two gaps below all sink slightly towards the nose. Changing one slope alone would make the
  // lines drift apart along the flank.
  details(p) {
    // The area deliberately overshoots the outline, reaching -1200 where the tail ends at -1130
    // and f+900 where the nose ends at f+815. Combining it with the shell ties it back to the
    // body, so the ends need no exact fit.
    p.body.shade(p.body.area('-1200,0 -1200,560 f+900,528 f+900,0').and(p.body.shell), 0.84);
    p.gap('-1200,470 -350,455');
    // This mirrors the rear gap: one starts 350 ahead of f, the other stops 350 behind x 0. Both
    // run past the outline at their outer ends.
    p.gap('f+350,445 f+900,430');
    // Follows the shade's upper edge from just above it: 566 against 560 at the back, 531 against
    // 528 at the front.
    p.chrome('-1140,566 f+830,531', 10);
    p.head('f+560,590 f+590,745 f+720,728 n+20,720 n+20,585', { kind: 'ribbed', amber: 0.55 });
    p.grille(600, 785, 22, 'chrome');
    p.tail('t-20,660 t-20,850 -930,850 -880,660', { kind: 'ribbed', amber: 0.42 });
  },
};

/** A rally saloon with a tall wing. */
export const evo8: Car = {
  ...crisp,
  wheelbase: 2625,
  tyre: 334,
  sill: 155,
  flare: [70, 27, 30],
  seats: 'bucket',
  outline:
    '-780,270 -930,340,50 -950,620,20 -915,650,8 -900,1020,40 ~8 -420,1055,40 ~16 170,1415,240 ~34 1350,1415,260 ~14 2070,990,24 ~36 f+790,765,70 f+880,590,30 f+905,300,30 f+900,170',
  belt: '-910,975 -200,990 1980,915 f+200,865 f+830,710',
  window: '-20,b ~22 380,1390',
  backlight: [-400, 100],
  windscreen: [1420, 2060],
  doors: [2070, 1000, 130],
  wing: { x: -945, h: 1270, chord: 320, post: 190, plate: 90 },
  handle: 'flap',
  flap: '-470,b-140',
  pipe: { radius: 52 },
  details(p) {
    p.head('f+440,660,10 f+470,790,14 f+760,742 n+10,700 n-10,625 f+620,630', { kind: 'clear', eyes: 2, amber: 0.2 });
    p.tail('t-20,730 t-20,930 -760,925,10 -640,745,10', { kind: 'clear', eyes: 1, white: 0.18 });
    p.vent('f+740,250 f+720,500 n+20,520 n+20,245');
    // Ends at f+660, while the vent before it starts at f+720, which leaves 60 between the two.
    // Both use f, so the space survives a change of wheel position.
    p.vent('f+520,300 f+540,440 f+660,440 f+660,300', 'slats');
    // The heights hang from u, 44 and 8 below it at one end and 40 and 8 at the other, so the ribs
    // follow that line when the outline is edited. Plain heights would stay behind.
    p.vent('f+60,u-44 f+70,u-8 f+420,u-8 f+400,u-40', 'ribs');
    p.marker('2150,690', 56, 26);
  },
};

/** A turbo saloon from the gravel stages, with a letterbox on its bonnet. */
export const impreza: Car = {
  ...crisp,
  edge: 40,
  wheelbase: 2525,
  tyre: 332,
  sill: 160,
  flare: [130, 22, 22],
  seats: 'bucket',
  outline:
    '-800,280 -945,350,60 -965,600,30 -930,640,10 ~8 -940,1030,40 ~8 -510,1062,40 ~16 -30,1415,170 ~34 1300,1440,260 ~18 2080,990,30 ~40 f+785,715,170 f+895,520,70 f+895,290,40 f+880,175',
  belt: '-920,940 -200,965 1900,900 f+200,850 f+850,660',
  window: '-130,b ~30 330,1380',
  backlight: [-485, -50],
  windscreen: [1400, 2070],
  doors: [2050, 960, 120],
  posts: [
    [940, 60, 70],
    [220, -30, 22],
  ],
  wing: { x: -975, h: 1084, chord: 270, post: 210 },
  handle: 'flap',
  flap: '-470,b-130',
  pipe: { radius: 54 },
  // The scoop and the marker stand at plain x values, whereas the lamps, the fog lamp and the
  // vents of a car like this are tied to f, n or t. Stretching the car therefore means placing
  // those two again by hand.
  details(p) {
    p.scoop(2330, 330, 66);
    p.head('f+430,690,30 f+480,785,40 f+740,728,60 n+0,660 n-20,600 f+680,590,50 f+560,640,50', {
      kind: 'clear',
      eyes: 2,
    });
    p.tail('t-20,700 t-20,880 -740,880,30 -660,790,40 -720,700,20', { kind: 'clear', eyes: 2 });
    p.fog('f+700,390', 76);
    // The undefined holds the fourth place, where other cars pass 'chrome', so that 'mesh' arrives
    // as the fifth argument. For a parameter with a default, JavaScript treats undefined as if
    // nothing had been passed.
    p.grille(260, 480, 60, undefined, 'mesh');
    p.marker('2060,680', 56, 26);
  },
};

/** The last of the rally saloons: a wedge with a shark's nose. */
export const evox: Car = {
  ...modern,
  wheelbase: 2650,
  tyre: 346,
  sill: 155,
  flare: [70, 26, 30],
  lower: 'paint',
  seats: 'bucket',
  noseRound: 380,
  side: barrelled('-900,720 600,620 2400,520 3500,520', '-900,960 600,860 2400,740 3500,680'),
  outline:
    '-740,290 -870,370,40 -895,650,20 -860,700,10 -895,1170,16 -700,1185,40 ~20 0,1470,260 ~30 1300,1490,300 ~18 2300,1040,30 ~26 f+810,850,70 f+890,690,50 f+905,430,40 f+890,280,20 f+910,175',
  belt: '-900,1075 -200,1100 2150,980 f+200,930 f+830,790',
  window: '-40,b -80,1130,20 ~26 400,1420',
  backlight: [-670, -40],
  windscreen: [1400, 2290],
  doors: [2160, 1040, 130],
  wing: { x: -935, h: 1285, chord: 300, post: 170, plate: 60 },
  flap: '-420,b-170',
  pipe: { radius: 44 },
  details(p) {
    p.head('f+380,870,4 f+820,795,4 n-20,725 f+540,735,20', { kind: 'clear', eyes: 2, amber: 0.15 });
    p.tail('t-20,830 t-20,985 -570,985,4 -720,850,14', { kind: 'clear', eyes: 2 });
    p.grille(270, 690, 52, undefined, 'mesh');
    p.fog('f+680,400', 48);
    // Starts at x 2170, only 10 ahead of the 2160 that heads the doors field. Both are plain
    // numbers, so moving the door forward without moving this would make them collide.
    p.vent('2185,560,6 2170,750,6 2270,770,6 2235,640');
    p.scoop(2520, 260, 22);
  },
};

/** An arched roof, chrome and quiet manners. */
export const passat: Car = {
  ...crisp,
  edge: 40,
  wheelbase: 2709,
  tyre: 340,
  sill: 165,
  windowTrim: 'chrome',
  mirror: 'modern',
  noseRound: 460,
  tailRound: 320,
  outline:
    '-900,320 -1070,390,90 -1100,620,60 -1065,680,10 ~16 -1045,955,100 ~10 -780,1035,110 ~44 -40,1430,400 ~54 1200,1495,460 ~34 2250,1000,60 ~46 f+820,735,220 f+925,540,110 f+915,300,60 f+880,200',
  belt: '-1030,940 -200,1000 2000,920 f+200,875 f+880,690',
  window: '-190,b -170,1090,30 ~20 170,1420',
  backlight: [-735, -60],
  windscreen: [1420, 2240],
  doors: [2160, 1050, 110],
  posts: [
    [1080, 60, 104],
    [140, -50, 40],
  ],
  flap: '-520,b-160',
  pipe: { radius: 40 },
  details(p) {
    // This line and the next both drop 20 towards the front, but over different lengths: 1790 here
    // and 620 behind. The break from -480 to 470 leaves room on both sides of x 0.
    p.chrome('470,520 2260,500', 14);
    p.chrome('-1100,570 -480,550', 12);
    p.head('f+470,790,14 ~8 f+820,725 n+0,680 n-10,620 f+720,600,50 f+580,660,40', { kind: 'clear', eyes: 2 });
    p.grille(480, 700, 34, 'chrome');
    // No kind is passed here, so the choice is left to p.tail, unlike the head lamp above, which
    // asks for 'clear'.
    p.tail('t-20,790 t-20,960 -860,955,30 -740,880,30 -850,790,40', { eyes: 1 });
    p.vent('f+620,290 f+640,400 n-70,400 n-70,285', 'slats');
  },
};

/** A ten-cylinder business saloon with eyebrows and a high boot. */
export const e60: Car = {
  ...modern,
  wheelbase: 2889,
  tyre: 354,
  sill: 150,
  lower: 'paint',
  mirror: 'sport',
  flare: [110, 20, 26],
  side: tucked('-1100,s+150 f+900,s+130', 0.84),
  outline:
    '-940,290 -1090,370,60 -1115,630,30 -1075,690,10 ~8 -1095,1150,12 -1020,1155,20 -560,1140,40 ~12 -60,1455,170 ~26 1100,1470,260 ~16 1860,1015,30 ~40 f+760,820,110 f+840,580,50 f+835,280,40 f+820,175',
  belt: '-1070,1010 -200,1025 2090,942 f+200,880 f+800,690',
  window: '-30,b -130,1110,50 ~24 310,1410',
  backlight: [-530, -90],
  windscreen: [1250, 1850],
  doors: [1980, 1010, 110],
  flap: '-520,b-160',
  pipe: { radius: 44 },
  details(p) {
    p.head('f+250,830,4 ~14 f+700,740 n-20,690 n-30,625 f+560,630,50 f+440,740,70', {
      kind: 'clear',
      eyes: 2,
      strip: 'top',
    });
    p.grille(600, 735, 26, 'chrome');
    // The strip option takes either a word, as the head lamp's 'top', or a list of point strings,
    // as here. The list form has to be kept within the lamp by hand: these heights run from 860 to
    // 935, inside the lamp's 790 to 975.
    p.tail('t-20,790 t-20,945 -880,965 -680,975,4 ~18 -900,790,40', {
      kind: 'clear',
      strip: ['-1070,860 -860,880 -780,935'],
    });
    p.vent('f+570,260,30 f+580,420,30 n-50,440,20 n-50,255');
    p.vent('2230,705,10 2230,755,10 2410,745,10 2390,700,10', 'plain');
    // Runs through the middle of the vent above. At the back the vent spans 705 to 755, centre
    // 730, and the bar starts at 728; at the front it spans 700 to 745, centre about 722, where
    // the bar ends. It also stops short of both ends, at 2240 and 2395 within 2230 to 2410.
    p.chrome('2240,728 2395,722');
  },
};

/** A roomy, simple family saloon. */
export const egea: Car = {
  ...modern,
  wheelbase: 2636,
  tyre: 328,
  sill: 185,
  lower: 'paint',
  windowTrim: 'chrome',
  handle: 'chrome',
  side: barrelled(WAISTED, 0.82, '-1000,s+150 400,s+240 1100,s+150 f+900,s+110'),
  outline:
    '-800,320 -920,400,60 -940,650,30 -900,710,10 ~6 -925,1080,40 -600,1125,50 ~12 -240,1470,130 ~30 1400,1515,300 ~18 2330,1070,50 ~26 f+720,870,110 f+825,660,70 f+820,310,50 f+780,215',
  belt: '-960,1080 -200,1105 2200,1000 f+200,955 f+820,790',
  window: '-180,b -260,1160,20 ~26 330,1470',
  backlight: [-590, -270],
  windscreen: [1500, 2320],
  doors: [2220, 1060, 110],
  flap: '-450,b-180',
  pipe: { radius: 24, finish: 'steel' },
  details(p) {
    // The band narrows a little towards the front, from 42 deep (470 to 512) to 38 (450 to 488),
    // while both edges fall.
    p.panel('520,470,14 540,512,14 2120,488,14 2140,450,14', 'black');
    p.head('f+360,872,6 ~10 f+780,795 n+0,755 n+0,700 f+560,730,40', { kind: 'clear', eyes: 2, amber: 0.18 });
    p.grille(560, 665, 40, 'chrome');
    p.tail('t-20,840 t-20,985 -760,990 -620,960,6 -760,850,30', { kind: 'clear', strip: 'ring' });
    p.vent('f+600,320,20 f+620,430,20 n+20,420 n+20,305', 'slats');
    // Sits inside the slatted vent, whose heights run from about 305 to 430 around this 372. Both
    // are measured from f, so they stay together along the car, but a change of height must be
    // made to both.
    p.fog('f+690,372', 32);
  },
};

/** A long limousine whose lamps are two thin lines. */
export const g80: Car = {
  ...modern,
  wheelbase: 3010,
  tyre: 370,
  sill: 165,
  windowTrim: 'chrome',
  handle: 'chrome',
  noseRound: 400,
  side: barrelled('-1150,560 300,640 2200,660 3800,600', '-1150,820 300,880 2200,880 3800,780'),
  outline:
    '-980,300 -1130,390,50 -1160,640,30 -1115,720,30 -1150,990,50 -1090,1025,50 ~8 -820,1070,80 ~26 -120,1430,300 ~34 1480,1480,340 ~14 2230,1045,30 ~34 f+790,870,90 f+852,640,60 f+840,300,40 f+820,195',
  belt: '-1130,880 -300,1025 800,1005 2000,980 f+200,950 f+820,825',
  window: '-430,b -520,1105,10 ~24 60,1415',
  backlight: [-800, -190],
  windscreen: [1600, 2220],
  doors: [2230, 1130, 60],
  posts: [
    [1130, 60, 104],
    [20, -50, 70],
  ],
  flap: '-520,b-200',
  pipe: { radius: 44 },
  details(p) {
    p.head('f+430,745 f+430,785 n-50,765 n-45,725', { strip: ['f+450,765 f+780,746'] });
    // A copy of the lamp above set 73 lower: 745 becomes 672, 785 becomes 712, and the strip's 765
    // becomes 692. Its ends are shifted slightly along the car, so only the heights can be checked
    // this way.
    p.head('f+450,672 f+450,712 n-45,692 n-45,652', { strip: ['f+470,692 f+790,673'] });
    // One bar for each height, falling 4 towards the front: 760 gives '2290,760 2500,756' and 705
    // gives '2290,705 2500,701'.
    for (const h of [760, 705]) p.chrome(`2290,${h} 2500,${h - 4}`);
    p.grille(400, 790, 36, 'chrome', 'mesh');
    // Draws two equal tail bars, with every height counted from h so that lamp and strip cannot
    // part. For h = 900 the rear edge spans 900 to 942 and the strip runs from 921, halfway up, to
    // 926. For h = 830 the rear edge ends at 872, which leaves 28 between the bars.
    for (const h of [900, 830])
      p.tail(`t-20,${h} t-20,${h + 42} -720,${h + 46} -740,${h + 6}`, { strip: [`-1090,${h + 21} -750,${h + 26}`] });
    p.chrome('480,s+76 ~-10 2540,s+130', 18);
    p.vent('f+540,280 f+560,440 n-70,430 n-70,270');
  },
};

/** A compact sports saloon with a long bonnet. */
export const g70: Car = {
  ...modern,
  wheelbase: 2835,
  tyre: 350,
  sill: 150,
  windowTrim: 'chrome',
  swells: [['-700,640 -650,900 420,880 520,620', 14, 70]],
  side: tucked('-1100,s+120 500,s+120 1500,s+190 f-500,s+330 f+900,s+200', '-1000,850 0,890 900,790 2200,800 3700,660'),
  outline:
    '-830,290 -960,370,50 -985,630,30 -930,720,20 -1015,1165,8 -920,1130,40 -820,1130,50 ~18 -220,1405,200 ~20 1240,1435,280 ~14 2030,1005,30 ~30 f+735,855,60 f+800,630,50 f+790,280,30 f+805,175',
  belt: '-960,1020 -400,1025 600,985 1950,940 f+200,905 f+770,785',
  window: '-330,b -480,1105,16 ~16 -80,1395',
  backlight: [-800, -260],
  windscreen: [1360, 2020],
  doors: [2050, 990, 90],
  flap: '-470,b-170',
  pipe: { radius: 46 },
  details(p) {
    p.head('f+330,815,6 ~8 f+700,752 n-30,715 n-40,655 f+500,692,30', {
      eyes: 2,
      strip: ['f+420,772 f+520,722 f+740,683'],
    });
    p.grille(420, 755, 38, 'chrome', 'mesh');
    // The lower strip stops earlier because the lamp's front edge slants from -630 at height 915
    // back to -790 at 815. At 910 that edge is near -638 and the strip ends at -700; at 855 it is
    // near -726 and the strip ends at -790. Both thus keep a little over 60 clear.
    p.tail('t-20,810 t-20,950 -800,950 -630,915,6 -790,815,30', {
      strip: ['-1000,905 -700,910', '-1000,850 -790,855'],
    });
    // The front end is tied to f, so the line stretches with the car, while the rear end stays at
    // 480. It climbs 26 on the way, from s+86 to s+112.
    p.chrome('480,s+86 ~-8 f-470,s+112', 14);
    p.vent('f+520,260 f+500,430 f+600,410 n-80,390 n-70,255', 'slats', 50);
  },
};

/** A lively small saloon with a short boot, and hardly any bonnet under its long windscreen. */
export const fortegt: Car = {
  ...modern,
  wheelbase: 2700,
  tyre: 334,
  sill: 165,
  mirrorFinish: 'gloss',
  side: tucked('-1000,s+200 400,s+300 1100,s+170 2400,s+200', 0.84),
  outline:
    '-840,290 -960,380,50 -990,640,30 -960,720,20 -1000,1100,12 -900,1082,40 -380,1095,60 ~18 180,1430,260 ~20 1350,1435,320 ~18 2440,1040,50 ~30 f+655,835,80 f+745,610,50 f+735,290,30 f+750,185',
  belt: '-950,1030 -200,1070 500,1015 2240,965 f+200,915 f+750,720',
  window: '0,b -120,1165,30 ~18 380,1405',
  backlight: [-360, 150],
  windscreen: [1480, 2420],
  doors: [2230, 1090, 120],
  posts: [
    [1090, 60, 104],
    [1960, 10, 24],
  ],
  flap: '-340,b-130',
  pipe: { radius: 42 },
  details(p) {
    p.head('f+230,855,4 ~12 f+690,740 n-10,690 n-30,640 f+465,682,40', { kind: 'clear', eyes: 2, strip: 'bottom' });
    p.tail('t-20,860 t-20,980 -670,990 -480,970,4 -670,865,30', { strip: 'bottom' });
    p.vent('f+480,280,8 f+460,500,8 f+590,470,8 f+620,290,8', 'plain');
    // Both ends use s+60, which keeps the stripe parallel to its base whatever that height is. The
    // short stripe after it has plain heights and does not follow.
    p.stripe('470,s+60 2250,s+60', 12, 'red');
    p.stripe('f+500,262 f+800,270', 14, 'red');
    p.grille(290, 470, 70, undefined, 'mesh');
    p.vent('t-10,500 t-10,590 -840,560,8 -800,500,8', 'plain');
    p.marker('-910,535', 90, 26, '#e08420');
    // Only the lower edge, between 1068 and 1076, needs care. The upper corners at 1190 stand
    // clear of the outline, which peaks at 1100 in this stretch; they must stay above it if the
    // boot is raised.
    p.inlay('-1030,1072 -1030,1190 -690,1190 -690,1076 -880,1068,30');
  },
};

/** A long, low fastback whose tail lamps run on along the flank. */
export const stinger: Car = {
  ...modern,
  wheelbase: 2905,
  tyre: 354,
  sill: 145,
  windowTrim: 'chrome',
  mirrorFinish: 'steel',
  side: barrelled(WAISTED, 0.9, '-1100,s+110 600,s+110 f-600,s+200 f+900,s+120'),
  swells: [['-800,660 -700,920 400,890 520,640', 16, 70]],
  outline:
    '-930,290 -1085,370,50 -1108,630,30 -1060,720,30 -1110,1062,10 -1030,1050,50 ~44 120,1380,500 ~14 1300,1400,360 ~16 2090,966,30 ~40 f+800,760,80 f+852,600,40 f+835,280,30 f+850,170',
  belt: '-1060,930 -300,1020 500,965 2040,908 f+200,860 f+790,660',
  window: '-150,b -400,1080,14 ~18 150,1345',
  backlight: [-1000, 60],
  windscreen: [1450, 2080],
  doors: [2180, 1060, 110],
  flap: '-330,b-170',
  pipe: { radius: 46 },
  details(p) {
    // The lower edge shapes the inlay, dropping from 1366 to 1310 as it goes forward under the
    // roof. The 1470 corners lie beyond the roof's highest outline point of 1400, so they need no
    // fitting.
    p.inlay('-90,1366 300,1364,300 1440,1352,300 1580,1310 1580,1470 -90,1470');
    p.head('f+310,795,4 ~12 f+720,700 n-20,660 n-40,605 f+520,640,40', { eyes: 2, strip: 'bottom', amber: 0.16 });
    // The two points at x -520 give the long spear a blunt tip 20 high, from 895 to 915, against
    // 125 at the rear edge. Moving only one of them would skew the tip.
    p.tail('t-20,820 t-20,945 -850,940 -520,915,3 -520,895,3 -830,885,20 -900,820,20', { strip: 'top' });
    p.vent('2250,650,8 2262,690,8 2420,682,8 2400,648,8', 'plain');
    p.vent('f+560,250,8 f+540,510,8 f+620,500,8 f+670,255,8', 'plain');
    p.grille(500, 650, 34, 'chrome', 'mesh');
    p.grille(250, 420, 70, undefined, 'mesh');
    p.vent('f+40,u-36 f+50,u-10 f+300,u-10 f+280,u-34', 'ribs');
  },
};

/** A family saloon with a chrome arc from mirror to boot. */
export const optima: Car = {
  ...modern,
  wheelbase: 2805,
  tyre: 346,
  sill: 165,
  lower: 'paint',
  handle: 'chrome',
  side: barrelled(CLIMBING, 0.86),
  outline:
    '-880,300 -1080,380,60 -1105,640,30 -1065,710,14 -1100,1000,40 -490,1060,50 ~8 -90,1425,150 ~28 1230,1455,340 ~20 2300,965,70 ~30 f+870,690,150 f+955,520,70 f+940,290,40 f+920,190',
  belt: '-1000,975 -200,1070 400,1010 2300,930 f+200,870 f+880,650',
  window: '-160,b -260,1130,8 ~20 200,1415',
  backlight: [-470, -130],
  windscreen: [1430, 2290],
  doors: [2220, 1110, 110],
  posts: [
    [1130, 60, 104],
    [130, -80, 60],
  ],
  flap: '-500,b-200',
  pipe: { radius: 42 },
  details(p) {
    // Six points hang from u and the last one from b, and that is how the arc leaves the roof and
    // comes down to the belt. The drop below u grows from 14 to 76 before the change of base, so
    // the curve is already falling when it gets there.
    p.chrome('-450,u-14 -240,u-34 100,u-44 800,u-46 1400,u-52 1800,u-76 2140,b+14', 14);
    p.head('f+330,835,4 ~12 f+840,720 n-10,680 n-20,630 f+620,665,40', { kind: 'clear', eyes: 3, amber: 0.14 });
    p.tail('t-20,860 t-20,990 -800,995 -590,975,4 -820,870,30', { kind: 'clear', strip: 'ring' });
    p.vent('2280,790,8 2280,828,8 2440,812,8 2430,782,8', 'plain');
    // Keeps to the middle of the vent above, whose centre is 809 at the back and 797 at the front,
    // with the bar going from 806 to 796. Move the pair together.
    p.chrome('2290,806 2425,796');
    p.vent('f+650,290,10 f+630,460,10 n-80,440 n-80,285', 'slats', 46);
  },
};

/** A low four-door whose running lamp flows into a chrome line along the bonnet. */
export const sonatan: Car = {
  ...modern,
  wheelbase: 2840,
  tyre: 352,
  sill: 155,
  windowTrim: 'chrome',
  mirrorFinish: 'gloss',
  noseRound: 560,
  side: tucked('-1100,s+120 500,s+130 1500,s+230 2400,s+330 3800,s+150', '-1100,930 500,880 2300,790 3700,560'),
  outline:
    '-950,300 -1090,390,40 -1112,650,30 -1050,770,30 -1130,1105,8 -1000,1075,50 -820,1078,70 ~36 80,1385,420 ~30 1560,1405,440 ~12 2640,915,120 ~46 f+880,600,120 f+965,480,40 f+945,280,30 f+965,175',
  belt: '-1090,1030 -300,1060 600,985 2230,915 f+200,850 f+900,560',
  window: '-100,b -340,1110,6 ~40 660,1345',
  backlight: [-790, 20],
  windscreen: [1720, 2610],
  doors: [2440, 1150, 130],
  posts: [
    [1140, 70, 104],
    [130, -60, 60],
  ],
  flap: '-500,b-210',
  pipe: { radius: 44 },
  details(p) {
    p.piece('-1140,1090,6 -1128,1108,6 -880,1084,6 -1090,1050', 'gloss');
    // Settles from b+4 to b+0 as it goes forward. It ends at f+400, 20 past the lamp's first
    // corner at f+380, and that overlap along the car is what lets line and lamp read as one;
    // shortening either would open a break.
    p.chrome('2180,b+4 f-200,b+4 f+100,b+2 f+400,b+0', 12);
    p.head('f+380,800,4 ~20 f+800,660 n-40,590 f+640,610,50', { eyes: 2, strip: 'bottom' });
    p.grille(270, 570, 84, undefined, 'mesh');
    p.vent('f+560,260,6 f+590,480,6 f+700,420,6 f+720,265,6', 'plain');
    // Eight points trace a C lying open to the rear: one arm from 850 to 890, another from 985 to
    // 1020, joined ahead of x -900. The strip follows both arms, starting at 870 in the middle of
    // the lower one and ending at 1002 in the middle of the upper one.
    p.tail('t-20,850 t-20,890 -900,900,20 -900,975 t-20,985 t-20,1020 -740,1010,6 -820,850,14', {
      strip: ['-1070,870 -850,875 -820,990 -1080,1002'],
    });
  },
};

/** A track saloon with a Z folded into its doors. */
export const elantran: Car = {
  ...modern,
  wheelbase: 2720,
  tyre: 344,
  sill: 145,
  mirrorFinish: 'gloss',
  seats: 'bucket',
  side: tucked(
    '-1000,s+130 450,s+130 1750,s+340 2300,s+400 3600,s+160',
    '-1000,950 350,900,0 1750,600,0 2300,720,0 3600,640',
  ),
  creases: [['300,940 1200,860 2500,790', 14, -14, 70]],
  outline:
    '-880,290 -1020,370,30 -1045,620,20 -980,760,14 -1060,960,10 -1085,1200,8 -960,1165,40 ~26 60,1400,300 ~20 1180,1405,340 ~14 2330,920,40 ~34 f+850,635,50 f+905,545,30 f+890,280,20 f+915,165',
  belt: '-1020,1010 -300,1075 400,990 2100,910 f+200,855 f+860,630',
  window: '-120,b -380,1135,4 ~20 60,1370',
  backlight: [-940, 0],
  windscreen: [1400, 2320],
  doors: [2170, 1080, 130],
  flap: '-450,b-220',
  pipe: { radius: 54 },
  details(p) {
    // Reaches f+1000 although the outline ends at f+915, so its front edge needs no fitting to the
    // nose. The slanted rear edge, from f+520 to f+700, is the one that shows a change.
    p.inlay('f+560,170 f+520,420 f+700,600 f+1000,640 f+1000,170');
    p.head('f+300,805,4 ~10 f+810,672 n-10,630 n-30,590 f+560,650,14', { eyes: 2, strip: 'top' });
    p.grille(280, 560, 80, undefined, 'mesh');
    p.tail('t-20,900 t-20,985 -680,1000,4 -800,905,6 -840,820,4 -900,900', { strip: 'top' });
    p.stripe('470,s+64 2290,s+64', 16, 'red');
    p.stripe('-1040,400 -480,290', 14, 'red');
  },
};

/** An estate with very wide arches. Its place in the picture puts the police livery's lamps where the game flashes them. */
export const rs6c8: Car = {
  ...modern,
  wheelbase: 2929,
  tyre: 368,
  sill: 150,
  ground: 567,
  flare: [110, 23, 30],
  mirrorFinish: 'gloss',
  noseRound: 420,
  creases: [
    ['-800,900 0,940 700,880', 14, -14, 80],
    ['2200,850 2900,895 3500,810', 14, -14, 70],
  ],
  side: barrelled(WAISTED, 0.8, SWEPT),
  outline:
    '-920,270 -1060,360,40 -1082,640,30 -1035,720,14 -1050,960,20 -990,1050,30 ~8 -600,1340,6 -760,1362,8 -750,1390,8 -300,1425,300 ~40 1520,1425,380 ~16 2300,1025,30 ~44 f+910,780,50 f+975,620,40 f+965,280,20 f+985,170',
  belt: '-1030,1010 -400,1075 500,1010 2200,960 f+200,925 f+930,730',
  window: '-430,b -620,1120,16 ~20 -130,1380',
  backlight: [-985, -610],
  windscreen: [1620, 2290],
  doors: [2280, 1170, 170],
  posts: [
    [1170, 60, 104],
    [150, -70, 90],
  ],
  flap: '-520,b-220',
  pipe: { radius: 58, finish: 'steel' },
  details(p) {
    // The rail lifts 28 off its feet, from u-6 to u+22, and both feet share the same offset so
    // that it sits level with u. No point follows ~-34, so it belongs to the stretch that closes
    // the shape from 1300 back to -380. That stretch runs the opposite way to the one with ~30,
    // hence the opposite sign.
    p.piece('-380,u-6 -330,u+22,30 ~30 1230,u+22,30 1300,u-6 ~-34', 'satin');
    p.head('f+440,815,4 f+880,750 n-10,720 n-30,665 f+700,670,8 f+660,715,8 f+500,735,8', { eyes: 2, strip: 'top' });
    p.tail('t-20,850 t-20,965 -800,975 -610,955,4 -680,895,8 -830,880,8 -860,845', { strip: 'top' });
    p.vent('f+600,250,8 f+560,540,8 f+720,560,8 n-90,500 n-80,255');
    p.grille(330, 700, 46, undefined, 'mesh');
    p.chrome('520,s+84 2420,s+84', 12);
    p.marker('-900,500', 150, 20);
  },
};

/**
 * Fixed figures, not derived from the car: the wheels stand 758.2 apart here against a wheelbase
 * of 2929, so the two scales must not be mixed. Both wheels share the height 498 and both tyres
 * the size 91.7. The car below adds this as its only field of its own; the spread is shallow, so
 * its arrays, pipe and details are the very ones rs6c8 holds, and changing one in place at run
 * time would alter both cars.
 */
const PATROL_STANCE: Stance = {
  wheels: [
    [326.6, 498],
    [1084.8, 498],
  ],
  tyres: [91.7, 91.7],
  wr: 97.9,
};

/** The estate as the patrol car, on the wheels that the police missions expect. */
export const devriye: Car = { ...rs6c8, stance: PATROL_STANCE };
