/*
 * Checks the tree helpers on tiny parent chains: nesting flat rows, walking down to a node and
 * climbing back up.
 */
import { expect, test } from 'vitest'
import { BreadthFirstList, getNodeRoute, treeData } from './trees'

const rows = [
  { id: 1, parentID: 0 },
  { id: 2, parentID: 1 },
  { id: 3, parentID: 2 },
]

test('flat rows become a tree, and the way to a node can be asked with its text', () => {
  const tree = treeData(rows, 'id', 'parentID', 'children')
  expect(tree).toEqual([{ id: 1, parentID: 0, children: [{ id: 2, parentID: 1, children: [{ id: 3, parentID: 2 }] }] }])
  expect(getNodeRoute(tree, '3').map(({ id }) => id)).toEqual([1, 2, 3])
  expect(getNodeRoute(tree, 9)).toEqual([])
  expect(treeData(rows, 'id', 'parentID', 'children', true)).toHaveLength(3)
  // Children are hung on copies, so the rows these tests share stay flat.
  expect(rows[0]).not.toHaveProperty('children')
})

test('a row that names itself as its parent is a top one, not its own child', () => {
  const [top, ...others] = treeData([{ id: 1, parentID: 1 }, rows[1]!], 'id', 'parentID', 'children')
  expect([top, others]).toEqual([{ id: 1, parentID: 1, children: [rows[1]] }, []])
})

test('a branch without a parent among the rows stands alone', () => {
  // A single row is returned before any grouping, so parent 1 is never looked up.
  expect(treeData([{ id: 2, parentID: 1 }], 'id', 'parentID', 'children')).toEqual([{ id: 2, parentID: 1 }])
})

test('a row is found with all above it, also when they go round in a circle', () => {
  // Unlike getNodeRoute, this compares ids strictly: the text '3' would find nothing.
  expect(BreadthFirstList(rows, 3).map(({ id }) => id)).toEqual([1, 2, 3])
  const circle = [
    { id: 1, parentID: 2 },
    { id: 2, parentID: 1 },
  ]
  // From 1 the climb puts 2 in front; its parent 1 is already found, which ends the loop.
  expect(BreadthFirstList(circle, 1).map(({ id }) => id)).toEqual([2, 1])
})
