/**
 * A file's address carries a stamp that changes with its content, so browsers may keep it for good. A stamp for each
 * of thousands of files would weigh on the script; instead their names spread them over a fixed number of groups, each
 * with one stamp. A changed file costs a visitor the few others of its group.
 */
export const ASSET_GROUPS = 512;
export const STAMP_LENGTH = 5;

/** The group of a file, by its path inside the asset folder. */
export function assetGroup(file: string): number {
  let hash = 0x811c9dc5;
  for (let i = 0; i < file.length; i++) hash = Math.imul(hash ^ file.charCodeAt(i), 0x01000193);
  return (hash >>> 8) % ASSET_GROUPS;
}

/** A file's stamp, out of all groups' stamps written in a row. */
export function stampOf(file: string, stamps: string): string {
  const start = assetGroup(file) * STAMP_LENGTH;
  return stamps.slice(start, start + STAMP_LENGTH);
}
