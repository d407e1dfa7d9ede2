/** What a native shell would lay over the page. */

/** The press that has opened an overlay, or the second half of a double tap, must not use one of its buttons. */
const DEAF_MS = 400;

interface Overlay {
  card: HTMLElement;
  button(label: string, kind: string, press: () => void): HTMLButtonElement;
  close(): void;
}

export function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, className: string, text = '') {
  return Object.assign(document.createElement(tag), { className, textContent: text });
}

/** While it is open the game gets no key; Escape calls `dismiss`. */
export function openOverlay(kind: string, dismiss: () => void): Overlay {
  const layer = element('div', `stand-in ${kind}`);
  const card = element('div', 'sheet');
  const opened = performance.now();
  const takeKey = (event: KeyboardEvent): void => {
    event.stopImmediatePropagation();
    if (event.key === 'Escape') dismiss();
  };
  card.role = 'dialog';
  layer.append(card);
  document.body.append(layer);
  addEventListener('keydown', takeKey, true);
  return {
    card,
    button(label, className, press) {
      const button = element('button', className, label);
      button.onclick = () => performance.now() - opened >= DEAF_MS && press();
      return button;
    },
    close() {
      removeEventListener('keydown', takeKey, true);
      layer.remove();
    },
  };
}

/** A real ad sends the game to the background, and so does this until the returned function is called. */
export function hidePage(): () => void {
  const own = Object.getOwnPropertyDescriptor(document, 'hidden');
  const announce = () => document.dispatchEvent(new Event('visibilitychange'));
  Object.defineProperty(document, 'hidden', { value: true, configurable: true });
  announce();
  return () => {
    if (own) Object.defineProperty(document, 'hidden', own);
    else Reflect.deleteProperty(document, 'hidden');
    announce();
  };
}
