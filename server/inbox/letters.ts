/** What the server writes by itself, in every language of the game. */

const PRIZE = {
  tr: '🏆 Haftalık ligi {n}. sırada bitirdin! Ödülün burada.',
  en: '🏆 You finished the weekly league in place {n}! Here is your prize.',
  de: '🏆 Du hast die Wochenliga auf Platz {n} beendet! Hier ist deine Prämie.',
  fr: '🏆 Tu termines n° {n} de la ligue de la semaine ! Voici ta prime.',
  es: '🏆 ¡Terminaste la liga semanal en el puesto {n}! Aquí tienes tu premio.',
  pt: '🏆 Você terminou a liga semanal na posição {n}! Aqui está seu prêmio.',
  it: '🏆 Hai chiuso la lega settimanale in posizione {n}! Ecco il tuo premio.',
  ru: '🏆 Твоё место в лиге недели: {n}! Вот твоя награда.',
  pl: '🏆 Twoje miejsce w lidze tygodnia: {n}! Oto twoja nagroda.',
  id: '🏆 Kamu finis di peringkat {n} liga mingguan! Ini hadiahmu.',
  hi: '🏆 वीकली लीग में तुम्हारी रैंक: {n}! यह रहा तुम्हारा इनाम।',
  ja: '🏆 週間リーグを{n}位で終えた！報酬を受け取ろう。',
  ko: '🏆 주간 리그를 {n}위로 마쳤어! 여기 네 보상이야.',
  zh: '🏆 你在每周联赛中获得第{n}名！这是你的奖励。',
};

type Language = keyof typeof PRIZE;
/**
 * Ties every further letter to the languages of PRIZE: one that is left out does not compile.
 */
type Letter = Record<Language, string>;

const DAILY: Letter = {
  tr: 'Günlük giriş ödülün ({n}. gün): {reward}',
  en: 'Your daily login reward (day {n}): {reward}',
  de: 'Deine tägliche Belohnung (Tag {n}): {reward}',
  fr: 'Ton bonus de connexion (jour {n}) : {reward}',
  es: 'Tu premio por entrar cada día (día {n}): {reward}',
  pt: 'Seu bônus diário (dia {n}): {reward}',
  it: 'Il tuo premio giornaliero (giorno {n}): {reward}',
  ru: 'Твоя награда за вход (день {n}): {reward}',
  pl: 'Twoja nagroda za logowanie (dzień {n}): {reward}',
  id: 'Hadiah masuk harianmu (hari ke-{n}): {reward}',
  hi: 'तुम्हारा डेली लॉगिन इनाम (दिन {n}): {reward}',
  ja: 'デイリーログイン報酬（{n}日目）：{reward}',
  ko: '매일 접속 보상({n}일째): {reward}',
  zh: '每日登录奖励（第{n}天）：{reward}',
};

/** A notice's text may be such a record: each game shows its own language's. */
function write(letter: Letter, figures: (language: string) => Record<string, string | number>): string {
  // The figures are asked for by language, since a number is written differently in each. A
  // placeholder without a figure would come out as "undefined", so the names in the texts must
  // match the keys given.
  const written = Object.entries(letter).map(([language, text]) => {
    const values = figures(language);
    return [language, text.replace(/\{(\w+)\}/g, (_, name) => String(values[name]))];
  });
  return JSON.stringify(Object.fromEntries(written));
}

/**
 * The place counts from 1 and reads the same in every language. endWeek's prizes send the result
 * as the notice's `tr`.
 */
export const prizeLetter = (place: number): string => write(PRIZE, () => ({ n: place }));

export const dailyLetter = (day: number, coins: number, gems: number): string =>
  write(DAILY, (language) => {
    // Some languages, such as Spanish, leave four digits ungrouped unless told "always". So 7000
    // is "7,000" in English and "7.000" in German and Spanish.
    const amount = new Intl.NumberFormat(language, { useGrouping: 'always' }).format(coins);
    // Without gems their part is left out: 2000 and 0 give "🪙2,000" in English, 7000 and 5 give
    // "🪙7,000 + 💎5".
    return { n: day, reward: `🪙${amount}${gems ? ` + 💎${gems}` : ''}` };
  });
