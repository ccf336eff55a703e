import { Component } from '#engine';

/** A form: each key of its data is bound to a control. */
export class EditDataView<Data> extends Component {
  private readonly views = new Map<keyof Data, { data: Data[keyof Data] }>();

  bindView<Key extends keyof Data>(key: Key, view: { data: Data[Key] }) {
    this.views.set(key, view);
  }

  /** The `ref` that binds a control to a key. */
  bound<Key extends keyof Data>(key: Key) {
    return (view: { data: Data[Key] }) => this.bindView(key, view);
  }

  clearBind() {
    this.views.clear();
  }

  get data(): Data {
    return Object.fromEntries([...this.views].map(([key, view]) => [key, view.data])) as Data;
  }

  /** Fills the controls whose keys have a value. */
  set data(data: Partial<Data>) {
    for (const [key, view] of this.views) view.data = data[key] ?? view.data;
  }
}
