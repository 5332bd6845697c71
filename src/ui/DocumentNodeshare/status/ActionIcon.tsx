import { CircleCheck, Moon, Warning } from '#design/Icon';
import { Indicator } from '#design/Indicator';
import type { PrettyAction } from '../../services/nodeshare/prettyAction';

export function ActionIcon({ icon }: Pick<PrettyAction, 'icon'>) {
  switch (icon) {
    case 'spinner':
      return <Indicator delay="none" size="medium" color="text.main" />;
    case 'warning':
      return <Warning size="medium" color="error.main" />;
    case 'moon':
      return <Moon size="medium" />;
    case 'check':
      return <CircleCheck size="medium" />;
    case 'green-check':
      return <CircleCheck size="medium" color="success.main" />;
  }
}
