import { randomUUID } from 'node:crypto';
import { TZDate } from '@date-fns/tz';
import { uniqBy } from 'es-toolkit';
import { z } from 'zod';
import { findMemberId } from '../accounts/findUser';
import { findAlreadyCreated, requireBoard, requireSpace } from '../boards/access';
import { createBoard, NewBoardMembers } from '../boards/createBoard';
import { type BoardContent, fillBoard } from '../boards/fillBoard';
import { BoardMemberList } from '../boards/invitations';
import { membersOf } from '../boards/members';
import { readBoardContent } from '../boards/readBoardContent';
import { gone, notFound, ServiceError } from '../http/ServiceError';
import { id } from '../kinds/RecordKind';
import { name, text } from '../kinds/texts';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { type Edition, nextEdition } from '../storage/Edition';
import type { RecordChanges } from '../storage/RecordChanges';
import {
  BUILT_IN_TEMPLATES,
  type BuiltInTemplate,
  createContent,
  TAGS_BY_TEAM_TYPE,
  TEMPLATE_TAGS,
} from './builtInTemplates';
import { readTemplateContent } from './readTemplateContent';
import { renderTemplatePreview } from './renderTemplatePreview';

const WorkspaceTemplateType = z.enum(['workflow_only', 'content', 'content_and_users']);

/** A template that was saved from one of a workspace's boards. */
interface WorkspaceTemplate extends Omit<BuiltInTemplate, 'tags' | 'keywords'>, Edition {
  readonly workspaceTemplateType: z.output<typeof WorkspaceTemplateType>;
}

type Template = BuiltInTemplate | WorkspaceTemplate;

