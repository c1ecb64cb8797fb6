/** To be called once when the app starts: the last PDF, and what an export left that was killed. */
export async function deleteLeftoverExports() {
  const { temporaryFiles } = await import('@/platform/temporaryFiles');
  temporaryFiles.deleteFolders('image-export-');
  temporaryFiles.deleteFolders('Print'); // where the phone's PDF printing puts its files
}
