import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import type { Titled } from '@/components/buttons/TitleCard';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { FormScroll } from '@/components/inputs/FormScroll';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { QavText } from '@/components/text/QavText';
import { TITLE } from '@/foundation/constants/componentTypes';
import { useSheetInput } from '../../shared/sheetInput';
import { stepStyles } from '../../shared/stepStyles';
import { ChoiceRow } from '../ChoiceRow';
import { ACCESS_CODES, type AccessCodes } from './propertyFacts';

/** Stands for a value that is not given. */
export const NOTHING = '---';

const Page = ({ title, children }: { title: string; children: ReactNode }) => (
  <FormScroll keyboardDismissMode="on-drag" contentContainerStyle={stepStyles.content}>
    <QavText role="heading" type={TITLE}>
      {title}
    </QavText>
    {children}
  </FormScroll>
);

interface PickListProps {
  title: string;
  choices: readonly Titled<string>[];
  chosenId?: string;
  onChoose: (choice: Titled<string>) => void;
  /** The chosen row was tapped. */
  onClear: () => void;
}

export const PickList = ({ title, choices, chosenId, onChoose, onClear }: PickListProps) => (
  <Page title={title}>
    <View role="radiogroup" aria-label={title}>
      {choices.map((choice) => (
        <ChoiceRow
          key={choice.id}
          title={choice.title}
          isChosen={choice.id === chosenId}
          onPress={() => (choice.id === chosenId ? onClear() : onChoose(choice))}
        />
      ))}
    </View>
  </Page>
);

interface AccessCodeFormProps {
  title: string;
  initial: AccessCodes;
  onDone: (codes: AccessCodes) => void;
}

export function AccessCodeForm({ title, initial, onDone }: AccessCodeFormProps) {
  const [codes, setCodes] = useState(initial);
  useSheetInput(codes !== initial);
  const hasKeyboard = useKeyboardHeight() > 0;
  return (
    <View style={stepStyles.page}>
      <Page title={title}>
        {ACCESS_CODES.map(({ key, name }) => (
          <LabelledInputText
            key={key}
            label={name}
            text={codes[key]}
            placeholder={NOTHING}
            keyboardType="numeric"
            onChangeText={(code) => setCodes({ ...codes, [key]: code })}
          />
        ))}
      </Page>
      {!hasKeyboard && <FooterButton label="Done" action={() => onDone(codes)} />}
    </View>
  );
}
