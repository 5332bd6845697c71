import type { ComponentType, ReactNode, Ref } from 'react';
import type { AlertKind } from '../recipes/alert';
import {
  AlertContent,
  AlertDescription,
  AlertIndicator,
  AlertRoot,
  type AlertRootProps,
  AlertTitle,
} from './Alert';
import { CloseButton } from './CloseButton';
import { Spinner } from './Spinner';
import { CheckCircleIcon, InfoIcon, WarningCircleIcon, WarningIcon } from './statusIcons';

/** The glyph that an alert of each kind shows when its caller gives none. */
export const defaultIconByKind: Record<AlertKind, ComponentType | undefined> = {
  success: CheckCircleIcon,
  danger: WarningCircleIcon,
  info: InfoIcon,
  warning: WarningIcon,
  neutral: InfoIcon,
  cta: undefined,
};

interface ComposedAlertProps extends Omit<AlertRootProps, 'title'> {
  title?: ReactNode;
  description?: ReactNode;
  /** Takes the place of the default glyph of the alert's kind. */
  icon?: ComponentType;
  /** Shows a spinner in place of any glyph. */
  isLoading?: boolean;
  isClosable?: boolean;
  /** Called when the close button is pressed. The alert stays until its owner stops rendering it. */
  onClose?: () => void;
  ref?: Ref<HTMLDivElement>;
}

/** A message within a page or a dialog, such as an error or a status. */
export function ComposedAlert({
  kind = 'danger',
  title,
  description,
  icon: Glyph = defaultIconByKind[kind],
  isLoading = false,
  isClosable = false,
  onClose,
  children,
  ...root
}: ComposedAlertProps) {
  const badge = isLoading ? <Spinner size="sm" /> : Glyph && <Glyph />;
  return (
    <AlertRoot kind={kind} {...root}>
      {badge && <AlertIndicator>{badge}</AlertIndicator>}
      <AlertContent>
        {title ? <AlertTitle>{title}</AlertTitle> : null}
        {description ? <AlertDescription>{description}</AlertDescription> : null}
        {children}
      </AlertContent>
      {isClosable && <CloseButton onClick={onClose} />}
    </AlertRoot>
  );
}
