// Liveries of the muscle cars, classics and supercars, by skin id.
import { BLACK, GOLD, type Livery, WHITE } from './livery';

export const lfa: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('#151314');
    b.flames(8, '0.1:#6c0808 0.5:#d81c0c 1:#f86010');
    b.flames(40, '0.4:#f8600c 0.75:#ffb420 1:#fff0a0');
    b.spray([0, 50], [10, 130], 90, 9, '#ff8020');
  },
};

export const huracan: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('#e8eaec');
    b.shape('-2,-20 -2,70 30,86 56,34 102,52 102,-20', '#1b1c1e');
    b.within('-2,-20 -2,70 30,86 56,34 102,52 102,-20', () => b.halftone([20, 110], 84, '#3c3e42', 6));
    b.neon('-2,70 30,86 56,34 102,52', 16, '#ff2418');
    b.blades(96, 70, 2300, [1, 5], 2, 12, '#e01810');
  },
};

export const charger70_bl: Livery = {
  gear: 'blower',
  paint(b) {
    b.coat('#0f0f10');
    b.flames(38, '0.35:#141416 0.62:#24307c 1:#5c6cd0', '#7c8cdc');
    b.arches(8, 14, '#b8c0c8');
  },
};

export const charger70_v5b: Livery = {
  paint(b) {
    b.coat('^0:#58060e 0.6:#b01020 1:#c81828');
    b.slashes(6, 6, 7, 0, [BLACK, BLACK], 4.6);
    b.blades(92, 34, 3300, [0, 4], 3, 20, WHITE);
    b.text('70', 46, 54, 210, WHITE, BLACK);
  },
};

export const viperacr_v5: Livery = {
  paint(b) {
    b.coat('#1438b0');
    b.spine(74, WHITE);
    b.spine(52, '#1438b0');
    b.spine(36, WHITE);
    for (const v of [0, 20])
      b.shape(`2,${66 + v} 34,${58 + v} 31,${48 + v} 98,${40 + v} 37,${36 + v} 40,${47 + v}`, v ? WHITE : '#e81c20');
  },
};

export const charger69_v5: Livery = {
  gear: 'rally',
  paint(b) {
    b.coat('#d8b478');
    b.disc(30, 70, 170, '#e86420');
    b.ridge(26, 30, 13, '#b0682c', 'peaks');
    b.ridge(6, 24, 19, '#6c3818', 'peaks');
    b.number('69', '#3c200c', '#f4e8cc');
    b.spray([0, 100], [-5, 80], 900, 10, 'rgba(236,214,170,0.55)');
  },
};

export const camaro69_v5: Livery = {
  gear: 'street',
  paint(b) {
    b.coat(WHITE);
    b.spine(44, '#f06414');
    b.flames(34, '0.3:#d82c10 0.65:#f87818 1:#ffc030', '#28282a');
  },
};

export const camarozl1_v5: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('#2c2d2f');
    b.halftone([-10, 50], 90, '#161617', 6);
    for (const line of ['2,74 26,74 32,26 66,26 70,52 98,52', '30,88 36,44 62,44 65,70 92,70', '38,12 70,12'])
      b.neon(line, 15, '#ff7418');
    for (const [u, v] of [
      [30, 88],
      [92, 70],
      [38, 12],
    ])
      b.disc(u, v, 30, '#ffc040');
  },
};

export const cuda70_v3: Livery = {
  paint(b) {
    b.coat('^0:#381068 0.6:#7428c0 1:#8c40d8');
    b.halftone([-5, 60], 70, '#2a0c50', 4);
    b.line('2,40 18,96,500 36,14,500 54,84,500 70,30,400 84,62', 76, BLACK);
    b.line('2,40 18,96,500 36,14,500 54,84,500 70,30,400 84,62', 48, '#9ce820');
    b.shape('82,50 84,78,30 92,72,40 95,60 90,52,40', '#9ce820', BLACK);
    b.disc(89, 67, 13, BLACK);
  },
};

export const gt500_67_v3: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('^0:#6c7074 0.6:#a8acb0 1:#bcc0c4');
    b.spine(50, BLACK);
    b.slashes(78, 3, 4, -3, ['#b81418', '#b81418'], 1.6);
    b.number('67', WHITE, BLACK, 'round', WHITE);
  },
};

export const superbird70_v3: Livery = {
  paint(b) {
    b.coat('#c8ec18');
    b.blades(74, 30, 3300, [0, 13], 5, 46, BLACK);
    b.shape('96,60 70,78 73,62 40,74 66,42 64,56', '#1c50e0', WHITE, 8);
    b.shape('-2,112 -2,300 16,300 16,112', BLACK);
  },
};

export const transam77_v3: Livery = {
  paint(b) {
    b.coat('#111112');
    b.blades(70, 34, 2100, [-3, 15], 7, 24, GOLD);
    b.blades(70, 34, 1200, [0, 22], 6, 18, '#f4dc88');
    b.shape('68,28 67,48,60 72,58,60 76,46 73,46,10 72,36,30', GOLD);
    b.line('1,92 99,92', 10, GOLD);
    b.spine(16, GOLD);
  },
};

export const fordgt05_v5: Livery = {
  paint(b) {
    b.coat('#a8c8ec');
    b.shape('-2,-20 -2,24 76,24,400 90,60,200 102,70 102,-20', '#f07420', '#16285c', 9);
    b.spine(40, '#f07420');
    b.number('6', BLACK, WHITE);
  },
};

export const challenger70_v5: Livery = {
  paint(b) {
    b.coat('0:#a81410 0.4:#ec5810 0.75:#fca818 1:#ffd830');
    b.rays(81, 20, 22, 'rgba(255,236,140,0.5)');
    b.arches(70, 80, '#fff0a8');
    b.halftone([-10, 34], 56, '#5c0808');
  },
};

