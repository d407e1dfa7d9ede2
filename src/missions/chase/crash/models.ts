export function prepareCrashes(): void {}
export function releaseCrashes(): void {}
