/** For a category or line that is appended. The merge sorts by `order`, and optional nodes have left gaps in it. */
export const nextOrder = (nodes: readonly { order?: unknown }[] | undefined): number =>
  (nodes ?? []).reduce<number>(
    (next, { order }) => Math.max(next, Number(order) + 1 || 0),
    nodes?.length ?? 0,
  );
