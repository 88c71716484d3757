/*
 * Asks the AI service for a comment on one category or line and hands the text to the caller,
 * without putting it into the report itself. What it does write to the report is the quota that
 * comes with the answer. Failures end in a toast and `undefined`, so callers need not catch a
 * failed request.
 */
import { useState } from 'react';
import { notices } from '@/platform/notices';
import { askService } from '../../api/apiCall';
import { rwEndpoints } from '../../api/endpoints';
import { findCategory, findLine, type Place } from '../../document/find';
import { documentOf, useEdit, useIsOnline, useReportStore } from '../../store/hooks';

export const UNAVAILABLE = 'AI Service Unavailable.';

/**
 * The figures and the comment are `unknown` because nothing has checked the answer: each is tested
 * with `typeof` before use.
 */
interface Answer {
  generatedComment?: unknown;
  limitLeft?: unknown;
  quotaLimit?: unknown;
}

interface Wish {
  title: string;
  isLonger: boolean;
  includeRecommendation: boolean;
}

/** The quota in an answer. Figures that the answer lacks stay as they are in the report. */
const quotaOf = ({ limitLeft, quotaLimit }: Answer) => ({
  ...(typeof limitLeft === 'number' && { limitLeft }),
  ...(typeof quotaLimit === 'number' && { quotaLimit }),
});

export function useGeneratedComment(at: Place) {
  const store = useReportStore();
  const isOnline = useIsOnline();
  const edit = useEdit('AIComment, fetchComment');
  const [loading, setLoading] = useState(false);

  /** `undefined` when there is no new comment; a toast has then shown why. */
  async function fetchComment({ title, isLonger, includeRecommendation }: Wish): Promise<string | undefined> {
    // `void` makes the result `undefined`, so that `return refuse(…)` both tells the user and ends
    // the call.
    const refuse = (text: string) => void notices.toast(text, 'short');
    if (!title.trim()) return refuse('Please provide title to generate comment.');
    if (!isOnline)
      return refuse('Please ensure you are connected to the internet before generating a comment.');

    // Read at the call, not at render, so that the request names the report as it is now.
    const report = documentOf(store.getState());
    setLoading(true);
    const answer = await askService<Answer>({
      url: rwEndpoints.GENERATE_AI_COMMENT,
      server: 'RW',
      body: {
        inspectionGuid: report.guid,
        categoryName: findCategory(report, at)?.prompt ?? '',
        lineName: findLine(report, at)?.prompt ?? '',
        associateCompany: 'QAV',
        isLonger: Number(isLonger),
        includeRecommendation: Number(includeRecommendation),
        title,
      },
      // `askService` has logged the failure.
    }).catch(() => undefined);
    // Reached after a failure too, because the `catch` above turns a rejection into `undefined`.
    setLoading(false);
    if (!answer) return refuse(UNAVAILABLE);

    // A refusal has its figures beside `data`, not in it.
    const found: Answer = { ...answer, ...answer.data };
    // Comes before the check for success, so that a refusal also updates the quota. It works on
    // the newest report, which may have changed during the wait.
    void edit((newest) => ({ ...newest, ...quotaOf(found) }));
    if (!answer.success) return refuse(answer.message || UNAVAILABLE);
    const comment = found.generatedComment;
    return typeof comment === 'string' && comment.trim() ? comment : refuse(UNAVAILABLE);
  }

  return { loading, fetchComment };
}
