export const style = `
:host {
  --surface: #ffffff;
  --text: #1b1d24;
  --quiet: #646a7a;
  --line: #00000024;
  --active: #0000000f;
  --button: #0000000d;
  --primary: #23283b;
  --on-primary: #ffffff;
  --ring: #4a63d8;
  --error: #c62f39;
  --warning: #a86400;
  --info: #3a57cf;
  color-scheme: light;
}

@media (prefers-color-scheme: dark) {
  :host {
    --surface: #262a38;
    --text: #eceef4;
    --quiet: #a4aaba;
    --line: #ffffff24;
    --active: #ffffff17;
    --button: #ffffff14;
    --primary: #e6e9f2;
    --on-primary: #1b1f2c;
    --ring: #91a4ff;
    --error: #ff8087;
    --warning: #f3b450;
    --info: #9db0ff;
    color-scheme: dark;
  }
}

* {
  box-sizing: border-box;
}

.backdrop, dialog {
  color: var(--text);
  font: 13px/20px system-ui, sans-serif;
  -webkit-font-smoothing: antialiased;
  cursor: default;
  user-select: none;
}

.backdrop {
  position: fixed;
  inset: 0;
  width: auto;
  height: auto;
  margin: 0;
  padding: 0;
  border: 0;
  background: none;
  overflow: hidden;
}

.backdrop :focus {
  outline: none;
}

.menu {
  position: absolute;
  min-width: 168px;
  max-width: min(420px, calc(100vw - 8px));
  max-height: calc(100vh - 8px);
  overflow-y: auto;
  padding: 4px;
  border: 1px solid var(--line);
  border-radius: 8px;
  background: var(--surface);
  box-shadow: 0 8px 24px #00000038, 0 1px 3px #0000001f;
}

.entry {
  display: flex;
  align-items: center;
  gap: 16px;
  min-height: 28px;
  padding: 4px 10px 4px 26px;
  border-radius: 5px;
  position: relative;
  white-space: nowrap;
}

.menu.plain .entry {
  padding-left: 10px;
}

.entry.active {
  background: var(--active);
}

.label {
  flex: 1;
  overflow: hidden;
  text-overflow: ellipsis;
}

.aside {
  color: var(--quiet);
  overflow: hidden;
  text-overflow: ellipsis;
}

.separator {
  height: 1px;
  margin: 4px 10px;
  background: var(--line);
}

svg {
  flex: none;
  fill: none;
  stroke: currentColor;
  stroke-width: 1.6;
  stroke-linecap: round;
  stroke-linejoin: round;
}

.check {
  position: absolute;
  left: 7px;
  width: 13px;
}

.arrow {
  width: 12px;
  margin-right: -4px;
  color: var(--quiet);
}

.bar {
  display: flex;
  gap: 2px;
  padding: 3px 6px;
  border-bottom: 1px solid var(--line);
  background: var(--surface);
  box-shadow: 0 2px 8px #0000001f;
}

.bar div {
  padding: 3px 10px;
  border-radius: 5px;
}

.bar .active {
  background: var(--active);
}

dialog {
  width: min(460px, calc(100vw - 32px));
  max-height: calc(100vh - 32px);
  flex-direction: column;
  gap: 20px;
  padding: 20px;
  border: 1px solid var(--line);
  border-radius: 12px;
  background: var(--surface);
  box-shadow: 0 16px 48px #00000047;
  outline: none;
}

dialog[open] {
  display: flex;
}

dialog::backdrop {
  background: #00000057;
}

.message {
  display: flex;
  gap: 14px;
  min-height: 0;
}

.message > div {
  display: flex;
  flex-direction: column;
  gap: 6px;
  min-width: 0;
  min-height: 0;
}

.symbol {
  width: 26px;
  height: 26px;
  stroke-width: 1.2;
}

.picture {
  width: 48px;
  height: 48px;
}

.info { color: var(--info); }
.warning { color: var(--warning); }
.error { color: var(--error); }

h1 {
  margin: 2px 0 0;
  font: 600 15px/22px system-ui, sans-serif;
  overflow-wrap: anywhere;
}

.detail {
  color: var(--quiet);
  white-space: pre-wrap;
  overflow-wrap: anywhere;
  overflow-y: auto;
  cursor: text;
  user-select: text;
}

.buttons {
  display: flex;
  flex-flow: row-reverse wrap;
  gap: 8px;
}

button {
  min-width: 84px;
  padding: 6px 14px;
  border: 0;
  border-radius: 7px;
  background: var(--button);
  color: inherit;
  font: inherit;
  font-weight: 500;
}

button:hover {
  background: var(--line);
}

button.primary {
  background: var(--primary);
  color: var(--on-primary);
}

button.primary:hover {
  opacity: 0.9;
}

:is(button, input, select):focus-visible {
  outline: 2px solid var(--ring);
  outline-offset: 1px;
}

.picker {
  width: min(600px, calc(100vw - 32px));
  gap: 12px;
}

.path {
  display: flex;
  gap: 8px;
}

input, select {
  width: 100%;
  padding: 6px 10px;
  border: 1px solid var(--line);
  border-radius: 7px;
  background: transparent;
  color: inherit;
  font: inherit;
}

select {
  min-height: 120px;
  height: 300px;
  flex: 0 1 auto;
  overflow-y: auto;
  padding: 4px;
}

option {
  padding: 4px 8px;
  border-radius: 5px;
}

.problem {
  color: var(--error);
}

.problem:empty {
  display: none;
}
`;
