export { ReportScreen } from './Root/ReportScreen';
