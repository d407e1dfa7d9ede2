import { mpFetchJson } from '../../account/server';
import { monoNow, wallNow } from '../../core/clock';
import { isRecord, type Unchecked } from '../../core/json';
import { maps } from '../../drive/maps/state';
import type { Manifest } from '../../rules/wire/status';
import { MANIFEST_URLS } from '../../shell/build';

/** The update manifest, unchecked. */
export type ManifestFields = Unchecked<Manifest>;

/** The manifest from the first mirror that has it, all within `ms`; else null. */
export async function readManifest(ms: number): Promise<ManifestFields | null> {
  const [ts, deadline] = [wallNow(), monoNow() + ms];
  for (const url of MANIFEST_URLS) {
    const left = deadline - monoNow();
    const manifest = left > 0 && (await mpFetchJson(`${url}?ts=${ts}`, { cache: 'no-store' }, left).catch(() => null));
    if (isRecord<Manifest>(manifest)) return manifest;
  }
  return null;
}

/** The operator can keep the 3D maps out of online races. */
export function takeMapSwitch({ ag3d }: ManifestFields): void {
  maps.AG3D_KAPALI = ag3d === 0;
}
