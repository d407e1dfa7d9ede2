/*
 * Draws the garage's row of tabs and opens the one that is tapped. A tab's place in GTABS is also
 * its place on screen, since drawTabs() and tabsTap() both pass the index to ygTabRect();
 * reordering the list moves picture and tap area together.
 */
import { inRect, type Point } from '../../core/geometry';
import { ALL_PARTS } from '../../garage/parts';
import { type GarageTab, garage } from '../../garage/state';
import { garEnterTab } from '../../garage/tabs';
import { _L, _T } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { writeCentred } from '../../shell/draw/text';
import { UI } from '../../shell/palette';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import type { UpgradePart } from '../../vehicle/upgrades.data';
import { ygTabRect } from './layout';

/** The garage's tabs. */
export const GTABS: readonly { key: GarageTab; label: string }[] = [
  { key: 'mech', label: _T('PERFORMANS') },
  { key: 'body', label: _T('MODİFİYE') },
  { key: 'wheels', label: _T('JANT') },
  { key: 'paint', label: _T('BOYA') },
];

/** The upgrade or body part of a key. */
export const garPart = (key: string | null): UpgradePart | BodyPart | undefined =>
  ALL_PARTS.find((part) => part.key === key);

export function drawTabs(): void {
  GTABS.forEach(({ key, label }, i) => {
    const r = ygTabRect(i);
    const open = key === garage.GTAB;
    if (open) {
      framed({ ...r, x: r.x + 2, w: r.w - 4 }, 10, '#17262e');
      framed({ x: r.x + 14, y: r.y + r.h - 5, w: r.w - 28, h: 3 }, 1.5, UI.primary);
    }
    // The open tab's label sits 2 higher to make room for the bar beneath it.
    writeCentred(_L(label), open ? { ...r, y: r.y - 2 } : r, 13, open ? UI.primary : UI.text2);
  });
}

/**
 * A tap on the tab already open enters it again and counts as handled, so it reaches no control
 * below.
 */
export function tabsTap(g: Point): boolean {
  const tab = GTABS.find((_, i) => inRect(g, ygTabRect(i)));
  if (tab) garEnterTab(tab.key);
  return tab !== undefined;
}
