/** Holds a table against the texts that the game asks for. */
import type { TextTable } from '../../src/i18n/state';
import type { Findings, Use } from './collect';
import { breaches, DURATION } from './rules';
import { topicOf } from './topics';

/** Modules whose Turkish literals are no texts to translate. */
const NOT_TEXTS = [
  // It has its own translations.
  /^online\/notices\/newCars\.data/,
  // Names, which have their own English forms.
  /^(account\/avatars\.data|rules\/carSpecs\.data|vehicle\/modWord|career\/race\/(botNames|setup)|i18n\/state)\./,
  // Places, which their road signs name as they do at home.
  /^maps\/europe\/signs\.data\./,
  // Patterns and letters.
  /^(career\/(levels\/goalText|run\/budgetText)|rules\/profanity|app\/launch\/fontLoading)\./,
  // Messages for developers.
  /^crash3d\/gl\/objects\./,
  /^(carart\/chassis\/geometry|garage\/load|maps\/bosphorus3d\/landing|app\/(dispatch|frame|launch\/splash))\./,
];

const quote = (text: string) => `'${JSON.stringify(text).slice(1, -1).replaceAll('\\"', '"').replaceAll("'", "\\'")}'`;
const place = ({ file, line }: Use) => `src/${file}:${line}`;
const tableFile = (topic: string) => `src/i18n/tables/en/${topic}.ts`;

/** One line for each fault, saying what to do and where. `topics` are the table's files by name. */
export function audit({ asked, joined, unmarked }: Findings, topics: Record<string, TextTable>): string[] {
  const faults: string[] = [];
  const wanted = new Set(asked.map(({ text }) => text));
  const homes = new Map<string, string>();
  const timed = new Map<string, string>();

  for (const [topic, table] of Object.entries(topics)) {
    for (const [source, text] of Object.entries(table)) {
      const fault = (what: string) => faults.push(`${tableFile(topic)}: ${quote(source)} ${what}`);
      const home = homes.get(source);
      if (home) fault(`is also in ${home}.ts: remove one`);
      homes.set(source, topic);
      if (!wanted.has(source)) fault('is no longer asked for: remove the row');
      for (const breach of breaches(source, text)) fault(`→ ${quote(text)} ${breach}`);
      if (!DURATION.test(source)) continue;
      // A goal's time limit is found through the way back from its translation.
      const twin = timed.get(text);
      if (twin && twin !== source) fault(`states a time and reads like ${quote(twin)}: word one differently`);
      timed.set(text, source);
    }
  }
  for (const use of asked) {
    if (homes.has(use.text)) continue;
    homes.set(use.text, topicOf(use.file));
    faults.push(`${tableFile(topicOf(use.file))}: add  ${quote(use.text)}: '…',  (for ${place(use)})`);
  }
  for (const use of joined) faults.push(`${place(use)}: ${use.text} is joined before the lookup: look up each piece`);
  for (const use of unmarked) {
    if (NOT_TEXTS.some((modules) => modules.test(use.file))) continue;
    faults.push(
      `${place(use)}: ${quote(use.text)} is not translated: pass it through _L, or mark it with _T in a table`,
    );
  }
  return faults.sort();
}
