/** Terms, privacy and data deletion, in Turkish for browsers that ask for it and else in English. */

import type { FastifyInstance } from 'fastify';
import { fieldsOf } from '../../src/core/json';
import type { Server } from '../frame/service';
import type { Settings } from '../frame/settings';
import { toGame } from './files';
import { EDITIONS, PAGE_NAMES } from './pages.data';

const STYLE = `
  body { max-width: 42rem; margin: 0 auto; padding: 1.5rem 1.25rem 3rem; background: #0f141d; color: #dbe3ee; font: 1rem/1.6 system-ui, sans-serif }
  h1 { color: #ffd166; line-height: 1.2 }
  h2 { margin: 1.8rem 0 0; font-size: 1.1rem; color: #fff }
  p { margin: .5rem 0 }
  nav { display: flex; flex-wrap: wrap; gap: .25rem 1.25rem }
  a { color: #4ecdc4 }`;

const escaped = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
const element = (tag: string, text: string): string => `<${tag}>${escaped(text)}</${tag}>`;

function pageText(name: (typeof PAGE_NAMES)[number], language: 'tr' | 'en', { operator }: Settings): string {
  const edition = EDITIONS[language];
  const { title, sections } = edition[name];
  const imprint = [edition.operator, operator.name, operator.address, operator.email, edition.inGame].filter(Boolean);
  return [
    `<!doctype html><html lang="${language}"><meta charset="utf-8">`,
    '<meta name="viewport" content="width=device-width, initial-scale=1">',
    element('title', `${title} · Torvessa`),
    `<style>${STYLE}</style>`,
    `<nav><a href="/yatay">Torvessa</a>${PAGE_NAMES.map((other) => `<a href="${other}">${edition[other].title}</a>`).join('')}</nav>`,
    element('h1', title),
    ...[...sections, imprint].flatMap((section) => section.map((text, place) => element(place ? 'p' : 'h2', text))),
  ].join('\n');
}

export function servePages(app: FastifyInstance, { settings }: Server): void {
  // The account screen gives their folder as the pages' address; an invitation into the game is that with a code.
  for (const url of ['/torvessa', '/torvessa/']) {
    app.get(url, (request, reply) =>
      fieldsOf(request.query).ref ? toGame(request, reply) : reply.redirect('/torvessa/privacy'),
    );
  }
  for (const name of PAGE_NAMES) {
    app.get(`/torvessa/${name}`, ({ headers }, reply) => {
      const language = /^tr\b/i.test(headers['accept-language'] ?? '') ? 'tr' : 'en';
      return reply.type('text/html; charset=utf-8').send(pageText(name, language, settings));
    });
  }
}
