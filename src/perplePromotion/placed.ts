/** Rows without an id are known by their place. */
export const placed =
  <Row extends object>(load: (page: number) => Promise<{ data?: Row[] | null }>) =>
  async (page: number): Promise<(Row & { id: string })[]> =>
    ((await load(page)).data ?? []).map((row, at) => ({ ...row, id: `${page}-${at}` }))
