// What React Native's browser layer leaves out for people who use no mouse.

/** It lets the space bar press buttons only. These take it everywhere else. */
const PRESSED_BY_SPACE = ['checkbox', 'radio', 'switch', 'tab'];

/** Longer than any long press takes. */
const HOLD_MS = 600;

document.addEventListener('keydown', (event) => {
  const { target, key, shiftKey } = event;
  if (!(target instanceof HTMLElement) || ['INPUT', 'TEXTAREA'].includes(target.tagName)) return;
  if (key === 'ContextMenu' || (key === 'F10' && shiftKey)) {
    event.preventDefault();
    hold(target);
  } else if (key === ' ' && PRESSED_BY_SPACE.includes(target.getAttribute('role') ?? '')) {
    event.preventDefault(); // it would scroll the page
    target.click();
  }
});

/** The key for menus does what a finger does that stays, as on a message. */
function hold(target: HTMLElement) {
  const place = { bubbles: true, ...middleOf(target) };
  target.dispatchEvent(new MouseEvent('mousedown', { ...place, buttons: 1 }));
  setTimeout(() => target.dispatchEvent(new MouseEvent('mouseup', place)), HOLD_MS);
}

// The browser leaves what gets the focus under the bars that lie over most pages.
document.addEventListener('keyup', ({ target, key }) => {
  if (key !== 'Tab' || !(target instanceof HTMLElement)) return;
  const { clientX, clientY } = middleOf(target);
  if (target.contains(document.elementFromPoint(clientX, clientY))) return;
  target.scrollIntoView({ block: 'center', inline: 'center' });
});

// A button at work is disabled, which takes the focus away. Back in use, it gets it again, unless something
// else has it by then.
const uses = new MutationObserver(([change]) => {
  const { target } = change!;
  if (!(target instanceof HTMLElement) || target.matches(':disabled')) return;
  if (document.activeElement === document.body) target.focus({ preventScroll: true });
});
document.addEventListener('focusin', ({ target }) => {
  uses.disconnect();
  if (target instanceof HTMLElement) uses.observe(target, { attributeFilter: ['disabled'] });
});

function middleOf(element: HTMLElement) {
  const { x, y, width, height } = element.getBoundingClientRect();
  return { clientX: x + width / 2, clientY: y + height / 2 };
}
