import { useNavigation } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { WideButton } from '@/components/buttons/WideButton';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { Snackbar, useSnackbar } from '@/components/overlays/Snackbar';
import { QavText } from '@/components/text/QavText';
import { TITLE_REGULAR } from '@/foundation/constants/componentTypes';
import { PEOPLE } from '@/foundation/constants/routeNames';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { moveTo, type Navigation } from '@/navigation/moves';
import { navigateToAgentView, navigateToClientView } from '@/navigation/navigationHelpers';
import { notDone } from '@/orders/outcome';
import { personForms } from '@/people/personForms';
import type { PersonRecord } from '@/people/personRequests';
import { bodyOf, fullName } from '@/people/personValues';
import { device } from '@/platform/device';
import { notices } from '@/platform/notices';
import { removeAgent, savePerson } from '@/store/people/savePerson';
import { useAppDispatch } from '@/store/selectors';
import { setMessage } from '@/store/slices';
import { siteColors } from '@/styles/appColors';
import { PersonHead } from '../PersonHead';
import { useOwnAgent, useOwnClient } from '../useOwnPerson';
import { type FormState, useEntry, useFormState } from './formState';
import { PersonFields } from './PersonFields';

/** What the view says after each form has saved; the form's name is the message's reference. */
const successes = {
  createAgent: 'Agent created successfully',
  createClient: 'Client successfully added.',
  editAgent: 'Agent info successfully updated',
  editClient: 'Client info successfully updated',
};
const kinds = {
  agent: { title: 'Agent', openView: navigateToAgentView },
  client: { title: 'Client', openView: navigateToClientView },
};

interface PeopleFormProps {
  name: keyof typeof successes;
  /** Absent for a new person. */
  record?: PersonRecord;
}

/** The answer of a save has no photo, orders or agency: they come from the record, unless the agency has changed. */
const laidOver = (record: PersonRecord | undefined, saved: PersonRecord): PersonRecord => ({
  ...record,
  ...(saved.agencyId !== undefined && saved.agencyId !== record?.agency?.intId && { agency: null }),
  ...saved,
});

function usePeopleForm({ name, record }: PeopleFormProps) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { notice, showSnackBar, dismiss } = useSnackbar();
  const state = useFormState(personForms[name], record);
  const { noteSaved } = useAskBeforeLoss(useEntry(state, 'isChanged'), (leave) =>
    askToLeave('changes', leave),
  );
  const kind = personForms[name].body;

  async function onSave() {
    device.dismissKeyboard();
    const fault = state.fault();
    if (fault) return showSnackBar(notDone(fault));
    dismiss();
    const { person, ...outcome } = await dispatch(
      savePerson(kind, bodyOf(kind, state.toSend(), record?.id), state.record),
    );
    if (!person) return showSnackBar(outcome);
    noteSaved();
    // The back key may have closed the form meanwhile, or a second press has moved on already.
    if (!navigation.isFocused()) return;
    dispatch(setMessage({ reference: name, success: true, message: successes[name] }));
    await dispatch(kinds[kind].openView(navigation, laidOver(record, person), !record));
  }

  async function remove(agentUUID: string) {
    const outcome = await dispatch(removeAgent(agentUUID));
    if (outcome.success) moveTo(navigation, PEOPLE);
    else showSnackBar(outcome);
  }
  function onDelete({ id }: PersonRecord) {
    const shown = state.read().display || fullName(state.read());
    notices.alert(`Delete ${shown}`, `Are you sure you want to delete ${shown}?`, [
      { text: 'Delete', style: 'destructive', onPress: () => void remove(id) },
      { text: 'Cancel', style: 'cancel' },
    ]);
  }
  return {
    state,
    title: kinds[kind].title,
    snackbar: { notice, onDismiss: dismiss },
    onSave,
    onDelete: record && kind === 'agent' ? () => onDelete(record) : undefined,
  };
}

/** Creates or edits an agent or a client at the office. It needs a connection. */
function PeopleForm(props: PeopleFormProps) {
  const { state, title, snackbar, ...actions } = usePeopleForm(props);
  const { bottom = 0 } = use(SafeAreaInsetsContext) ?? {};
  const head = state.record ? (
    <TypedHead state={state} />
  ) : (
    <QavText role="heading" type={TITLE_REGULAR} style={styles.title}>
      {title}
    </QavText>
  );
  return (
    <View style={styles.page}>
      <View style={styles.page}>
        <PersonFields state={state} head={head} />
        <Snackbar {...snackbar} />
      </View>
      <View style={[styles.footer, { paddingBottom: 12 + bottom }]}>
        <MainButton state={state} {...actions} />
      </View>
    </View>
  );
}

function TypedHead({ state }: { state: FormState }) {
  const name = fullName({ first: useEntry(state, 'first'), last: useEntry(state, 'last') });
  return <PersonHead person={state.record ?? {}} name={name} />;
}

/** After the first change it is "Save" for as long as the form is open. */
function MainButton({
  state,
  onSave,
  onDelete,
}: {
  state: FormState;
  onSave: () => void;
  onDelete?: () => void;
}) {
  const isChanged = useEntry(state, 'isChanged');
  return onDelete && !isChanged ? (
    <WideButton
      text="Delete Agent"
      onPress={onDelete}
      buttonStyle={styles.delete}
      labelStyle={styles.deleteLabel}
    />
  ) : (
    <WideButton text="Save" onPress={onSave} />
  );
}

/** Without the record an edit would save empty fields over the person, so the form does not open. */
function EditForm({ name, record }: PeopleFormProps) {
  const navigation = useNavigation();
  const isMissing = !record;
  useEffect(() => {
    if (isMissing && navigation.isFocused()) navigation.goBack();
  }, [isMissing, navigation]);
  return record ? <PeopleForm key={record.id} name={name} record={record} /> : null;
}

export const CreateAgent = () => <PeopleForm name="createAgent" />;
export const CreateClient = () => <PeopleForm name="createClient" />;
export const EditAgent = () => <EditForm name="editAgent" record={useOwnAgent()} />;
export const EditClient = () => <EditForm name="editClient" record={useOwnClient()} />;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  title: { textAlign: 'center' },
  footer: {
    paddingTop: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
  delete: { backgroundColor: siteColors.lighterRed },
  deleteLabel: { color: siteColors.darkRed },
});
