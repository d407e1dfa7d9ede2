export function msnTone(_hz: number, _seconds: number, _level: number, _type: OscillatorType): void {}
export function msnBeep(): void {}
export function msnChime(): void {}
export function msnScrape(): void {}
