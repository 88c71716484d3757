const EMAIL = /^([^\s<>()[\]\\,;:@"]+|".+")@(\[\d{1,3}(\.\d{1,3}){3}\]|([a-z\d-]+\.)+[a-z]{2,})$/i;
export const IsValidEmail = (text: string): boolean => EMAIL.test(text);

/** A telephone number of ten digits and nothing else. */
export const IsValidNumber = (text: string | number): boolean => /^\d{10}$/.test(String(text));

const VIDEO_LINK =
  /^(https?:\/\/)?(www\.)?(youtu\.be\/|youtube\.com\/(embed\/|v\/|watch\?v=|watch\?.+&v=))[\w-]{11}\S*$/;
export const IsYouTubeUrl = (text: string): boolean => VIDEO_LINK.test(text);

const ADDRESS =
  /^https?:\/\/(([a-z\d]([a-z\d-]*[a-z\d])?\.)+[a-z]{2,}|\d{1,3}(\.\d{1,3}){3})(:\d+)?(\/[\w%.~+-]*)*(\?[\w;&%.~+=-]*)?(#[\w-]*)?$/i;
/** Despite its name: false for a well-formed web address, true for any other text. */
export const isURL = (text: string): boolean => !(/^https?:\/\//.test(text) && ADDRESS.test(text));
