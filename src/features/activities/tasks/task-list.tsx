/*
 * Shows tasks as a scrolling column of rows and can scroll to one of them. The TaskList element
 * builds the panel, the scroller and the column, and passes the component on to its caller's ref
 * once it has found both inner nodes, so that show can add rows at once. Later calls of show
 * refill the rows that are there.
 */
import { Component, Layout, type Node, type NodeProps, ScrollView } from '#engine';
import type { Task } from '#platform';
import { Panel } from '#ui';
import RowScreen, { type NewTaskItem, ROW } from './NewTaskItem.tsx';

export const LIST_WIDTH = ROW.width + 24;
const GAP = 4;

/** Task rows that scroll. Rows are reused, so a refresh doesn't flicker. */
export class TaskRows extends Component {
  scroller!: ScrollView;
  content!: Node;
  private readonly rows: NewTaskItem[] = [];

  show(tasks: Task[], isDaily: boolean, decorate?: (row: NewTaskItem, task: Task) => void) {
    // Destroys the rows beyond the new length. The splice also takes them out of the array: with
    // five rows and three tasks, indexes 0 to 2 stay for reuse.
    for (const { node } of this.rows.splice(tasks.length)) node.destroy();
    for (const [index, task] of tasks.entries()) {
      this.rows[index] ??= this.content.addChildByClone(RowScreen);
      this.rows[index].initView(task, isDaily);
      decorate?.(this.rows[index], task);
    }
  }

  /** Waits a frame for the rows to be laid out. */
  scrollToRow(index: number) {
    this.nextFrame(() => this.scroller.scrollToOffset({ y: index * (ROW.height + GAP) }));
  }
}

type TaskListProps = NodeProps & { height: number; ref: (it: TaskRows) => void };

export function TaskList({ ref, height, ...rest }: TaskListProps) {
  return (
    <TaskRows
      {...rest}
      ref={(it) => {
        it.scroller = it.node.find('scroller', ScrollView)!;
        it.content = it.scroller.node.find('rows')!;
        ref(it);
      }}
    >
      <Panel picture="task-well" width={LIST_WIDTH} height={height} />
      <ScrollView name="scroller" width={ROW.width} height={height - 22} y={1}>
        <Layout name="rows" type="column" gapY={GAP} width={ROW.width} grows />
      </ScrollView>
    </TaskRows>
  );
}
