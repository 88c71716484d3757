/** Undefined, and so a blank page, for anything but a web address. */
export const outsideAddress = (url = '') => (/^https?:\/\//i.test(url) ? url : undefined);
