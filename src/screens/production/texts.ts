export const yesNo = (flag: unknown) => (Number(flag) === 1 ? '是' : '否')
