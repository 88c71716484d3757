import { useEffect, useState } from 'react';
import { displayLoader } from '@/foundation/actions';
import { tellUnableToLoad } from '@/navigation/tellUnableToLoad';
import { getEmailTemplates, type SampleReport } from '@/orders/requests/sampleReports';
import { useAppDispatch } from '@/store/selectors';

interface ReportOption {
  label: string;
  value: string;
  /** The key by which the office knows the report. */
  template: string;
  picture: string;
}

/** A report without a key can be chosen, too, so it gets a value of its own here. */
const toOption = (report: SampleReport, index: number): ReportOption => {
  const {
    sampleReportSelectOptions: label,
    sampleReportSelectedKey: key,
    sampleReportThumb: picture,
  } = report;
  const template = key?.trim() ? key : '';
  return { label, value: template || `dummy_key${index}`, template, picture };
};

/** The sample reports of the company, and the one that the user has chosen. */
export function useSampleReports() {
  const dispatch = useAppDispatch();
  const [reports, setReports] = useState<ReportOption[]>([]);
  const [value, choose] = useState('');

  useEffect(() => {
    dispatch(displayLoader(true));
    getEmailTemplates()
      .then((list) => setReports(list.map(toOption)))
      .catch(() => tellUnableToLoad('the sample reports'))
      .finally(() => dispatch(displayLoader(false)));
  }, [dispatch]);

  return { reports, chosen: reports.find((report) => report.value === value), choose };
}
