import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { findAlreadyCreated, requireBoard, requireSpace } from '../boards/access';
import { createBoard, NewBoardMembers } from '../boards/createBoard';
import { type BoardContent, fillBoard } from '../boards/fillBoard';
import { BoardMemberList } from '../boards/invitations';
import { readBoardContent } from '../boards/readBoardContent';
import { notFound } from '../http/ServiceError';
import { id, text } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges } from '../storage/RecordChanges';
import {
  BUILT_IN_TEMPLATES,
  type BuiltInTemplate,
  TAGS_BY_TEAM_TYPE,
  TEMPLATE_TAGS,
} from './builtInTemplates';
import { readTemplateContent } from './readTemplateContent';
import { renderTemplatePreview } from './renderTemplatePreview';

const OwnTemplateType = z.enum(['workflow_only', 'content', 'content_and_users']);

/** What a workspace saved from one of its boards. */
interface OwnTemplate extends Omit<BuiltInTemplate, 'tags' | 'keywords'> {
  readonly workspaceTemplateType: z.output<typeof OwnTemplateType>;
}

type Template = BuiltInTemplate | OwnTemplate;

/** Boards made from templates, and the templates themselves. */
export function addTemplateRoutes(service: Service): void {
  const { routes, database, reader } = service;
  const ownTemplates = new DocumentStore<OwnTemplate>(database, 'template');

  routes.signedIn(
    'GET',
    '/me/boards/templates',
    z.object({ spaceId: id.optional() }),
    ({ spaceId }, changes) => ({
      tags: Object.entries(TEMPLATE_TAGS).map(([id, title]) => ({ id, localizedData: { en: { title } } })),
      templates: [
        ...(spaceId ? ownTemplates.list(requireSpace(changes, spaceId).key) : []),
        ...BUILT_IN_TEMPLATES,
      ].map(list),
      team_type_to_tags: TAGS_BY_TEAM_TYPE,
    }),
  );

  function list({
    id,
    emoji,
    webDefaultView,
    title,
    desc,
    templateDataKey,
    content,
    ...template
  }: Template): object {
    const isOwn = 'workspaceTemplateType' in template;
    const picture = (theme: string) => `${service.origin}/content/template_pictures/${id}?theme=${theme}`;
    const texts = {
      title,
      desc,
      templateDataKey,
      keywords: isOwn ? '' : template.keywords,
      // Clients have their own pictures for saved templates.
      ...(!isOwn && { imageUrl: picture('light'), darkImageUrl: picture('dark') }),
    };
    return {
      id,
      tags: isOwn ? ['WORKSPACE_TEMPLATES'] : template.tags,
      ...(isOwn && { workspaceTemplateType: template.workspaceTemplateType }),
      emoji,
      webDefaultView,
      hasCustomFields: Boolean(content.customFields?.length),
      hasAutomations: false,
      localizedData: { en: texts, default: texts },
    };
  }

  const Picture = z.object({ id: text, theme: z.enum(['light', 'dark']) });
  routes.open('GET', '/content/template_pictures/:id', Picture, ({ id, theme }, context) => {
    const template = BUILT_IN_TEMPLATES.find((built) => built.id === id);
    if (!template) throw notFound('template');
    return context.body(renderTemplatePreview(template.content, theme), 200, {
      'Content-Type': 'image/svg+xml',
    });
  });

  function findTemplate(changes: RecordChanges, templateDataKey: string): Template {
    const own = ownTemplates.find(templateDataKey);
    if (own) return requireSpace(changes, own.owner.slice('space/'.length)) && own.data;
    const builtIn = BUILT_IN_TEMPLATES.find((template) => template.templateDataKey === templateDataKey);
    if (!builtIn) throw notFound('template');
    return builtIn;
  }

  const FromTemplate = NewBoardMembers.extend({
    boardId: id,
    spaceId: id,
    boardName: text,
    templateDataKey: text,
    description: text.default(''),
    isPrivate: z.boolean().default(false),
    position: text.nullable().default(null),
    excludeCardsFromTemplateData: z.boolean().default(false),
  });
  routes.signedIn('POST', '/me/boards/create_from_template', FromTemplate, (input, changes, { user }) => {
    const { boardId: id, boardName: name, templateDataKey, excludeCardsFromTemplateData, ...values } = input;
    if (!findAlreadyCreated(changes, 'board', id)) {
      const { content, emoji, webDefaultView } = findTemplate(changes, templateDataKey);
      const board = createBoard(service, changes, 'board', {
        ...values,
        id,
        name,
        emoji,
        webPreferredView: webDefaultView,
      });
      fillBoard(changes, board, excludeCardsFromTemplateData ? withoutCards(content) : content);
    }
    return () => readBoardContent(service, user, [id]);
  });

  const SeveralFromTemplates = z.object({
    spaceId: id,
    boards: z.array(z.object({ id, position: text.nullable(), templateDataKey: text })).default([]),
    groceryBoards: z.array(z.object({ id, name: text })).default([]),
    members: BoardMemberList.default([]),
  });
  routes.signedIn(
    'POST',
    '/me/boards/create_multiple_from_template',
    SeveralFromTemplates,
    ({ spaceId, boards, groceryBoards, members }, changes, { user }) => {
      const shared = { spaceId, members, spaceInvites: [] };
      for (const { id, position, templateDataKey } of boards) {
        if (findAlreadyCreated(changes, 'board', id)) continue;
        const { title, emoji, webDefaultView, content } = findTemplate(changes, templateDataKey);
        const look = { name: title, emoji, webPreferredView: webDefaultView, position };
        fillBoard(changes, createBoard(service, changes, 'board', { ...shared, ...look, id }), content);
      }
      for (const { id, name } of groceryBoards) {
        if (!findAlreadyCreated(changes, 'groceryBoard', id)) {
          createBoard(service, changes, 'groceryBoard', { ...shared, id, name });
        }
      }
      return () => ({
        ...readBoardContent(
          service,
          user,
          boards.map((board) => board.id),
        ),
        groceryBoard: groceryBoards.map((board) => reader.read(user, 'groceryBoard', board.id)),
      });
    },
  );

  const Saved = z.object({ boardId: id, name: text, desc: text.default(''), templateType: OwnTemplateType });
  routes.signedIn(
    'POST',
    '/me/boards/templates/create',
    Saved,
    ({ boardId, name, desc, templateType }, changes) => {
      const board = requireBoard(changes, boardId, 'create_template');
      const templateId = randomUUID();
      ownTemplates.save(`space/${board.data.spaceId}`, templateId, {
        id: templateId,
        templateDataKey: templateId,
        title: name,
        desc,
        emoji: String(board.data.emoji ?? ''),
        webDefaultView: Number(board.data.webPreferredView),
        workspaceTemplateType: templateType,
        content: readTemplateContent(changes, board, templateType),
      });
    },
  );

  /** Anybody who may make templates may change them: they belong to the workspace. */
  function openOwn(changes: RecordChanges, templateId: string) {
    const found = ownTemplates.find(templateId);
    if (!found) throw notFound('template');
    requireSpace(changes, found.owner.slice('space/'.length), 'create_board');
    return found;
  }

  const Renamed = z.object({ templateId: text, name: text, desc: text });
  routes.signedIn('POST', '/me/boards/templates/update', Renamed, ({ templateId, name, desc }, changes) => {
    const { owner, data } = openOwn(changes, templateId);
    ownTemplates.save(owner, templateId, { ...data, title: name, desc });
  });

  routes.signedIn(
    'POST',
    '/me/boards/templates/delete',
    z.object({ templateId: text }),
    ({ templateId }, changes) => {
      openOwn(changes, templateId);
      ownTemplates.delete(templateId);
    },
  );
}

function withoutCards({ sections, ...content }: BoardContent): BoardContent {
  return { ...content, sections: sections.map(({ name }) => ({ name })) };
}
