/*
 * Describes muscle cars in the same form as the hatchbacks: measurements in fields, trim in a
 * details method that draws through p. Most start from a shared style, but charger70 spreads
 * charger69 and gt500_20 spreads mustanggt, so an edit to the earlier car reaches the later one
 * wherever it sets no value of its own. Those two base cars must stay above the cars that spread
 * them, since a const cannot be read before its own line has run. Their details methods are
 * replaced, not extended. In index.ts this module is spread after hatchbacks, saloons and coupes,
 * so on a shared name its car wins over theirs, while supercars wins over this one.
 */
import type { Car } from '../body/model';
import { barrelled, boxy, modern, muscle, SWEPT, tucked, WAISTED } from '../body/styles';

/** A long fastback with a pinched waist and hidden lamps. */
export const charger69: Car = {
  ...muscle,
  wheelbase: 2972,
  tyre: [350, 340],
  sill: 200,
  creases: [
    ['900,720 1900,800 3700,790', 12, -16, 90],
    ['-1200,820 0,880 1100,820', 12, -14, 80],
  ],
  outline:
    '-880,330 -1250,425 -1300,600,10 -1365,995,10 -1230,982,90 ~52 540,1322,520 ~14 1400,1326,150 ~10 1950,950,16 ~20 f+1000,812,12 f+925,660,14 f+930,550,10 f+870,410 f+560,280',
  belt: '-1320,880 -500,935 200,965 800,915 1900,905 f+200,885 f+950,805',
  window: '440,b 420,1000,20 ~10 840,1290',
  backlight: [-660, 460],
  windscreen: [1440, 1930],
  doors: [2120, 820],
  posts: [
    [830, 60, 20, 'chrome'],
    [1620, 50, 18, 'chrome'],
  ],
  flap: false,
  pipe: { radius: 32 },
  // The two satin bands come first because they cross the tail, where the lamp and the rear bumper
  // are then placed on top. Moving them to the end would run the bands over both.
  details(p) {
    // The broad half of a double band, 230 wide from -1130 to -900. The next call adds one 25
    // wide, from -870 to -845, after a gap of 30; both keep the same heights of 300 to 1000 and
    // should be moved as a pair.
    p.inlay('-1130,300 -1130,1000 -900,1000 -900,300', 'satin');
    p.inlay('-870,300 -870,1000 -845,1000 -845,300', 'satin');
    // Two slots in the door, the second 170 further forward and 4 higher, so its first corner is
    // at 1860,644 where the first slot has 1690,640.
    p.slots('1690,640,6 1660,770,6 1690,772,6 1730,640,6', 2, 170, 4);
    p.grille(600, 815, 40, 'chrome');
    // Its height of 710 lies close to the middle of the grille's band, 600 to 815, which is 707.5.
    // The cover is part of the grille's face, so the two have to be moved together.
    p.hiddenHead('f+930,710');
    p.tail('t-20,700 t-20,840 -1270,840 -1262,700', { kind: 'ribbed', bezel: true });
    p.bumper('f+620,540', 84);
    p.bumper('-960,570', 88);
    p.cap('-560,b-50', 46);
    p.marker('f+700,680', 80, 30);
    p.archLips(0, 'chrome');
  },
};

