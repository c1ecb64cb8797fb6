/** Saves a file of the page to the browser's downloads. For the browser variants of this folder. */
export function downloadFile(uri: string, fileName: string) {
  const link = document.createElement('a');
  link.href = uri;
  link.download = fileName;
  link.click();
}