/** Routes for managing templates and for creating boards from them. */
export function addTemplateRoutes(service: Service): void {
  const { routes, database, reader } = service;
  const workspaceTemplates = new DocumentStore<WorkspaceTemplate>(database, 'template');

  routes.signedIn(
    'GET',
    '/me/boards/templates',
    z.object({ spaceId: id.optional() }),
    ({ spaceId }, changes) => ({
      tags: Object.entries(TEMPLATE_TAGS).map(([id, title]) => ({ id, localizedData: { en: { title } } })),
      templates: [
        ...(spaceId ? workspaceTemplates.list(requireSpace(changes, spaceId).key) : []),
        ...BUILT_IN_TEMPLATES,
      ].map(toListItem),
      team_type_to_tags: TAGS_BY_TEAM_TYPE,
    }),
  );

  function toListItem({
    id,
    emoji,
    webDefaultView,
    title,
    desc,
    templateDataKey,
    content,
    ...template
  }: Template): object {
    const isWorkspaceTemplate = 'workspaceTemplateType' in template;
    const picture = (theme: string) => `${service.origin}/content/template_pictures/${id}?theme=${theme}`;
    const texts = {
      title,
      desc,
      templateDataKey,
      keywords: isWorkspaceTemplate ? '' : template.keywords,
      // Clients use their own images for workspace templates.
      ...(!isWorkspaceTemplate && { imageUrl: picture('light'), darkImageUrl: picture('dark') }),
    };
    return {
      id,
      tags: isWorkspaceTemplate ? ['WORKSPACE_TEMPLATES'] : template.tags,
      ...(isWorkspaceTemplate && {
        workspaceTemplateType: template.workspaceTemplateType,
        revision: template.revision,
      }),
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
    return context.body(renderTemplatePreview(template, theme), 200, {
      'Content-Type': 'image/svg+xml',
    });
  });

  function findTemplate(changes: RecordChanges, templateDataKey: string): Template {
    const saved = workspaceTemplates.find(templateDataKey);
    // Guests don't see the workspace's boards, so they can't see copies of them either.
    if (saved) {
      requireSpace(changes, saved.owner.slice('space/'.length), 'create_board');
      return { ...saved.data, content: identifyAssignees(changes, saved.data.content) };
    }
    const builtIn = BUILT_IN_TEMPLATES.find((template) => template.templateDataKey === templateDataKey);
    if (!builtIn) throw notFound('template');
    const timezone = String(changes.find('user', changes.user)?.data.timezone ?? 'UTC');
    return { ...builtIn, content: createContent(builtIn, new TZDate(changes.time, timezone)) };
  }

  /** Somebody who was only invited when the template was saved may have an account by now. */
  function identifyAssignees(changes: RecordChanges, { sections, ...content }: BoardContent): BoardContent {
    const identify = <Item extends { owners?: readonly string[] }>(item: Item): Item => ({
      ...item,
      owners: item.owners?.map((owner) => findMemberId(database, changes, owner)) ?? [],
    });
    return {
      ...content,
      sections: sections.map(({ cards = [], ...section }) => ({
        ...section,
        cards: cards.map((card) => ({
          ...identify(card),
          ...(card.checklists && {
            checklists: card.checklists.map((list) => ({ ...list, items: list.items.map(identify) })),
          }),
        })),
      })),
    };
  }

  const FromTemplate = NewBoardMembers.extend({
    boardId: id,
    spaceId: id,
    boardName: name,
    templateDataKey: text,
    description: text.default(''),
    isPrivate: z.boolean().default(false),
    position: text.nullable().default(null),
    excludeCardsFromTemplateData: z.boolean().default(false),
  });
  routes.signedIn('POST', '/me/boards/create_from_template', FromTemplate, (input, changes, { user }) => {
    const { boardId: id, boardName: name, templateDataKey, excludeCardsFromTemplateData, ...values } = input;
    if (!findAlreadyCreated(changes, 'board', id)) {
      const { content: saved, emoji, webDefaultView } = findTemplate(changes, templateDataKey);
      const content = excludeCardsFromTemplateData ? withoutCards(saved) : saved;
      const spaceMembers = membersOf(changes.get('space', values.spaceId).data);
      // Nobody sees a private board whom its creator hasn't chosen.
      const assignees = values.isPrivate ? [] : findAssignees(content).filter((user) => spaceMembers[user]);
      const board = createBoard(service, changes, 'board', {
        ...values,
        members: uniqBy(
          [
            ...values.members,
            ...assignees.map((memberPuid) => ({ memberPuid, permission: 'MEMBER' as const })),
          ],
          ({ memberPuid }) => memberPuid,
        ),
        id,
        name,
        emoji,
        webPreferredView: webDefaultView,
      });
      fillBoard(changes, board, content);
    }
    return () => readBoardContent(service, user, [id]);
  });

  const SeveralFromTemplates = z.object({
    spaceId: id,
    boards: z.array(z.object({ id, position: text.nullable(), templateDataKey: text })).default([]),
    groceryBoards: z.array(z.object({ id, name })).default([]),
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
        const values = { name: title, emoji, webPreferredView: webDefaultView, position };
        fillBoard(changes, createBoard(service, changes, 'board', { ...shared, ...values, id }), content);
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

  const SaveInput = z.object({
    boardId: id,
    templateId: id.default(randomUUID),
    name: text,
    desc: text.default(''),
    templateType: WorkspaceTemplateType,
  });
  routes.signedIn(
    'POST',
    '/me/boards/templates/create',
    SaveInput,
    ({ boardId, templateId, name, desc, templateType }, changes) => {
      const board = requireBoard(changes, boardId, 'create_template');
      const owner = `space/${board.data.spaceId}`;
      // The template already exists if only the response to the first attempt was lost.
      const existing = workspaceTemplates.find(templateId);
      if (existing && existing.owner !== owner) throw new ServiceError(403, 'This ID is already in use');
      workspaceTemplates.save(owner, templateId, {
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

  /** Templates belong to the workspace, so any member who can create boards may change them. */
  function requireWorkspaceTemplate(changes: RecordChanges, templateId: string) {
    const found = workspaceTemplates.find(templateId);
    if (!found) throw gone('template');
    requireSpace(changes, found.owner.slice('space/'.length), 'create_board');
    return found;
  }

  const UpdateInput = z.object({
    templateId: text,
    name: text,
    desc: text,
    /** See `Edition`. Missing until the template has been edited once. */
    revision: z.number().optional(),
  });
  routes.signedIn(
    'POST',
    '/me/boards/templates/update',
    UpdateInput,
    ({ templateId, name, desc, revision }, changes, caller) => {
      const { owner, data } = requireWorkspaceTemplate(changes, templateId);
      const edition = nextEdition(data, revision, caller, () => ({
        name: data.title,
        desc: data.desc,
        revision: data.revision,
      }));
      workspaceTemplates.save(owner, templateId, { ...data, title: name, desc, ...edition });
    },
  );

  routes.signedIn(
    'POST',
    '/me/boards/templates/delete',
    z.object({ templateId: text }),
    ({ templateId }, changes) => {
      // Another member may have deleted it, or the response to an earlier request was lost.
      if (!workspaceTemplates.find(templateId)) return;
      requireWorkspaceTemplate(changes, templateId);
      workspaceTemplates.delete(templateId);
    },
  );
}

function withoutCards({ sections, ...content }: BoardContent): BoardContent {
  return { ...content, sections: sections.map(({ name }) => ({ name })) };
}

/** The users to whom the content's cards and their checklists are assigned. Only members of a board can have any. */
function findAssignees({ sections }: BoardContent): string[] {
  const cards = sections.flatMap(({ cards = [] }) => cards);
  const items = cards.flatMap(({ checklists = [] }) => checklists.flatMap((list) => list.items));
  return [...cards, ...items].flatMap(({ owners = [] }) => owners);
}
