/** Makes functions the operations of an object, so that its topics can stand in files of their own. */

/** Gives what binds a function to `whole`, its first argument. */
export const operationsOf =
  <Whole>(whole: Whole) =>
  <Args extends unknown[], Result>(
    operation: (whole: Whole, ...args: Args) => Result,
  ): ((...args: Args) => Result) =>
    operation.bind(null, whole)
