/** Each entry migrates the database to the next version. Never change the statements of a released entry. */
export const SCHEMA_CHANGES: readonly string[] = [
  `
  CREATE TABLE setting (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;

  -- key is "kind/id". scope is the key of the user, workspace or board that determines who has access.
  -- state is 1 if the record is live, 2 if it was removed, and 0 if an ancestor was removed.
  CREATE TABLE record (
    key TEXT PRIMARY KEY,
    kind TEXT NOT NULL,
    scope TEXT NOT NULL,
    parent TEXT,
    state INTEGER NOT NULL,
    changedAt INTEGER NOT NULL,
    stamps TEXT NOT NULL,
    data TEXT NOT NULL
  );
  CREATE INDEX recordByScope ON record (scope, state, changedAt);
  CREATE INDEX recordByParent ON record (parent) WHERE parent IS NOT NULL;
  CREATE INDEX doneTask ON record (scope, data ->> 'statusUpdateTime')
    WHERE kind = 'task' AND data ->> 'status' = 'DONE';
  CREATE INDEX dueCard ON record (data ->> 'dueDate')
    WHERE kind = 'card' AND data ->> '$.recurrence.trigger.type' = 'card_due';

  -- Which users can access which scopes. Invited users without an account are listed by e-mail address.
  CREATE TABLE access (
    user TEXT NOT NULL,
    scope TEXT NOT NULL,
    level TEXT NOT NULL,
    grantedAt INTEGER NOT NULL,
    PRIMARY KEY (user, scope)
  ) WITHOUT ROWID;
  CREATE INDEX accessByScope ON access (scope);

  -- Per-user values of shared records, such as the unread state of a card.
  CREATE TABLE personal (
    user TEXT NOT NULL,
    key TEXT NOT NULL,
    changedAt INTEGER NOT NULL,
    data TEXT NOT NULL,
    PRIMARY KEY (user, key)
  ) WITHOUT ROWID;
  CREATE INDEX personalByTime ON personal (user, changedAt);

  CREATE TABLE account (
    id TEXT PRIMARY KEY,
    email TEXT NOT NULL UNIQUE,
    passwordHash TEXT
  ) WITHOUT ROWID;
  CREATE TABLE session (
    id INTEGER PRIMARY KEY,
    tokenHash TEXT NOT NULL UNIQUE,
    user TEXT NOT NULL
  );
  CREATE INDEX sessionByUser ON session (user);
  CREATE TABLE loginCode (
    owner TEXT PRIMARY KEY,
    codeHash TEXT NOT NULL,
    expiresAt INTEGER NOT NULL,
    wrongTries INTEGER NOT NULL,
    countedUntil INTEGER NOT NULL
  ) WITHOUT ROWID;

  -- The activity feeds of boards and cards, including comments.
  CREATE TABLE activity (
    creationDate INTEGER PRIMARY KEY,
    board TEXT NOT NULL,
    card TEXT NOT NULL,
    isChat INTEGER NOT NULL,
    data TEXT NOT NULL
  );
  CREATE INDEX activityByBoard ON activity (board, creationDate);
  CREATE INDEX activityByCard ON activity (card, creationDate);

  -- stopTime is null while the tracker is running.
  CREATE TABLE timeEntry (
    id TEXT PRIMARY KEY,
    board TEXT NOT NULL,
    card TEXT NOT NULL,
    user TEXT NOT NULL,
    startTime INTEGER NOT NULL,
    stopTime INTEGER
  );
  CREATE INDEX timeEntryByCard ON timeEntry (card);
  CREATE INDEX timeEntryByBoard ON timeEntry (board, startTime);

  CREATE TABLE notification (
    creationDate INTEGER PRIMARY KEY,
    id TEXT NOT NULL UNIQUE,
    user TEXT NOT NULL,
    isImportant INTEGER NOT NULL,
    -- 0 active, 1 interacted, 2 deleted.
    status INTEGER NOT NULL DEFAULT 0,
    data TEXT NOT NULL
  );
  CREATE INDEX notificationByUser ON notification (user, creationDate);

  CREATE TABLE document (
    kind TEXT NOT NULL,
    id TEXT NOT NULL,
    owner TEXT NOT NULL,
    data TEXT NOT NULL,
    PRIMARY KEY (kind, id)
  );
  CREATE INDEX documentByOwner ON document (kind, owner);

  -- bytes is null until the file has been uploaded.
  CREATE TABLE file (
    key TEXT PRIMARY KEY,
    name TEXT NOT NULL,
    mimeType TEXT NOT NULL,
    bytes BLOB
  );
  `,
  `
  ALTER TABLE session ADD COLUMN device INTEGER NOT NULL DEFAULT 0;
  UPDATE session SET device = id;
  `,
  `
  -- When a record moved out of a scope, whose members may still hold it.
  CREATE TABLE departure (
    scope TEXT NOT NULL,
    key TEXT NOT NULL,
    changedAt INTEGER NOT NULL,
    PRIMARY KEY (scope, key)
  ) WITHOUT ROWID;
  `,
  `
  -- Each member has their own reminders. Before, all members of a board shared those of its cards.
  INSERT INTO personal (user, key, changedAt, data)
  SELECT a.user, r.key, r.changedAt, json_object(
    'userReminders', json(r.data -> '$.userReminders'),
    'userRemindersUpdateTime', r.data -> '$.userRemindersUpdateTime'
  )
  FROM record r JOIN access a ON a.scope = r.scope
  WHERE r.kind = 'card' AND json_array_length(r.data, '$.userReminders') > 0
  ON CONFLICT (user, key) DO UPDATE SET data = json_patch(data, excluded.data);
  UPDATE record SET data = json_remove(data, '$.userReminders', '$.userRemindersUpdateTime') WHERE kind = 'card';
  `,
  `
  -- The content is in a file named after the key. The checksum is null until it has been uploaded.
  ALTER TABLE file ADD COLUMN checksum TEXT;
  `,
  `
  -- Former members stayed assigned to cards, and deleted tags stayed on them. Such a card is neither assigned nor
  -- unassigned for clients. The new time lets them notice the change.
  UPDATE setting SET value = max(value + 1, CAST(unixepoch('subsec') * 1000 AS INTEGER)) WHERE name = 'clock';
  CREATE TEMP TABLE clock AS SELECT CAST(value AS INTEGER) AS time FROM setting WHERE name = 'clock';
  CREATE TEMP TABLE member AS
    SELECT r.key AS board, m.key AS user FROM record r, json_each(r.data, '$.members') m WHERE r.kind = 'board';
  CREATE INDEX temp.memberByBoard ON member (board, user);

  UPDATE record SET changedAt = (SELECT time FROM clock), data = json_set(
    data,
    '$.owners', json((
      SELECT json_group_array(o.value) FROM json_each(record.data, '$.owners') o
      WHERE EXISTS (SELECT 1 FROM member WHERE board = record.scope AND user = o.value)
    )),
    '$.ownersUpdateTime', (SELECT time FROM clock),
    '$.lastUpdateDate', (SELECT time FROM clock)
  )
  WHERE kind IN ('card', 'checklistItem') AND EXISTS (
    SELECT 1 FROM json_each(record.data, '$.owners') o
    WHERE o.value IS NOT NULL
    AND NOT EXISTS (SELECT 1 FROM member WHERE board = record.scope AND user = o.value)
  );

  UPDATE record SET changedAt = (SELECT time FROM clock), data = json_set(
    data,
    '$.tags', json((
      SELECT json_group_array(t.value) FROM json_each(record.data, '$.tags') t
      WHERE NOT EXISTS (SELECT 1 FROM record tag WHERE tag.key = 'tag/' || t.value AND tag.state = 2)
    )),
    '$.tagsUpdateTime', (SELECT time FROM clock),
    '$.lastUpdateDate', (SELECT time FROM clock)
  )
  WHERE kind = 'card' AND EXISTS (
    SELECT 1 FROM json_each(record.data, '$.tags') t JOIN record tag ON tag.key = 'tag/' || t.value
    WHERE tag.state = 2
  );

  DROP TABLE temp.member;
  DROP TABLE temp.clock;
  `,
];
