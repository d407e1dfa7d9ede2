/** Finds every text that the game asks for: the literals inside `_L(…)`, `_Lraw(…)` and `_T(…)`. */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type ESTree, parseSync, Visitor } from 'vite';
import { ROOT } from '../root';

/** A text in the code; `file` is counted from `src`. */
export interface Use {
  text: string;
  file: string;
  line: number;
}

export interface Findings {
  asked: Use[];
  /** Texts put together before the lookup, which no row can match. */
  joined: Use[];
  /** Literals with a Turkish letter that carry no mark. */
  unmarked: Use[];
}

const MARKS = ['_L', '_Lraw', '_T'];
export const TURKISH_LETTER = /[çğıöşüÇĞİÖŞÜ]/;

/** What an expression can come to: both sides of a choice, or itself. */
function outcomes(node: ESTree.Argument): ESTree.Argument[] {
  if (node.type === 'ConditionalExpression') return [node.consequent, node.alternate].flatMap(outcomes);
  if (node.type === 'LogicalExpression') return [node.left, node.right].flatMap(outcomes);
  if (node.type === 'ParenthesizedExpression') return outcomes(node.expression);
  return [node];
}

function literalText(node: ESTree.Argument): string | undefined {
  if (node.type === 'Literal' && typeof node.value === 'string') return node.value;
  if (node.type === 'TemplateLiteral' && !node.expressions.length) return node.quasis[0].value.cooked ?? undefined;
  return undefined;
}

export function textsInModule(file: string, code: string): Findings {
  const found: Findings = { asked: [], joined: [], unmarked: [] };
  const marked = new Set<number>();
  const use = (text: string, at: number): Use => ({ text, file, line: code.slice(0, at).split('\n').length });

  function visitLiteral(node: ESTree.Argument, text = ''): void {
    if (!marked.has(node.start) && TURKISH_LETTER.test(text)) found.unmarked.push(use(text, node.start));
  }

  new Visitor({
    CallExpression({ callee, arguments: [argument] }) {
      if (callee.type !== 'Identifier' || !MARKS.includes(callee.name) || !argument) return;
      for (const node of outcomes(argument)) {
        const text = literalText(node);
        marked.add(node.start);
        if (text) found.asked.push(use(text, node.start));
        else if (text === undefined && (node.type === 'TemplateLiteral' || node.type === 'BinaryExpression')) {
          found.joined.push(use(code.slice(node.start, node.end), node.start));
        }
      }
    },
    Literal: (node) => visitLiteral(node, literalText(node)),
    TemplateLiteral: (node) => visitLiteral(node, node.quasis.map(({ value }) => value.raw).join('…')),
  }).visit(parseSync(file, code).program);
  return found;
}

function modulesIn(folder: string): [file: string, code: string][] {
  return readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => file.endsWith('.ts') && !/\.(test|fixture)\.ts$|^i18n\/tables\//.test(file))
    .sort()
    .map((file) => [file, readFileSync(join(ROOT, folder, file), 'utf8')]);
}

/** The texts that the server names in its notices, behind "@L:". */
function textsOfNotices(): Use[] {
  return modulesIn('server').flatMap(([file, code]) =>
    Array.from(code.matchAll(/'@L:((?:[^'\\]|\\.)+)'/g), ({ 1: text, index }) => {
      return { text, file: `../server/${file}`, line: code.slice(0, index).split('\n').length };
    }),
  );
}

/** The same for all of the game's modules, in the order of their paths. */
export function collectTexts(): Findings {
  const modules = modulesIn('src').map(([file, code]) => textsInModule(file, code));
  return {
    asked: [...modules.flatMap(({ asked }) => asked), ...textsOfNotices()],
    joined: modules.flatMap(({ joined }) => joined),
    unmarked: modules.flatMap(({ unmarked }) => unmarked),
  };
}
