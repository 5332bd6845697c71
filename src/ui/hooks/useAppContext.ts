import { createContext, use } from 'react';
import type { AppContext } from '../services/appContext';

const Context = createContext<AppContext | undefined>(undefined);

/** Provides the interface's services to all views below it. */
export const AppContextProvider = Context;

export function useAppContext(): AppContext {
  const context = use(Context);
  if (!context) throw new Error('useAppContext must be used within an AppContextProvider');
  return context;
}
