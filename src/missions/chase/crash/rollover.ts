export function msnPlTaklaTick(_dt: number): void {}
export function msnTaklaBasla(): void {}
export function msnTaklaTick(_dt: number): void {}
