import { createContext } from 'react';

/** The id under which the title of a dialog names its box for those who don't see it. */
export const DialogTitleId = createContext<string | undefined>(undefined);

/** The id under which the text between title and buttons describes the box. */
export function getDialogTextId(titleId: string | undefined): string | undefined {
  return titleId && `${titleId}-text`;
}
