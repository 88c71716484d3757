// The gesture library would make the web's start larger. A screen that needs it has a root of its own.
export { View as GestureRoot } from 'react-native';
