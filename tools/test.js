import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { writeScreenList } from './screens.js';
import { installPackages, prepareBrowser, run } from './setup.js';

if (!installPackages()) {
  console.log('0 passed, 1 failed');
  process.exit(1);
}
writeScreenList();

const reports = mkdtempSync(join(tmpdir(), 'game-tests-'));

/** Runs one step and prints its result, and its whole output if it failed. */
async function step(name, command, count) {
  const begun = performance.now();
  const { ok, output } = await run(command);
  const { passed, failed } = count(ok);
  const seconds = ((performance.now() - begun) / 1000).toFixed(1);
  console.log(`${ok ? '✓' : '✗'} ${name}: ${passed} passed, ${failed} failed (${seconds} s)`);
  if (!ok) console.log(output);
  return { passed, failed };
}

const check = (name, command) => step(name, command, (ok) => ({ passed: ok ? 1 : 0, failed: ok ? 0 : 1 }));

function tests(name, project, options = '') {
  const report = join(reports, `${project}.json`);
  const command = `vitest run --project ${project} ${options} --silent=passed-only --reporter=dot --reporter=json --outputFile.json="${report}"`;
  return step(name, command, (ok) => {
    let counts = { numPassedTests: 0, numFailedTests: 0 };
    try {
      counts = JSON.parse(readFileSync(report, 'utf8'));
    } catch {
      // The run ended before it wrote a report.
    }
    // Files that can't be loaded and errors between tests fail too, but aren't counted as tests.
    return { passed: counts.numPassedTests, failed: Math.max(counts.numFailedTests, ok ? 0 : 1) };
  });
}

const results = await Promise.all([
  check('types', 'tsc --noEmit'),
  check('lint', 'biome ci --colors=off'),
  tests('tests in Node', 'node'),
  // The browser tests mostly wait for the game's real time, so they overlap well.
  prepareBrowser().then(() =>
    tests('production build and tests in the browser', 'browser', '--maxWorkers=3'),
  ),
]);
rmSync(reports, { recursive: true });

const sum = (key) => results.reduce((total, result) => total + result[key], 0);
process.exitCode = sum('failed') ? 1 : 0;
console.log(`${sum('passed')} passed, ${sum('failed')} failed`);
