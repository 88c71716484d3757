import { ScrollView, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { TextLink } from '@/components/buttons/TextLink';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { PAC_SERVICE_NAME } from '@/foundation/constants/appConstants';
import * as looks from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../../shared/stepStyles';
import type { OrderStepProps } from '../useOrderStep';
import { type ServiceRow, usePackagesAndServices } from './usePackagesAndServices';

/** The step that chooses at most one package and any number of services. */
export function PackagesAndServices(props: OrderStepProps) {
  const { isEdit, isPacAdded, selectedPackage, packages, services, choosePackage, toggleService, finish } =
    usePackagesAndServices(props);
  const currencyLabel = useCurrencyLabel();
  return (
    <View style={stepStyles.page}>
      <ScrollView contentContainerStyle={stepStyles.content}>
        <QavText role="heading" type={looks.TITLE}>
          Select package and services
        </QavText>
        <View style={stepStyles.cards}>
          <View>
            <QavText role="heading" type={looks.SUB_TITLE_SEMI_BOLD}>
              Packages
            </QavText>
            {selectedPackage ? (
              <TextLink text="Change a package" onPress={() => choosePackage(null)} />
            ) : (
              <QavText type={looks.LABEL_REGULAR_ITALIC}>Choose a package</QavText>
            )}
          </View>
          {packages.map((item) => (
            <PackageCard
              key={item.id}
              name={item.name}
              isChosen={Boolean(selectedPackage)}
              onPress={() => !selectedPackage && choosePackage(item)}
            />
          ))}
        </View>
        <View style={stepStyles.cards}>
          <View>
            <QavText role="heading" type={looks.SUB_TITLE_SEMI_BOLD}>
              Additional Services
            </QavText>
            <QavText type={looks.LABEL_REGULAR_ITALIC}>Select all that apply</QavText>
          </View>
          {services.map((row) => (
            <ServiceCard
              key={row.service.id}
              {...row}
              currencyLabel={currencyLabel}
              onPress={() => toggleService(row.service)}
            />
          ))}
        </View>
      </ScrollView>
      <FooterButton label={isEdit && !isPacAdded ? 'Done' : 'Next'} action={finish} />
    </View>
  );
}

interface PackageCardProps {
  name?: string;
  isChosen: boolean;
  onPress: () => void;
}

const PackageCard = ({ name, isChosen, onPress }: PackageCardProps) => (
  <PressableChoice
    role="radio"
    aria-checked={isChosen}
    onPress={onPress}
    style={[stepStyles.card, isChosen && stepStyles.chosenCard]}
  >
    <Icon
      name={isChosen ? 'MaterialIcons/check' : 'MaterialIcons/add-circle-outline'}
      color={siteColors.blue500}
    />
    <QavText type={looks.ORDER_DETAILS_CARD_KEY} selectable={false} style={styles.shrinking}>
      {name}
    </QavText>
  </PressableChoice>
);

function ServiceCard(props: ServiceRow & { currencyLabel: string; onPress: () => void }) {
  const { service, isSelected, isIncluded, isLocked, currencyLabel, onPress } = props;
  const isOnOrder = isSelected || isIncluded;
  const box = isSelected ? 'MaterialIcons/check-box' : 'MaterialIcons/check-box-outline-blank';
  const hasBanknote = currencyLabel === '$' && service.name?.toLowerCase() === PAC_SERVICE_NAME.toLowerCase();
  return (
    <PressableChoice
      role="checkbox"
      aria-checked={isOnOrder}
      disabled={isLocked}
      onPress={onPress}
      style={[stepStyles.card, isOnOrder && stepStyles.chosenCard]}
    >
      <Icon
        name={isIncluded ? 'MaterialIcons/check' : box}
        color={isOnOrder && !isLocked ? siteColors.blue500 : siteColors.mediumGrey}
      />
      <View style={styles.shrinking}>
        <QavText type={looks.ORDER_DETAILS_CARD_KEY} selectable={false} style={isLocked && styles.locked}>
          {service.name}
        </QavText>
        {isIncluded && (
          <QavText type={looks.LABEL_REGULAR_ITALIC} selectable={false}>
            *Included in package
          </QavText>
        )}
      </View>
      {hasBanknote && <Icon name="MaterialIcons/local-atm" color={siteColors.mediumGreen} />}
    </PressableChoice>
  );
}

const styles = StyleSheet.create({ shrinking: { flexShrink: 1 }, locked: { color: siteColors.mediumGrey } });
