import { detect } from 'tinyld';

self.addEventListener('message', ({ data: text }: MessageEvent<string>) => self.postMessage(detect(text)));
