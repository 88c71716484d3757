import { useDeferredValue, useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { SearchBar } from '@/components/inputs/SearchBar';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, LABEL_BODY } from '@/foundation/constants/componentTypes';
import { COMPANY_COUNTRY } from '@/foundation/constants/settingKeys';
import { type FoundAddress, searchAddresses } from '@/orders/requests/addressRequests';
import { device } from '@/platform/device';
import { useCompanySettings } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { AddressLines } from './AddressLines';

/** The longest text that the geocoding service takes. */
const LONGEST_TEXT = 256;
/** For a shorter text "No address found" is not shown: the user is still typing. */
const TELLING_LENGTH = 3;

interface AddressSearchProps {
  onChoose: (address: FoundAddress) => void;
  placeholder?: string;
  /** Stands over the suggestions. */
  heading?: string;
}

/** A search field with the addresses that its text suggests. */
export function AddressSearch({ onChoose, placeholder = 'Search address', heading }: AddressSearchProps) {
  const country = useCompanySettings().find(({ key }) => key === COMPANY_COUNTRY)?.value;
  const [typed, setTyped] = useState('');
  const text = useDeferredValue(typed);
  const [answer, setAnswer] = useState<{ text: string; found?: FoundAddress[] }>({ text });
  useEffect(() => {
    let isNewest = true;
    void searchAddresses(text, country).then((found) => isNewest && setAnswer({ text, found }));
    return () => {
      isNewest = false;
    };
  }, [text, country]);

  return (
    <View>
      <SearchBar placeholder={placeholder} maxLength={LONGEST_TEXT} onSearch={setTyped} style={styles.bar} />
      {heading && answer.found?.length ? (
        <QavText role="heading" type={LABEL_BODY} style={styles.heading}>
          {heading}
        </QavText>
      ) : null}
      {answer.found?.map((found, index) => (
        <Pressable
          // biome-ignore lint/suspicious/noArrayIndexKey: suggestions have no identity, and their rows no state
          key={index}
          role="button"
          onPress={() => {
            device.dismissKeyboard();
            onChoose(found);
          }}
          style={({ pressed }) => [styles.row, index > 0 && styles.further, pressed && styles.pressed]}
        >
          <AddressLines
            street={found.address}
            city={found.city}
            state={found.regionCode ?? found.region}
            zip={found.postcode}
            country={found.country}
          />
        </Pressable>
      ))}
      {answer.text.length >= TELLING_LENGTH && !answer.found?.length && (
        <QavText role="status" type={BODY_REGULAR} style={styles.row}>
          {answer.found
            ? 'No address found'
            : 'The search is not available. Please add the address manually.'}
        </QavText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { marginVertical: 0, marginBottom: 4 },
  heading: { marginTop: 12 },
  row: { paddingVertical: 12 },
  further: { borderTopWidth: 1, borderTopColor: siteColors.borderGreyE9 },
  pressed: { backgroundColor: siteColors.lighterBlue },
});
