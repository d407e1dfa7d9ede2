/** A native text field over the canvas, which cannot take typing itself. One question is open at a time. */

import { wallNow } from '../../core/clock';
import { always, taking, type Window } from '../screen';
import { shell } from '../state';
import { addElement } from './elements';

type Answer = (text: string | null) => void;

interface Question {
  answer: Answer;
  field: HTMLInputElement | HTMLTextAreaElement;
  layer: HTMLElement;
  openedAt: number;
}

/** The keyboard coming up can steal the focus: for so long it is taken back. */
const TXT_GRACE = 700;

let question: Question | null = null;

/** Whether a text is being asked for. */
export function txtOpen(): boolean {
  return question !== null;
}

function close(accepted: boolean): void {
  if (!question) return;
  const { answer, field, layer } = question;
  question = null;
  layer.remove();
  answer(accepted ? field.value : null);
}

/** Closes the text entry, and takes what was typed. */
export const txtFin = (): void => close(true);
/** Closes the text entry, and drops what was typed. */
export const txtCancel = (): void => close(false);

/** A touch beside the field. The canvas suppresses the browser's own handling, which would take the focus away. */
function txtBlur(): void {
  question?.field.blur();
}

function addButton(layer: HTMLElement, name: string, glyph: string, act: () => void): void {
  const button = addElement(layer, 'button', name, glyph);
  for (const type of ['pointerdown', 'touchstart', 'click']) {
    button.addEventListener(type, (event) => {
      event.preventDefault();
      event.stopPropagation();
      if (question?.layer === layer) act();
    });
  }
}

function addLine(layer: HTMLElement): HTMLInputElement {
  const field = addElement(layer, 'input', 'line');
  field.autocapitalize = 'off';
  field.addEventListener('blur', () =>
    setTimeout(() => {
      if (question?.field !== field) return;
      if (wallNow() - question.openedAt < TXT_GRACE) field.focus();
      else close(field.value !== '');
    }, 60),
  );
  return field;
}

function addBox(layer: HTMLElement, maxLen: number): HTMLTextAreaElement {
  const field = addElement(layer, 'textarea', 'box');
  const counter = addElement(layer, 'div', 'counter', `0 / ${maxLen}`);
  field.rows = 6;
  field.autocapitalize = 'sentences';
  field.addEventListener('input', () => (counter.textContent = `${field.value.length} / ${maxLen}`));
  addButton(layer, 'confirm', '✓', txtFin);
  return field;
}

/** Blanks go as they come, before they can use up the field's length: a pasted code often brings some. */
function dropBlanks(field: Question['field'], longest: number): void {
  field.removeAttribute('maxlength');
  field.addEventListener('input', () => {
    const clean = field.value.replace(/\s/g, '').slice(0, longest);
    if (clean !== field.value) field.value = clean;
  });
}

/** Safari tells the key that ends a conversion only by this code. */
const CONVERSION_KEY = 229;
const isConverting = ({ isComposing, keyCode }: KeyboardEvent): boolean => isComposing || keyCode === CONVERSION_KEY;

/** Asks for a text. `answer` is called exactly once: with the text as typed, or with null. */
export function askText(
  label: string,
  maxLen: number | undefined,
  answer: Answer,
  { multi = false, blankless = false } = {},
): void {
  // The answer to an earlier question may itself ask another.
  while (question) txtCancel();
  const longest = maxLen || 18;
  // Beside the body, which may lie on its side: the keyboard comes up the way the phone is held.
  const layer = addElement(document.documentElement, 'div', 'text-entry');
  const field = multi ? addBox(layer, longest) : addLine(layer);
  Object.assign(field, { placeholder: label, maxLength: longest, autocomplete: 'off', spellcheck: false });
  if (blankless) dropBlanks(field, longest);
  addButton(layer, 'cancel', '✕', txtCancel);
  layer.addEventListener('keydown', (event) => {
    event.stopPropagation();
    // Both keys first end a conversion to other letters. On phones every word is one, and Enter accepts all the same.
    if (shell.atDesk && isConverting(event)) return;
    if (event.key === 'Escape') txtCancel();
    else if (event.key === 'Enter' && !multi) txtFin();
  });

  question = { answer, field, layer, openedAt: wallNow() };
  field.focus();
  setTimeout(() => question?.field === field && field.focus(), 120);
}

/** It is an element of the page, and so needs no drawing. */
export const textEntryWindow: Window = {
  open: txtOpen,
  tap: taking(() => txtBlur()),
  back: taking(() => txtCancel()),
  covers: always,
  barrier: true,
};
