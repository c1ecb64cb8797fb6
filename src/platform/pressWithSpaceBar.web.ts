// React Native's browser layer lets the space bar press buttons only. These take it everywhere else.
const ROLES = ['checkbox', 'radio', 'switch', 'tab'];

document.addEventListener('keydown', (event) => {
  const { target, key } = event;
  if (key !== ' ' || !(target instanceof HTMLElement)) return;
  if (target.tagName === 'INPUT' || !ROLES.includes(target.getAttribute('role') ?? '')) return;
  event.preventDefault(); // it would scroll the page
  target.click();
});