/** A year later: a notch behind its roof, a chrome loop round its grille. It stands where the launch lift expects it. */
export const charger70: Car = {
  ...charger69,
  stance: {
    wheels: [
      [388, 471],
      [1054, 471],
    ],
    tyres: [76, 76],
    wr: 76,
  },
  wing: { x: -1300, h: 1022, chord: 250, post: 44, thickness: 24, finish: 'satin' },
  outline:
    '-900,310 -1218,352,10 -1295,470 -1310,600,10 -1335,925,10 -1200,915,100 -820,950,200 ~14 230,1325,300 ~22 1400,1320,150 ~10 1940,965,16 ~24 f+950,835,14 f+935,560,10 f+880,420 f+560,280',
  window: '380,b 330,1010,20 ~6 590,1300',
  backlight: [-420, 120],
  // Replaces the method inherited from charger69 outright; nothing from the earlier one runs. Trim
  // the two years share, such as the hidden lamps, the tail lamp and the chrome cap, is therefore
  // stated again with this car's own numbers, and a change to charger69's details does not carry
  // over.
  details(p) {
    // The lower edge ends at b+10, just above the belt line, so the fabric covers the roof and
    // rear pillar without running onto the flank. The points at 1400 clear the roof's 1325 and can
    // be left alone when it changes a little.
    p.inlay('-420,960 -300,1400 1420,1400 1400,1280 560,1240 330,b+10', 'fabric');
    p.stripe('-1300,800 0,850 1200,790 f+0,770 f+800,740', 26, 'satin');
    p.slots('1560,560,6 1530,700,6 1560,702,6 1600,560,6', 2, 170, 4);
    p.grille(540, 815, 60);
    // Four points draw an open loop: back along the top, down behind the grille, then forwards
    // along the bottom. Its upper run at 826 to 822 sits above the grille's 815 and its lower run
    // at 540 to 520 starts at the grille's foot, so the chrome frames the band and must follow any
    // change to it.
    p.chrome('f+960,826 f+860,822,40 f+840,540,40 f+950,520', 46);
    p.hiddenHead('f+930,700');
    p.tail('t-20,700 t-20,840 -1262,840 -1255,700', { kind: 'ribbed', bezel: true });
    p.bumper('-960,560', 88);
    p.scoop(2750, 680, 74);
    p.cap('-560,b-40', 46);
    p.marker('f+640,640', 90, 30);
    p.marker('-1080,700', 90, 30);
    // Runs level from 420 to 2560, which stops 412 short of the wheelbase of 2972. That wheelbase
    // is inherited from charger69, so changing it there also calls for a new end here.
    p.chrome('420,s+20 2560,s+20', 18);
  },
};

/** A stock car for the road: a nose cone, and a wing higher than its roof. */
export const superbird70: Car = {
  ...muscle,
  wheelbase: 2946,
  tyre: 342,
  sill: 195,
  noseRound: 520,
  ownWing: true,
  outline:
    '-900,330 -1230,430 -1270,600,10 -1265,900,20 ~8 -620,955,140 ~22 260,1335,300 ~22 1380,1330,150 ~10 1920,970,16 ~16 f+700,850,400 ~26 f+1380,545,24 f+1340,470,30 f+900,330,200 f+560,270',
  belt: '-1260,865 -300,930 300,945 1880,910 f+200,880 f+750,800 f+1350,530',
  window: '300,b ~14 560,1310',
  backlight: [-520, 130],
  windscreen: [1420, 1910],
  doors: [2100, 820],
  posts: [
    [830, 60, 20, 'chrome'],
    [1600, 50, 18, 'chrome'],
  ],
  flap: '-520,b-170',
  pipe: { radius: 32 },
  // Draws the wing itself: the record sets ownWing and gives no wing field, and the two painted
  // pieces near the tail, post and blade, are what stands there. Removing either would leave the
  // other unsupported or bare.
  details(p) {
    p.inlay('-560,960 -300,1400 1400,1400 1380,1280 560,1240 290,b+10', 'fabric');
    // The post starts at height 880 to 925, on the tail, and ends at 1480 to 1490, well over the
    // roof's 1335. It narrows on the way up, from 440 long at the foot to 230 at the top.
    p.piece('-1120,880,6 -1190,1480,14 -960,1490,14 ~-10 -680,925,6', 'paint', {
      rise: 12,
      round: 40,
      tilt: [0.03, 0.1],
    });
    // The blade spans heights 1468 to 1512, so the top of the post at 1480 to 1490 ends inside it
    // and no gap shows. It reaches past the post at both ends, by 50 at the rear and 90 at the
    // front.
    p.piece('-1240,1478,8 -1236,1512,8 ~10 -870,1496,14 -890,1468', 'paint');
    p.gap('f+720,u-4 f+700,330');
    p.inlay('f+830,u-70 f+830,u+10 f+1150,u+10 f+1130,u-60', 'satin');
    // These two are plain x values, while the satin inlay before them is measured from f. Taking f
    // as the wheelbase, 2946, the inlay covers 3776 to 4096 and leaves a margin of 14 behind and
    // 16 ahead of the lamp door. A new wheelbase would shift the inlay alone.
    p.popup(3790, 4080);
    p.tail('t-20,680 t-20,820 -1205,820 -1205,680', { kind: 'ribbed', bezel: true });
    p.bumper('-930,560', 88);
    // Both ends are set below u, at u-14 and u-8, so the foot of the bulge is sunk into the
    // bodywork and no light shows beneath it. The other raised bonnet pieces here follow the same
    // rule.
    p.piece('f-130,u-14 f-130,u+44,14 ~10 f+190,u-8', 'paint');
    p.piece('f+400,285 f+480,256,30 f+975,262,4 f+930,310,30 f+940,352', 'black');
    p.marker('f+560,620', 90, 30);
  },
};

