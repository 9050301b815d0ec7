/*
 * Builds the list of everybody at the plant from short rows written by hand. Heads, office staff,
 * crews and supervisors are joined into one list, numbered by place, and only then turned into
 * full records, since a manager is looked up by name among the numbered people. Names therefore
 * have to be unique, and the ids depend on the order of the lists. Other seeds pick people from
 * here by name, or by line and team.
 */
import { accounts } from '../accounts.ts'
import type { Account } from '../accounts.ts'
import { departments, lines } from './organisation.ts'
import type { Department, Line } from './organisation.ts'

const 女 = 0
const 男 = 1

type Post = {
  /** Within it people rise from one post to the next. */
  category: '生产岗' | '物流岗' | '设备岗' | '质量岗' | '工艺岗' | '采购岗' | '销售岗' | '行政岗' | '管理岗'
  /** Who does the job with his own hands at a line. */
  direct?: true
}
/**
 * With satisfies each entry is checked against Post while the keys stay literal; Title is made
 * from them, so a misspelt title in a row does not compile.
 */
export const posts = {
  操作工: { category: '生产岗', direct: true },
  班组长: { category: '生产岗', direct: true },
  配送员: { category: '物流岗', direct: true },
  维修技师: { category: '设备岗' },
  检验员: { category: '质量岗' },
  工艺工程师: { category: '工艺岗' },
  质量工程师: { category: '质量岗' },
  计划员: { category: '物流岗' },
  仓管员: { category: '物流岗' },
  采购员: { category: '采购岗' },
  销售员: { category: '销售岗' },
  系统管理员: { category: '行政岗' },
  主管: { category: '管理岗' },
  部门经理: { category: '管理岗' },
  厂长: { category: '管理岗' },
} satisfies Record<string, Post>
type Title = keyof typeof posts

type Row = [name: string, gender: 0 | 1, born: string, department: Department, title: Title, level: number]

/** Who runs each department; everybody else in it reports to them, and they to the plant manager. */
const heads: Row[] = [
  ['周国栋', 男, '1972-05-18', 'production', '厂长', 8],
  ['何建平', 男, '1976-11-02', 'production', '部门经理', 6],
  ['郭永强', 男, '1978-08-21', 'maintenance', '部门经理', 6],
  ['林秀珍', 女, '1980-02-14', 'quality', '部门经理', 6],
  ['罗文斌', 男, '1979-07-30', 'logistics', '部门经理', 6],
  ['谢明辉', 男, '1981-04-09', 'engineering', '部门经理', 6],
  ['唐慧敏', 女, '1983-09-25', 'purchasing', '主管', 5],
  ['韩志远', 男, '1982-12-05', 'sales', '部门经理', 6],
  ['曹雪梅', 女, '1984-06-17', 'people', '主管', 5],
  ['彭丽华', 女, '1977-03-28', 'finance', '部门经理', 6],
]

const office: Row[] = [
  ['王建国', 男, '1985-10-08', 'maintenance', '维修技师', 4],
  ['马俊杰', 男, '1990-01-19', 'maintenance', '维修技师', 3],
  ['董海波', 男, '1993-07-06', 'maintenance', '维修技师', 2],
  ['郑洁', 女, '1989-05-23', 'quality', '质量工程师', 4],
  ['袁小娟', 女, '1994-08-11', 'quality', '检验员', 2],
  ['蒋文静', 女, '1996-12-30', 'quality', '检验员', 2],
  ['刘敏', 女, '1988-03-15', 'logistics', '计划员', 4],
  ['赵海涛', 男, '1987-09-09', 'logistics', '仓管员', 3],
  ['沈国华', 男, '1992-02-27', 'logistics', '仓管员', 2],
  ['余大伟', 男, '1995-06-03', 'logistics', '配送员', 1],
  ['吴浩然', 男, '1990-11-12', 'engineering', '工艺工程师', 4],
  ['潘晓东', 男, '1993-04-26', 'engineering', '工艺工程师', 3],
  ['冯军', 男, '1986-08-08', 'purchasing', '采购员', 3],
  ['丁雨欣', 女, '1994-10-20', 'sales', '销售员', 3],
  ['孙丽', 女, '1991-07-14', 'people', '系统管理员', 3],
]

type Worker = [name: string, gender: 0 | 1, born: string]

