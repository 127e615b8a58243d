/*
 * Renders the date editor with a stored day in four time zones, and checks that the same day is
 * shown, marked as pressed and committed after a pick.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { DatepickerField } from './DatepickerField';

afterEach(cleanup);

test.each(['Pacific/Pago_Pago', 'America/New_York', 'Europe/Berlin', 'Pacific/Kiritimati'])(
  'shows and picks the same day in %s',
  async (zone) => {
    // The zones lie between UTC-11 and UTC+14. Reading "2024-07-04" as midnight in UTC would show
    // July 3 in Pago Pago and New York.
    vi.stubEnv('TZ', zone);
    const onChange = vi.fn();
    render(
      <I18nProvider {...englishLocaleData}>
        <DatepickerField label="Fired" value="2024-07-04" onChange={onChange} />
      </I18nProvider>,
    );
    fireEvent.click(screen.getByRole('button', { name: /^Fired ?7.4.24$/ }));
    const selected = await screen.findByRole('button', { pressed: true });
    expect(selected.getAttribute('aria-label')).toBe('Thursday, July 4, 2024');
    fireEvent.click(screen.getByRole('button', { name: 'Sunday, July 7, 2024' }));
    expect(onChange).toHaveBeenCalledExactlyOnceWith('2024-07-07');
  },
);
