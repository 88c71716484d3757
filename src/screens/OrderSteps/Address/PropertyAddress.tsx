import { useNavigation } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { PROPERTY_ADDRESS } from '@/foundation/constants/stepKeys';
import { StepPage } from '../../shared/StepPage';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { AddressSearch } from './AddressSearch';
import { PropertyAddressManual } from './PropertyAddressManual';
import { useOrderAddress } from './useOrderAddress';

/** The step that asks where the property is: searched for, or typed. */
export function PropertyAddress(props: OrderStepProps) {
  const navigation = useNavigation();
  const { isOnline } = use(GlobalContext);
  const { isEdit, isInSheet, order, save, goOn } = useOrderStep(PROPERTY_ADDRESS, props);
  const form = useOrderAddress(order.PROPERTY_ADDRESS, save);

  // Back at this step of a new order, the form shows the address, also one that came from the search.
  const isKnown = !isEdit && Boolean(order.PROPERTY_ADDRESS.address1);
  const [isManual, setManual] = useState(!isOnline || isKnown || (isEdit && !isInSheet));
  useEffect(() => navigation.addListener('focus', () => isKnown && setManual(true)), [navigation, isKnown]);
  useEffect(() => {
    if (!isOnline) setManual(true);
  }, [isOnline]);

  return (
    <StepPage
      title="Property address"
      isEdit={isEdit}
      canFinish={isManual && (isEdit || form.isComplete)}
      onFinish={goOn}
    >
      <View style={styles.head}>
        <QavText type={SUB_TITLE_SEMI_BOLD}>{isManual ? 'Add address manually' : 'Search address'}</QavText>
        {isOnline && (
          <TextLink
            text={isManual ? 'Search address' : '+ Add address manually'}
            onPress={() => setManual(!isManual)}
          />
        )}
      </View>
      {isManual ? (
        <PropertyAddressManual {...form} />
      ) : (
        <AddressSearch
          onChoose={(found) => {
            form.takeFound(found);
            goOn();
          }}
        />
      )}
    </StepPage>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
});
