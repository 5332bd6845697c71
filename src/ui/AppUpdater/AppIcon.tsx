import { theme } from '#design/theme';

/** The application's picture: a lamp over a prompt. */
export function AppIcon() {
  return (
    <svg role="img" aria-label="App icon" viewBox="0 0 64 64" width={43} height={43} style={{ flex: 'none' }}>
      <rect width={64} height={64} rx={14} fill={theme.colors.brand} />
      <circle cx={42} cy={20} r={8} fill="#ffd54a" />
      <g stroke="white" strokeWidth={6} strokeLinecap="round" strokeLinejoin="round" fill="none">
        <path d="M16 26l11 10-11 10M32 47h16" />
      </g>
    </svg>
  );
}
