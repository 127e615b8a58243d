const getCode = (character: string | undefined) => (character?.charCodeAt(0) ?? 0) % 255;

/**
 * Returns a stable colour for the initials and whether it is light or dark. CSS clamps blue values above 255.
 */
export function getAvatarInitialsColor(
  initials: readonly string[],
): [color: string, shade: 'light' | 'dark'] {
  if (initials.length === 0) return ['rgb(155, 155, 155)', 'dark'];
  const red = (getCode(initials[0]) * 109) % 255;
  const green = initials.length === 1 ? 144 : (getCode(initials.at(-1)) * 31) % 255;
  const blue = red + ((green * 79) % 255);
  const brightness = (red * 299 + green * 587 + blue * 114) / 1000;
  return [`rgb(${red}, ${green}, ${blue})`, brightness > 210 ? 'light' : 'dark'];
}
