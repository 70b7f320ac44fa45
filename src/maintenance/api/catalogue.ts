import { calls, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { Paged, PageReply } from './paging'

export interface LabourCategory {
  id: number
  manHourName: string
}
export interface LabourItem {
  id: number
  name: string
  categoryId: number
  unitprice: number
  /** standard hours */
  hourcount: number
}

/** A part, and how many of it the shop has. */
export interface Part {
  id: number
  partCategoryId: number
  partCategoryName: string
  partName: string
  partNo: string
  partBrand: string
  partModel: string
  specifications: string
  /** its unit: "个" */
  basicunit: string
  stockCount: number
  /** what customers pay, and what it should cost */
  ckprice: number
  yjcgprice: number
}
/** A part as it is entered in the shop; the rest is seen to on a computer. */
export interface NewPart {
  partcategoryId: number
  partName: string
  partNo: string
  basicunit: string
  ckprice: number
  vipprice: number
  pfprice: number
  yjcgprice: number
}

/** Labour, parts and further items that orders are made of. */
export const catalogue = calls(workshop, {
  apiAppPartinfoAddByPost: post<NewPart, StatusReply<number>>('/api/AppPartinfo/Add'),
  apiAppPartinfoQueryPartinfoListByPost: post<Paged & { keyWord: string }, PageReply<Part>>(
    '/api/AppPartinfo/QueryPartinfoList',
  ),
})
