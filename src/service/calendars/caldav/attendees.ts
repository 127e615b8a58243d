import ICAL from 'ical.js';
import type { Component, Property } from '../iCalendar';
import type { BridgeAttendee } from './BridgeEvent';

function isContactable(address: string): boolean {
  return /^(mailto|tel):/.test(address);
}

/** Returns the address in lower case, such as `mailto:ilse@example.com` or `tel:+3220000000`. */
function getAddress(property: Property): string {
  const address = String(property.getFirstValue()).toLowerCase();
  // Apple writes another kind of address for its own users, and puts the e-mail address in a parameter.
  const email = property.getFirstParameter('email');
  return isContactable(address) || !email ? address : `mailto:${email.toLowerCase()}`;
}

function toAddress({ email, phone }: BridgeAttendee): string | null {
  if (email) return `mailto:${email.toLowerCase()}`;
  return phone ? `tel:${phone.toLowerCase()}` : null;
}

function toAttendee(property: Property, addresses: readonly string[], organizer: string): BridgeAttendee {
  const address = getAddress(property);
  const [kind, value = ''] = [address.slice(0, address.indexOf(':')), address.replace(/^\w+:/, '')];
  const isOrganizer = address === organizer;
  return {
    name: property.getFirstParameter('cn') ?? '',
    phone: kind === 'tel' ? value : '',
    email: kind === 'mailto' ? value : '',
    status: property.getFirstParameter('partstat') ?? (isOrganizer ? 'ACCEPTED' : 'NEEDS-ACTION'),
    is_organizer: isOrganizer,
    self: kind === 'mailto' && addresses.includes(value),
  };
}

/** Includes the organizer, whom some programs don't list among the attendees. */
export function readAttendees(event: Component, addresses: readonly string[]): BridgeAttendee[] {
  const organizer = event.getFirstProperty('organizer');
  const organizerAddress = organizer ? getAddress(organizer) : '';
  const attendees = event.getAllProperties('attendee');
  const isListed = attendees.some((attendee) => getAddress(attendee) === organizerAddress);
  const people = organizer && !isListed && attendees.length > 0 ? [organizer, ...attendees] : attendees;
  return people.map((person) => toAttendee(person, addresses, organizerAddress));
}

export function findOwnAttendee(event: Component, addresses: readonly string[]): Property | undefined {
  return event
    .getAllProperties('attendee')
    .find((attendee) => addresses.includes(getAddress(attendee).replace(/^mailto:/, '')));
}

/** Adds and removes attendees. Those who stay keep their answers and all their parameters. */
export function writeAttendees(
  event: Component,
  wanted: readonly BridgeAttendee[],
  addresses: readonly string[],
): void {
  const wantedAddresses = wanted.map(toAddress);
  const known = new Set<string>();
  for (const attendee of event.getAllProperties('attendee')) {
    const address = getAddress(attendee);
    // Clients can't identify an attendee by another kind of address, such as that of a room.
    if (wantedAddresses.includes(address) || !isContactable(address)) known.add(address);
    else event.removeProperty(attendee);
  }
  const organizer = event.getFirstProperty('organizer');
  if (organizer) known.add(getAddress(organizer));
  for (const person of wanted) {
    const address = toAddress(person);
    if (!address || known.has(address)) continue;
    known.add(address);
    const attendee = new ICAL.Property('attendee');
    if (person.name) attendee.setParameter('cn', person.name);
    attendee.setParameter('partstat', person.status ?? 'NEEDS-ACTION');
    if (person.status !== 'ACCEPTED') attendee.setParameter('rsvp', 'TRUE');
    attendee.setValue(address);
    event.addProperty(attendee);
  }
  // Servers send invitations only for events with an organizer.
  const wantedOrganizer = wanted.find((person) => person.is_organizer);
  const address =
    (wantedOrganizer && toAddress(wantedOrganizer)) ?? (addresses[0] && `mailto:${addresses[0]}`);
  if (!organizer && address && event.hasProperty('attendee')) {
    event.addPropertyWithValue('organizer', address);
  }
}
