export { H1, H2, H3, P, P1, P2, P3, Subtitle2, Text } from './Text';
