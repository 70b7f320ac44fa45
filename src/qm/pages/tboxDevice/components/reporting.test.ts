/*
 * Checks the two pure functions that turn a stored reporting command into form fields and the form
 * back into what is sent. The writer answers with an object when the form is valid and with a
 * message when it is not.
 */
import { expect, test } from 'vitest'
import { readReporting, writeReporting } from './reporting'

test.each([
  ['MODE,1,300,120#', '5 minutes, 2 hours'],
  ['MODE,1,90,90#', '1.5 minutes, 1.5 hours'],
  ['MODE,1,100,61#', 'no whole minutes'],
  ['MODE,2,08:30,24#', 'awake at 08:30'],
])('%s (%s), confirmed unchanged, stays as it was', command => {
  const written = writeReporting(readReporting(command))
  expect(written).toBeTypeOf('object')
  const { model, modeValue } = written as { model: number; modeValue: string }
  expect(`MODE,${model},${modeValue}#`).toBe(command)
})

// Too few parts, a missing "#" and a part too many all give the blank form.
test.each([null, '', '1,300,120#', 'MODE,2,08:30,24', 'MODE,2,08:30,24#,1#'])('%s tells nothing', command => {
  expect(readReporting(command)).toEqual({ model: '2', interval: '', continuousTime: '', time: '' })
})

const tracking = { model: '1', interval: '5', continuousTime: '2', time: '' }
const timed = { model: '2', interval: '24', continuousTime: '', time: '08:30' }
// The limits themselves are valid: 720 minutes make 43200 seconds. A missing time is reported
// before a bad interval.
test.each([
  [{ ...tracking, interval: '' }, '请输入上报频率'],
  [{ ...tracking, interval: '0' }, '上报频率在1-720分钟之间'],
  [{ ...tracking, interval: '721' }, '上报频率在1-720分钟之间'],
  [{ ...tracking, continuousTime: ' ' }, '请输入持续时长'],
  [{ ...tracking, continuousTime: '两' }, '请输入正确的数字'],
  [{ ...tracking, continuousTime: '1441' }, '上报频率在1-1440小时之间'],
  [
    { ...tracking, interval: '12分', continuousTime: '1.5' },
    { model: 1, modeValue: '720,90' },
  ],
  [
    { ...tracking, interval: '720', continuousTime: '1440' },
    { model: 1, modeValue: '43200,86400' },
  ],
  [{ ...timed, time: '', interval: 'abc' }, '请选择唤醒时间'],
  [{ ...timed, interval: 'abc' }, '请输入正确的数字'],
  [{ ...timed, interval: '1.5' }, '请输入正确的数字，上报频率须为整小时'],
  [timed, { model: 2, modeValue: '08:30,24' }],
])('%o becomes %o', (form, written) => expect(writeReporting(form)).toEqual(written))
