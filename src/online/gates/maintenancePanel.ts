import { BAKIM, bakimAktif } from '../../account/maintenance';
import { oyunSimdi } from '../../account/serverDay';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { twoDigits } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { INK } from '../../shell/palette';
import { menuButton } from '../../shell/widgets/buttons';
import { bakimYenile } from './maintenance';
import { drawGatePanel, gateBody, gateFooter, gateGeo, gateLine } from './panel';

/** The announced end by the device's clock ("saat"). */
function bakimSaat(): string {
  const end = new Date(BAKIM.bitis);
  return [end.getHours(), end.getMinutes()].map(twoDigits).join(':');
}

/** A duration ("süre") in hours, minutes and seconds. */
function bakimSure(ms: number): string {
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(twoDigits).join(':');
}

export const bakimRstBtn = ({ x, y, w, h }: Rect): Rect => ({ x: x + w / 2 - 90, y: y + h / 2 - 4, w: 180, h: 38 });

const offersRestart = (): boolean => BAKIM.rstBek && !bakimAktif();

export function drawBakim(panel: Rect): void {
  drawGatePanel(panel, INK.gold);
  if (offersRestart()) {
    gateLine(panel, 46, '🛠', 24, INK.gold);
    menuButton(bakimRstBtn(panel), _L('🔄 YENİDEN BAŞLAT'), INK.orange, 12);
    return;
  }
  gateLine(panel, 46, `🛠 ${_L('Bakımdayız')}`, 19, INK.gold, true);
  const message = _L('Sunucularımızı yeniliyoruz. {saat} civarında geri döneceğiz.').replace('{saat}', bakimSaat());
  const left = BAKIM.bitis - oyunSimdi();
  const countdown =
    left > 0 ? _L('Kalan süre: {sure}').replace('{sure}', bakimSure(left)) : _L('Çok az kaldı, birazdan açılıyoruz.');
  gateLine(panel, 96 + gateBody(panel, message), countdown, 15, INK.teal, true);
  gateFooter(panel, _L('Bakım bitince oyun kendiliğinden açılır.'));
}

export function maintenanceTap(g: Point): void {
  if (!offersRestart() || !inRect(g, bakimRstBtn(gateGeo()))) return;
  BAKIM.rstT = BAKIM.rstN = 0;
  bakimYenile();
}
