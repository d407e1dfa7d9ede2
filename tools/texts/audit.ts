/** Holds a table against the texts that the game asks for. */
import type { Language, TextTable } from '../../src/i18n/state';
import type { Findings, Use } from './collect';
import { breaches, DURATION, isKey } from './rules';
import { topicOf } from './topics';

/** Modules whose Turkish literals are no texts to translate. */
const NOT_TEXTS = [
  // It has its own translations.
  /^online\/notices\/newCars\.data/,
  // Names, which have their own English forms.
  /^(account\/avatars\.data|rules\/carSpecs\.data|vehicle\/modWord|career\/race\/(botNames|setup)|i18n\/state)\./,
  // Radio lines, which the tables know by keys.
  /^missions\/cargo\/radio\/script\.data\./,
  // Places, which their road signs name as they do at home.
  /^maps\/europe\/signs\.data\./,
  // Words between games, which each receiver translates.
  /^rules\/wire\/rooms\./,
  // Patterns and letters.
  /^(career\/(levels\/goalText|run\/budgetText)|rules\/profanity|app\/launch\/fontLoading)\./,
  // Messages for developers.
  /^crash3d\/gl\/objects\./,
  /^(carart\/chassis\/geometry|garage\/load|maps\/bosphorus3d\/landing|app\/(dispatch|frame|launch\/splash))\./,
];

const quote = (text: string) => `'${JSON.stringify(text).slice(1, -1).replaceAll('\\"', '"').replaceAll("'", "\\'")}'`;
const place = ({ file, line }: Use) => `src/${file}:${line}`;

/** A table in its topics. */
export type Topics = Record<string, TextTable>;

const homeOf = (language: Language, topic: string) =>
  `src/i18n/tables/${language}${language === 'en' ? `/${topic}.ts` : `.json, "${topic}"`}`;

/** Each function below gives one line for each fault, saying what to do and where. */
export function auditCode({ joined, unmarked }: Findings): string[] {
  const strangers = unmarked.filter(({ file }) => !NOT_TEXTS.some((modules) => modules.test(file)));
  return [
    ...joined.map((use) => `${place(use)}: ${use.text} is joined before the lookup: look up each piece`),
    ...strangers.map(
      (use) => `${place(use)}: ${quote(use.text)} is not translated: pass it through _L, or mark it with _T in a table`,
    ),
  ].sort();
}

function auditRows(topics: Topics, language: Language, english: Topics = {}): string[] {
  const faults: string[] = [];
  const homes = new Map<string, string>();
  const timed = new Map<string, string>();
  for (const [topic, table] of Object.entries(topics)) {
    for (const [source, text] of Object.entries(table)) {
      const fault = (what: string) => faults.push(`${homeOf(language, topic)}: ${quote(source)} ${what}`);
      const home = homes.get(source);
      if (home) fault(`is also in ${home}: remove one`);
      homes.set(source, topic);
      const row = { topic, source, text, english: english[topic]?.[source] };
      for (const breach of breaches(row, language)) fault(`→ ${quote(text)} ${breach}`);
      if (!DURATION.test(source)) continue;
      // A goal's time limit is found through the way back from its translation.
      const twin = timed.get(text);
      if (twin && twin !== source) fault(`states a time and reads like ${quote(twin)}: word one differently`);
      timed.set(text, source);
    }
  }
  return faults;
}

/** The English table has the texts that the code asks for. */
export function auditEnglish({ asked }: Findings, topics: Topics): string[] {
  const faults = auditRows(topics, 'en');
  const wanted = new Set(asked.map(({ text }) => text));
  const known = new Set<string>();
  for (const [topic, table] of Object.entries(topics)) {
    for (const source of Object.keys(table)) {
      known.add(source);
      if (!wanted.has(source) && !isKey(source))
        faults.push(`${homeOf('en', topic)}: ${quote(source)} is no longer asked for: remove the row`);
    }
  }
  for (const use of asked) {
    if (known.has(use.text)) continue;
    known.add(use.text);
    faults.push(`${homeOf('en', topicOf(use.file))}: add  ${quote(use.text)}: '…',  (for ${place(use)})`);
  }
  return faults.sort();
}

/** So many missing rows are told one by one. */
const MOST_NAMED = 50;

/** Every other table has the texts of the English one. */
export function auditTranslation(topics: Topics, language: Language, english: Topics): string[] {
  const surplus = (of: Topics, over: Topics, what: string) =>
    Object.entries(of).flatMap(([topic, table]) =>
      Object.keys(table)
        .filter((source) => !(source in (over[topic] ?? {})))
        .map((source) => `${homeOf(language, topic)}: ${quote(source)} ${what}`),
    );
  const missing = surplus(english, topics, 'is missing');
  const faults = [...auditRows(topics, language, english), ...surplus(topics, english, 'has no English row')];
  if (missing.length <= MOST_NAMED) faults.push(...missing);
  else faults.push(`${missing.length} rows are missing in "${language}": npm run texts -- missing ${language}`);
  return faults.sort();
}
