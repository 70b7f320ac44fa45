/** A file as a text: "data:image/png;base64,…". */
export const dataUrl = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })

/** Its bytes alone, as plug-ins of the phone take them. */
export const base64 = async (file: Blob): Promise<string> => (await dataUrl(file)).replace(/^.*?,/, '')
