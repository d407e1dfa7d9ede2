import { inRect, type Point, type Rect } from '../../core/geometry';
import { airkOwned, airkPrice } from '../../garage/air/ownership';
import { fmtMoney } from '../../garage/format';
import { lvlName, mechList, upgCost, upgMax } from '../../garage/levels';
import { garage, UOWN, VIEW } from '../../garage/state';
import { eqViewIdx, partEqName } from '../../garage/variants';
import { _L } from '../../i18n/text';
import { slab } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { UI } from '../../shell/palette';
import { BODY_PARTS, type BodyPart } from '../../vehicle/bodyParts.data';
import { bodyName, slotAvail } from '../../vehicle/parts';
import { UPG, vehicle } from '../../vehicle/state';
import { type UpgradePart, VIS_PARTS } from '../../vehicle/upgrades.data';
import { drawChoice } from './buttons';
import { detailTap, drawYDetail } from './detail';
import { airkMechCnt, airkMechRect, ygGridRect } from './layout';
import { drawPartIcon } from './partIcons';
import { garCarousel } from './tabs';

const ICON_TILE = 34;
const PIP = { w: 10, h: 4, pitch: 13 };

/** What a card of the grid tells about its part. */
interface PartCard {
  key: string;
  title: string;
  state: string;
  modified: boolean;
  /** Levels fitted, owned and to be had; the price of the next, 0 when there is none. */
  levels?: { fitted: number; owned: number; top: number; price: number };
}

/** The parts of the grid: upgrades, or the body panels of a car that has no whole kits. */
export function garGridList(): (UpgradePart | BodyPart)[] {
  if (garage.GTAB === 'mech') return mechList();
  if (garage.GTAB !== 'body' || garCarousel()) return [];
  const panels = BODY_PARTS.filter((part) => !['shell', 'wheels', 'kit'].includes(part.key) && slotAvail(part));
  return [...panels, ...VIS_PARTS.filter(({ key }) => key === 'wing' || key === 'exhaust')];
}

/** Draws the levels and the price at a card's right end. */
function drawLevels(r: Rect, { fitted, owned, top, price }: NonNullable<PartCard['levels']>): void {
  const right = r.x + r.w - 10;
  for (let level = 1; level <= top; level++) {
    const spare = level <= owned ? '#2f6f68' : '#3d4e66';
    const x = right - PIP.w - (top - level) * PIP.pitch;
    slab(x, r.y + 0.34 * r.h - PIP.h / 2, PIP.w, PIP.h, 2, level <= fitted ? UI.primary : spare);
  }
  const y = r.y + 0.72 * r.h;
  if (price > 0)
    write(`🪙${fmtMoney(price)}`, right, y, boldFont(11), garage.MONEY >= price ? UI.gold : UI.muted, 'right');
  else write('✓', right, y, boldFont(12), UI.primary, 'right');
}

function drawGridCard(r: Rect, { key, title, state, modified, levels }: PartCard): void {
  const selected = garage.GARAGE_SEL === key;
  const middle = r.y + r.h / 2;
  const left = r.x + ICON_TILE + 13;
  const room = r.x + r.w - 10 - left;
  drawChoice(r, 10, selected);
  slab(r.x + 5, middle - ICON_TILE / 2, ICON_TILE, ICON_TILE, 7, modified ? '#17393a' : '#1d2a3b');
  drawPartIcon(key, r.x + 5 + ICON_TILE / 2, middle, 24, modified || selected ? UI.primary : UI.text2);
  writeFitted(title, left, r.y + 0.34 * r.h, 13, UI.text, 'left', room - (levels?.top ?? 0) * PIP.pitch);
  writeFitted(
    state,
    left,
    r.y + 0.72 * r.h,
    11,
    modified ? UI.primary : UI.muted,
    'left',
    room - (levels?.price ? 56 : 14),
    font,
  );
  if (levels) drawLevels(r, levels);
}

function cardOf(part: UpgradePart | BodyPart): PartCard {
  const { key } = part;
  if ('variants' in part)
    return { key, title: bodyName(part), state: partEqName(part), modified: eqViewIdx(part.key) !== 0 };
  const fitted = UPG[part.key];
  const levels = { fitted, owned: UOWN[part.key], top: upgMax(key), price: upgCost(part) };
  return { key, title: _L(part.name), state: lvlName(part, fitted), modified: fitted > 0, levels };
}

/** The air suspension's card, after those of `parts` parts. */
export function airkMechCard(parts: number): void {
  const r = airkMechRect(parts);
  if (!r) return;
  const owned = airkOwned();
  const levels = { fitted: Number(owned), owned: Number(owned), top: 1, price: owned ? 0 : airkPrice(vehicle.CAR) };
  drawGridCard(r, {
    key: 'airk',
    title: _L('AIR SÜSPANSİYON'),
    state: owned ? _L('TAKILI') : _L('YOK'),
    modified: owned,
    levels,
  });
}

export function drawGrid(): void {
  const parts = garGridList();
  const cards = airkMechCnt(parts.length);
  for (const [i, part] of parts.entries()) drawGridCard(ygGridRect(i, cards), cardOf(part));
  airkMechCard(parts.length);
  drawYDetail();
}

/** True when the tap was on a card, the detail card included. */
export function gridTap(g: Point): boolean {
  const parts = garGridList();
  const part = parts.find((_, i) => inRect(g, ygGridRect(i, airkMechCnt(parts.length))));
  const airCard = airkMechRect(parts.length);
  if (part) {
    if (part.key !== garage.GARAGE_SEL && 'variants' in part) VIEW[part.key] = eqViewIdx(part.key);
    garage.GARAGE_SEL = part.key;
  } else if (airCard && inRect(g, airCard)) garage.GARAGE_SEL = 'airk';
  else return detailTap(g);
  return true;
}
