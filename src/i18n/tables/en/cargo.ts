/** The cargo plane and the fugitive series. */
export const EN_CARGO = {
  // The flight
  ENGEL: 'OBSTACLE',
  'RAMPA HIZI': 'RAMP SPEED',
  'Sert iniş! Uçak hasar aldı.': 'Hard landing! The plane took damage.',
  'Teker kesildi!': 'Wheels up!',
  Yavaşla: 'Slow down',
  'Yumuşak iniş': 'Soft landing',
  '✅ KAÇTIK!': '✅ WE MADE IT!',
};
