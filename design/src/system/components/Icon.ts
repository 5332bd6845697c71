export { Icon, type IconProps } from '@chakra-ui/react';
