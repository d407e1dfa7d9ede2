import { attempt } from '../core/guard';

/** For pages without the clipboard interface: selects the text in a hidden field and copies the selection. */
function copySelection(text: string): boolean {
  const field = Object.assign(document.createElement('textarea'), { value: text });
  field.style.cssText = 'position:fixed;opacity:0';
  document.body.append(field);
  field.select();
  const copied = attempt(() => document.execCommand('copy'), false);
  field.remove();
  return copied;
}

/** True when the text was handed to the clipboard. */
export function copyText(text: string): boolean {
  const writing = attempt(() => navigator.clipboard.writeText(text), null);
  writing?.catch(() => copySelection(text));
  return writing !== null || copySelection(text);
}
