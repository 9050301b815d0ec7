import { type BarcodeType, Camera, CameraView } from 'expo-camera'
import { useEffect, useEffectEvent, useState } from 'react'
import { AppState, Linking, StyleSheet } from 'react-native'
import type { CodeCameraProps } from './codeCamera'

const kinds: BarcodeType[] = [
  'qr',
  'aztec',
  'codabar',
  'code39',
  'code93',
  'code128',
  'datamatrix',
  'ean8',
  'ean13',
  'itf14',
  'pdf417',
  'upc_a',
  'upc_e',
]

/** The back camera's picture over the whole of its place, without sound. */
export function CodeCamera({ torch, onReady, onRead, onProblem }: CodeCameraProps) {
  const [allowed, setAllowed] = useState(false)
  const refuse = useEffectEvent(() => onProblem('refused'))
  useEffect(() => {
    void Camera.requestCameraPermissionsAsync().then(({ granted }) => (granted ? setAllowed(true) : refuse()))
  }, [])
  if (!allowed) return null
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing="back"
      mute
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: kinds }}
      onCameraReady={onReady}
      onBarcodeScanned={({ data }) => onRead(data)}
      onMountError={() => onProblem('missing')}
    />
  )
}

/** Where the user can allow the camera after all. Browsers have no such page to open. */
export const openCameraSettings: ((onReturn: () => void) => void) | undefined = onReturn => {
  const subscription = AppState.addEventListener('change', state => {
    if (state !== 'active') return
    subscription.remove()
    onReturn()
  })
  void Linking.openSettings()
}
