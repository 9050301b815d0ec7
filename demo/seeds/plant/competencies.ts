/*
 * Writes what each position asks for, then what people can do, which trainings they want and which
 * promotions they have applied for. The ladders drive the first two: a position gets one
 * requirement per subject, and each person gets claims on subjects of his own category. Named
 * people then get extra rows that differ in status. Rows refer to employees by the user id taken
 * from the staff list, not from the database.
 */
import type { EmployeeCompetency } from '../../../src/records/talent.ts'
import type { Db, Seed } from '../../db.ts'
import { clock, dice } from '../time.ts'
import { photo } from './pictures.ts'
import { staff } from './staff.ts'

/**
 * Derived from the staff list, so a new category there fails the type check until the ladders
 * below have an entry for it.
 */
type Category = (typeof staff)[number]['category']
type Subject = readonly [category: '认知' | '技能', subject: string]

/**
 * Shared by several ladders, so a change here alters the requirements of each category that uses
 * it. The order matters too: people are given claims on the first three subjects only.
 */
const technical: Subject[] = [
  ['认知', '图纸识读'],
  ['认知', '质量工具'],
  ['技能', '故障诊断'],
  ['技能', '工艺改进'],
]
const commercial: Subject[] = [
  ['认知', '流程制度'],
  ['认知', '数据分析'],
  ['技能', '系统操作'],
  ['技能', '沟通协调'],
]

/** The subjects that count on the way up, and the title at each level: a promotion writes it into the file. */
const ladders: Record<Category, { subjects: Subject[]; titles: string[] }> = {
  生产岗: {
    subjects: [
      ['认知', '安全生产'],
      ['认知', '质量标准'],
      ['技能', '装配作业'],
      ['技能', '设备点检'],
    ],
    titles: ['操作工', '操作工', '操作工', '班组长', '工段长'],
  },
  物流岗: { subjects: commercial, titles: ['配送员', '仓管员', '仓管员', '计划员', '高级计划员'] },
  设备岗: { subjects: technical, titles: ['维修工', '维修技师', '维修技师', '维修技师', '高级维修技师'] },
  质量岗: { subjects: technical, titles: ['检验员', '检验员', '检验员', '质量工程师', '高级质量工程师'] },
  工艺岗: { subjects: technical, titles: ['工艺员', '工艺员', '工艺工程师', '工艺工程师', '高级工艺工程师'] },
  采购岗: { subjects: commercial, titles: ['采购助理', '采购员', '采购员', '采购工程师', '高级采购工程师'] },
  销售岗: { subjects: commercial, titles: ['销售助理', '销售员', '销售员', '销售工程师', '高级销售工程师'] },
  行政岗: { subjects: commercial, titles: ['行政助理', '行政专员', '系统管理员', '系统管理员', '高级系统管理员'] },
  管理岗: {
    subjects: [
      ['认知', '经营分析'],
      ['认知', '精益管理'],
      ['技能', '团队建设'],
      ['技能', '项目管理'],
    ],
    titles: ['见习主管', '见习主管', '见习主管', '见习主管', '主管', '部门经理', '总监', '厂长'],
  },
}

/**
 * Indexed by level minus one. There are five texts, so a level has to be held between 1 and 5
 * before it is used here.
 */
const instructions = [
  '了解基本要求，能在他人指导下完成',
  '熟悉要求，能独立完成日常工作',
  '能识别并处理异常，保证结果稳定',
  '能指导他人，并改进现有做法',
  '能制定标准，带动整个部门提升',
]

/**
 * Throws no error itself when a name is unknown; the callers fail as soon as they read a field of
 * the result. Names in the lists below must match the staff list exactly.
 */
const named = (name: string) => staff.find(person => person.name === name)!

/** What somebody claims to be able to do, or his lecturer for him, and the photos that prove it. */
export const claim = (db: Db, competency: EmployeeCompetency & { gmtCreat: number }) => {
  // The competency is spread whole into its row, so it must carry the creation time, which the
  // evidence shares.
  const { gmtCreat, employeeId, competencyCat } = competency
  const applicationDoc = JSON.stringify([
    photo(db, competencyCat === '技能' ? 'machine' : 'repair'),
    photo(db, 'bench'),
  ])
  // The evidence goes in first because the competency row needs its id.
  const { id: evidenceId } = db.table('/hr/hrCompetencyEvidence').insert({ gmtCreat, employeeId, applicationDoc })
  db.table('/hr/hrEmployeeCompetency').insert({ ...competency, evidenceId })
}

