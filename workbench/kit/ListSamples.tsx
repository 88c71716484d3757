/*
 * Shows the selection lists in their variants: several choices, a single choice, locked, without
 * search, and with a way to add options. Two fixed tables made from the same names supply the
 * options. Lists that get a `value` are driven by the state here, while those without one are
 * given an empty handler and keep no selection in this component.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { Dropdown } from '../../report_writer/Components/lists/Dropdown';
import {
  MultiSelectDropDownWithTitle,
  MultiSelectDropDownWithTitleNarrative,
  MultiSelectWithTitle,
} from '../../report_writer/Components/lists/titledFields';

/**
 * Colours repeat after five entries. The undefined one falls on indexes 2 and 7, so "Attic" and
 * "Foundation" are tags without a colour.
 */
const COLORS = ['#E02020', '#F5B800', undefined, '#0F75BC', '#44C4A1'];
const NAMES = [
  'Roof Covering Material',
  'Café',
  'Attic',
  'Basement',
  'Chimney',
  'Deck',
  'Electrical panel and the branch circuits behind it',
  'Foundation',
  'Garage',
  'Heating',
];
/**
 * Ids start at 1, one above the index, so the starting selection [1, 2, 3] means the first three
 * names.
 */
const TAGS = NAMES.map((name, index) => ({ id: index + 1, name, color: COLORS[index % COLORS.length] }));
/**
 * The comparison becomes a number: 1 for "Attic" at index 2, and 0 for the others.
 */
const PLAIN = NAMES.map((name, index) => ({ id: index + 1, name, is_pdf_template: Number(index === 2) }));

/**
 * Tells every list which property to show and which one identifies an option, so both tables must
 * keep `name` and `id`.
 */
const fields = { labelField: 'name', valueField: 'id' } as const;
const add = () => notices.toast('Add row pressed', 'short');

/**
 * Passed as a component, not as an element. Defined outside `ListSamples`, it stays the same
 * component across renders and is not mounted anew each time.
 */
const EditOptions = () => <PlainText>Edit options</PlainText>;

export function ListSamples() {
  // Shared by the first two lists, so a choice in either shows in both.
  const [tags, setTags] = useState([1, 2, 3]);
  const [option, setOption] = useState<number[]>([]);
  const [oneTime, setOneTime] = useState('');
  // Starts with three options and grows by a copy of the first with a new id and name. The number
  // is the length before adding, so the first addition is "Room 3" and the next "Room 4". The
  // array is replaced, not changed in place, so that React sees a new value.
  const [rooms, setRooms] = useState(PLAIN.slice(0, 3));
  const [room, setRoom] = useState<number>();
  return (
    <View style={{ paddingHorizontal: 16 }}>
      <MultiSelectDropDownWithTitle
        {...fields}
        label="Tags"
        placeholder="Add tags"
        data={TAGS}
        value={tags}
        onSelect={setTags}
      />
      <MultiSelectDropDownWithTitle
        {...fields}
        placeholder="Filter by tags"
        isFilterBytag
        data={TAGS}
        value={tags}
        onSelect={setTags}
      />
      <MultiSelectDropDownWithTitle
        {...fields}
        label="Template"
        placeholder="Select Template"
        maxSelect={1}
        data={PLAIN}
        onSelect={() => {}}
      />
      <MultiSelectDropDownWithTitle
        {...fields}
        label="Locked"
        isDisabled
        data={PLAIN}
        value={[2]}
        onSelect={() => {}}
      />
      <MultiSelectWithTitle
        {...fields}
        label="Answer Format"
        maxSelect={1}
        search={false}
        data={PLAIN.slice(0, 3)}
        onSelect={() => {}}
      />
      <MultiSelectDropDownWithTitleNarrative
        {...fields}
        aria-label="Material"
        search={false}
        data={PLAIN}
        value={option}
        onSelect={setOption}
        dropDownCustomValue={oneTime}
        saveOnetimeDropdownString={(text) => {
          // A one-time text takes the place of a chosen option, so the selection is emptied along
          // with saving the text.
          setOption([]);
          setOneTime(text);
        }}
        showAddOption
        AddNewButton={EditOptions}
        addNewButtonPress={add}
      />
      <Dropdown
        {...fields}
        aria-label="Room"
        search
        data={rooms}
        value={room}
        onChange={({ id }) => setRoom(id)}
        showAddOption
        onAddNewPress={() =>
          setRooms([...rooms, { ...PLAIN[0]!, id: Date.now(), name: `Room ${rooms.length}` }])
        }
      />
    </View>
  );
}
