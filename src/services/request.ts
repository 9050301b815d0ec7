export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'

export interface ApiOptions {
  method?: Method
  headers?: Record<string, string>
  body?: unknown
}

/** The parsed answer, or nothing when none came. */
export const apiRequest = async <A>(url: string, options?: ApiOptions): Promise<A | undefined> => {
  const response = await fetch(url, options as RequestInit)
  return response.json()
}