/** The pony car with speed lines trailing from its arches. */
export const camaro69: Car = {
  ...muscle,
  wheelbase: 2743,
  tyre: 336,
  sill: 185,
  archSquare: 2.6,
  creases: [
    ['1300,690 2400,715', 16, -18, 70],
    ['-1000,690 -250,720', 16, -18, 70],
  ],
  outline:
    '-740,330 -945,410 -985,590,10 -965,850,10 -1002,965,8 -880,930,40 -520,958,90 ~18 290,1324,300 ~18 1180,1318,200 ~12 1770,948,16 ~20 f+790,830,50 f+872,785,50 f+888,520,20 f+850,370,50 f+600,285',
  belt: '-980,850 -400,915 200,935 700,890 1750,885 f+200,860 f+870,770',
  window: '360,b 330,980,20 ~14 690,1300',
  backlight: [-500, 190],
  windscreen: [1330, 1790],
  doors: [1980, 740],
  posts: [[740, 70, 20, 'chrome']],
  flap: false,
  pipe: { radius: 32 },
  details(p) {
    // A single outline for both parts of the stripe: a thin spear 32 tall at x 900 that runs
    // forwards to f+780, then turns down to height 560 and returns along its lower side. The
    // points must stay in this order around the shape, or the spear and the drop cross.
    p.decal('900,780 900,812 f+700,780,60 f+810,560 f+710,560 f+640,706,50', 'white');
    // Three upright slots 50 apart on one level, since the height step is 0; their first corners
    // are at x 470, 520 and 570.
    p.slots('470,470,4 480,600,4 500,600,4 490,470,4', 3, 50, 0);
    p.grille(570, 760, 36, 'chrome');
    p.roundHead('f+876,668', 80);
    p.tail('t-20,690 t-20,800 -945,800 -940,690', { kind: 'ribbed', bezel: true });
    p.bumper('f+620,520', 60);
    p.bumper('-700,580', 66);
    p.piece('1740,u-14 1790,u+26,30 ~14 f+420,u-10', 'paint', { tilt: [0, 0.2] });
    p.marker('f+640,610', 90, 26);
    p.marker('-800,680', 90, 26);
    p.chrome('420,s+20 2320,s+20', 22);
  },
};

/** A short-tailed fish with a shaker in its bonnet and a hockey stick on its flank. */
export const cuda70: Car = {
  ...muscle,
  wheelbase: 2743,
  tyre: [348, 336],
  sill: 185,
  side: [
    [0, 0, -34],
    [0.16, -18, -16],
    [0.62, -2, 12],
    [1, 26, 0],
  ],
  outline:
    '-720,330 -950,430 -990,620,10 -1015,985,14 ~6 -330,990,60 ~6 110,1266,120 ~16 1090,1262,120 ~10 1620,930,16 ~18 f+985,790,12 f+965,570,10 f+880,400 f+560,260',
  belt: '-1005,920 -300,960 250,950 700,885 1640,872 f+200,850 f+980,755',
  window: '330,b 250,1000,20 420,1270',
  backlight: [-300, 60],
  windscreen: [1120, 1610],
  doors: [1850, 640],
  posts: [[670, 70, 20, 'chrome']],
  handle: 'flush',
  flap: false,
  pipe: { radius: 34 },
  wing: { x: -1015, h: 1078, chord: 270, post: 150, thickness: 26, finish: 'satin' },
  details(p) {
    p.inlay('-960,740 -960,880 -300,905,200 600,860 -300,860,200 -640,840,30 -700,740', 'satin');
    // Stands 66 to 76 above u, far higher than the low cowls on other cars here, because this
    // block pokes up through the bonnet. Its lower corners at u-14 are buried in the body so that
    // it seems to rise from inside.
    p.piece('2330,u-14 2350,u+66,30 2800,u+76,30 2840,u-14', 'satin', { rise: 14, round: 24 });
    p.slots('2070,560,4 2080,660,4 2100,660,4 2092,560,4', 4, 50, 0);
    p.grille(570, 745, 44);
    p.roundHead('f+936,660', 78);
    p.tail('t-20,720 t-20,860 -955,860 -950,720', { kind: 'ribbed' });
    p.bumper('f+700,530', 54);
    p.bumper('-720,620', 60);
    p.fog('f+850,430', 40);
    p.marker('f+700,640', 100, 22);
  },
};

