import { type ComponentProps, useEffect, useState } from 'react';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { Flex } from '#design/Flex';
import { Magnifier } from '#design/Icon';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { FieldCheckbox, FieldInput, FieldTextArea } from '#shared/components/Field';
import { FieldSelect, FieldSelectAsync } from '#shared/components/FieldSelect';
import { requiredField, Validation, type Validator } from '#shared/components/Validation';
import { type City, cities, findCities } from '../cities';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Forms',
  group: 'Tables and forms',
  Component: () => (
    <>
      <Example
        title="A form"
        note="Messages appear when the form is submitted; from then on each follows what is typed."
      >
        <Flex flexWrap="wrap" alignItems="flex-start" gap={4}>
          <Validation>{({ validator }) => <AccessForm id="access-form" validator={validator} />}</Validation>
          <Validation>{({ validator }) => <AccessForm validator={validator} isSubmitted />}</Validation>
        </Flex>
      </Example>
      <Example title="Text fields">
        <Flex flexWrap="wrap" alignItems="flex-start" gap={3}>
          <Validation>
            <FieldInput label="With a helper text" helperText="Its proxy's address" width={240} />
            <FieldInput label="Marked as erroneous" markAsError icon={Magnifier} width={240} />
            <FieldInput label="Read-only" readonly defaultValue="north.example" width={240} />
            <FieldInput label="Disabled" disabled size="small" width={240} />
            <FieldTextArea
              label="Several lines"
              tooltipContent="Your reviewers read this first."
              width={240}
            />
          </Validation>
        </Flex>
      </Example>
      <Example title="Check boxes">
        {(['large', 'small'] as const).map((size) => (
          <Stack key={size} gap={0}>
            <Choice size={size} defaultChecked />
            <Choice size={size} readOnly />
            <Choice size={size} disabled />
          </Stack>
        ))}
      </Example>
    </>
  ),
};

function Choice(props: Omit<ComponentProps<typeof FieldCheckbox>, 'label'>) {
  return <FieldCheckbox label="Forward my keys" helperText="The server can use them for you." {...props} />;
}

interface AccessFormProps {
  id?: string;
  validator: Validator;
  isSubmitted?: boolean;
}

function AccessForm({ id, validator, isSubmitted = false }: AccessFormProps) {
  const [address, setAddress] = useState('');
  const [reason, setReason] = useState('');
  const [office, setOffice] = useState<City | null>(null);
  const [sites, setSites] = useState<readonly City[]>([]);
  const [isSent, setIsSent] = useState(false);
  useEffect(() => {
    if (isSubmitted) validator.validate();
  }, [isSubmitted, validator]);

  return (
    <form
      id={id}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        setIsSent(validator.validate());
      }}
      style={{ width: 360 }}
    >
      <FieldInput
        label="Cluster address"
        required
        placeholder="varnek.example"
        helperText="Ask an administrator if you don't know it."
        rule={requiredField('Enter the address of a cluster')}
        value={address}
        onChange={(event) => setAddress(event.target.value)}
      />
      <FieldSelect
        label="Office"
        required
        options={cities}
        rule={requiredField('Choose an office')}
        value={office}
        onChange={setOffice}
      />
      <FieldSelectAsync
        label="Sites"
        isMulti
        closeMenuOnSelect={false}
        loadOptions={findCities}
        rule={requiredField('Choose at least one site')}
        value={sites}
        onChange={setSites}
      />
      <FieldTextArea
        label="Reason"
        rule={requiredField('Tell your reviewers why')}
        value={reason}
        onChange={(event) => setReason(event.target.value)}
      />
      <Flex gap={2} alignItems="center">
        <ButtonPrimary type="submit">Send</ButtonPrimary>
        <ButtonSecondary onClick={() => validator.reset()}>Hide messages</ButtonSecondary>
        {isSent && <Text>Sent</Text>}
      </Flex>
    </form>
  );
}
