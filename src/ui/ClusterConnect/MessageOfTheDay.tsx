import { Box } from '#design/Box';
import { FocusedButton } from './FocusedButton';

interface MessageOfTheDayProps {
  message: string;
  onAcknowledge(): void;
}

/** A cluster's message to everybody who logs in. */
export function MessageOfTheDay({ message, onAcknowledge }: MessageOfTheDayProps) {
  return (
    <Box px={5}>
      {/* In a low window, too, the button stays in view. */}
      <Box
        mb={4}
        maxHeight="clamp(5lh, 100vh - 280px, 400px)"
        overflow="auto"
        style={{ whiteSpace: 'pre-wrap' }}
      >
        {message}
      </Box>
      <FocusedButton onClick={onAcknowledge}>Acknowledge</FocusedButton>
    </Box>
  );
}
