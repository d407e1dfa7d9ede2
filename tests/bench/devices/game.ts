/** The game without its picture and sound, as a device runs it: its start, and what a test may reach of it. */
import { loadAccount } from '../../../src/account';
import { startTelemetry } from '../../../src/account/telemetry';
import { loadCareer } from '../../../src/career';
import { loadGarage } from '../../../src/garage';
import { restoreActiveCar } from '../../../src/garage/activeCar';
import { loadDamage } from '../../../src/garage/damageStore';
import { startHost } from '../../../src/host';
import { loadOnline } from '../../../src/online';
import { loadCloud, startCloud } from '../../../src/online/cloud';
import { senkronHazir } from '../../../src/online/cloud/openingSync';
import { loadControlSettings } from '../../../src/physics/controls/settings';
import { claimStorage } from '../../../src/shell/oneTab';
import { readAddress } from '../../../src/shell/resize';
import { ACILIS_YUK } from '../../../src/shell/state';
import { finishDeal } from '../../../src/shell/storage';

export * from '../../../src/account/events';
export * from '../../../src/account/hooks';
export * from '../../../src/account/restart';
export * from '../../../src/account/serverDay';
export * from '../../../src/account/spendLog';
export * from '../../../src/account/state';
export * from '../../../src/account/stats';
export * from '../../../src/career/progress/daily';
export * from '../../../src/career/progress/payment';
export * from '../../../src/career/progress/progress';
export * from '../../../src/career/progress/replays';
export * from '../../../src/career/state';
export * from '../../../src/drive/level';
export * from '../../../src/garage/damageStore';
export * from '../../../src/garage/loan';
export { gemGarKaydi } from '../../../src/garage/record';
export * from '../../../src/garage/saves';
export * from '../../../src/garage/state';
export * from '../../../src/garage/wallet';
export { mergeOwnSave } from '../../../src/online/cloud/conflict';
export { buildSave } from '../../../src/online/cloud/record';
export * from '../../../src/online/cloud/register';
export * from '../../../src/online/cloud/restore';
export * from '../../../src/online/signin/lostAccount';
export { GPG_NO, GPG_YES } from '../../../src/online/signin/windows';
export * from '../../../src/online/youngPage';
export * from '../../../src/shell/navigation';
export * from '../../../src/shell/storage';
export * from '../../../src/shell/toast';
export * from '../../../src/shop/buy/gemDelivery';
export { gemBuyItem } from '../../../src/shop/buy/gemItems';
export { gemBekOku } from '../../../src/shop/buy/gemMarks';
export * from '../../../src/shop/store/grant';
export * from '../../../src/vehicle/fitted';
export { S, UPG, vehicle } from '../../../src/vehicle/state';

/** The loading screen stays at least and at most so long, ms. */
const LOADING = { least: 6000, most: 12_000 };

/**
 * Runs first when the least time is over, then again every 500 ms until the opening sync is ready
 * or the most time is reached. With a sync that never gets ready, the calls come at 6000, 6500 and
 * so on, and the one at 12,000 ends the loading.
 */
function endLoading(): void {
  // The page's performance clock counts from the launch and stands still while the device sleeps,
  // so neither a wrong date nor a sleep uses up the time allowed. Reaching the limit exactly is
  // enough.
  if (senkronHazir() || performance.now() >= LOADING.most) ACILIS_YUK.on = false;
  else setTimeout(endLoading, 500);
}

/**
 * Each launch calls this once, on fresh globals over the storage that the last launch left. The
 * devices with more services call it before they start their own.
 */
export function start(): void {
  claimStorage();
  finishDeal();
  startHost();
  readAddress();
  startTelemetry();
  // They run one after another in this order, all before the cloud starts. What they return is
  // dropped, so nothing here waits for a load that would go on later.
  for (const load of [loadCloud, loadOnline, loadAccount, loadGarage, loadDamage, restoreActiveCar, loadCareer]) load();
  loadControlSettings();
  startCloud();
  // This time comes from the device's own clock, with its error, while the end of the loading is
  // judged by the performance clock.
  Object.assign(ACILIS_YUK, { on: true, t0: Date.now() });
  // Even a sync that is ready at once leaves the loading on until this timer fires.
  setTimeout(endLoading, LOADING.least);
}
