import { createContext } from 'react';

/** The id under which the title of a dialog names its box for those who don't see it. */
export const DialogTitleId = createContext<string | undefined>(undefined);
