/*
 * Wraps menu rows in a modal titled `title`; visibility is fixed to true, so the parent closes it
 * by unmounting it in `onClose`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomModal } from '../modals/CustomModal';

interface MenuSheetProps {
  title: string;
  children: ReactNode;
  onClose: () => void;
}

/** A sheet of `MenuRow`s. It shows while it is mounted. */
export const MenuSheet = ({ title, children, onClose }: MenuSheetProps) => (
  <CustomModal isVisible title={title} onClose={onClose}>
    <View style={styles.rows}>{children}</View>
  </CustomModal>
);

const styles = StyleSheet.create({ rows: { paddingBottom: 12 } });
