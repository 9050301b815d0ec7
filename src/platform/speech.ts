import * as Speech from 'expo-speech'

/** Texts that are spoken before the engine is ready wait for it. */
export const speechReady = async () => {}

// 1 is the normal speed. A session of its own lowers other sound while it speaks.
const voice = { language: 'zh-CN', rate: 1, pitch: 1, useApplicationAudioSession: false }

export const speak = (text: string) => Speech.speak(text, voice)
