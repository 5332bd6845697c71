import type { RecipeDefinition, SlotRecipeDefinition } from '@chakra-ui/react';

/** The single-part recipes of the theme, by the key under which a widget asks for its own. */
export const recipes: Record<string, RecipeDefinition> = {};

/** The recipes of multi-part widgets, by the key under which a widget asks for its own. */
export const slotRecipes: Record<string, SlotRecipeDefinition> = {};