/** Its longer cousin, with a kick over the rear wheel and a stripe that follows it. */
export const challenger70: Car = {
  ...muscle,
  wheelbase: 2794,
  tyre: [346, 338],
  sill: 185,
  side: [
    [0, 0, -32],
    [0.14, -17, -14],
    ['-1100,740 -100,800 450,770 800,690 3800,650', -6, 16],
    [1, 22, 0],
  ],
  outline:
    '-840,330 -1140,420 -1185,600,10 -1212,940,10 -1040,930,60 -330,955,40 ~8 30,1312,100 ~10 1190,1316,110 ~10 1720,935,16 ~18 f+985,820,12 f+1005,720,10 f+915,430 f+560,260',
  belt: '-1160,865 -300,935 250,950 700,885 1740,872 f+200,845 f+970,745',
  window: '290,b 265,1000,20 ~6 420,1280',
  backlight: [-300, 0],
  windscreen: [1190, 1690],
  doors: [2000, 710],
  posts: [[720, 70, 20, 'chrome']],
  handle: 'flush',
  flap: false,
  pipe: { radius: 34 },
  details(p) {
    p.inlay('-320,965 -300,1400 1210,1400 1190,1235 500,1200 250,b+10', 'fabric');
    // Shadows the crease written into side, whose points share the x values -100, 450 and 800. The
    // stripe lies 50, 50 and 55 above it there, at 850, 820 and 745 against 800, 770 and 690, so
    // the kick over the rear wheel shows in both. Change one and the other must follow.
    p.stripe('-1130,785 -100,850 450,820 800,745 f+900,700', 40, 'satin');
    p.scoop(2650, 700, 24);
    p.grille(570, 750, 56, 'chrome');
    p.roundHead('f+915,662', 72);
    p.tail('t-20,690 t-20,820 -1112,820 -1107,690', { kind: 'ribbed', bezel: true });
    p.bumper('f+660,520', 62);
    p.bumper('-830,590', 70);
    p.cap('-520,700', 50);
    p.marker('f+680,610', 110, 24);
    p.marker('-950,680', 110, 24);
    p.archLips(0, 'chrome');
  },
};

/** A broad, blunt coupe whose roof flows into its tail. */
export const chevelle70: Car = {
  ...muscle,
  wheelbase: 2845,
  tyre: 344,
  sill: 195,
  flare: [150, 16, 14],
  archSquare: 2.45,
  outline:
    '-900,330 -1170,420 -1215,600,10 -1170,880,30 ~8 -740,945,260 ~24 280,1325,360 ~22 1360,1320,150 ~10 1880,975,16 ~22 f+900,860,24 f+945,650,30 f+890,430 f+560,280',
  belt: '-1180,840 -400,935 150,985 600,925 1840,915 f+200,900 f+910,825',
  window: '380,b 190,1050,20 ~20 560,1300',
  backlight: [-560, 140],
  windscreen: [1400, 1870],
  doors: [2060, 780],
  posts: [[790, 70, 20, 'chrome']],
  flap: false,
  pipe: { radius: 34 },
  details(p) {
    // Keeps to the top surface by measuring from u: the band reaches down to about u-30 and its
    // upper points at u+20 overshoot the body's edge. The next call does the same on the boot, and
    // both keep their place when the outline is raised or lowered.
    p.inlay('1950,u-30 1950,u+20 f+880,u+20 f+880,u-30 f+0,u-32', 'satin');
    p.inlay('-1160,u-28 -1160,u+20 -640,u+20 -640,u-28', 'satin');
    p.piece('1850,u-14 1900,u+24,30 ~12 f+300,u-10', 'satin', { tilt: [0, 0.2] });
    p.grille(610, 820, 34, 'chrome');
    p.roundHead('f+905,730', 76);
    p.bumper('f+600,530', 110);
    p.bumper('-880,570', 130);
    p.tail('t-20,660 t-20,760 -1130,760 -1135,660', { kind: 'ribbed', bezel: true });
    p.marker('f+690,690', 70, 50);
    p.marker('-980,720', 80, 26);
    p.archLips(0, 'chrome');
    p.chrome('420,s+20 2420,s+20', 16);
  },
};

