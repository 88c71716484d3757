import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomMaskInputText } from '@/components/inputs/CustomMaskInputText';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { FormSheet } from '../../shared/FormSheet';
import { StepPage } from '../../shared/StepPage';
import type { OrderStepProps } from '../useOrderStep';
import { AccessCodeForm, NOTHING, PickList } from './PropertyInfoSecondaryView';
import { codesInWords } from './propertyFacts';
import { usePropertyInfo } from './usePropertyInfo';
import { YearList } from './YearList';

/** The titles of the views that open over the editor, by the step that each one answers. */
const VIEWS = {
  TYPE_OF_INSPECTION: 'Property Type',
  FOUNDATION_TYPE: 'Foundation',
  PROPERTY_ACCESS: 'Access Code',
  UTILITIES_ON: 'Utilities On?',
  CLIENT_PRESENT: 'Client Present?',
  OCCUPIED: 'Occupied?',
};
type SecondaryView = keyof typeof VIEWS;

/** One page for everything about the property but its address. */
export function PropertyInfo(props: OrderStepProps) {
  const property = usePropertyInfo(props);
  const { chosen, figures, setFigure } = property;
  // The view stays while its sheet closes.
  const [{ view, isOpen }, setSheet] = useState({ view: 'PROPERTY_ACCESS' as SecondaryView, isOpen: false });
  const close = () => setSheet({ view, isOpen: false });
  const [isYearOpen, setYearOpen] = useState(false);

  const row = (opens: SecondaryView, label = VIEWS[opens]) => (
    <LabelledInputText
      label={label}
      text={opens === 'PROPERTY_ACCESS' ? codesInWords(property.codes) : chosen[opens].title || NOTHING}
      disableTouch
      rightIcon
      onClick={() => setSheet({ view: opens, isOpen: true })}
    />
  );
  const number = { placeholder: NOTHING, keyboardType: 'numeric', containerStyle: styles.half } as const;
  return (
    <StepPage title="Property Info" isEdit onFinish={property.finish}>
      {row('TYPE_OF_INSPECTION')}
      {row('FOUNDATION_TYPE')}
      <View style={styles.pair}>
        <CustomMaskInputText
          {...number}
          label="Square Footage"
          text={figures.sqft}
          mask={{ delimiter: ',' }}
          onChangeText={(digits) => setFigure('sqft', digits)}
        />
        <CustomMaskInputText
          {...number}
          label="Sale Price"
          text={figures.salesPrice}
          mask={{ prefix: `${property.currency} `, delimiter: ',' }}
          onChangeText={(digits) => setFigure('salesPrice', digits)}
        />
      </View>
      <View style={styles.pair}>
        <LabelledInputText
          {...number}
          label="Year Built"
          text={figures.yearBuilt}
          disableTouch
          onClick={() => setYearOpen(true)}
        />
        <LabelledInputText
          {...number}
          label="Age"
          text={property.age}
          maxLength={3}
          onChangeText={property.typeAge}
        />
      </View>
      {row('PROPERTY_ACCESS')}
      {row('UTILITIES_ON', 'Utilities on')}
      {row('CLIENT_PRESENT', 'Client present?')}
      {row('OCCUPIED')}

      <YearList
        isOpen={isYearOpen}
        onClose={() => setYearOpen(false)}
        value={figures.yearBuilt}
        onValueChange={property.chooseYear}
      />
      <FormSheet name={VIEWS[view]} isOpen={isOpen} onClose={close} hasArrow head={null}>
        {view === 'PROPERTY_ACCESS' ? (
          <AccessCodeForm
            title={VIEWS[view]}
            initial={property.codes}
            onDone={(codes) => {
              property.setCodes(codes);
              close();
            }}
          />
        ) : (
          <PickList
            title={VIEWS[view]}
            choices={property.choices[view]}
            chosenId={chosen[view].id}
            onClear={() => property.choose(view, {})}
            onChoose={(choice) => {
              property.choose(view, choice);
              close();
            }}
          />
        )}
      </FormSheet>
    </StepPage>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
});
