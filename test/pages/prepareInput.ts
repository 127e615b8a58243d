// Vitest runs a setup file again for each test file, but the modules that it imports only once per page.
import './keepTypingPace';
import './repeatLostClicks';
