import { useRef } from 'react';
import { type KeyboardTypeOptions, StyleSheet, View } from 'react-native';
import { SpokenBox } from '@/components/display/SpokenBox';
import { Icon } from '@/components/icons/Icon';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { MaskTextInput } from '@/components/inputs/MaskTextInput';
import { PostalCodeField } from '@/components/inputs/PostalCodeField';
import type { InputHandle } from '@/components/inputs/QavInput';
import { SelectField } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { COMPANY_NAME_REQUIRED_ERROR_MESSAGE } from '@/foundation/constants/texts';
import { type CompanyEntry, lacksContact, type StatePickerEntry } from '@/orders/drafts/titleCompany';
import { siteColors } from '@/styles/appColors';

interface FieldProps {
  label: string;
  text?: string;
  keyboardType?: KeyboardTypeOptions;
  onChangeText: (text: string) => void;
}

const Field = (props: FieldProps) => <LabelledInputText {...props} inputRef={useRef<InputHandle>(null)} />;

interface PACCompanyInfoProps {
  company: CompanyEntry;
  states: StatePickerEntry[];
  onChange: (company: CompanyEntry) => void;
}

/** The form of a title company or closing entity. */
export function PACCompanyInfo({ company, states, onChange }: PACCompanyInfoProps) {
  const bound = (field: Exclude<keyof CompanyEntry, 'state' | 'validation'>) => ({
    text: company[field] ?? '',
    onChangeText: (text: string) =>
      onChange({ ...company, [field]: text, ...(field === 'name' && { validation: text === '' }) }),
  });
  const { state } = company;
  return (
    <View style={styles.form}>
      <Field label="Name (Title Company/Closing Entity)" {...bound('name')} />
      {company.validation && (
        <SpokenBox message={COMPANY_NAME_REQUIRED_ERROR_MESSAGE} style={styles.error}>
          <Icon name="MaterialIcons/error-outline" size={18} color={siteColors.darkRed} />
          <QavText type={BODY_REGULAR} style={styles.errorText}>
            {COMPANY_NAME_REQUIRED_ERROR_MESSAGE}
          </QavText>
        </SpokenBox>
      )}
      <MaskTextInput label="Phone" {...bound('phone')} />
      <Field label="Email" keyboardType="email-address" {...bound('email')} />
      {lacksContact(company) && (
        <QavText type={LABEL_REGULAR_ITALIC}>A new company needs a phone and a valid email.</QavText>
      )}
      <Field label="Street Address" {...bound('address1')} />
      <Field label="Apartment, Suite, Floor" {...bound('address2')} />
      <Field label="City" {...bound('city')} />
      <SelectField
        label="State"
        placeholder="Select a state..."
        items={states}
        // the state of a loaded order is its own record, whose `id` is the UUID
        value={String(state?.value ?? state?.id ?? '')}
        onValueChange={(chosen) =>
          onChange({ ...company, state: states.find(({ value }) => value === chosen) })
        }
      />
      <PostalCodeField {...bound('zipcode')} />
      <Field label="Officer Name" {...bound('contact')} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
  error: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  errorText: { color: siteColors.darkRed },
});
