/*
 * Previews the signature stored at the route's `target`, read live from the report, and empties it
 * after a confirmed question.
 */
import { Page } from '../../Components/page/Page';
import { clearSignature, signatureAt } from '../../document/forms/signatures';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument, useEdit } from '../../store/hooks';
import { SignaturePreview } from './SignaturePreview';

/** Shows a signature. Clearing it leads straight on to signing anew. */
export function ClearSignatureScreen() {
  const { target } = useParams<'ClearSignatureScreen'>();
  const navigation = useReportNavigation();
  const edit = useEdit('ClearSignatureScreen, clearSignature');
  const signature = useDocument((report) => signatureAt(report, target));
  const clear = async () => {
    const isSaved = await edit(clearSignature(target, null));
    // Moves on only after a successful save, and not if the user has left in the meantime.
    // `replace` drops this preview from the stack, so going back from signing does not return to
    // it.
    if (isSaved && navigation.isFocused()) navigation.replace('PDFSignatureScreen', { target });
  };
  return (
    <Page title="Signature Preview">
      <SignaturePreview
        signature={signature}
        question="This has already been signed. Do you want to clear the existing signature?"
        onClear={clear}
      />
    </Page>
  );
}
