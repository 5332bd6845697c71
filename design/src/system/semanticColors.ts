import { decomposeColor, recomposeColor } from '../colorManipulation';

/** A colour with a value for each colour mode. */
function color(light: string, dark: string) {
  return { value: { _light: light, _dark: dark } };
}

/** A reference that takes the value of the referenced colour in the current mode. */
function same(tokenName: string) {
  return color(`{colors.${tokenName}}`, `{colors.${tokenName}}`);
}

const black = (opacity: number) => `rgba(0, 0, 0, ${opacity})`;
const white = (opacity: number) => `rgba(255, 255, 255, ${opacity})`;

/** Translucent black in the light mode, translucent white in the dark mode. */
function ink(light: number, dark = light) {
  return color(black(light), white(dark));
}

/** Black or white mixed into the sunken level. */
function mixedIntoSunken(light: string, dark: string) {
  const mix = (paint: string) => `color-mix(in srgb, ${paint}, {colors.levels.sunken})`;
  return color(mix(light), mix(dark));
}

function translucent(hex: string, opacity: number): string {
  return recomposeColor({ type: 'rgba', values: [...decomposeColor(hex).values, opacity] });
}

interface Shades {
  light: readonly [rest: string, hover: string, active: string];
  dark: readonly [rest: string, hover: string, active: string];
}

const primary: Shades = {
  light: ['#512FC9', '#4126A1', '#311C79'],
  dark: ['#9F85FF', '#B29DFF', '#C5B6FF'],
};
const success: Shades = {
  light: ['#007D6B', '#006456', '#004B40'],
  dark: ['#00BFA6', '#33CCB8', '#66D9CA'],
};
const accent: Shades = {
  light: ['#0073BA', '#005C95', '#004570'],
  dark: ['#009EFF', '#33B1FF', '#66C5FF'],
};
const danger: Shades = {
  light: ['#CC372D', '#A32C24', '#7A211B'],
  dark: ['#FF6257', '#FF8179', '#FFA19A'],
};
const alert: Shades = {
  light: ['#FFAB00', '#CC8900', '#996700'],
  dark: ['#FFAB00', '#FFBC33', '#FFCD66'],
};

/** The states of something that can be pressed. */
function solid({ light, dark }: Shades) {
  return {
    default: color(light[0], dark[0]),
    hover: color(light[1], dark[1]),
    active: color(light[2], dark[2]),
  };
}

function status(shades: Shades) {
  const { default: main, hover, active } = solid(shades);
  return { main, hover, active };
}

function tonal({ light, dark }: Shades) {
  const tint = (opacity: number) => color(translucent(light[0], opacity), translucent(dark[0], opacity));
  return { 0: tint(0.1), 1: tint(0.18), 2: tint(0.25) };
}

const dataVisualisation = {
  primary: {
    purple: color('#5531D4', '#9F85FF'),
    wednesdays: color('#A70DAF', '#F74DFF'),
    picton: color('#006BB8', '#009EFF'),
    sunflower: color('#8F5F00', '#FFAB00'),
    caribbean: color('#007562', '#00BFA6'),
    abbey: color('#BF372E', '#FF6257'),
    cyan: color('#007282', '#00D3F0'),
  },
  secondary: {
    purple: color('#6F4CED', '#7D59FF'),
    wednesdays: color('#DC37E5', '#D50DE0'),
    picton: color('#0089DE', '#007CC9'),
    sunflower: color('#B27800', '#AC7400'),
    caribbean: color('#009681', '#008775'),
    abbey: color('#D4635B', '#DB3F34'),
    cyan: color('#1792A3', '#009CB1'),
  },
  tertiary: {
    purple: color('#3D1BB2', '#B9A6FF'),
    wednesdays: color('#690274', '#FA96FF'),
    picton: color('#004B89', '#7BCDFF'),
    sunflower: color('#704B00', '#FFD98C'),
    caribbean: color('#005742', '#2EFFD5'),
    abbey: color('#9D0A00', '#FF948D'),
    cyan: color('#015C6E', '#74EEFF'),
  },
};

type Hue = keyof typeof dataVisualisation.primary;

/** A terminal colour of normal strength: dark on a light ground, bright on a dark one. */
function ansi(hue: Hue) {
  return color(`{colors.dataVisualisation.tertiary.${hue}}`, `{colors.dataVisualisation.primary.${hue}}`);
}

function ansiBright(hue: Hue) {
  return color(`{colors.dataVisualisation.primary.${hue}}`, `{colors.dataVisualisation.tertiary.${hue}}`);
}

