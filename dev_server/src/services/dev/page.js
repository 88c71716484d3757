// Keeps the page up to date, and sends what its buttons ask for.

const say = (element, text) => {
  const status = element.closest('section').querySelector('[role=status]');
  if (status) status.textContent = text;
};

/** Replaces only lists that have changed, and keeps their scroll position, open details and the focus. */
const refresh = async () => {
  const answer = await fetch('/dev');
  const fresh = new DOMParser().parseFromString(await answer.text(), 'text/html');
  for (const next of fresh.querySelectorAll('[data-live]')) {
    const shown = document.getElementById(next.id);
    const text = next.innerHTML;
    if (!shown || shown.lastText === text) continue;
    const places = () => [...shown.querySelectorAll('a, button, summary')].reverse();
    const focused = places().indexOf(document.activeElement);
    const open = new Set([...shown.querySelectorAll('details[open]')].map((one) => one.dataset.key));
    const before = [shown.scrollTop, shown.scrollHeight];
    if (shown.innerHTML !== text) shown.innerHTML = text;
    shown.lastText = text;
    for (const one of shown.querySelectorAll('details')) one.open = open.has(one.dataset.key);
    places()[focused]?.focus({ preventScroll: true });
    // New entries come in at the top: keep the visible ones in place after scrolling.
    if (before[0] > 0) shown.scrollTop = before[0] + shown.scrollHeight - before[1];
  }
};

const watch = async () => {
  if (!document.hidden && !window.getSelection()?.toString()) await refresh().catch(() => {});
  setTimeout(watch, 2000);
};
setTimeout(watch, 2000);

const post = async (path, body, method = 'POST') => {
  const answer = await fetch(path, {
    method,
    headers: { 'content-type': 'application/json' },
    body: method === 'POST' ? JSON.stringify(body) : undefined,
  });
  if (!answer.ok) throw new Error((await answer.json()).message);
};

/** Runs the work of a button once at a time and says how it went. */
const run = async (button, busy, done, work) => {
  button.disabled = true;
  say(button, busy);
  try {
    await work();
    say(button, done);
  } catch (error) {
    say(button, `That did not work: ${error.message}`);
  }
  button.disabled = false;
  await refresh().catch(() => {});
};

const actions = {
  copy: async (button) => {
    await navigator.clipboard.writeText(button.value);
    const label = button.textContent;
    button.textContent = 'Copied';
    setTimeout(() => {
      button.textContent = label;
    }, 1200);
  },
  seed: (button) => {
    const scenario = button.value;
    if (!confirm('Everything that was entered since the last start is lost. Go on?')) return;
    return run(button, 'Seeding …', `Ready: "${scenario}". Everybody has to log in again.`, () =>
      post('/dev/reset', { scenario }),
    );
  },
  clear: (button) => run(button, '', 'Emptied', () => post(button.value, {}, 'DELETE')),
};

document.addEventListener('click', (event) => {
  const button = event.target.closest('button[data-do]');
  if (button) actions[button.dataset.do](button);
});

document.querySelector('form').addEventListener('submit', (event) => {
  event.preventDefault();
  const form = event.target;
  void run(form.querySelector('button'), 'Sending …', 'Sent to every open device', () =>
    post('/dev/push', Object.fromEntries(new FormData(form))),
  );
});
