import type { ReactNode } from 'react';
import { Flex } from '#design/Flex';
import { Info } from '#design/Icon';
import { Text } from '#design/Text';
import { Highlight } from '#shared/components/Highlight';
import type { ActionParameter, ParametrizedAction, Suggestion } from '../services/search/searchAction';
import { IconAndContent } from './IconAndContent';
import { PickerContainer } from './PickerContainer';
import { NonInteractiveItem, ResultList } from './ResultList';
import { useSearchContext } from './SearchContext';

/** Asks for the one value that an action still needs. */
export function ParameterPicker({ input, action }: { input: ReactNode; action: ParametrizedAction }) {
  const { inputValue, setInputValue, askForParameter, close } = useSearchContext();
  const { parameter } = action;
  const suggestions = getMatchingSuggestions(parameter, inputValue);
  return (
    <PickerContainer>
      <Flex flex="none" pl={1}>
        {input}
      </Flex>
      <ResultList
        items={suggestions}
        isLoading={false}
        getKey={({ value }) => value}
        render={({ displayText }) => (
          <Text typography="body2">
            <Highlight text={displayText} keywords={[inputValue]} />
          </Text>
        )}
        onPick={(suggestion) => {
          action.perform(suggestion);
          setInputValue('');
          close();
        }}
        onBack={() => askForParameter(undefined)}
        ExtraTopComponent={
          parameter.allowOnlySuggestions &&
          suggestions.length === 0 && (
            <NonInteractiveItem>
              <IconAndContent Icon={Info} iconColor="text.slightlyMuted">
                <Text typography="body2">{parameter.noSuggestionsAvailableMessage}</Text>
              </IconAndContent>
            </NonInteractiveItem>
          )
        }
      />
    </PickerContainer>
  );
}

/** The typed text comes first, where any value is allowed. */
function getMatchingSuggestions(
  { suggestions, allowOnlySuggestions }: Pick<ActionParameter, 'suggestions' | 'allowOnlySuggestions'>,
  input: string,
): Suggestion[] {
  const searched = input.toLocaleLowerCase();
  const matching = suggestions.filter(({ displayText }) =>
    displayText.toLocaleLowerCase().includes(searched),
  );
  if (allowOnlySuggestions || input === '') return matching;
  return [
    { value: input, displayText: input },
    ...matching.filter(({ displayText }) => displayText !== input),
  ];
}
