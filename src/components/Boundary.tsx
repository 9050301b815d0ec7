import { Component, type ReactNode } from 'react'

interface BoundaryProps {
  /** Shown in the place of what broke; `retry` draws that anew. */
  fallback: (retry: () => void) => ReactNode
  children: ReactNode
}

/** Keeps a fault in one part, in its code or on the way to it, from taking the app down. */
export class Boundary extends Component<BoundaryProps, { failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  render() {
    const { fallback, children } = this.props
    return this.state.failed ? fallback(() => this.setState({ failed: false })) : children
  }
}
