import { useSyncExternalStore, type ReactNode } from 'react'

interface Layer {
  key: number
  content: ReactNode
  /** Missing while nothing but the layer's own buttons may close it. */
  close?: () => void
}

let layers: readonly Layer[] = []
let lastKey = 0
const watchers = new Set<() => void>()

const change = (next: readonly Layer[]) => {
  layers = next
  watchers.forEach(watcher => watcher())
}

const watch = (watcher: () => void) => {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

export const newLayerKey = () => ++lastKey

/** Shows a layer above all others, or draws one that is already shown anew in its place. */
export const putLayer = (layer: Layer) =>
  change(
    layers.some(({ key }) => key === layer.key)
      ? layers.map(old => (old.key === layer.key ? layer : old))
      : [...layers, layer],
  )

export const dropLayer = (key: number) => change(layers.filter(layer => layer.key !== key))

/** What the back key does first. False when nothing lies above the screens. */
export const closeTopLayer = () => {
  const top = layers.at(-1)
  top?.close?.()
  return !!top
}

export const useLayers = () => useSyncExternalStore(watch, () => layers)
