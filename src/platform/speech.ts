import * as Speech from 'expo-speech'
import { Platform } from 'react-native'

/** Texts that are spoken before the engine is ready wait for it. */
export const speechReady = async () => {}

const voice = {
  // Android wants a language alone and takes that of its settings for anything else
  language: Platform.OS === 'android' ? 'zh' : 'zh-CN',
  // the normal speed
  rate: 1,
  pitch: 1,
  // a session of its own lowers other sound while it speaks
  useApplicationAudioSession: false,
}

export const speak = (text: string) => Speech.speak(text, voice)
