import { notices } from '@/platform/notices';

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
  notices.alert(title, `Are you sure you want to leave? \nYour ${loss} will be lost.`, [
    { text: stay },
    { text: leave, style: 'destructive', onPress: onLeave },
  ]);
}
