export const errorsMessages = {
  'AppSaveFailure.notice': 'Velmo can’t save your changes on this computer. Please free up some disk space.',
  'AppSaveFailure.quit.accept': 'Quit anyway',
  'AppSaveFailure.quit.text':
    'Velmo can’t save your latest changes on this computer. If you quit now, they may be lost.',
  'AppSaveFailure.quit.title': 'Quit without saving?',
  '_.errors.archiveAdmin': 'Only admins can archive tasks',
  '_.errors.editConflict':
    'Another member has changed this meanwhile: {changes}. Save again to use your version instead',
  '_.errors.google.calendar': 'There was an error accessing calendar permission. Please try again',
  '_.errors.invalid-customer-description': 'Please enter a valid description',
  '_.errors.only-admins-can-edit-forms': 'Only admins can edit forms',
};
