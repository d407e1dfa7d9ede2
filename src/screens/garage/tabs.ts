import { inRect, type Point } from '../../core/geometry';
import { type GarageTab, garage } from '../../garage/state';
import { viewFitted } from '../../garage/variants';
import { _L, _T } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { writeCentred } from '../../shell/draw/text';
import { UI } from '../../shell/palette';
import { pressable } from '../../shell/widgets/hover';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import { KIT_CARS } from '../../vehicle/carTables';
import { ALL_PARTS } from '../../vehicle/parts';
import { vehicle } from '../../vehicle/state';
import type { UpgradePart } from '../../vehicle/upgrades.data';
import { ygTabRect } from './layout';

export const GTABS: readonly { key: GarageTab; label: string }[] = [
  { key: 'mech', label: _T('PERFORMANS') },
  { key: 'body', label: _T('MODİFİYE') },
  { key: 'wheels', label: _T('JANT') },
  { key: 'paint', label: _T('BOYA') },
];

/** The panel shows a carousel: rims, or the body of a car that has whole kits. */
export const garCarousel = (): boolean =>
  garage.GTAB === 'wheels' || (garage.GTAB === 'body' && KIT_CARS.has(vehicle.CAR));

export const garPart = (key: string | null): UpgradePart | BodyPart | undefined =>
  ALL_PARTS.find((part) => part.key === key);

/** Opens a tab afresh: previews end, and a tab of one part selects it. */
export function garEnterTab(tab: GarageTab): void {
  garage.GTAB = tab;
  viewFitted();
  if (tab === 'body') garage.GARAGE_SEL = garCarousel() ? 'kit' : null;
  else garage.GARAGE_SEL = tab === 'mech' ? null : tab;
}

export function drawTabs(): void {
  GTABS.forEach(({ key, label }, i) => {
    const r = ygTabRect(i);
    const open = key === garage.GTAB;
    if (open) {
      framed({ ...r, x: r.x + 2, w: r.w - 4 }, 10, '#17262e');
      framed({ x: r.x + 14, y: r.y + r.h - 5, w: r.w - 28, h: 3 }, 1.5, UI.primary);
    }
    pressable(r, 10);
    writeCentred(_L(label), open ? { ...r, y: r.y - 2 } : r, 13, open ? UI.primary : UI.text2);
  });
}

export function tabsTap(g: Point): boolean {
  const tab = GTABS.find((_, i) => inRect(g, ygTabRect(i)));
  if (tab) garEnterTab(tab.key);
  return tab !== undefined;
}
