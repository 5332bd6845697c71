export { Spinner } from '@chakra-ui/react';
