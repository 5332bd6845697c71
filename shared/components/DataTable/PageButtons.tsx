import { ButtonIcon } from '#design/Button';
import { CircleArrowLeft, CircleArrowRight } from '#design/Icon';

interface PageButtonsProps {
  /** Absent where there is no page in that direction. */
  onPrevious?: () => void;
  onNext?: () => void;
}

export function PageButtons({ onPrevious, onNext }: PageButtonsProps) {
  return (
    <>
      <ButtonIcon title="Previous page" disabled={!onPrevious} onClick={onPrevious}>
        <CircleArrowLeft />
      </ButtonIcon>
      <ButtonIcon title="Next page" disabled={!onNext} onClick={onNext}>
        <CircleArrowRight />
      </ButtonIcon>
    </>
  );
}
