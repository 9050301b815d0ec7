/** How care items and plans are deleted. */
export const deletion = {
  question: { title: '警告', message: '删除后不可恢复，确认删除？', buttons: ['取消', '确定'] },
  failure: '删除失败，请重新删除！',
}
