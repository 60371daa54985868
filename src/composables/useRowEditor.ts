import { usePageContext } from '@/platform'
import type { List } from '@/project/api/calls'
import { findRow } from '@/project/api/findRow'
import { isSameId, type ListQuery, type WithId } from '@/project/records/common'
import { useAction } from './useAction'

/**
 * For editors that get their record from a list's row, which may be older than the last change: the editor would undo that.
 * Loads the rows again and calls `open` with the present one.
 */
export function useRowEditor() {
  const page = usePageContext()
  const { runAction } = useAction()

  return <Row extends WithId>(
    row: Row,
    load: (query: ListQuery) => Promise<List<Row>>,
    open: (present: Row) => unknown,
  ): Promise<void> =>
    runAction({
      send: () => findRow(load, {}, ({ id }) => isSameId(id, row.id)),
      onSuccess: (present = row) => page.isTop && open(present),
    })
}
