/** The far ("uzak") view of the strait: the opposite shore from the land, the open water from a bridge. */

import { mod } from '../../core/math';
import { GRADE_TILT, OWN_MID_X, PXM } from '../../shell/raceLayout';
import { S } from '../../vehicle/state';
import { bogazSX } from '../bosphorus/geometry';
import { drawPiece, drawRow, inView, layerX, view } from '../pictures/draw';
import { beginBlocks } from '../pictures/keptBlocks';
import { B3 } from '../state';
import { B3_AYAK, B3_P, B3_REL, B3_REL_KOPRU, B3_TAB, type LayerKind, type Piece } from './layers.data';
import { b3Kat, bosphorusPictures, lowTier } from './pictures';
import { B3_BOL, b3Yakin, nearestBase, type Section } from './route';
import { b3AyYansima, drawGlints, drawSea, drawShips } from './sea';
import { b3TunelDurum } from './tunnel';
import { b3IsitHazirla, b3IsitTunel } from './warmUp';

/** A section's pieces show while it begins no further ahead, and ends no further behind, than this, m. */
const IN_SIGHT = { ahead: 3200, behind: 2200 };
/** The warm-up looks further ahead by so many seconds of travel, and by so many metres at least. */
const B3_ISIT = { sn: 2, minM: 60 };
/** The fortress shows from this far off its bridge, m. */
const FOOT_REACH = 400;
/** The slope of this frame is not known yet. */
const SLOPE_MARGIN = 10;
const NO_PIECES: readonly Piece[] = [];

const piecesOf = ({ yaka, k }: Section): readonly Piece[] => (yaka ? B3_REL[yaka] : (B3_REL_KOPRU[k] ?? NO_PIECES));
const shown = (kind: LayerKind): boolean => kind !== 'bogazU' || !lowTier();

/** Where a section begins in its nearest period; NaN if that is further `ahead`, or if it ended further `behind`. */
function startNear(section: Section, vd: number, ahead: number, behind: number): number {
  const base = nearestBase(section, vd);
  return base + section.a <= vd + ahead && base + section.b >= vd - behind ? base + section.a : Number.NaN;
}

/** Has the pictures of the coming sections sent to the graphics chip. */
export function b3IsitPlan(vd: number, speed: number): void {
  const ahead = IN_SIGHT.ahead + Math.max(B3_ISIT.minM, Math.abs(speed) * B3_ISIT.sn);
  bosphorusPictures.warm('ufukU');
  for (const section of B3_BOL) {
    if (Number.isNaN(startNear(section, vd, ahead, IN_SIGHT.behind))) continue;
    for (const { key, kind } of piecesOf(section)) if (shown(kind)) bosphorusPictures.warm(key);
    const landmark = B3_AYAK.anah[section.k];
    if (landmark) bosphorusPictures.warm(landmark);
  }
}

/** The pieces ("parçalar") of one kind. */
function b3Parcalar(px: number, horizon: number, kind: LayerKind): void {
  if (!shown(kind)) return;
  for (const section of B3_BOL) {
    const start = startNear(section, px / PXM, IN_SIGHT.ahead, IN_SIGHT.behind);
    if (Number.isNaN(start)) continue;
    for (const piece of piecesOf(section)) {
      const sheet = piece.kind === kind && b3Kat(piece.key);
      if (!sheet) continue;
      const x = layerX(start + piece.at, B3_P[kind], px);
      drawPiece(sheet, kind === 'kiz' ? x - sheet.w / 2 : x, horizon - B3_TAB[kind]);
    }
  }
}

/** The metre, from its bridge's start, at which the foot on the European shore stands. */
export function europeanFoot({ a, b, i }: Section): number {
  return B3_BOL[mod(i - 1, B3_BOL.length)].yaka === 'avrupa' ? B3_AYAK.ic : b - a - B3_AYAK.ic;
}

function b3Ayaklar(px: number, horizon: number): void {
  for (const section of B3_BOL) {
    const key = B3_AYAK.anah[section.k];
    const start = startNear(section, px / PXM, FOOT_REACH, FOOT_REACH);
    const sheet = key && !Number.isNaN(start) && b3Kat(key);
    if (!sheet) continue;
    drawPiece(sheet, layerX(start + europeanFoot(section), B3_AYAK.p, px) - sheet.w / 2, horizon - B3_AYAK.tab);
  }
}

/** How far below the horizon the sea shows: under a bridge, and where the road slopes away from it. */
function seaUnderRoad(px: number): number {
  const { a, b } = b3Yakin(px / PXM, 'kopru');
  if (inView(bogazSX(a, px), bogazSX(b, px))) return Infinity;
  const lean = Math.abs(S.grade + B3.egA) * GRADE_TILT;
  return lean && lean * Math.max(view.vR - OWN_MID_X, OWN_MID_X - view.vL) + SLOPE_MARGIN;
}

/** The tunnel's wall hides all as far as this before its exit, though it leans. */
const EXIT_FRAME = 80;

export function b3Uzak(px: number, horizon: number): void {
  b3TunelDurum(px / PXM);
  if (bosphorusPictures.beginFrame()) b3IsitHazirla();
  b3IsitPlan(px / PXM, S.speed);
  b3IsitTunel();
  beginBlocks();
  const tunnel = b3Yakin(px / PXM, 'tunel');
  const inTunnel = bogazSX(tunnel.a, px) < view.vL - 40;
  const exit = bogazSX(tunnel.b, px);
  if (inTunnel && exit > view.vR + 40) return;
  const { vL } = view;
  if (inTunnel) view.vL = Math.min(view.vR, Math.max(vL, exit - EXIT_FRAME));

  const band = b3Kat('ufukU');
  if (band) drawRow(band, layerX(0, B3_P.bogazU, px), horizon - B3_TAB.bogazU);
  b3Parcalar(px, horizon, 'bogazU');
  b3Parcalar(px, horizon, 'uzak');
  drawSea(px, horizon, seaUnderRoad(px));
  b3Parcalar(px, horizon, 'orta');
  b3Parcalar(px, horizon, 'kiz');
  view.vL = vL;
  if (!lowTier()) {
    drawGlints(px, horizon);
    drawShips(px, horizon);
  }
  b3AyYansima(horizon);
  b3Ayaklar(px, horizon);
}
