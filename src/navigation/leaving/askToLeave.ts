import { currentNotices, notices } from '@/platform/notices';

interface Question {
  title: string;
  /** What is lost. */
  loss: 'progress' | 'unsaved changes';
  stay: string;
  leave: string;
}

const questions = {
  appointment: {
    title: 'Cancel Appointment?',
    loss: 'progress',
    stay: 'Continue Scheduling',
    leave: 'Discard',
  },
  order: { title: 'Cancel Order?', loss: 'progress', stay: 'Continue Scheduling', leave: 'Discard' },
  changes: {
    title: 'Discard Changes?',
    loss: 'unsaved changes',
    stay: 'Continue Editing',
    leave: 'Discard Changes',
  },
} satisfies Record<string, Question>;

/** Asks before something entered is lost. Only the destructive answer does anything. */
export function askToLeave(what: keyof typeof questions, onLeave: () => void): void {
  const { title, loss, stay, leave } = questions[what];
  const message = `Are you sure you want to leave? \nYour ${loss} will be lost.`;
  // A slow phone takes a second press before the question shows.
  if (currentNotices().alert?.message === message) return;
  notices.alert(title, message, [{ text: stay }, { text: leave, style: 'destructive', onPress: onLeave }]);
}
