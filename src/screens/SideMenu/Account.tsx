import { ScrollView, StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { useCompanyKeys, useLoggedInUser, useSession } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { fontSize } from '@/styles/fontSize';
import { pageStyles } from './pageStyles';

/** The signed-in user, the company key and the office. */
export function Account() {
  const facts = [
    ['Username', useSession().username],
    ['Company Key', useCompanyKeys().selected],
    ['Office', useLoggedInUser().office?.name],
  ];
  return (
    <ScrollView style={pageStyles.page} contentContainerStyle={styles.facts}>
      {facts.map(
        ([label, value]) =>
          value && (
            <View key={label}>
              <QavText style={styles.label}>{label}</QavText>
              <QavText style={styles.value}>{value}</QavText>
            </View>
          ),
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  facts: { gap: 20, padding: 20 },
  label: { fontSize: fontSize.heading11, color: siteColors.darkGrey },
  value: { fontSize: fontSize.heading8, color: siteColors.black },
});
