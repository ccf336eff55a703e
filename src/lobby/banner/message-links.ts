import { Component } from '#engine';
import { openTasks } from '../menus/entries.ts';

/** The handlers that a message's click tags may name. */
export class HorseRaceLabelFuc extends Component {
  onNewTaskPop() {
    openTasks();
  }
}
