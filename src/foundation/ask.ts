import { notices } from '@/platform/notices';
import type { AlertButton } from '@/platform/notices/types';

export type Answer = Pick<AlertButton, 'text' | 'style'>;

/** Puts a question to the user, and gives what the answer `means`. Backing out is the one styled 'cancel'. */
export const choose = <Choice>(
  title: string,
  message: string | undefined,
  answers: (Answer & { means: Choice })[],
): Promise<Choice> =>
  new Promise((resolve) =>
    notices.alert(
      title,
      message,
      answers.map(({ means, ...answer }) => ({ ...answer, onPress: () => resolve(means) })),
    ),
  );

/** As `choose`: true for the answer that `agrees`. */
export const ask = (
  title: string,
  message: string | undefined,
  answers: (Answer & { agrees?: true })[],
): Promise<boolean> =>
  choose(
    title,
    message,
    answers.map(({ agrees = false, ...answer }) => ({ ...answer, means: agrees })),
  );

export const confirm = (question: string): Promise<boolean> =>
  ask('Confirm', question, [
    { text: 'Yes', agrees: true },
    { text: 'No', style: 'cancel' },
  ]);
