import type { ReactNode } from 'react'
import { shared } from './shared'

interface Layer {
  key: number
  content: ReactNode
  /** Missing while nothing but the layer's own buttons may close it. */
  close?: () => void
  /** For what belongs to no screen by itself: runs when the user leaves the one that lies below. */
  leave?: () => void
}

const layers = shared<readonly Layer[]>([])
let lastKey = 0

export const useLayers = layers.use

export const newLayerKey = () => ++lastKey

/**
 * Shows a layer above all others, or draws one that is already shown anew in its place. A question stays above the panels
 * that screens open meanwhile: nobody would see it below them.
 */
export const putLayer = (layer: Layer) => {
  const old = layers.get()
  const isShown = old.some(({ key }) => key === layer.key)
  const all = isShown ? old.map(each => (each.key === layer.key ? layer : each)) : [...old, layer]
  layers.set([...all.filter(({ leave }) => !leave), ...all.filter(({ leave }) => leave)])
}

export const dropLayer = (key: number) => layers.set(layers.get().filter(layer => layer.key !== key))

let visit = Math.random()
/** Another one each time that a screen is shown, and after each start of the app. */
export const visitNow = () => visit

/** Called whenever another screen is shown. */
export const leaveLayers = () => {
  visit = Math.random()
  layers.get().forEach(({ leave }) => leave?.())
}

/** What the back key does first. False when nothing lies above the screens. */
export const closeTopLayer = () => {
  const top = layers.get().at(-1)
  top?.close?.()
  return !!top
}
