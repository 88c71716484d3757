import { type RefObject, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { KeyboardRoom } from '@/components/display/KeyboardRoom';
import { NothingFound } from '@/components/display/NothingFound';
import { AddSvg } from '@/components/icons/AddSvg';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { SearchBar } from '@/components/inputs/SearchBar';
import { BottomSheetRBSheet, type SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SUB_TITLE } from '@/foundation/constants/componentTypes';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { filterByName } from '@/people/filterByName';
import type { OfficeUser } from '@/session/records';
import { isInspectorAssigned } from '@/store/orders/changes/reassignOrder';
import { siteColors } from '@/styles/appColors';
import { svgIcons } from '@/styles/icons';
import { sheetCorners } from '@/styles/sheetCorners';
import { useInspectors } from '../OrderSteps/People/useInspectors';

interface InspectorsProps {
  order: InspectionDetail | undefined;
  onChoose: (inspector: OfficeUser) => void;
}

interface ReassignSheetProps extends InspectorsProps {
  sheet: RefObject<SheetHandle | null>;
}

/** Lets the user hand an order to another inspector. */
export const ReassignSheet = ({ sheet, ...inspectors }: ReassignSheetProps) => (
  <BottomSheetRBSheet
    refRBSheet={sheet}
    aria-label="Reassign Inspector"
    height={550}
    isKeyboardAvoidViewEnable={false}
    containerStyle={sheetCorners}
  >
    <View style={styles.cross}>
      <CrossButton onPress={() => sheet.current?.close()} />
    </View>
    <QavText role="heading" type={SUB_TITLE} style={styles.title}>
      Reassign Inspector
    </QavText>
    <Inspectors {...inspectors} />
  </BottomSheetRBSheet>
);

function Inspectors({ order, onChoose }: InspectorsProps) {
  const [wanted, setWanted] = useState('');
  const found = filterByName(useInspectors(), wanted);
  return (
    <>
      <View style={styles.search}>
        <SearchBar
          onSearch={setWanted}
          placeholder="Search for inspector (Min 3 characters)"
          style={styles.bar}
        />
      </View>
      <View style={styles.list}>
        <KeyboardRoom>
          <ScrollView keyboardShouldPersistTaps="handled">
            {found.map((user) => {
              const isAssigned = isInspectorAssigned(order, user);
              const name = `${user.first ?? ''} ${user.last ?? ''}`;
              return (
                <Pressable
                  key={user.intId}
                  role="button"
                  aria-label={isAssigned ? `${name}, assigned` : name}
                  disabled={isAssigned}
                  onPress={() => onChoose(user)}
                  style={({ pressed }) => [styles.row, pressed && styles.pressed]}
                >
                  <QavText type={BODY_REGULAR} selectable={false} style={styles.name}>
                    {name}
                  </QavText>
                  {isAssigned ? (
                    <SvgIcon xml={svgIcons.greenSolidCheck} width={20} height={20} />
                  ) : (
                    <AddSvg fill={siteColors.blue500} />
                  )}
                </Pressable>
              );
            })}
            {found.length === 0 && <NothingFound text="No record found." />}
          </ScrollView>
        </KeyboardRoom>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  cross: { alignItems: 'flex-end' },
  title: { textAlign: 'center' },
  search: {
    marginTop: 12,
    marginHorizontal: -12,
    paddingHorizontal: 16,
    backgroundColor: siteColors.lightGrey,
  },
  bar: { marginVertical: 16 },
  list: { height: 375 },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 8,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.borderGreyE9,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  name: { flex: 1, fontSize: 16 },
});
