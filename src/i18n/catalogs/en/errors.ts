/**
 * Holds English texts for failed saves, rejected uploads, refused edits and slow loading, which
 * enLocale merges into the English catalog. Object.assign does that merge, so a key repeated in a
 * later part silently replaces the text here. Values in braces are filled in at display time, and
 * their surroundings are fixed: {size} is followed by a literal "MB", so it has to be a number of
 * megabytes, and 10 reads "below 10MB". {changes} is followed by a full stop, so its value should
 * not end in one. The curly apostrophes need no escaping inside single quotes.
 */
export const errorsMessages = {
  'AppSaveFailure.notice': 'Velmo can’t save your changes on this computer. Please free up some disk space.',
  'AppSaveFailure.quit.accept': 'Quit anyway',
  'AppSaveFailure.quit.text':
    'Velmo can’t save your latest changes on this computer. If you quit now, they may be lost.',
  'AppSaveFailure.quit.title': 'Quit without saving?',
  'FileAttachmentErrorModal.error.not-allowed.message': 'Upload of this type is not allowed',
  'FileAttachmentErrorModal.error.not-allowed.title': 'Invalid file type',
  'FileAttachmentErrorModal.error.offline.message':
    'The file wasn’t attached. Please try again when you’re back online.',
  'FileAttachmentErrorModal.error.too-big.message': 'Currently, only files below {size}MB are allowed.',
  'FileAttachmentErrorModal.error.too-big.title': 'File is too big',
  'FileAttachmentErrorModal.error.unknown.message':
    'Oh-oh, something went wrong. {newLine}Please try again in a few minutes.',
  'SupportChat.error': 'The support chat can’t be loaded. Check your connection and try again.',
  '_.errors.archiveAdmin': 'Only admins can archive tasks',
  '_.errors.editConflict':
    'Another member has changed this meanwhile: {changes}. Save again to use your version instead',
  '_.errors.google.calendar': 'There was an error accessing calendar permission. Please try again',
  '_.errors.invalid-customer-description': 'Please enter a valid description',
  '_.errors.only-admins-can-edit-forms': 'Only admins can edit forms',
  '_.taking-longer-than-expected-refresh-the-page':
    'This is taking longer than expected, please refresh the page',
};
