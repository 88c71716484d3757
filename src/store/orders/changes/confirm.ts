import { notices } from '@/platform/notices';

/** A question with "Yes" and "No". Backing out is "No". */
export const confirm = (question: string): Promise<boolean> =>
  new Promise((resolve) =>
    notices.alert('Confirm', question, [
      { text: 'Yes', onPress: () => resolve(true) },
      { text: 'No', style: 'cancel', onPress: () => resolve(false) },
    ]),
  );
