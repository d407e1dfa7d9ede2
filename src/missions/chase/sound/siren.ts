export function msnSirenStart(): void {}
export function msnSirenStart2(): void {}
export function msnSirenStop(): void {}
export function msnSirenTick(_dt: number): void {}
export function msnSirToggle(): void {}
export const msnSirRect = () => ({ x: 0, y: 0, w: 0, h: 0 });
