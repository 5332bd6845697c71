import { mkdirSync } from 'node:fs';
import { Stage } from './stage';
import { type Plan, type Report, walk } from './walk';

const pictures = 'build/pictures/strayText';

/** Takes the walks one after the other, and prints the result of each. */
export async function walkSeries(plans: Iterable<Plan>): Promise<void> {
  mkdirSync(pictures, { recursive: true });
  let stage: Stage | undefined;
  for (const plan of plans) {
    try {
      if (!stage || !(await stage.returnToTerminal())) {
        await stage?.close();
        stage = await Stage.open();
      }
      const report = await walk(stage, plan);
      print(plan.seed, report, stage.hands.notes);
      if (report.verdict !== 'ok') stage.takePicture(`${pictures}/${plan.seed}.png`);
      if (!report.isSpent) continue;
      await stage.close();
      stage = undefined;
    } catch (error) {
      console.log(`${plan.seed} FAILED ${error}`);
      stage?.takePicture(`${pictures}/${plan.seed}.png`);
    }
  }
  await stage?.close();
}

function print(seed: number, report: Report, notes: string[]): void {
  const { verdict, way, steps, field, focused, typed } = report;
  console.log(`${seed} ${verdict} ${way}: ${steps.join(', ')} | in ${field}`);
  if (verdict === 'ok') return;
  console.log(
    `    ${notes.join('; ')} | now in ${focused}${typed && ` | a program got ${JSON.stringify(typed)}`}`,
  );
}
