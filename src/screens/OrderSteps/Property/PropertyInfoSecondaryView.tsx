import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import type { Titled } from '@/components/buttons/TitleCard';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { AddSvg } from '@/components/icons/AddSvg';
import { Icon } from '@/components/icons/Icon';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, TITLE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../stepStyles';
import { ACCESS_CODES, type AccessCodes } from './propertyFacts';

/** Stands for a value that is not given. */
export const NOTHING = '---';

const Page = ({ title, children }: { title: string; children: ReactNode }) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    keyboardDismissMode="on-drag"
    contentContainerStyle={stepStyles.content}
  >
    <QavText role="heading" type={TITLE}>
      {title}
    </QavText>
    {children}
  </ScrollView>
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
      {choices.map((choice) => {
        const isChosen = choice.id === chosenId;
        return (
          <Pressable
            key={choice.id}
            role="radio"
            aria-checked={isChosen}
            onPress={() => (isChosen ? onClear() : onChoose(choice))}
            style={[styles.row, isChosen && styles.chosen]}
          >
            <QavText
              type={ORDER_DETAILS_CARD_VALUE}
              selectable={false}
              style={[styles.name, isChosen && styles.chosenName]}
            >
              {choice.title}
            </QavText>
            {isChosen ? (
              <Icon name="MaterialIcons/check" color={siteColors.darkBlue} />
            ) : (
              <AddSvg fill={siteColors.darkerGrey} />
            )}
          </Pressable>
        );
      })}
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

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: siteColors.transparent,
    borderBottomColor: siteColors.borderGreyE9,
  },
  chosen: {
    borderRadius: 8,
    borderColor: siteColors.blue500,
    borderBottomColor: siteColors.blue500,
    backgroundColor: siteColors.veryLightBlue,
  },
  name: { flex: 1 },
  chosenName: { color: siteColors.darkBlue },
});
