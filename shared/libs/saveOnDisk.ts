/** Lets the user download a text or a block of bytes as a file. */
export function saveOnDisk(content: BlobPart, filename: string, fileType: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([content], { type: fileType }));
  link.download = filename;
  link.click();
  URL.revokeObjectURL(link.href);
}
