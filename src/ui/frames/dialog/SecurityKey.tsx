import { theme } from '#design/theme';

const { colors } = theme;

/** A security key with its connector to the left and the disc to touch. */
export function SecurityKey() {
  return (
    <svg
      aria-hidden
      viewBox="0 0 200 90"
      width={200}
      height={90}
      fill="none"
      stroke={colors.text.slightlyMuted}
      strokeWidth={2}
      style={{ display: 'block', margin: '0 auto' }}
    >
      <path d="M12 31h38v28H12z M22 38h9v4h-9z M22 48h9v4h-9z" fill={colors.spotBackground[1]} />
      <rect x={50} y={19} width={128} height={52} rx={12} fill={colors.spotBackground[0]} />
      <circle cx={160} cy={45} r={6} fill={colors.levels.surface} />
      <g stroke={colors.brand}>
        <circle cx={104} cy={45} r={15} fill={colors.interactive.tonal.primary[1]} />
        <path d="M98 47a6 6 0 0 1 12 0 M101.500 51a3 3 0 0 1 5 -3" strokeLinecap="round" />
      </g>
    </svg>
  );
}
