export const fuzzy = '请输入关键字（模糊搜索）'

/** The question of the forms that delete what they edit. */
export const finalDelete = { title: '提醒', message: '您将删除该项，删除后不可恢复' }

export const yesNo = (flag: unknown) => (Number(flag) === 1 ? '是' : '否')
