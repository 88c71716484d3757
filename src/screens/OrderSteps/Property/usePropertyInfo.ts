import { useState } from 'react';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { NO, YES } from '@/foundation/constants/appConstants';
import { PROPERTY_INFO } from '@/foundation/constants/stepKeys';
import { dayjs } from '@/foundation/format/dates';
import { fetchOrderTypesFromLocal } from '@/session/optionLists';
import { useFoundationType } from '@/store/selectors';
import { useSheetInput } from '../../shared/sheetInput';
import { choicesOf } from '../choices';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { usePhoneList } from '../usePhoneList';
import { codesOf, figuresOf } from './propertyFacts';

const ANSWERS = [
  { id: '1', title: YES },
  { id: '0', title: NO },
];

/** Everything about the property but its address. Only `finish` writes it to the draft. */
export function usePropertyInfo(props: OrderStepProps) {
  const { order, saveSteps, goOn } = useOrderStep(PROPERTY_INFO, props);
  const currency = useCurrencyLabel();
  const [thisYear] = useState(() => dayjs().year());
  const { TYPE_OF_INSPECTION, FOUNDATION_TYPE, UTILITIES_ON, CLIENT_PRESENT, OCCUPIED } = order;
  const [chosen, setChosen] = useState({
    TYPE_OF_INSPECTION,
    FOUNDATION_TYPE,
    UTILITIES_ON,
    CLIENT_PRESENT,
    OCCUPIED,
  });
  const [codes, setCodes] = useState(() => codesOf(order.PROPERTY_ACCESS));
  const [figures, setFigures] = useState(() => figuresOf(order.PROPERTY_INFO, ''));
  const ageOf = (year: string) => (Number(year) ? String(Math.abs(thisYear - Number(year))) : '');
  const [age, setAge] = useState(() => ageOf(figures.yearBuilt));

  const [opened] = useState([chosen, codes, figures]);
  useSheetInput([chosen, codes, figures].some((part, index) => part !== opened[index]));

  const setFigure = (figure: keyof typeof figures, value: string) =>
    setFigures({ ...figures, [figure]: value });
  return {
    currency,
    chosen,
    choices: {
      TYPE_OF_INSPECTION: choicesOf(usePhoneList(fetchOrderTypesFromLocal)),
      FOUNDATION_TYPE: choicesOf(useFoundationType()),
      UTILITIES_ON: ANSWERS,
      CLIENT_PRESENT: ANSWERS,
      OCCUPIED: ANSWERS,
    },
    /** An empty record takes the choice back. */
    choose: (step: keyof typeof chosen, choice: { id?: string; title?: string }) =>
      setChosen({ ...chosen, [step]: choice }),
    codes,
    setCodes,
    figures,
    setFigure,
    age,
    chooseYear(year: string) {
      setFigure('yearBuilt', year);
      setAge(ageOf(year));
    },
    /** An age of 0 does not change the year: it is what an emptied field gives. */
    typeAge(text: string) {
      if (/\D/.test(text)) return;
      setAge(String(Number(text)));
      if (Number(text)) setFigure('yearBuilt', String(thisYear - Number(text)));
    },
    finish() {
      const isRequiredPropertyAccessCode =
        order.PROPERTY_ACCESS.isRequiredPropertyAccessCode === YES ? YES : NO;
      saveSteps({
        ...chosen,
        PROPERTY_ACCESS: { ...codes, isRequiredPropertyAccessCode },
        PROPERTY_INFO: figuresOf(figures, currency),
      });
      goOn();
    },
  };
}
