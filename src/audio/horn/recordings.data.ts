/** Where each recording loops, s. The melody has no loop: it plays once. */
export const AIRK_HORN_SAMPLE = {
  kucuk: [0.137324, 0.480612],
  sedan: [0.195488, 0.683583],
  spor: [0.028481, 0.099841],
  super: [0.26034, 0.912971],
  avrupa: [0.042653, 0.146667],
  kamyon: [0.28551, 1.000952],
  bipbip: [0.040907, 0.141973],
  melodi: [0, 0],
} as const;

/** What brings each recording to the level of the synthesised horns. */
export const AIRK_HORN_SAMPLE_GAIN = { kucuk: 2.86, sedan: 3.04, spor: 3.18, super: 3.02, avrupa: 2.9, kamyon: 4.6, bipbip: 4.3, melodi: 3.9 } as const;
