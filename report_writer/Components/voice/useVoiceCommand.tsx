/*
 * Connects the voice sheet to its host screen: `search` turns the heard text into matches that
 * suit `here`, and opening a match navigates. The overview knows commands that lead to a screen;
 * elsewhere the report itself is searched.
 */
import { useState } from 'react';
import type { Place } from '../../document/find';
import { Category, Details, Intermediate, Line, type VoiceOption } from '../../document/voice/matchers';
import { useReportNavigation } from '../../navigation/hooks';
import { NavigationStack } from '../../navigation/NavigationStack';
import { documentOf, useReportStore } from '../../store/hooks';
import { type Match, Voice_V2 } from './Voice_V2';

/** The microphone of a screen: give `MicAction` to its `Page`, and draw `voiceSheet` anywhere. */
export function useVoiceCommand(here: 'overview' | 'categories' | Place) {
  const navigation = useReportNavigation();
  const store = useReportStore();
  const [isOpen, setOpen] = useState(false);

  const clickOption = (option: VoiceOption) => {
    if (option.route === 'navigate') navigation.navigate('IntroductoryText', { at: option.at });
    if (option.route !== 'reset') return;
    // The function form gets the current navigation state, from which the new routes are built.
    // `index` must point at the last of them, so that it is the one shown.
    navigation.dispatch((state) => {
      const routes = NavigationStack(state.routes, option);
      return { type: 'RESET', payload: { ...state, routes, index: routes.length - 1 } };
    });
  };

  const search = (heard: string): Match[] => {
    if (here === 'overview') {
      const command = Intermediate(heard);
      return command ? [{ names: [command.keys], open: () => navigation.navigate(command.screen) }] : [];
    }
    // Read when a search runs, so that it works on the report as it is then.
    const report = documentOf(store.getState());
    // A place with a `line` is searched by `Details`, one with only a category by `Line`.
    const options =
      here === 'categories' ? Category(report, heard) : (here.line ? Details : Line)(report, here, heard);
    return options.map((option) => ({ names: option.names, open: () => clickOption(option) }));
  };

  return {
    MicAction: () => setOpen(true),
    voiceSheet: isOpen && <Voice_V2 search={search} onClose={() => setOpen(false)} />,
  };
}
