import { notificationColors, siteColors } from './appColors';
import type { ClassStyle } from './families';
import { fontSize } from './fontSize';

const circle = (width: number, height: number) => ({ width, height, borderRadius: 50 });
const shadowDown = (height: number, shadowOpacity: number, shadowRadius: number, elevation: number) => ({
  shadowColor: siteColors.black,
  shadowOffset: { width: 0, height },
  shadowOpacity,
  shadowRadius,
  elevation,
});
const pickerField = {
  paddingTop: '1%',
  paddingBottom: '4%',
  paddingHorizontal: 0,
  color: siteColors.darkerGrey,
} as const;

/** Styles of several properties for pieces that recur on many screens. */
export const compositeClasses = {
  centered: { justifyContent: 'center', alignItems: 'center' },
  container: { flex: 1, flexDirection: 'row', justifyContent: 'center' },
  content: { flexBasis: 'auto', flexGrow: 1 },
  centeredView: { flex: 1, justifyContent: 'center', alignItems: 'center', marginTop: 22 },
  centeredViewWithoutMarginTop: { flex: 1, justifyContent: 'center', alignItems: 'center' },
  fullScreen: { width: '100%', height: '100%' },
  hidden: { opacity: 0, height: 0, padding: 0, margin: 0 },

  shadow: { borderRadius: 2, ...shadowDown(2, 0.25, 2, 5) },
  shadowBottom: {
    ...shadowDown(5, 0.1, 3, 5),
    shadowOffset: { width: 1, height: 5 },
    width: '100%',
    backgroundColor: siteColors.white,
  },
  shadowTop: { ...shadowDown(-5, 0.1, 3, 5), shadowOffset: { width: -1, height: -5 }, width: '100%' },
  shadowForAgentClientScreen: shadowDown(12, 0.06, 0, 10),
  shadowOpacityNone: { shadowOpacity: 0 },
  /** An offset pair, to be given as the `shadowOffset` of another record. */
  shadowOffset0: { width: 0, height: 0 },

  heading: { fontWeight: '600', color: siteColors.black, lineHeight: 40, fontSize: fontSize.heading4 },
  hyperLink: { color: siteColors.blue500, fontWeight: '600', fontSize: fontSize.heading10, lineHeight: 16 },
  hyperLinkSignup: {
    color: siteColors.blue500,
    fontWeight: '400',
    fontSize: fontSize.heading9,
    lineHeight: 20,
  },
  link: { color: siteColors.blue500, fontSize: fontSize.heading10, lineHeight: 16 },
  errorMessage: { color: siteColors.darkRed, lineHeight: 20, fontSize: fontSize.heading10 },

  inputContainerCommon: {
    height: 60,
    borderWidth: 1,
    borderRadius: 5,
    backgroundColor: siteColors.white,
    width: '100%',
    overflow: 'hidden',
  },
  inputContainer: { borderColor: siteColors.lighterGrey },
  inputContainerError: { borderColor: notificationColors.darkRed, marginBottom: 10 },
  inputCommon: { height: 60, overflow: 'hidden', fontWeight: 'normal' },
  input: { backgroundColor: siteColors.white },
  inputError: { backgroundColor: notificationColors.lightRed },
  inputIOS: { fontWeight: '600', ...pickerField },
  inputAndroid: { fontWeight: 'bold', ...pickerField },
  passwordShowHideText: { position: 'absolute', top: 22, right: 10 },
  customPicker: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 10,
    ...shadowDown(2, 0.25, 3.84, 5),
    shadowColor: '#000',
  },

  buttonWhite: {
    width: '100%',
    backgroundColor: siteColors.white,
    borderWidth: 1,
    borderColor: siteColors.blue500,
  },
  buttonBlue: {
    width: '100%',
    backgroundColor: siteColors.blue500,
    borderWidth: 1,
    borderColor: siteColors.white,
  },
  buttonStyle: { padding: 6, width: '100%', height: 48 },
  outlineButton: {
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    alignSelf: 'center',
    height: 45,
    width: '100%',
    color: siteColors.blue500,
    backgroundColor: siteColors.white,
    borderRadius: 5,
    borderWidth: 1,
    borderColor: siteColors.blue500,
  },
  outlineButtonLabel: { color: siteColors.blue500, fontWeight: 'bold', width: '100%' },
  appleButton: {
    width: '100%',
    height: 45,
    shadowColor: '#555',
    shadowOpacity: 0.5,
    shadowOffset: { width: 0, height: 3 },
    marginVertical: 15,
  },
  applybutton: { padding: 10, textAlign: 'center' },
  TouchableOpacityStyle: {
    position: 'absolute',
    width: 50,
    height: 50,
    right: 30,
    bottom: 30,
    justifyContent: 'center',
    alignItems: 'center',
  },
  FloatingButtonStyle: { resizeMode: 'contain', width: 100, height: 50 },

  profilePicCircle: { ...circle(40, 40), padding: 5 },
  profilePicCircle28: { ...circle(28, 28), padding: 5 },
  circle: { ...circle(45, 45), padding: 5 },
  weekCircle: circle(50, 32),
  quarterCircle: circle(70, 32),
  dot: { width: 6, height: 6, marginTop: 1, borderRadius: 5, opacity: 0 },
  visibleDot: { opacity: 1, backgroundColor: siteColors.mediumGrey },

  modalBackground: {
    flex: 1,
    flexDirection: 'column',
    alignItems: 'center',
    justifyContent: 'space-around',
    backgroundColor: '#00000040',
  },
  modalContentWrapper: {
    backgroundColor: siteColors.white,
    borderRadius: 10,
    justifyContent: 'space-around',
  },
  modalView: {
    margin: 20,
    backgroundColor: 'white',
    borderRadius: 20,
    padding: 35,
    alignItems: 'center',
    ...shadowDown(2, 0.25, 4, 5),
  },

  versionInfoDrawer: { textAlign: 'left', position: 'relative', left: '10%', bottom: '5%' },
  tag: { backgroundColor: siteColors.white },
  tagText: { color: '#3ca897' },
  underscore: {
    borderBottomWidth: 2,
    borderBottomColor: siteColors.black,
    backgroundColor: siteColors.black,
  },
  separator: { borderBottomWidth: 1, borderBottomColor: 'gray', backgroundColor: 'white' },
} as const satisfies Record<string, ClassStyle>;
