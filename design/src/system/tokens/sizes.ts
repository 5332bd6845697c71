import { tokens } from './tokens';

const steps = [
  0.5, 1, 1.5, 2, 2.5, 3, 3.5, 4, 4.5, 5, 6, 7, 8, 9, 10, 11, 12, 14, 16, 20, 24, 28, 32, 36, 40, 44, 48, 52,
  56, 60, 64, 72, 80, 96,
];

const fractions = [2, 3, 4, 5, 6, 12].flatMap((whole) =>
  Array.from({ length: whole - 1 }, (_, i) => [i + 1, whole] as const).filter(
    ([part]) => !(part === 2 && whole === 4),
  ),
);

function percentage(part: number, whole: number): string {
  return `${Number(((100 * part) / whole).toFixed(6))}%`;
}

export const sizes = tokens({
  ...Object.fromEntries(steps.map((step) => [step, `${4 * step}px`])),
  ...Object.fromEntries(fractions.map(([part, whole]) => [`${part}/${whole}`, percentage(part, whole)])),
  '3xs': '224px',
  '2xs': '256px',
  xs: '320px',
  sm: '384px',
  md: '448px',
  lg: '512px',
  xl: '576px',
  '2xl': '672px',
  '3xl': '768px',
  '4xl': '896px',
  '5xl': '1024px',
  '6xl': '1152px',
  '7xl': '1280px',
  '8xl': '1440px',
  max: 'max-content',
  min: 'min-content',
  fit: 'fit-content',
  prose: '60ch',
  full: '100%',
  vw: '100vw',
  vh: '100vh',
  dvw: '100dvw',
  svw: '100svw',
  lvw: '100lvw',
  dvh: '100dvh',
  svh: '100svh',
  lvh: '100lvh',
});
