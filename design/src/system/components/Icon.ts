export { Icon } from '@chakra-ui/react';
