import { useRef } from 'react';
import { ButtonText } from '#design/Button';
import { ChatBubble } from '#design/Icon';
import { Popover } from '#design/Popover';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { ShareFeedbackForm } from './ShareFeedbackForm';
import { useShareFeedback } from './useShareFeedback';

const NewMark = styledWith('span')({
  position: 'absolute',
  top: 2,
  left: 2,
  border: `4px solid ${theme.colors.interactive.solid.accent.default}`,
  borderRadius: '50%',
});

export function ShareFeedback() {
  const { openShareFeedback, hasBeenShareFeedbackOpened, ...feedback } = useShareFeedback();
  const button = useRef<HTMLButtonElement>(null);
  return (
    <>
      <ButtonText
        ref={button}
        size="small"
        title="Share feedback"
        style={{ position: 'relative' }}
        onClick={openShareFeedback}
      >
        <ChatBubble size="small" />
        {!hasBeenShareFeedbackOpened && <NewMark />}
      </ButtonText>
      <Popover
        open={feedback.isShareFeedbackOpened}
        onClose={feedback.closeShareFeedback}
        anchorEl={() => button.current}
        anchorOrigin={{ vertical: 'top', horizontal: 'right' }}
        transformOrigin={{ vertical: 'bottom', horizontal: 'right' }}
        growDirections="top-left"
        marginThreshold={8}
        trapFocus
      >
        <ShareFeedbackForm {...feedback} />
      </Popover>
    </>
  );
}
