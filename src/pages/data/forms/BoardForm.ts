import type { BoardFormFieldType } from '../../../model/config/BOARD_FORM_FIELD_TYPES';
import type { FormStatus } from '../../../model/enums/FormStatus';

/** A public web form whose answers become cards of a board. */
export interface BoardForm {
  readonly id: string;
  readonly boardId: string;
  readonly name: string;
  readonly status: FormStatus;
  /** Tells the service which version was edited. Missing in a new form. */
  readonly revision?: number;
  readonly config: BoardFormConfig;
}

export interface BoardFormConfig {
  /** Shown after a visitor has sent the form. */
  readonly confirmationMessage?: string;
  /** The question for the card's title, which is always first and required. */
  readonly nameField: BoardFormNameField;
  /** The URL of the uploaded picture, or empty. */
  readonly logoImage: string;
  readonly heroImage: string;
  readonly description: string;
  /** In epoch milliseconds. */
  readonly expirationTime?: number;
  /** The section for new cards. */
  readonly targetSectionId: string;
  /** Not edited by this client, but saved unchanged. */
  readonly defaultOwners: readonly unknown[];
  /** The questions after the first one. */
  readonly layout: readonly BoardFormField[];
}

interface BoardFormNameField {
  readonly id: string;
  readonly alias: string;
  readonly description: string;
  readonly defaultValue: string;
  readonly placeholder: string;
}

export interface BoardFormField {
  readonly id: string;
  readonly field: BoardFormFieldType;
  /** Set if `field` is "customField". */
  readonly customFieldId?: string | undefined;
  /** The question's label. */
  readonly alias: string;
  readonly required: boolean;
  readonly placeholder?: string | undefined;
  readonly description?: string | undefined;
}
