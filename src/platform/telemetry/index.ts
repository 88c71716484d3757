export { analytics } from './analytics';
export { crash } from './crash';
export { followNavigation, guidance } from './guidance';
export { MonitoringProvider, monitoring } from './monitoring';
export { recorder } from './recorder';
