export const errorsMessages = {
  '_.errors.archiveAdmin': 'Only admins can archive tasks',
  '_.errors.google.calendar': 'There was a an error accessing calendar permission. Please try again',
  '_.errors.invalid-customer-description': 'Please enter a valid description',
  '_.errors.invalid-email': 'Please enter a valid email',
  '_.errors.offline': 'You’re offline. Try again when you’re back online',
  '_.errors.only-admins-can-edit-forms': 'Only admins can edit forms',
  '_.errors.unknown.error-occoured': 'An error occurred',
  '_.errors.unknown.please-try-again': 'There was a an error. Please try again',
};
