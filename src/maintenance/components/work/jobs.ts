import type { StatusReply } from '@/store/backends'
import type { QualityLine } from '../../api/building'
import { EnumWorkOrderItemStatus, EnumWorkOrderQualityStatus } from '../../api/codes'

/** Labour of an order as builders and inspectors see it, with the names of the parts that it takes. */
export interface Job extends QualityLine {
  parts: string[]
}

export const jobsOf = (lines: readonly QualityLine[]): Job[] =>
  lines
    .filter(({ belongManHourId }) => belongManHourId === 0)
    .map(labour => ({
      ...labour,
      parts: lines.filter(part => part.belongManHourId === labour.id).map(part => part.projectName),
    }))

export const isRunning = ({ buildStatus }: Job): boolean => buildStatus === 1
/** What was interrupted or turned down can begin anew. */
export const canStart = ({ buildStatus, qualityStatus }: Job): boolean =>
  [0, 2, 3].includes(buildStatus) || qualityStatus === 2

/** How a job stands, and why. */
export interface State {
  name: string | undefined
  reason?: string
}
export const checkOf = ({ qualityStatus, returnReason }: Job): State => ({
  name: EnumWorkOrderQualityStatus[qualityStatus],
  reason: qualityStatus === 2 ? returnReason : '',
})
/** Once it is finished, its check says how it stands. */
export const stateOf = (job: Job): State =>
  job.buildStatus === 4
    ? checkOf(job)
    : { name: EnumWorkOrderItemStatus[job.buildStatus], reason: job.buildStatus === 3 ? job.returnReason : '' }

/** Something done to a job, or to all at once that it fits. */
export interface Step {
  text: string
  /** it is offered on this job */
  fits: (job: Job) => boolean
  /** its button for all takes these, if not those that it fits */
  takes?: (job: Job) => boolean
  /** what to say above that button, when it takes others than those that it fits */
  warning?: (others: number) => string
  /** there is none for all */
  single?: boolean
  /** what the job waits for */
  leads?: boolean
  /** how a job stands afterwards; a step that leads to another page says it there */
  isDone?: (job: Job) => boolean
  /** Gets the tasks (`buildId`) too. Answers nothing when the user thinks better of it. */
  run: (tasks: number[], jobs: Job[]) => Promise<StatusReply | undefined>
}
