export { Spinner, type SpinnerProps } from '@chakra-ui/react';
