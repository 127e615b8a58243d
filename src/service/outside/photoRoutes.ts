import { z } from 'zod';
import { notFound } from '../http/ServiceError';
import type { Service } from '../Service';

const PATH = '/outside/unsplash';

/** The colours are those of the sky, the sun and three ridges from far to near. */
const SAMPLES = [
  {
    id: 'dunes',
    description: 'sand dunes in the desert',
    colors: ['#f8e6cc', '#fff8ea', '#efc58f', '#e2a865', '#cc8a48'],
  },
  {
    id: 'forest',
    description: 'green forest at night',
    colors: ['#0f2b2e', '#e6efd9', '#1c4a44', '#143a35', '#0a2421'],
  },
  {
    id: 'glacier',
    description: 'snow on the mountains in winter',
    colors: ['#e3f1f7', '#ffffff', '#c2dcea', '#9fc3d9', '#f6fafc'],
  },
  {
    id: 'dusk',
    description: 'purple hills at sunset',
    colors: ['#3b2a5a', '#f59a6b', '#5d3a6e', '#43295a', '#271a3d'],
  },
  {
    id: 'meadow',
    description: 'green meadow in spring',
    colors: ['#eaf5df', '#fbe28a', '#c3e0a6', '#9ccb82', '#74b068'],
  },
  {
    id: 'sea',
    description: 'blue sea under the moon',
    colors: ['#0d2140', '#dfe8f5', '#173a68', '#1f4d85', '#12305a'],
  },
] as const;

type Sample = (typeof SAMPLES)[number];

function findSample(id: string): Sample {
  const sample = SAMPLES.find((candidate) => candidate.id === id);
  if (!sample) throw notFound('photo');
  return sample;
}

function drawSample(sample: Sample): string {
  const [sky, sun, ...ridges] = sample.colors;
  const seed = SAMPLES.indexOf(sample);
  const paths = ridges.map((color, index) => {
    const [a, b, c] = [1, 2, 3].map((n) =>
      Math.round(470 + index * 105 + 65 * Math.sin(seed * 2 + index * 4 + n * 2.3)),
    );
    return `<path fill="${color}" d="M0 ${a}C260 ${a} 380 ${b} 640 ${b}S1020 ${c} 1280 ${c}V800H0z"/>`;
  });
  const backdrop = `<path fill="${sky}" d="M0 0h1280v800H0z"/><circle fill="${sun}" cx="${420 + seed * 130}" cy="380" r="80"/>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="800">${backdrop}${paths.join('')}</svg>`;
}

/** Simulates the photo service with a few drawn pictures, each credited as a sample. */
export function addPhotoRoutes(service: Service): void {
  const { routes } = service;
  const toPhoto = ({ id, description, colors }: Sample) => ({
    id,
    color: colors[0],
    alt_description: description,
    urls: { raw: `${service.origin}${PATH}/files/${id}?format=svg` },
    user: { name: 'Sample picture' },
  });
  const WithId = z.object({ id: z.string() });

  routes.open('GET', `${PATH}/collections/:id/photos`, WithId, () => SAMPLES.map(toPhoto));

  routes.open('GET', `${PATH}/search/photos`, z.object({ query: z.string() }), ({ query }) => {
    const words = query.toLowerCase().split(/\s+/);
    const found = SAMPLES.filter(({ description }) => words.every((word) => description.includes(word)));
    return { total: found.length, results: found.map(toPhoto) };
  });

  routes.open('GET', `${PATH}/photos/:id/download`, WithId, ({ id }) => ({
    url: toPhoto(findSample(id)).urls.raw,
  }));

  routes.open(
    'GET',
    `${PATH}/files/:id`,
    WithId,
    ({ id }) => new Response(drawSample(findSample(id)), { headers: { 'content-type': 'image/svg+xml' } }),
  );
}
