// Vitest runs each test file in an iframe of a page that it reuses for later files. As an inline element, the
// iframe makes that page a few pixels taller than the window, so `scrollIntoView` in one file could scroll it
// and hide the top of the viewport from the IntersectionObservers of every later file.
(window.frameElement as HTMLElement).style.display = 'block';
