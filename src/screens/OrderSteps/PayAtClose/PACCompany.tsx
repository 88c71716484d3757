import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { TextLink } from '@/components/buttons/TextLink';
import { NothingFound } from '@/components/display/NothingFound';
import { FormScroll } from '@/components/inputs/FormScroll';
import { SearchBar } from '@/components/inputs/SearchBar';
import { QavText } from '@/components/text/QavText';
import * as looks from '@/foundation/constants/componentTypes';
import { PAC_COMPANY } from '@/foundation/constants/stepKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import {
  type CompanyEntry,
  companyEntryOf,
  lacksContact,
  searchPACCompany,
  statePickerEntries,
} from '@/orders/drafts/titleCompany';
import { useStateList, useTitleCompanyList } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../../shared/stepStyles';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { ClosingDate } from './ClosingDate';
import { PACCompanyInfo } from './PACCompanyInfo';

/** The step that records who pays at the closing, and when that is. Every change is saved at once. */
export function PACCompany(props: OrderStepProps) {
  const { isEdit, order, save, saveSteps, goOn } = useOrderStep(PAC_COMPANY, props);
  const companies = useTitleCompanyList();
  const states = statePickerEntries(useStateList());
  const company = order.PAC_COMPANY ?? {};
  const [showsForm, setShowsForm] = useState(Boolean(company.id || company.name));
  const [search, setSearch] = useState('');

  const openForm = (entry: CompanyEntry | null) => {
    save(entry);
    setSearch('');
    setShowsForm(true);
  };
  const head = (
    <View style={styles.head}>
      <QavText role="heading" type={looks.TITLE}>
        Pay At Close
      </QavText>
      <QavText role="heading" type={looks.SUB_TITLE_SEMI_BOLD}>
        Closing date
      </QavText>
      <ClosingDate
        date={order.PAC_CLOSING_DATE.PACClosingDate}
        onChange={(day) => saveSteps({ PAC_CLOSING_DATE: { PACClosingDate: day?.format(DATETIME_FORMAT) } })}
      />
      <View>
        <QavText role="heading" type={looks.SUB_TITLE_SEMI_BOLD}>
          {showsForm ? 'Title company or closing entity info' : 'Select title company or closing entity'}
        </QavText>
        {showsForm ? (
          <TextLink text="See existing title companies and entities" onPress={() => setShowsForm(false)} />
        ) : (
          <>
            <TextLink text="Add new company or entity" onPress={() => openForm(null)} />
            <SearchBar
              placeholder="Search existing (Min 3 characters)"
              onSearch={setSearch}
              style={styles.search}
            />
          </>
        )}
      </View>
    </View>
  );

  return (
    <View style={stepStyles.page}>
      {showsForm ? (
        <FormScroll contentContainerStyle={stepStyles.content}>
          {head}
          <PACCompanyInfo company={company} states={states} onChange={save} />
        </FormScroll>
      ) : (
        <FlatList
          data={searchPACCompany(companies ?? [], search)}
          keyExtractor={({ id }) => id}
          renderScrollComponent={(props) => <FormScroll {...props} />}
          contentContainerStyle={[stepStyles.content, styles.list]}
          ListHeaderComponent={head}
          ListEmptyComponent={<NothingFound text="No record found." />}
          renderItem={({ item }) => (
            <View style={styles.row}>
              <QavText type={looks.ORDER_DETAILS_CARD_VALUE} style={styles.name}>
                {item.name}
              </QavText>
              <QavButtonWithMinimumWidth
                type={looks.OUTLINE}
                text="select"
                aria-label={`select ${item.name}`}
                onPress={() => openForm(companyEntryOf(item, states))}
              />
            </View>
          )}
        />
      )}
      <FooterButton
        label={isEdit ? 'Done' : 'Next'}
        disabled={lacksContact(company)}
        // the form says what is missing
        action={() => (company.validation ? setShowsForm(true) : goOn())}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: 16 },
  search: { marginVertical: 8 },
  list: { gap: 0 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.lightGrey,
  },
  name: { flex: 1 },
});
