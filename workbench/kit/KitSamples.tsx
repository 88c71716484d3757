/*
 * Shows the report writer's components on one page, with the sheets that open over it. Buttons set
 * a single `shown` value, which decides whether the name sheet, the photo sheet or the hint is
 * open, and one `close` clears it. Most handlers only change local state or show a toast. The
 * stored lines are the exception, as reordering them edits the report.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { Fonts, Theme } from '../../report_writer/Assets/theme';
import { useSignatureFonts } from '../../report_writer/Assets/useSignatureFonts';
import {
  AddButton,
  BorderLessButton,
  ButtonRow,
  PlainColorButton,
} from '../../report_writer/Components/buttons/buttons';
import { Divider, DividerMediumThick } from '../../report_writer/Components/display/dividers';
import { CheckBox } from '../../report_writer/Components/inputs/CheckBox';
import { DropItem } from '../../report_writer/Components/inputs/DropItem';
import { SearchBox } from '../../report_writer/Components/inputs/SearchBox';
import { TextInputWithLabel } from '../../report_writer/Components/inputs/TextInputWithLabel';
import { Toggle } from '../../report_writer/Components/inputs/Toggle';
import { CustomModal, CustomModalSmall } from '../../report_writer/Components/modals/CustomModal';
import { CustomPopover } from '../../report_writer/Components/modals/CustomPopover';
import { Page } from '../../report_writer/Components/page/Page';
import { useSwipe } from '../../report_writer/Components/page/useSwipe';
import { NoData, NoDataWithDescription } from '../../report_writer/Components/text/NoData';
import { Title, TitleSingle } from '../../report_writer/Components/text/titles';
import { WorkModePrompts } from '../../report_writer/Components/workMode/WorkModePrompts';
import { ListSamples } from './ListSamples';
import { PhotoGrid, ROOF, StoredLines } from './OrderSamples';

/**
 * Each font name doubles as the React key of its sample, so the entries must differ.
 */
const SIGNATURES = [Fonts.SignFont0, Fonts.SignFont1, Fonts.SignFont2, Fonts.SignFont4, Fonts.SignFont5];
/**
 * Returns a handler instead of showing the toast at once, so `say('Menu')` can be passed while
 * rendering and takes effect only when called.
 */
const say = (text: string) => () => notices.toast(text, 'short');
/**
 * `as const` keeps 'row' and 'center' as literal types. Widened to string they would no longer fit
 * the style type when combined with other styles below.
 */
const row = { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' } as const;

export function KitSamples() {
  // Undefined means that nothing is open. As one value holds the choice, opening one of the three
  // closes another.
  const [shown, setShown] = useState<'name' | 'photos' | 'hint'>();
  const [search, setSearch] = useState('');
  // Kept outside the sheet, so typed text is still there when the sheet is opened again. Its error
  // appears only for blanks: '' gives no message, two spaces give one, and "Roof" gives none.
  const [name, setName] = useState('');
  // The check box, the toggle and both drop items share this flag. "Safety" shows its opposite, so
  // selecting "Safety" sets it to false, which also clears the check box and the toggle.
  const [isOn, setOn] = useState(true);
  // The signature samples are left out until this is true, so no text is drawn in a font reported
  // as not ready.
  const hasSignatureFonts = useSignatureFonts();
  // The result is spread as props on the view around the "no data" texts. That view turns text
  // selection off, so that dragging across it with a mouse does not mark the words.
  const swipe = useSwipe(say('Swiped left'), say('Swiped right'));
  const close = () => setShown(undefined);
  // The page and `StoredLines` refer to the same category through `ROOF`. `ListSamples` is drawn
  // twice, on the page and inside the name sheet, and each copy has its own selections, so lists
  // can be compared in both surroundings.
  return (
    <Page
      scroll
      title="Roof covering, flashing and drainage"
      flagsOf={ROOF}
      is_printable={false}
      MicAction={say('Voice')}
      openMenu={say('Menu')}
      top={<SearchBox value={search} onChangeText={setSearch} />}
    >
      <TitleSingle name="Sheets" />
      <ButtonRow style={{ marginTop: 0 }}>
        <PlainColorButton name="Rename" icon="MaterialIcons/edit" onItemClick={() => setShown('name')} />
        <AddButton name="Sort photos" onItemClick={() => setShown('photos')} />
      </ButtonRow>
      <DividerMediumThick />
      <TitleSingle name="Lines" />
      <StoredLines />
      <DividerMediumThick />
      <Title name="Small parts" />
      <ButtonRow style={{ marginVertical: 0 }}>
        <PlainColorButton name="Saving" loading />
        <PlainColorButton name="Save" disabled />
        <BorderLessButton name="Delete" color={Theme.ERROR_RED} />
      </ButtonRow>
      <View style={[row, { margin: 16 }]}>
        <CheckBox name="Keep media" checked={isOn} onItemClick={setOn} />
        <CustomPopover
          isVisible={shown === 'hint'}
          onPress={() => setShown('hint')}
          onClose={close}
          message="Photos and videos are copied too."
        />
        <Toggle label="Keep data" value={isOn} onValueChange={setOn} />
      </View>
      <DropItem
        item="Four-point form"
        pdfTemplate={1}
        selectedItem={isOn}
        onClickSelectedItem={() => setOn(true)}
      />
      <DropItem item="Safety" selectedItem={!isOn} onClickSelectedItem={() => setOn(false)} />
      <Divider />
      <View {...swipe} style={{ userSelect: 'none' }}>
        <NoDataWithDescription textValue="No comments yet." subText="Swipe sideways here." />
        <NoData />
      </View>
      <View style={[row, { flexWrap: 'wrap', margin: 16 }]}>
        {hasSignatureFonts &&
          SIGNATURES.map((fontFamily) => (
            <PlainText key={fontFamily} style={{ fontFamily, fontSize: 28 }}>
              Dana Whitfield
            </PlainText>
          ))}
      </View>
      <DividerMediumThick />
      <ListSamples />

      <CustomModal
        isVisible={shown === 'name'}
        title="Rename category"
        onClose={close}
        footer={<PlainColorButton name="Save" onItemClick={close} />}
      >
        <TextInputWithLabel
          label="Category name"
          value={name}
          onChange={setName}
          errorMsg={name && !name.trim() ? 'Please fill the field' : undefined}
          style={{ marginHorizontal: 16 }}
        />
        <ListSamples />
      </CustomModal>
      <CustomModalSmall isVisible={shown === 'photos'} title="Photos" showBackIcon onClose={close}>
        <PhotoGrid />
      </CustomModalSmall>
      <WorkModePrompts />
    </Page>
  );
}
