/** Makes functions the operations of an object, so that its topics can stand in files of their own. */

/** Binds a function to the object that is its first argument. */
export type Binder<Whole> = <Args extends unknown[], Result>(
  operation: (whole: Whole, ...args: Args) => Result,
) => (...args: Args) => Result

export const operationsOf =
  <Whole>(whole: Whole): Binder<Whole> =>
  operation =>
    operation.bind(null, whole)
