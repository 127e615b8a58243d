/*
 * Runs the benchmark files one after another and prints a line for each figure. It hands them a
 * `Bench` that either times a function itself or prints a value measured elsewhere.
 */
import { type Bench, median } from './Bench';

type BenchFile = { default: (bench: Bench) => Promise<void> };

/** `npm run bench [part of a file name]` runs only the matching files. */
const filter = process.argv[2] ?? '';
const files = import.meta.glob<BenchFile>('./*.bench.ts');

function print(name: string, value: string, goal: string): void {
  console.log(`${name.padEnd(70)} ${value.padStart(12)}   ${goal}`);
}

const bench: Bench = {
  async measure(name, goal, run, { runs = 7, warmUps = 1 } = {}) {
    const times: number[] = [];
    // Negative turns are warm-ups: by default `i` goes from -1 to 6, which makes eight calls and
    // seven recorded times.
    for (let i = -warmUps; i < runs; i++) {
      const start = performance.now();
      await run();
      if (i >= 0) times.push(performance.now() - start);
    }
    const value = median(times);
    print(name, `${value.toFixed(2)} ms`, goal);
    return value;
  },
  report(name, goal, value, unit) {
    print(name, `${value.toFixed(2)} ${unit}`, goal);
  },
};

print('median of', 'measured', 'goal');
for (const [name, load] of Object.entries(files)) {
  if (name.includes(filter)) await (await load()).default(bench);
}
process.exit(0);
