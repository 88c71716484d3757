/*
 * Adds categories to one template, either copied from a master template or created empty under a
 * typed name. It starts with the sheet of master categories, and choosing to create one sets a
 * uuid, which switches to the name sheet. Both ways end in `add`, which appends to the document
 * and reports whether that was saved. The categories on offer follow the master template chosen in
 * the picker, at first the template's own.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { AddFromMasterSheet } from '../../Components/actions/AddFromMasterSheet';
import { NameSheet } from '../../Components/actions/NameSheet';
import { MultiSelectDropDownWithTitle } from '../../Components/lists/titledFields';
import {
  appendCategories,
  categoryFromMaster,
  newCategory,
  offeredCategories,
  pickerEntries,
} from '../../document/categories/adding';
import { findTemplate } from '../../document/find';
import type { InspectionTemplate, ReportCategory } from '../../document/types';
import { useDocument, useEdit } from '../../store/hooks';
import { useMasterCategories } from './useMasterCategories';

/** Adds an empty category, or copies of a master template's. It shows while it is mounted. */
export function AddCategoryModal({ template, onClose }: { template: string; onClose: () => void }) {
  // The text names this action to the edit hook; the change itself is passed on each call.
  const edit = useEdit('AddCategory, saveClick');
  const owner = useDocument((report) => findTemplate(report, { template }));
  // Of the category that is being named.
  const [uuid, setUuid] = useState<string>();
  // Takes a list so that one new category and several copies share the same path. The result goes
  // back to the sheet that called, and the toast appears only after a successful save.
  const add = async (categories: ReportCategory[]) => {
    const isSaved = await edit(appendCategories(template, categories));
    const text = categories.length === 1 ? 'Category added successfully' : 'Categories added successfully';
    if (isSaved) notices.toast(text, 'short', 'bottom');
    return isSaved;
  };
  // The template can no longer be found in the report, so there is nothing to add to and nothing
  // is drawn.
  if (!owner) return null;
  // No uuid yet means that no new category has been started. It is made once, on the press, and
  // kept in state, so saving again from the name sheet uses the same uuid rather than a second
  // one.
  if (!uuid)
    return (
      <AddCategoryInner template={owner} onAdd={add} onCreate={() => setUuid(newUuid())} onClose={onClose} />
    );
  return (
    <NameSheet
      title="Create new category"
      label="Category name"
      onSave={(name) => add([newCategory(uuid, name)])}
      onClose={onClose}
    />
  );
}

interface AddCategoryInnerProps {
  template: InspectionTemplate;
  onAdd: (categories: ReportCategory[]) => Promise<boolean>;
  onCreate: () => void;
  onClose: () => void;
}

function AddCategoryInner({ template, onAdd, onCreate, onClose }: AddCategoryInnerProps) {
  // An array because the drop-down works with lists, though `maxSelect` holds it to one entry. The
  // template's guid stands in when its uuid is empty.
  const [masters, setMasters] = useState([template.template_uuid || template.template_guid]);
  // Loads by the chosen master, so a new choice changes what is offered. `categories` may still be
  // undefined, and is then passed on as it is.
  const { rows, categories } = useMasterCategories(masters[0]);
  return (
    <AddFromMasterSheet
      kind="category"
      offered={categories && offeredCategories(categories)}
      copyOf={categoryFromMaster}
      picker={(clearTicks) =>
        template.is_texas !== 1 && (
          <MultiSelectDropDownWithTitle
            label="TEMPLATE"
            placeholder="Select Template"
            data={pickerEntries(template, rows)}
            labelField="name"
            valueField="master_uuid"
            maxSelect={1}
            value={masters}
            onSelect={(chosen) => {
              // An empty choice is stored too, which leaves `masters[0]` undefined.
              setMasters(chosen);
              // Ticks belong to the categories of the earlier template, so choosing another drops
              // them. Clearing the choice alone leaves them.
              if (chosen.length > 0) clearTicks();
            }}
            customStyle={styles.picker}
          />
        )
      }
      {...{ onAdd, onCreate, onClose }}
    />
  );
}

const styles = StyleSheet.create({ picker: { marginHorizontal: 16, marginTop: 8, marginBottom: 4 } });