/** What positions ask for, what people can do, and who is on the way up. */
export const competencies: Seed = db => {
  const { past } = clock(Date.now())
  const { whole } = dice(53)
  // somebody asks for the level above his own
  const levelOf = (level: number) => Math.min(5, Math.max(1, level))

  // The position in the titles is the level, so a title that repeats gets requirements at several
  // levels: 操作工 at 1, 2 and 3. Subject levels stop at 5, so 厂长, at position level 8, asks for
  // level 5 in each subject.
  for (const [positionCat, { titles, subjects }] of Object.entries(ladders))
    for (const [place, positionTitle] of titles.entries())
      db.table('/hr/hrPositionCompetencyMap').insertAll(
        subjects.map(([competencyCat, subject]) => ({
          positionCat,
          positionTitle,
          positionLevel: place + 1,
          competencyCat,
          subject,
          subjectLevel: levelOf(place + 1),
          levelInstruction: instructions[levelOf(place + 1) - 1],
        })),
      )

  // Days are counted back from today, and the hour falls between 9 and 17. The level is clamped
  // here, so callers may ask for one above the person's own.
  const claims = (name: string, [competencyCat, subject]: Subject, level: number, status: number, days: number) =>
    claim(db, {
      gmtCreat: past(days, 9 + whole(0, 40) / 5),
      employeeId: named(name).userId,
      employeeName: name,
      competencyCat,
      subject,
      competencyLevel: levelOf(level),
      status,
      preAppraiser: name,
    })
  // Everybody holds the first three subjects at his own level; the fourth is left open, which
  // gives the single claims below something to add.
  for (const { name, category, level } of staff)
    for (const subject of ladders[category].subjects.slice(0, 3)) claims(name, subject, level, 3, whole(60, 400))
  // what she lacks for the next level is the last subject
  for (const subject of ladders['生产岗'].subjects.slice(0, 3)) claims('李晓燕', subject, 3, 3, 45)
  // These go beyond the claims above with other statuses, from 12 days ago up to today.
  claims('杨磊', ['技能', '设备点检'], 4, 0, 12)
  claims('马俊杰', ['技能', '工艺改进'], 4, 1, 4)
  claims('沈国华', ['技能', '系统操作'], 3, 1, 2)
  claims('宋佳怡', ['认知', '质量标准'], 3, 1, 1)
  claims('高翔', ['技能', '设备点检'], 5, 1, 0)

  const wanted: [name: string, subject: Subject, level: number, purpose: string, status: number, days: number][] = [
    ['范成', ['技能', '设备点检'], 2, '独立完成绕线机每日点检', 3, 70],
    ['余大伟', ['技能', '系统操作'], 3, '配送改用系统拣货', 4, 52],
    ['丁雨欣', ['技能', '项目管理'], 4, '参加客户项目管理培训', 2, 30],
    ['黄春梅', ['技能', '装配作业'], 3, '支援控制板装配工位', 0, 9],
    ['许文涛', ['技能', '装配作业'], 3, '能够独立顶岗', 0, 8],
    ['邓小龙', ['认知', '质量标准'], 3, '减少下线前的返工', 0, 6],
    ['董海波', ['技能', '故障诊断'], 3, '独立处理电气故障', 0, 5],
    ['袁小娟', ['认知', '质量工具'], 3, '能够编写检验报告', 0, 3],
    ['沈国华', ['认知', '数据分析'], 3, '每周分析库存周转', 0, 1],
    ['姚婷婷', ['技能', '设备点检'], 2, '动平衡机需要第二名点检人员', 0, 0],
  ]
  // The department and id come from the staff list, so the tuples need only the name. Only status
  // 2 carries a reason for rejection.
  db.table('/hr/hrCompetencyDemand').insertAll(
    wanted.map(([name, [competencyCat, demandSubject], demandLevel, purpose, status, days]) => ({
      gmtCreat: past(days, 10),
      department: named(name).department.orgName,
      employeeId: named(name).userId,
      employeeName: name,
      competencyCat,
      demandSubject,
      demandLevel,
      purpose,
      status,
      rejectReason: status === 2 ? '本年度培训预算已用完' : null,
      trainingProgramId: '',
    })),
  )

  const applications: [name: string, level: number, reason: string, status: number, days: number][] = [
    ['杨磊', 3, '熟练掌握水泵总装线四个工位，近半年无质量问题', 1, 80],
    ['董海波', 4, '能够处理常见的机械故障', 2, 35],
    ['沈国华', 3, '负责原材料仓两年，盘点准确率一直保持在99%以上', 0, 6],
    ['马俊杰', 4, '完成三项设备改善，带教两名新员工', 0, 3],
    ['高翔', 5, '带领电机线甲班连续三个月达成产量目标', 0, 0],
  ]
  // The target category is the person's present one, so each application is for a level on his own
  // ladder.
  db.table('/hr/hrPromotionApplication').insertAll(
    applications.map(([name, targetLevel, competencyBriefIntroduction, status, days]) => ({
      gmtCreat: past(days, 11),
      employeeId: named(name).userId,
      employeeName: name,
      targetPositionCat: named(name).category,
      targetLevel,
      competencyBriefIntroduction,
      status,
    })),
  )
}
