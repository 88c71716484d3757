import { useState } from 'react';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { PROPERTY_FIGURES } from '@/foundation/constants/stepKeys';
import { StepPage } from '../../shared/StepPage';
import { AddressLines } from '../Address/AddressLines';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { blanks, LargeChoice, LargeFigure } from './LargeFigure';
import { figuresOf, typedPrice, typedSquareFeet } from './propertyFacts';
import { YearList } from './YearList';

type Figures = ReturnType<typeof figuresOf>;

/** The step that asks for the size, the year and the price of the property. */
export function PropertyInfoStep(props: OrderStepProps) {
  const { isEdit, order, save, goOn } = useOrderStep(PROPERTY_FIGURES, props);
  const currency = useCurrencyLabel();
  // Kept as typed: the draft's price is shown rounded, which would swallow a decimal point.
  const [typed, setTyped] = useState<Partial<Figures>>();
  const [isYearOpen, setYearOpen] = useState(false);
  const figures = { ...figuresOf(order.PROPERTY_INFO, currency), ...typed };

  const change = (figure: keyof Figures, value: string | undefined) => {
    if (value === undefined || value === figures[figure]) return;
    setTyped({ ...typed, [figure]: value });
    save({ ...figures, [figure]: value });
  };
  const { address1, city, state, zipcode, country } = order.PROPERTY_ADDRESS;
  return (
    <StepPage
      title="Property info"
      above={
        address1 ? (
          <AddressLines
            street={address1}
            city={city}
            state={state?.label}
            zip={zipcode}
            country={country || 'United States'}
          />
        ) : null
      }
      isEdit={isEdit}
      canFinish={isEdit ? typed !== undefined : Boolean(figures.sqft && figures.yearBuilt)}
      onFinish={goOn}
    >
      <LargeFigure
        title="Square feet"
        value={figures.sqft}
        placeholder={blanks(5)}
        keyboardType="numeric"
        maxLength={6}
        onChangeText={(text) => change('sqft', typedSquareFeet(text))}
      />
      <LargeChoice
        title="Year built"
        value={figures.yearBuilt}
        placeholder={blanks(4)}
        onPress={() => setYearOpen(true)}
      />
      <LargeFigure
        title="Sales price"
        value={figures.salesPrice}
        placeholder={`${currency} ${blanks(4)}`}
        keyboardType="numeric"
        maxLength={11}
        onChangeText={(text) => change('salesPrice', typedPrice(text, currency))}
      />
      <YearList
        isOpen={isYearOpen}
        onClose={() => setYearOpen(false)}
        value={figures.yearBuilt}
        onValueChange={(year) => change('yearBuilt', year)}
      />
    </StepPage>
  );
}
