import { type ReactNode, useState } from 'react';
import { LayoutAnimation, Pressable, StyleSheet, View } from 'react-native';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { TextLink } from '@/components/buttons/TextLink';
import { discountText, isPayAtCloseFee } from '@/components/display/feeTableRows';
import { PayAtCloseLabel } from '@/components/display/PayAtCloseLabel';
import { Icon } from '@/components/icons/Icon';
import type { TextType } from '@/components/inputs/typedText';
import { QavText } from '@/components/text/QavText';
import * as looks from '@/foundation/constants/componentTypes';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import {
  type AppliedCoupon,
  appliedCoupons,
  type FeeSummaryItem,
  getSelectedPrice,
} from '@/orders/fees/priceHelpers';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../../shared/stepStyles';
import type { FeeList } from './useFeeList';

export const FeeName = ({ name, type }: { name: string; type: TextType }) => (
  <View style={styles.name}>
    <QavText type={type} selectable={false} style={styles.shrinking}>
      {name}
    </QavText>
    {isPayAtCloseFee(name ?? '') && <PayAtCloseLabel />}
  </View>
);

interface CardProps {
  isMarked: boolean;
  onPress: () => void;
  children: ReactNode;
}

const Card = ({ isMarked, onPress, children }: CardProps) => (
  <Pressable role="button" onPress={onPress} style={[stepStyles.card, isMarked && stepStyles.chosenCard]}>
    <View style={styles.lines}>{children}</View>
    <Icon name="MaterialIcons/navigate-next" color={siteColors.darkGrey} />
  </Pressable>
);

interface FeeCardProps {
  fee: FeeSummaryItem;
  currencyLabel: string;
  onPress: (id: string) => void;
}

export function FeeCard({ fee, currencyLabel, onPress }: FeeCardProps) {
  const price = getSelectedPrice(fee);
  return (
    <Card isMarked={price !== 0} onPress={() => onPress(fee.id)}>
      <FeeName name={fee.name} type={looks.ORDER_DETAILS_CARD_KEY} />
      {fee.coupons.some(({ applied }) => applied) && (
        <QavText type={looks.LABEL_REGULAR_ITALIC} selectable={false}>
          Coupon(s) applied below
        </QavText>
      )}
      <QavText type={looks.ORDER_DETAILS_CARD_VALUE} selectable={false} style={price === 0 && styles.add}>
        {price === 0 ? 'Add amount' : showNegativePriceFormat(price, currencyLabel)}
      </QavText>
    </Card>
  );
}

interface AppliedCouponCardProps extends AppliedCoupon {
  currencyLabel: string;
  onPress: () => void;
}

const AppliedCouponCard = ({ fee, coupon, discount, currencyLabel, onPress }: AppliedCouponCardProps) => (
  <Card isMarked={discount >= 0} onPress={onPress}>
    <QavText type={looks.ORDER_DETAILS_CARD_KEY} selectable={false}>
      {coupon.name}
    </QavText>
    <QavText type={looks.LABEL_REGULAR_ITALIC} selectable={false}>
      {coupon.percentage
        ? `${Math.round(Number(coupon.amount))}% discount applied to ${fee.name}`
        : `Applied to ${fee.name}`}
    </QavText>
    <QavText type={looks.ORDER_DETAILS_CARD_VALUE} selectable={false}>
      {discountText(discount, currencyLabel)}
    </QavText>
  </Card>
);

interface AppliedCouponsProps {
  fees: readonly FeeSummaryItem[];
  currencyLabel: string;
  onPress: (applied: AppliedCoupon) => void;
}

export function AppliedCoupons({ fees, currencyLabel, onPress }: AppliedCouponsProps) {
  const coupons = appliedCoupons(fees);
  if (coupons.length === 0) return null;
  return (
    <View style={stepStyles.cards}>
      <QavText role="heading" type={looks.SUB_TITLE_SEMI_BOLD}>
        Coupons
      </QavText>
      {coupons.map((applied) => (
        <AppliedCouponCard
          key={`${applied.fee.id} ${applied.coupon.id}`}
          {...applied}
          currencyLabel={currencyLabel}
          onPress={() => onPress(applied)}
        />
      ))}
    </View>
  );
}

interface ApplyButtonProps {
  /** What is applied, for screen readers. */
  what: string;
  isApplied: boolean;
  onPress: () => void;
}

export const ApplyButton = ({ what, isApplied, onPress }: ApplyButtonProps) =>
  isApplied ? (
    <View role="status" style={styles.applied}>
      <Icon name="MaterialIcons/check" size={20} color={siteColors.qavGreen} />
      <QavText type={looks.BODY_SEMI_BOLD} style={styles.appliedText}>
        Applied
      </QavText>
    </View>
  ) : (
    <QavButtonWithMinimumWidth
      type={looks.OUTLINE}
      text="APPLY"
      aria-label={`APPLY ${what}`}
      buttonStyle={styles.apply}
      onPress={onPress}
    />
  );

type PackagePricingCardProps = NonNullable<FeeList['packagePricing']> & {
  currencyLabel: string;
  /** No badge, and a link in place of the button. */
  isPlain?: boolean;
};

export function PackagePricingCard({
  name,
  amount,
  isApplied,
  apply,
  currencyLabel,
  isPlain,
}: PackagePricingCardProps) {
  const [showsDetails, setShowsDetails] = useState(false);
  const togglePackageFeesDetail = () => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setShowsDetails(!showsDetails);
  };
  return (
    <View style={[stepStyles.card, styles.package]}>
      {!isPlain && (
        <View style={[styles.badge, currencyLabel === '$' && styles.dollarBadge]}>
          {currencyLabel === '$' && (
            <Icon name="MaterialIcons/attach-money" size={20} color={siteColors.white} />
          )}
        </View>
      )}
      <View style={styles.lines}>
        <QavText type={looks.ORDER_DETAILS_CARD_KEY}>Use package pricing</QavText>
        {showsDetails && <QavText type={looks.BODY_REGULAR}>{`${name} (${currencyLabel}${amount})`}</QavText>}
        <TextLink text={showsDetails ? 'Hide details' : 'See details'} onPress={togglePackageFeesDetail} />
      </View>
      {isPlain ? (
        <TextLink text="Apply" onPress={apply} />
      ) : (
        <ApplyButton what="package pricing" isApplied={isApplied} onPress={apply} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  name: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  shrinking: { flexShrink: 1 },
  lines: { flex: 1 },
  add: { color: siteColors.blue500, fontSize: 18 },
  apply: { height: 40 },
  applied: { flexDirection: 'row', alignItems: 'center', gap: 4, height: 40 },
  appliedText: { color: siteColors.qavGreen, textTransform: 'uppercase' },
  package: { paddingBottom: 4 },
  badge: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  dollarBadge: { backgroundColor: siteColors.blue500 },
});
