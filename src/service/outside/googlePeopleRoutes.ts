import { z } from 'zod';
import type { Service } from '../Service';
import { checkGoogleGrant } from './googleErrors';
import type { OpenIdIssuer } from './OpenIdIssuer';

type Person = gapi.client.people.Person;

const PATH = '/outside/google-people/v1';

const createPerson = (displayName: string, value: string): Person => ({
  names: [{ displayName }],
  emailAddresses: [{ value }],
});

const CONTACTS = [
  createPerson('Ines Carvalho', 'ines@google.example'),
  createPerson('Jun Takeda', 'jun@google.example'),
];
const COLLEAGUES = [createPerson('Ilse Maertens', 'ilse@example.com')];
/** People with whom the user has exchanged messages without saving them as contacts. */
const OTHER_CONTACTS = [
  createPerson('Tomasz Krol', 'tomasz@example.com'),
  createPerson('Petra Novak', 'petra@example.com'),
];

/** The names of the scopes end in `.readonly`. */
const getScope = (name: string) => `https://www.googleapis.com/auth/${name}.readonly`;

const Page = z.object({
  pageSize: z.coerce.number().int().positive().default(100),
  pageToken: z.coerce.number().int().nonnegative().default(0),
});

function takePage(people: readonly Person[], { pageSize, pageToken }: z.output<typeof Page>) {
  const end = pageToken + pageSize;
  return {
    people: people.slice(pageToken, end),
    ...(end < people.length && { nextPageToken: String(end) }),
  };
}

/** Simulates Google's People API. */
export function addGooglePeopleRoutes({ routes }: Service, issuer: OpenIdIssuer): void {
  routes.open('GET', `${PATH}/people/me`, z.object({}), (_, context): Person => {
    const { account } = checkGoogleGrant(issuer, context);
    return { resourceName: 'people/me', emailAddresses: [{ value: account, metadata: { primary: true } }] };
  });

  routes.open(
    'GET',
    `${PATH}/people/me/connections`,
    Page,
    (page, context): gapi.client.people.ListConnectionsResponse => {
      checkGoogleGrant(issuer, context, getScope('contacts'));
      const { people: connections, ...rest } = takePage(CONTACTS, page);
      return { connections, ...rest };
    },
  );

  // The action after the colon is part of the path. The router would take ":name" for a parameter.
  routes.open(
    'GET',
    `${PATH}/:method{people:listDirectoryPeople}`,
    Page,
    (page, context): gapi.client.people.ListDirectoryPeopleResponse => {
      checkGoogleGrant(issuer, context, getScope('directory'));
      return takePage(COLLEAGUES, page);
    },
  );

  routes.open(
    'GET',
    `${PATH}/:method{otherContacts:search}`,
    z.object({ query: z.string().default('') }),
    ({ query }, context): gapi.client.people.SearchResponse => {
      checkGoogleGrant(issuer, context, getScope('contacts.other'));
      const words = ({ names = [], emailAddresses = [] }: Person) =>
        [
          ...names.flatMap(({ displayName = '' }) => displayName.split(' ')),
          emailAddresses[0]?.value ?? '',
        ].map((word) => word.toLowerCase());
      const found = OTHER_CONTACTS.filter((person) =>
        words(person).some((word) => query !== '' && word.startsWith(query.toLowerCase())),
      );
      return { results: found.map((person) => ({ person })) };
    },
  );
}
