/** The content of a picture on this device. iPhones do not tell of what kind a file is. */
export const readPicture = async (path: string) => {
  const file = await fetch(path)
  const content = await file.blob()
  return content.type ? content : content.slice(0, content.size, path.endsWith('.png') ? 'image/png' : 'image/jpeg')
}
