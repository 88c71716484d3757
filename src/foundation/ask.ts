import { notices } from '@/platform/notices';
import type { AlertButton } from '@/platform/notices/types';

export type Answer = Pick<AlertButton, 'text' | 'style'>;

/** Puts a question to the user. True for the answer that `agrees`; backing out is the one styled 'cancel'. */
export const ask = (
  title: string,
  message: string | undefined,
  answers: (Answer & { agrees?: true })[],
): Promise<boolean> =>
  new Promise((resolve) =>
    notices.alert(
      title,
      message,
      answers.map(({ agrees, ...answer }) => ({ ...answer, onPress: () => resolve(agrees ?? false) })),
    ),
  );

export const confirm = (question: string): Promise<boolean> =>
  ask('Confirm', question, [
    { text: 'Yes', agrees: true },
    { text: 'No', style: 'cancel' },
  ]);