/** A fastback with scoops where its rear windows were. */
export const gt500_67: Car = {
  ...muscle,
  wheelbase: 2743,
  tyre: 336,
  sill: 185,
  archSquare: 2.15,
  outline:
    '-800,330 -1030,420 -1065,600,10 -1110,995,8 -960,950,70 ~54 560,1308,560 ~12 1270,1295,150 ~10 1750,945,16 ~20 f+985,825,12 f+900,620,20 f+880,430 f+560,270',
  belt: '-1085,880 -300,925 300,935 800,890 1720,885 f+200,865 f+960,790',
  window: '770,b ~6 860,1280',
  backlight: [-560, 320],
  windscreen: [1330, 1760],
  doors: [1930, 760],
  posts: [[1500, 40, 18, 'chrome']],
  flap: false,
  pipe: { radius: 36 },
  details(p) {
    // Raised in body colour, this scoop has to come before the vent that follows, which forms its
    // mouth. The vent's x of 640 to 725 straddles the scoop's front end at 640 to 690, and its
    // heights of 1000 to 1170 stay within 985 to 1180. The lower pair is built the same way.
    p.panel('130,1010,10 ~14 690,1180,10 640,985,10', 'paint', { rise: 16, round: 30 });
    p.vent('640,1000,6 680,1165,6 725,1170,6 690,1000,6', 'plain');
    p.panel('400,520,30 420,640,30 660,690,10 650,450,10', 'paint', { rise: 16, round: 30 });
    p.vent('640,460,6 650,680,6 700,685,6 690,455,6', 'plain');
    // Three white lines between the wheels: a broad one 56 wide at height 300, and thin ones 14
    // wide at 362 and 238, each 62 away from it. To move the set, add the same amount to all three
    // heights and the spacing holds.
    for (const [h, wide] of [
      [300, 56],
      [362, 14],
      [238, 14],
    ])
      p.stripe(`380,${h} 2380,${h}`, wide, 'white');
    p.scoop(2650, 760, 50);
    p.grille(570, 770, 36);
    p.roundHead('f+885,690', 84);
    p.tail('t-20,690 t-20,820 -1010,820 -1000,690', { kind: 'ribbed', bezel: true });
    // 'chrome' is written out here because the value 16 comes after it and arguments go by
    // position; the rear bumper needs no fifth value and can leave both off.
    p.bumper('f+640,520', 54, 'chrome', 16);
    p.bumper('-780,590', 58);
  },
};

/** A beak, a glass roof and gold pinstripes. */
export const transam77: Car = {
  ...muscle,
  wheelbase: 2748,
  tyre: 340,
  sill: 175,
  edge: 38,
  archSquare: 2.05,
  noseRound: 300,
  mirror: 'sport',
  windowTrim: 'black',
  flare: [90, 22, 18],
  stance: {
    wheels: [
      [339, 451],
      [1024, 455],
    ],
    tyres: [88, 84],
    wr: 88,
  },
  side: [
    [0, 0, -34],
    [0.16, -18, -16],
    [0.56, -4, 8],
    [1, 30, 0],
  ],
  outline:
    '-850,320 -1130,400 -1175,590,20 -1140,800,10 -1190,985,8 -960,885,90 ~40 440,1245,520 ~14 1220,1235,200 ~14 1830,900,20 ~36 f+920,720,40 f+1060,540,24 f+990,400 f+820,270,20 f+830,190',
  belt: '-1140,820 -300,890 300,895 800,855 1770,845 f+200,815 f+950,670',
  window: '230,b 200,960,24 ~30 620,1220',
  backlight: [-600, 180],
  windscreen: [1280, 1820],
  doors: [1990, 660],
  posts: [[640, 70, 120, 'paint']],
  flap: false,
  pipe: { radius: 32 },
  details(p) {
    p.pane('740,u-52 740,u+10 1190,u+10 1190,u-52');
    p.piece('2300,u-14 2290,u+58,10 ~14 2720,u-8', 'satin', { rise: 14, round: 24 });
    // The copies step by -4 in x and -44 in height, so this row runs downwards: the first corner
    // goes from 2080,640 to 2076,596 to 2072,552. The small step back lets the column lean with
    // the wing.
    p.slots('2080,640,6 2090,668,6 2230,664,6 2215,636,6', 3, -4, -44);
    // Asks the body for a line around each wheel arch and paints it as a gold stripe. Because the
    // path is worked out from the hubs and not written as numbers, it follows the arches when the
    // stance or the wheelbase changes.
    for (const hub of p.body.hubs) p.stripe(p.body.archLine(hub, 26, -20, 200), 17, 'gold');
    // Joins the two arch lines along the sill with the same width of 17 and the same gold, so the
    // three read as one pinstripe. Its ends at 470 and 2270 are fixed numbers and do not follow
    // the arches as the lines before it do.
    p.stripe('470,s+60 2270,s+60', 17, 'gold');
    p.head('f+850,600 f+830,700 f+930,690 n-10,600', { kind: 'ribbed' });
    p.tail('t-20,640 t-20,780 -1080,780 -1075,640', { kind: 'ribbed' });
    p.gap('f+740,u-4 f+700,300');
    p.gap('-1170,600 -760,590,30 -740,330');
    p.marker('f+600,560', 110, 26);
    p.marker('-900,690', 110, 26);
  },
};

