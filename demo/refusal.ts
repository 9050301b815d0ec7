/** Thrown anywhere while a request is handled: answers the text and undoes what the request had changed. */
export class Refusal extends Error {
  readonly status: 400 | 401 | 403 | 404 | 413

  constructor(message: string, status: Refusal['status'] = 400) {
    super(message)
    this.status = status
  }
}