export const gnx87_v5: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('^0:#48106c 0.36:#14101c 0.6:#101011 1:#101011');
    b.within('-2,-20 -2,44 102,44 102,-20', () => b.weave(110, [[0, 7, '#e82ca8']]));
    b.neon('-2,46 102,46', 12, '#ff48c0');
    b.neon('6,76 58,76 56,88 66,72 56,58 58,68 22,68', 9, '#ffb020');
    b.spray([0, 100], [100, 170], 60, 6, WHITE);
  },
};

export const chevelle70_v5: Livery = {
  paint(b) {
    b.coat('^0:#400814 0.6:#781428 1:#8c1c34');
    b.shape('2,86 40,82 36,68 70,72 67,60 99,62 60,44 63,57 28,50 32,68', '#f0dcae', GOLD, 9);
    b.line('22,12 76,12', 22, GOLD);
  },
};

export const demon170_v5: Livery = {
  paint(b) {
    b.coat('#d8dadc');
    b.shape('-2,-20 -2,240 40,240 28,-20', '#b01014');
    b.checks([2, 30], 70, 2, 12, [WHITE, BLACK]);
    b.shape('36,34,90 37,72,90 70,72,90 69,34,90', BLACK);
    ['#ffb018', '#ffb018', '#ffb018', '#30dc48'].forEach((colour, i) => {
      b.disc(42 + i * 7.4, 53, 104, colour);
    });
  },
};

export const gt500_20_v5: Livery = {
  paint(b) {
    b.coat('^0:#0c38a8 0.6:#1868e8 1:#2c80f4');
    b.spine(40, WHITE);
    b.blades(76, 34, 3000, [3, 9], 3, 44, WHITE);
    b.shards([6, 50], [40, 96], 14, 460, ['#081c60', '#e81c24']);
  },
};

export const db5_v5: Livery = {
  paint(b) {
    b.coat('^0:#9c9ea0 0.5:#d4d6d6 1:#eceeee');
    b.shape('-2,-20 -2,78 24,84,900 60,34,900 102,30 102,-20', '#55595e', '#f8f8f4', 7);
    b.blades(88, 62, 2500, [-1, 4], 4, 12, 'rgba(255,255,255,0.75)');
    b.band(108, 260, '#55595e');
  },
};

export const mini65_v5: Livery = {
  gear: 'rally',
  paint(b) {
    b.coat('#c81820');
    b.ridge(10, 34, 17, WHITE, 'peaks');
    b.ridge(-2, 20, 13, '#7c0c14', 'peaks');
    b.band(152, 260, WHITE);
    b.number('37', BLACK, WHITE, 'square');
  },
};

export const etype61_v5: Livery = {
  paint(b) {
    b.coat('^0:#06381f 0.6:#0c6a3c 1:#14804c');
    b.shape('30,50 84,50 83,38 94,56 83,74 84,62 30,62', '#ecd890');
    b.bareRearArch(70, '#ecd890');
    b.number('61', '#06381f', WHITE);
    b.slashes(96, 6, 0, 0, ['#ecd890']);
  },
};

export const m765lt_v5: Livery = {
  paint(b) {
    b.coat('0:#151516 0.42:#1c1d1c 0.7:#8cd810 1:#c4f818');
    for (let i = 0; i < 8; i++) b.blades(86 - ((i * 13) % 22), 14 + i * 11, 3100, [2, 2], 1, 24, '#b8f414');
    b.spray([0, 50], [10, 110], 80, 10, '#b8f414');
  },
};

export const f40_lmcorsa: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('#d01414');
    b.sweep(24, 14, 10, 18, [WHITE, '#f8cc18', WHITE]);
    b.number('40', BLACK, WHITE, 'square');
    b.slashes(95, 8, 0, 0, ['#f8cc18']);
  },
};

export const f40_grigio: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('0:#8c9094 0.5:#c4c8cc 1:#e8eaec');
    b.halftone([-8, 66], 44, '#3c3f43');
    b.line('-2,56 102,56', 12, '#d01414');
    b.spine(18, '#d01414');
  },
};

export const testa86_sunset: Livery = {
  paint(b) {
    b.coat('^0:#4c1488 0.3:#e02c8c 0.56:#fc7c38 0.8:#ffc850 1:#ffe8a0');
    b.disc(17, 92, 220, '#fff0b0');
    for (const v of [66, 76, 86]) b.band(v, v + 10 - v / 11, '#e8408c');
    b.neon('-2,8 102,8', 10, '#48c8ff');
  },
};

export const testa86_nero: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('#101011');
    b.facets([-6, 112], 380, ['#151516', '#1c1c1d', '#101011', '#19191a', '#101011']);
    b.line('1,92 99,90', 11, GOLD);
    b.arches(26, 12, GOLD);
    b.spine(14, GOLD);
  },
};

export const f458_tricolore: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('#cc1418');
    ['#14903c', WHITE, '#7c080c'].forEach((colour, i) => {
      b.line(`-2,${92 - i * 13} 30,${90 - i * 13},900 60,${44 - i * 13},900 102,${70 - i * 19}`, 84, colour);
    });
    b.spine(24, WHITE);
  },
};

export const f50_blunotte: Livery = {
  paint(b) {
    b.coat('^0:#081c64 0.6:#102c90 1:#1c40b0');
    b.spray([0, 100], [150, 10], 240, 7, '#e8f0ff');
    b.blades(78, 70, 2500, [1, 5], 3, 12, '0.1:rgba(216,170,60,0) 0.7:#ecd080');
    b.disc(78, 70, 26, '#fff4cc');
    b.arches(22, 12, '#c8d0dc');
  },
};