/** A long, low coupe of the 1980s with a formal little cabin, and a turbo under its bulge. */
export const gnx87: Car = {
  ...boxy,
  scene: 'muscle',
  wheelbase: 2746,
  tyre: [350, 338],
  sill: 195,
  archSquare: 2.3,
  mirror: 'sport',
  mirrorFinish: 'paint',
  handle: 'chrome',
  outline:
    '-880,300 -1070,335,30 -1115,440,20 -1115,610,20 -1085,950,8 -1140,1052,8 -920,992,60 -690,985,24 -320,1290,90 ~12 780,1316,120 ~12 1640,945,20 ~14 f+940,785,30 f+1000,590,24 f+1005,430,16 f+965,385,10 f+985,175,10 f+860,160',
  belt: '-1085,905 -690,918 1600,885 f+200,845 f+930,755',
  window: '10,b 60,1280',
  backlight: [-680, -350],
  windscreen: [820, 1630],
  doors: [1850, 560],
  posts: [[550, 30, 100]],
  flap: false,
  pipe: { radius: 32, finish: 'steel' },
  details(p) {
    p.archLips(52, 'satin');
    p.slots('2080,690,4 2086,750,4 2126,750,4 2120,690,4', 3, 66, 0);
    p.piece('1900,u-16 2160,u+22,80 ~6 f+500,u-14', 'paint', { tilt: [0, 0.2] });
    // Read from the car that is being drawn, not from this record, so a changed copy of the car
    // can have its bumpers in body colour. When smoothed is unset or false, the bumpers are satin.
    const finish = p.body.car.smoothed ? 'paint' : 'satin';
    // One path for the front bumper and one for the rear, both 150 tall, with the rear 10 higher
    // at 450 to 600. Each overruns the body's end by 20, through n+20 and t-20. They share a
    // finish and relief, so an edit inside the loop changes both ends of the car.
    for (const bumper of ['f+520,440,20 f+520,590,20 n+20,590 n+20,440', '-640,450,20 t-20,450 t-20,600 -640,600,20'])
      p.panel(bumper, finish, { rise: 14, round: 20 });
    p.head('f+800,635 f+800,745 n+20,745 n+20,635', { kind: 'ribbed', amber: 0.55 });
    p.tail('t-20,665 t-20,850 -1005,850 -1005,665', { kind: 'ribbed' });
  },
};

