/** The allowances of an employee, in the order in which they are shown and filled in. */
export const kinds = [
  { field: 'annualLeave', label: '年休假' },
  { field: 'sickLeave', label: '带薪病假' },
  { field: 'convalescentLeave', label: '疗养假' },
  { field: 'marriageLeave', label: '婚嫁' },
  { field: 'maternityLeave', label: '产假' },
  { field: 'paternityLeave', label: '陪护假' },
  { field: 'otherLeave', label: '其他假' },
] as const
