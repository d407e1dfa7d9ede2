// Written by `npm run art -- plane mesh`. Change the model, not this file.

/** Points of the plane from the side, metres ahead of its tail's tip and above the road. */
// biome-ignore format: a table
export const PLANE_ANCHORS = {
  pervane: [[20.994, 4.513]],
  pervaneR: 1.967,
  elevatorMentese: [2.35, 4.98],
  rudderMentese: [2.55, 5.2],
  kanatFirar: [13.45, 5.6],
  kanatUcu: [17.3, 5.86],
  kuyrukUcu: [0.05, 4.78],
  egzoz: [[16.1, 4.35], [15.2, 4.55]],
  beaconUst: [17.4, 6.22],
  beaconAlt: [20.4, 1.02],
  farlar: [27.7, 1.28],
  bolme: [[11.505, 1.19], [7.736, 2.529], [7.736, 2.83], [9.6, 2.2], [11.505, 1.5]],
} as const;
