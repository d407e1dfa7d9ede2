/** For the few things that are elements of the page, and not drawn. */

/** Appends a new element with a class name and a text. */
export function addElement<K extends keyof HTMLElementTagNameMap>(
  parent: HTMLElement,
  tag: K,
  name = '',
  text = '',
): HTMLElementTagNameMap[K] {
  return parent.appendChild(Object.assign(document.createElement(tag), { className: name, textContent: text }));
}

export const KEY_EVENTS = ['keydown', 'keyup', 'keypress'] as const;

/** A hidden layer over the whole game, which keeps its keys to itself. */
export function addModalLayer(id: string): HTMLElement {
  const layer = Object.assign(addElement(document.body, 'div', 'modal'), { id, hidden: true });
  for (const type of KEY_EVENTS) layer.addEventListener(type, (event) => event.stopPropagation());
  return layer;
}