/** Every colour role of the interface, with its value in the light and in the dark mode. */
export const semanticColors = {
  levels: {
    deep: color('#E6E9EA', '#000000'),
    sunken: color('#F1F2F4', '#0C143D'),
    surface: color('#FBFBFC', '#222C59'),
    elevated: color('#FFFFFF', '#344179'),
    popout: color('#FFFFFF', '#4A5688'),
  },
  brand: color('#512FC9', '#9F85FF'),
  interactive: {
    solid: {
      primary: solid(primary),
      success: solid(success),
      accent: solid(accent),
      danger: solid(danger),
      alert: solid(alert),
    },
    tonal: {
      primary: tonal(primary),
      success: tonal(success),
      danger: tonal(danger),
      alert: tonal(alert),
      informational: tonal(accent),
      neutral: { 0: ink(0.06, 0.07), 1: ink(0.13), 2: ink(0.18) },
    },
  },
  text: {
    main: color('#000000', '#FFFFFF'),
    slightlyMuted: ink(0.72),
    muted: ink(0.54),
    disabled: ink(0.36),
    primaryInverse: color('#FFFFFF', '#000000'),
  },
  buttons: {
    text: color('#000000', '#FFFFFF'),
    textDisabled: ink(0.3),
    bgDisabled: ink(0.12),
    primary: { text: color('#FFFFFF', '#000000'), ...solid(primary) },
    secondary: { default: ink(0.07), hover: ink(0.13), active: ink(0.18) },
    border: {
      default: color(white(0), white(0)),
      hover: ink(0.07),
      active: ink(0.13),
      border: ink(0.36),
    },
    warning: { text: color('#FFFFFF', '#000000'), ...solid(danger) },
    trashButton: { default: ink(0.07), hover: ink(0.13) },
    link: solid(accent),
  },
  tooltip: {
    background: mixedIntoSunken('black 80%', 'white 80%'),
    inverseBackground: mixedIntoSunken('white 50%', 'black 50%'),
    inverseLinkDefault: color('#009EFF', '#0073BA'),
  },
  progressBarColor: color('#007D6B', '#00BFA5'),
  error: status(danger),
  success: status(success),
  warning: status(alert),
  accent: status(accent),
  notice: { background: color('{colors.blue.50}', '{colors.levels.elevated}') },
  action: {
    active: color('#FFFFFF', '#FFFFFF'),
    hover: color(white(0.1), white(0.1)),
    selected: color(white(0.2), white(0.2)),
    disabled: color(white(0.3), white(0.3)),
    disabledBackground: color(white(0.12), white(0.12)),
  },
  link: color('#0073BA', '#009EFF'),
  highlightedNavigationItem: color('{colors.blue.200}', white(0.3)),
  /** @deprecated The older name of `interactive.tonal.neutral`. */
  spotBackground: {
    0: { value: '{colors.interactive.tonal.neutral.0}' },
    1: { value: '{colors.interactive.tonal.neutral.1}' },
    2: { value: '{colors.interactive.tonal.neutral.2}' },
  },
  terminal: {
    foreground: color('#000000', '#FFFFFF'),
    background: same('levels.sunken'),
    selectionBackground: ink(0.18),
    cursor: color('#000000', '#FFFFFF'),
    cursorAccent: same('levels.sunken'),
    black: color('#000000', '#000000'),
    red: ansi('abbey'),
    green: ansi('caribbean'),
    yellow: ansi('sunflower'),
    blue: ansi('picton'),
    magenta: ansi('purple'),
    cyan: ansi('cyan'),
    white: mixedIntoSunken('black 78%', 'white 78%'),
    brightBlack: mixedIntoSunken('black 61%', 'white 61%'),
    brightRed: ansiBright('abbey'),
    brightGreen: ansiBright('caribbean'),
    brightYellow: ansiBright('sunflower'),
    brightBlue: ansiBright('picton'),
    brightMagenta: ansiBright('purple'),
    brightCyan: ansiBright('cyan'),
    brightWhite: mixedIntoSunken('black 89%', 'white 89%'),
    searchMatch: color('#FFD98C', '#FFD98C'),
    activeSearchMatch: color('#FFAB00', '#FFAB00'),
  },
  dataVisualisation,
  editor: {
    abbey: same('dataVisualisation.tertiary.abbey'),
    purple: same('dataVisualisation.tertiary.purple'),
    cyan: same('dataVisualisation.tertiary.cyan'),
    picton: same('dataVisualisation.tertiary.picton'),
    sunflower: same('dataVisualisation.tertiary.sunflower'),
    caribbean: same('dataVisualisation.tertiary.caribbean'),
  },
  sessionRecording: {
    player: {
      progressBar: {
        background: ink(0.1, 0.2),
        seeking: ink(0.15, 0.17),
        progress: color('#9F85FF', '#9F85FF'),
      },
    },
    resource: color('#004570', '#66C5FF'),
    user: color('#311C79', '#C5B6FF'),
    riskLevels: {
      low: color('#007D6B', '#00BFA6'),
      medium: color('#FFAB00', '#FFAB00'),
      high: color('#CC372D', '#FF8179'),
      critical: color('#A32C24', '#FF6257'),
    },
  },
  sessionRecordingTimeline: {
    background: color('#FBFBFC', '#1F2549'),
    headerBackground: color(black(0.05), black(0.13)),
    frameBorder: ink(0.2),
    progressLine: color('#E53E3E', '#E53E3E'),
    border: { default: color('#4C516E', '#4C516E'), hover: color('#5F659E', '#5F659E') },
    cursor: ink(0.4),
    events: {
      inactivity: {
        background: color(translucent('#512FC9', 0.25), translucent('#9F85FF', 0.25)),
        text: ink(0.6),
      },
      resize: {
        semiBackground: color(black(0.8), black(0.8)),
        background: color('#86C4ED', '#26323C'),
        border: color('#26323C', '#86C4ED'),
        text: color('#26323C', '#86C4ED'),
      },
      join: { background: color('#0073BA', '#009EFF'), text: color(white(0.8), black(0.87)) },
      default: { background: ink(0.54), text: color('#000000', '#FFFFFF') },
    },
    timeMarks: {
      primary: color(black(0.54), '#718096'),
      secondary: color(black(0.36), '#4A5568'),
      absolute: color(black(0.87), '#E2E8F0'),
      text: color(black(0.87), '#A0AEC0'),
    },
  },
};