/** The teams of the lines: the leader first, then one worker for each station in order. */
const crews: { line: Line; team: string; workers: Worker[] }[] = [
  {
    line: 'pump',
    team: '甲',
    workers: [
      ['陈志强', 男, '1986-01-25'],
      ['李晓燕', 女, '1995-03-12'],
      ['杨磊', 男, '1997-05-07'],
      ['黄春梅', 女, '1993-09-18'],
      ['许文涛', 男, '1998-02-22'],
      ['宋佳怡', 女, '1999-11-03'],
      ['邓小龙', 男, '1996-07-29'],
      ['萧雅琴', 女, '1992-12-16'],
      ['程志刚', 男, '1994-04-01'],
    ],
  },
  {
    line: 'pump',
    team: '乙',
    workers: [
      ['魏东升', 男, '1988-06-10'],
      ['苏秋月', 女, '1996-08-15'],
      ['卢振华', 男, '1995-10-27'],
      ['姜玉兰', 女, '1991-03-05'],
      ['崔明', 男, '2000-01-13'],
    ],
  },
  {
    line: 'motor',
    team: '甲',
    workers: [
      ['高翔', 男, '1987-02-19'],
      ['梁红霞', 女, '1994-05-31'],
      ['钟立新', 男, '1993-08-24'],
      ['田秀芳', 女, '1990-12-08'],
      ['范成', 男, '1998-09-02'],
      ['石磊', 男, '1997-11-21'],
      ['姚婷婷', 女, '1999-04-17'],
      ['金海洋', 男, '1996-06-26'],
    ],
  },
]

/** Who runs a whole line, with its team leaders, for the head of the department. */
const supervisors: { line: Line; row: Row }[] = [
  { line: 'motor', row: ['方国强', 男, '1983-04-11', 'production', '主管', 5] },
]

/**
 * Place 0 is the leader, at level 4 and without a station. The worker at place n gets stations[n -
 * 1], so a crew must not have more workers than its line has stations. Their levels go round:
 * places 1, 2, 3, 4 get 2, 3, 1, 2. A worker names the leader as superior, a leader the supervisor
 * of the line, or null where there is none, as on the pump line.
 */
const workers = crews.flatMap(({ line, team, workers: members }) =>
  members.map(([name, gender, born], place) => ({
    row: [name, gender, born, 'production', place ? '操作工' : '班组长', place ? 1 + (place % 3) : 4] satisfies Row,
    line,
    team,
    station: place ? lines[line].stations[place - 1]! : null,
    leader: place ? members[0]![0] : (supervisors.find(supervisor => supervisor.line === line)?.row[0] ?? null),
  })),
)

/**
 * A row put in between moves the ids, the mobile and any made-up account of all who follow. The
 * first of the office comes after ten heads, at place 10, and gets id 311 and userId 1011.
 */
const rows = [
  ...heads.map(row => ({ row, line: null, team: null, station: null, leader: null })),
  ...office.map(row => ({ row, line: null, team: null, station: null, leader: null })),
  ...workers,
  ...supervisors.map(supervisor => ({ ...supervisor, team: null, station: null, leader: null })),
]

const signIn = (name: string) => accounts.find(account => account.name === name)?.account

const numbered = rows.map((person, place) => ({
  ...person,
  id: 301 + place,
  userId: 1001 + place,
  /** Who has no account of his own name signs in with his number. */
  account: signIn(person.row[0]) ?? `jh${1001 + place}`,
}))
/**
 * Throws for a name that is not in the rows, and takes the first where two people share one.
 */
const userId = (name: string) => numbered.find(({ row }) => row[0] === name)!.userId

/** Everybody who works here. */
export const staff = numbered.map(({ row, line, team, station, leader, ...keys }, place) => {
  const [name, gender, birthday, department, title, level] = row
  // Production has two heads, and leaving out the plant manager gives its department manager. A
  // department with staff but no such head would stop the seed here.
  const head = heads.find(([, , , of, post]) => of === department && post !== '厂长')![0]
  const post: Post = posts[title]
  // The chain upwards: a motor worker reports to the team leader, the leader to the supervisor,
  // the supervisor to the department head, the head to the plant manager, who has null. The line
  // is the very object from lines, which the shifts rely on when they compare it.
  return {
    ...keys,
    name,
    gender,
    birthday,
    department: departments[department],
    title,
    level,
    category: post.category,
    direct: post.direct ? 1 : 0,
    mobile: `138000000${String(place + 10)}`,
    managerId: title === '厂长' ? null : name === head ? userId(heads[0]![0]) : userId(leader ?? head),
    line: line && lines[line],
    team,
    station,
  }
})
export type Person = (typeof staff)[number]

/** The person behind an account that journeys sign in with. */
export const person = (account: Account) => staff.find(member => member.account === account)!
