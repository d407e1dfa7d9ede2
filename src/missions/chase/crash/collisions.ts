export function msnKafaIzle(_dt: number): void {}
