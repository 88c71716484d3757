/*
 * Feeds a chooser of library templates with two separate reads: the rows once on mount, and the
 * categories again whenever `master` changes. Failures of either read are logged, not thrown to
 * the caller.
 */
import { useEffect, useState } from 'react';
import { listOf } from '../../document/find';
import type { ReportCategory } from '../../document/types';
import { logFailure } from '../../foundation/errorLog';
import { GetAllTemplates, GetTemplateForCategory, type TemplateRow } from '../../library/masterTemplates';

/** The library's templates, and the categories of the chosen one: `undefined` until the first have been read. */
export function useMasterCategories(master: string | undefined) {
  const [rows, setRows] = useState<TemplateRow[]>([]);
  const [categories, setCategories] = useState<ReportCategory[]>();
  useEffect(() => {
    GetAllTemplates().then(setRows, (error) =>
      logFailure(error, '(RW) AddCategoryInner', 'getTemplateData()'),
    );
  }, []);
  useEffect(() => {
    if (!master) return;
    // Cleared when `master` changes or the component goes away, so a slow answer for an earlier
    // template can't replace the categories of the newer one.
    let isWanted = true;
    void GetTemplateForCategory(master)
      .catch((error) => logFailure(error, '(RW) GetTemplateForCategory', 'GetTemplateForCategory()'))
      .then((found) => {
        if (isWanted)
          setCategories((old) => (found ? listOf<ReportCategory>(found.categories) : (old ?? [])));
      });
    return () => {
      isWanted = false;
    };
  }, [master]);
  return { rows, categories };
}