/** The modern pony car at its angriest: slits for windows, a wing, dive planes. */
export const camarozl1: Car = {
  ...modern,
  scene: 'muscle',
  wheelbase: 2811,
  tyre: [352, 344],
  sill: 135,
  lower: 'carbon',
  mirrorFinish: 'gloss',
  seats: 'bucket',
  noseRound: 380,
  tailRound: 220,
  side: barrelled(WAISTED, 0.8, SWEPT),
  outline:
    '-900,290 -1050,380,30 -1075,640,20 -1030,720,10 -1070,1050,12 -500,1070,50 ~18 170,1284,260 ~14 1040,1278,190 ~10 1700,1045,20 ~24 f+870,895,40 f+930,690,20 f+890,560,14 f+905,270,14 f+940,150',
  belt: '-1050,1000 -200,1045 300,1050 700,1000 1780,985 f+200,940 f+860,810',
  window: '380,b 260,1100,8 ~14 640,1258',
  backlight: [-470, 80],
  windscreen: [1110, 1710],
  doors: [1990, 680],
  posts: [[640, 50, 40]],
  flap: '-480,b-190',
  pipe: { radius: 50 },
  wing: { x: -1085, h: 1125, chord: 330, post: 230, thickness: 34, finish: 'carbon' },
  details(p) {
    p.piece('2250,u-14 2270,u+26,14 ~16 f+500,u-8', 'carbon', { tilt: [0, 0.2] });
    p.head('f+480,775,4 f+840,735 n+10,700 n-10,665 f+600,690,10', { eyes: 1, strip: 'bottom' });
    // The ring of light is drawn from the lamp's own outline, whose inner end comes to a point at
    // -790 from corners at -860. Moving a corner therefore changes the lamp and its light
    // together.
    p.tail('t-20,850 t-20,950 -860,950,6 -790,905,6 -860,855,6', { strip: 'ring' });
    p.grille(240, 560, 90, undefined, 'mesh');
    p.vent('f+600,260,6 f+570,520,6 f+700,540,6 f+740,265,6', 'slats', 70);
    p.marker('f+470,560', 22, 110);
    p.marker('-560,600', 22, 110);
  },
};

/** A brick built for the drag strip. */
export const demon170: Car = {
  ...modern,
  scene: 'muscle',
  wheelbase: 2950,
  tyre: [380, 366],
  sill: 175,
  noseRound: 220,
  tailRound: 200,
  edge: 30,
  lower: 'black',
  pillar: [70, 108],
  mirror: 'sport',
  stance: {
    wheels: [
      [361, 482],
      [1101, 486],
    ],
    tyres: [96, 92],
    wr: 96,
  },
  side: [
    [0, 0, -26],
    [0.12, -12, 12],
    [0.26, -10, -10],
    ['-1200,900 -100,950 450,920 850,840 3900,790', -1, 21],
    [1, 12, 0],
  ],
  outline:
    '-950,320 -1120,400,40 -1150,660,20 -1115,720,8 -1125,1060,14 -560,1090,80 ~18 200,1420,280 ~24 1400,1415,220 ~12 2050,1050,20 ~28 f+900,885,24 f+905,700,10 f+935,620,20 f+915,300,14 f+960,195',
  belt: '-1120,1020 -200,1075 300,1080 750,1015 1980,990 f+200,955 f+900,850',
  window: '360,b 300,1130,14 ~12 570,1390',
  backlight: [-530, 110],
  windscreen: [1460, 2040],
  doors: [2200, 800],
  posts: [[780, 60, 60]],
  flap: false,
  pipe: { radius: 46, finish: 'steel' },
  details(p) {
    p.inlay('2100,b+6 2100,1200 f+920,1200 f+920,b+6 f+200,b+6', 'satin');
    p.scoop(2950, 900, 64, 'satin');
    p.archLips(56, 'paint');
    p.grille(700, 845, 46);
    // Height 772 is the middle of the grille's band of 700 to 845, to within half a unit, which
    // sets the lamp inside the dark slot. The second grille, at 300 to 520, is the lower mouth and
    // has no lamp tied to it.
    p.roundHead('f+880,772', 64);
    p.tail('t-20,860 t-20,980 -1020,980,14 -1010,860,14', { strip: 'ring' });
    p.grille(300, 520, 60, undefined, 'mesh');
    p.cap('-560,860', 62, 'steel');
    p.marker('f+580,640', 26, 100);
    p.marker('-640,660', 26, 100);
    p.piece('-1165,1130,5 -1150,1145,5 -930,1072,6 -1110,1045', 'satin');
  },
};

