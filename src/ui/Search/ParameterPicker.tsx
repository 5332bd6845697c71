import { type ReactNode, useEffect } from 'react';
import { Flex } from '#design/Flex';
import { Info, Warning } from '#design/Icon';
import { Text } from '#design/Text';
import { Highlight } from '#shared/components/Highlight';
import { useAsync } from '#shared/hooks/useAsync';
import { type Attempt, makeSuccessAttempt, mapAttempt } from '#shared/libs/attempt';
import type { ActionParameter, ParametrizedAction, Suggestion } from '../services/search/searchAction';
import { IconAndContent } from './IconAndContent';
import { PickerContainer } from './PickerContainer';
import { NonInteractiveItem, ResultList } from './ResultList';
import { type SearchPicker, useSearchContext } from './SearchContext';

export function getParameterPicker(action: ParametrizedAction): SearchPicker {
  return {
    picker: ({ input }) => <ParameterPicker input={input} action={action} />,
    placeholder: action.parameter.placeholder,
  };
}

/** Asks for the one value that an action still needs. */
export function ParameterPicker({ input, action }: { input: ReactNode; action: ParametrizedAction }) {
  const { inputValue, resetInput, changeActivePicker, close, addWindowEventListener } = useSearchContext();
  const { parameter } = action;
  const [suggestionsAttempt, getSuggestions] = useAsync(parameter.getSuggestions);
  useEffect(() => void getSuggestions(), [getSuggestions]);

  // Where any value is allowed, the typed text comes first.
  const typed =
    inputValue && !parameter.allowOnlySuggestions ? [{ value: inputValue, displayText: inputValue }] : [];
  const searched = inputValue.toLocaleLowerCase();
  const matchingSuggestionsAttempt = mapAttempt(suggestionsAttempt, (suggestions) =>
    suggestions.filter(
      ({ displayText }) =>
        displayText.toLocaleLowerCase().includes(searched) && displayText !== typed[0]?.displayText,
    ),
  );
  return (
    <PickerContainer>
      <Flex flex="none" pl={1}>
        {input}
      </Flex>
      <ResultList
        attempts={[makeSuccessAttempt(typed), matchingSuggestionsAttempt]}
        render={({ value, displayText }) => ({
          key: value,
          Component: (
            <Text typography="body2">
              <Highlight text={displayText} keywords={[inputValue]} />
            </Text>
          ),
        })}
        onPick={(suggestion) => {
          action.perform(suggestion);
          resetInput();
          close();
        }}
        onBack={() => changeActivePicker()}
        addWindowEventListener={addWindowEventListener}
        ExtraTopComponent={getSuggestionsMessage({ matchingSuggestionsAttempt, parameter })}
      />
    </PickerContainer>
  );
}

type SuggestionsMessage = {
  matchingSuggestionsAttempt: Attempt<readonly Suggestion[]>;
  parameter: ActionParameter;
};

/** Says why there is nothing to choose from. */
export function getSuggestionsMessage({
  matchingSuggestionsAttempt: { status, data, statusText },
  parameter: { allowOnlySuggestions, noSuggestionsAvailableMessage },
}: SuggestionsMessage): ReactNode {
  if (status === 'error') {
    return (
      <NonInteractiveItem>
        <IconAndContent Icon={Warning} iconColor="warning.main">
          <Text typography="body2">
            Could not fetch suggestions.{!allowOnlySuggestions && ' Type in the desired value to continue.'}
          </Text>
          {statusText}
        </IconAndContent>
      </NonInteractiveItem>
    );
  }
  if (!allowOnlySuggestions || status !== 'success' || data.length > 0) return null;
  return (
    <NonInteractiveItem>
      <IconAndContent Icon={Info} iconColor="text.slightlyMuted">
        <Text typography="body2">{noSuggestionsAvailableMessage}</Text>
      </IconAndContent>
    </NonInteractiveItem>
  );
}
