import type { TextField, TextFieldOptions } from './editbox.ts';
import { cssColor, LINE_HEIGHT, textFont } from './lettering.ts';
import { stage } from './stage.ts';

const KEYBOARDS = { text: 'text', number: 'numeric', phone: 'tel' } as const;

/** The width of the navigation bar that some phones show beside a full-screen page while the keyboard is open. */
const NAVIGATION_BAR = 50;

/** A key that only confirms or ends an input method's text has the code 229, also where its composition has just ended. */
export const isForInputMethod = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229;

/**
 * Places an HTML input over the canvas and focuses it. Phones show their keyboard only if this is called from a touch
 * handler.
 */
export function openTextField(canvas: HTMLCanvasElement, options: TextFieldOptions): TextField {
  const { size, padding, isMultiline, accept, finish, submit } = options;
  const field = document.createElement(isMultiline ? 'textarea' : 'input') as HTMLInputElement;
  if (options.isPassword) field.type = 'password';
  field.inputMode = KEYBOARDS[options.kind];
  field.autocomplete = 'off';
  field.spellcheck = false;
  field.placeholder = options.placeholder;
  field.value = options.text;
  field.style.cssText = `
    position: absolute; left: 0; top: 0; transform-origin: 0 0; box-sizing: border-box; margin: 0; border: 0; outline: 0;
    padding: ${isMultiline ? padding : 0}px ${padding}px; resize: none; background: none;
    -webkit-user-select: text; user-select: text; -webkit-touch-callout: default;
    font: ${size}px/${LINE_HEIGHT} ${textFont.family}; color: ${cssColor(options.color)}`;
  const style = document.createElement('style');
  style.textContent = `::placeholder { color: ${cssColor(options.placeholderColor)}; opacity: 1 }`;

  const read = () => {
    const accepted = accept(field.value);
    if (accepted !== field.value) field.value = accepted;
  };
  field.addEventListener('input', (event) => {
    // Ignores input while an input method is still composing a character.
    if (!(event as InputEvent).isComposing) read();
  });
  field.addEventListener('compositionend', read);
  field.addEventListener('blur', finish);
  field.addEventListener('keydown', (event) => {
    // Keeps keys from reaching the game: Escape ends the input but doesn't close a popup.
    event.stopPropagation();
    if (isForInputMethod(event)) return;
    if (event.key === 'Escape') finish();
    else if (event.key === 'Enter' && !isMultiline) submit();
  });
  const page = canvas.parentElement as HTMLElement;
  const movePageBack = () => {
    // The same touch may have opened the next field.
    if (page.querySelector('input, textarea')) return;
    page.style.width = '';
    page.style.height = '';
    page.style.top = '';
    // Some phones scroll to the input and don't scroll back.
    window.scrollTo(0, 0);
  };
  let endsByTouch = false;
  const touchElsewhere = ({ target }: Event) => {
    if (target === field) return;
    endsByTouch = target === canvas;
    finish();
  };
  window.addEventListener('pointerdown', touchElsewhere, true);
  // Browsers send a tap's mouse events last. The page may have moved by then, and they would end the new input.
  const keepFocus = (event: Event) => {
    if (event.target !== field) event.preventDefault();
  };
  page.addEventListener('mousedown', keepFocus);
  // Folding or turning the phone changes the page's width. The keyboard changes at most its height and the bar.
  const { clientWidth } = document.documentElement;
  const onResize = () => {
    if (Math.abs(document.documentElement.clientWidth - clientWidth) > NAVIGATION_BAR) finish();
  };
  window.addEventListener('resize', onResize);
  // Some phones shrink the page when the keyboard opens. The game keeps its size and moves up instead.
  page.style.width = `${page.clientWidth}px`;
  page.style.height = `${page.clientHeight}px`;
  page.append(style, field);
  field.focus();

  return {
    place(box, scale) {
      const screen = stage.screenBoundingBox;
      const pixels = canvas.clientWidth / screen.width;
      const left = (box.x - screen.x) * pixels;
      const top = (screen.y + screen.height - box.y - box.height) * pixels;
      field.style.width = `${box.width / scale}px`;
      field.style.height = `${box.height / scale}px`;
      // Uses a transform, because phones zoom in on inputs with a small font size.
      field.style.transform = `translate(${left}px, ${top}px) scale(${pixels * scale})`;
      const { offsetTop, height } = window.visualViewport as VisualViewport;
      const risen = Number.parseFloat(page.style.top) || 0;
      const hidden = field.getBoundingClientRect().bottom - risen - offsetTop - height;
      page.style.top = `${Math.min(0, -hidden)}px`;
    },
    close() {
      // Without the field, what an input method is still composing would be lost.
      read();
      window.removeEventListener('pointerdown', touchElsewhere, true);
      window.removeEventListener('resize', onResize);
      page.removeEventListener('mousedown', keepFocus);
      style.remove();
      field.remove();
      // A touch that ends the input also presses what is under it, so the page stays in place until the finger is lifted.
      if (endsByTouch) canvas.addEventListener('lostpointercapture', movePageBack, { once: true });
      else movePageBack();
    },
  };
}
