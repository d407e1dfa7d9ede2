/** Which file of a table takes the texts of which modules. The first that matches wins. */
const TOPICS: [topic: string, modules: RegExp][] = [
  ['levelsCity', /^career\/levels\/(city|training)/],
  ['levelsPolice', /^career\/levels\/(police|fugitive)/],
  ['levelsRacing', /^career\/levels\/(racing|championships)/],
  ['levelsRoad', /^career\/levels\/(roadCraft|professional)/],
  ['levelsWeather', /^career\/levels\/adversity/],
  ['career', /^(career|screens\/career)\//],
  ['firstRun', /^firstrun\//],
  ['cars', /^vehicle\/carDescriptions/],
  ['parts', /^(vehicle\/(bodyParts|paints|upgrades)|carart\/)/],
  ['garage', /^(garage|screens\/(garage|dyno))\//],
  ['driving', /^(vehicle|render)\//],
  ['races', /^(multiplayer|screens\/(hub|lobby|room|ghosts))\//],
  ['leagues', /^(league|screens\/(league|friends)|online\/friends)\//],
  ['chase', /^missions\/chase\//],
  ['heist', /^missions\/heist\//],
  ['cargo', /^missions\/cargo\//],
  ['dailyMission', /^missions\//],
  ['online', /^online\/(gates|updates|presence|inbox|notices|signin|rewards)\//],
  ['shop', /^shop\//],
  ['profile', /^profile\//],
];

/** The topic for a module's texts; `file` is counted from `src`. */
export const topicOf = (file: string): string => TOPICS.find(([, modules]) => modules.test(file))?.[0] ?? 'menus';
