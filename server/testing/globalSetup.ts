/*
 * Starts the run's shared stores once and returns their teardown.
 */
import { startSharedStores } from './machines';

export default async function setup(): Promise<() => Promise<void>> {
  const stop = await startSharedStores();
  return async () => void (await stop());
}