/** A modern fastback with a shark's nose and three bars in each lamp. */
export const mustanggt: Car = {
  ...modern,
  scene: 'muscle',
  wheelbase: 2719,
  tyre: 346,
  sill: 150,
  noseRound: 420,
  tailRound: 240,
  seats: 'bucket',
  side: tucked('-1100,s+200 300,s+320 800,s+210 2300,s+170', 0.8),
  swells: [['-900,680 -750,960 350,940 560,660', 18, 70]],
  outline:
    '-865,300 -1025,390,30 -1065,640,20 -1015,800,14 -1105,1085,8 -1025,1062,30 ~45 250,1380,420 ~12 820,1368,260 ~12 1600,990,24 ~22 f+820,880,40 f+890,806,16 f+842,540,20 f+858,280,14 f+888,165',
  belt: '-980,980 -300,1010 300,985 750,945 1600,930 f+200,885 f+850,770',
  window: '90,b -140,1080,8 ~22 380,1335',
  backlight: [-820, 90],
  windscreen: [890, 1580],
  doors: [1750, 470],
  posts: [[410, 80, 50]],
  flap: '-520,b-190',
  pipe: { radius: 50 },
  details(p) {
    p.head('f+440,838,4 f+830,785 n-10,742 n-30,697 f+590,728,14', { eyes: 3, strip: 'top' });
    // Three separate strips make the three bars. Each is a bent line whose middle point lies
    // forward of both ends, as with -980, then -935, then -955. The bars grow shorter towards the
    // front, from 140 tall to 135 to 140 at the last, and their starts are 65 and 55 apart.
    p.tail('t-20,810 t-20,975 -835,970,6 -795,890,6 -825,810,6', {
      strip: ['-980,960 -935,880,0 -955,820', '-915,960 -880,885,0 -900,820', '-860,960 -830,888,0 -850,820'],
    });
    p.grille(500, 700, 44, undefined, 'mesh');
    p.vent('f+640,260,6 f+620,480,6 f+760,520,6 n-60,270,6');
    p.vent('f-60,u-38 f-50,u-10 f+300,u-10 f+280,u-34', 'ribs');
    p.marker('f+480,540', 22, 100);
  },
};

/** The fastback with a supercharger: a huge mouth, a domed bonnet and a racing wing. */
export const gt500_20: Car = {
  ...mustanggt,
  tyre: [352, 346],
  sill: 135,
  lower: 'carbon',
  mirrorFinish: 'gloss',
  flare: [110, 23, 26],
  wheelbase: 2720,
  outline:
    '-910,280 -1060,370,30 -1090,630,20 -1045,730,14 -1065,1010,14 -820,1035,140 ~48 440,1372,620 ~16 1270,1354,300 ~16 1960,1015,24 ~44 f+890,880,60 f+980,800,16 f+945,540,20 f+965,260,14 f+1030,150,6 f+1020,130',
  belt: '-1060,965 -300,1020 300,1005 800,960 1850,935 f+200,900 f+940,730',
  wing: { x: -1085, h: 1262, chord: 345, post: 120, plate: 84, finish: 'carbon' },
  windscreen: [1340, 1920],
  backlight: [-760, 200],
  doors: [2010, 700],
  posts: [[640, 80, 50]],
  window: '300,b 60,1085,8 ~30 780,1340',
  // Takes the place of mustanggt's details, so the lamps, grille and vents are drawn afresh to
  // suit this car's longer nose. The flank shape, the swell over the rear wheel and the exhaust
  // still come from mustanggt, and an edit to those fields there changes this car too.
  details(p) {
    p.inlay('-100,1270 200,1500 1345,1500 1320,1290 700,1290');
    // Each of the three strips runs 30 forwards while it drops 55 to 57, and each starts 50 ahead
    // of the last, at f+560, f+610 and f+660. They are measured from f like the lamp's upper edge,
    // so the group moves with it.
    p.head('f+440,800,4 ~10 f+830,725 n-50,680 f+620,685,30', {
      eyes: 1,
      strip: ['f+560,770 f+590,715', 'f+610,762 f+640,705', 'f+660,755 f+690,700'],
    });
    p.tail('t-20,790 t-20,955 -950,950,10 -920,795,10', {
      strip: ['-1060,935 -1045,810', '-1010,935 -997,810', '-965,935 -950,810'],
    });
    p.grille(250, 690, 100, undefined, 'mesh');
    p.vent('f+560,230,6 f+560,500,6 f+760,540,6 f+790,235,6');
    // Five louvres, each 96 ahead of the one before and 15 lower, which keeps the row falling with
    // the bonnet. The first corner starts at f-240,u-46, the second is at f-144,u-61, and the
    // fifth reaches f+144,u-106.
    p.slots('f-240,u-46 f-230,u-8 f-170,u-8 f-180,u-46', 5, 96, -15);
    for (const [h, wide] of [
      [300, 50],
      [346, 12],
    ])
      p.stripe(`420,${h} 2300,${h}`, wide, 'satin');
  },
};
