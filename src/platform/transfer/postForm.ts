import type { FormRequest } from './types';

/**
 * Uses XMLHttpRequest, which reports progress and on phones streams files from the disk; `fetch` does neither.
 * `timeout` is the request's own property, whose meaning differs between systems.
 */
export function postForm(
  { url, headers, onProgress, signal }: FormRequest,
  form: FormData,
  timeout = 0,
): Promise<{ status: number; text: string }> {
  return new Promise((resolve, reject) => {
    if (signal?.aborted) throw signal.reason ?? new Error('The request was ended');
    const request = new XMLHttpRequest();
    const abort = () => request.abort();
    signal?.addEventListener('abort', abort);
    request.open('POST', url);
    request.timeout = timeout;
    // The content type is left to the request, since it must have the form's boundary.
    for (const [name, value] of Object.entries(headers))
      if (name.toLowerCase() !== 'content-type') request.setRequestHeader(name, value);
    if (onProgress) request.upload.onprogress = ({ loaded, total }) => onProgress(loaded, total);
    request.onload = () => resolve({ status: request.status, text: request.responseText });
    request.onerror = () => reject(new Error('The server did not answer'));
    request.ontimeout = request.onerror;
    request.onabort = () => reject(signal?.reason ?? new Error('The request was ended'));
    request.onloadend = () => signal?.removeEventListener('abort', abort);
    request.send(form);
  });
}
