import { Asset } from 'expo-asset'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm'
import type { CameraProblem, CodeCameraProps } from './codeCamera'

const createReader = async () => {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill')
  // by itself it would fetch this file from an outside address
  prepareZXingModule({ overrides: { locateFile: () => Asset.fromModule(wasm).uri } })
  return new BarcodeDetector()
}
/** Kept after its first use: later scans need no network. */
let reader: ReturnType<typeof createReader> | undefined

// async, since a page without HTTPS has no mediaDevices at all
const openCamera = async () =>
  navigator.mediaDevices.getUserMedia({
    video: { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } },
  })

const stop = (stream: MediaStream) => stream.getTracks().forEach(track => track.stop())

export function CodeCamera({ torch, onReady, onRead, onProblem }: CodeCameraProps) {
  const view = useRef<HTMLVideoElement>(null)
  const [stream, setStream] = useState<MediaStream>()
  const start = useEffectEvent(onReady)
  const read = useEffectEvent(onRead)
  const fail = useEffectEvent((error: Error, problem: CameraProblem) => {
    console.warn('Camera:', error.name, error.message)
    onProblem(problem)
  })
  useEffect(() => {
    let closed = false
    openCamera().then(
      opened => (closed ? stop(opened) : setStream(opened)),
      (error: Error) =>
        closed || fail(error, !isSecureContext ? 'unsafe' : error.name === 'NotAllowedError' ? 'refused' : 'missing'),
    )
    return () => {
      closed = true
    }
  }, [])
  useEffect(() => {
    if (!stream) return
    const video = view.current!
    let closed = false
    const watch = async () => {
      video.srcObject = stream
      const [detector] = await Promise.all([(reader ??= createReader()), video.play()])
      start()
      while (!closed) {
        const [code] = await detector.detect(video)
        if (code && !closed) read(code.rawValue)
        await new Promise(resolve => setTimeout(resolve, 150))
      }
    }
    watch().catch(error => {
      reader = undefined
      if (!closed) fail(error, 'unloaded')
    })
    return () => {
      closed = true
      stop(stream)
    }
  }, [stream])
  useEffect(() => {
    // Firefox knows no torch: it would only forget how large a picture it was asked for
    if (!stream || !('torch' in navigator.mediaDevices.getSupportedConstraints())) return
    // few cameras have one, the others refuse
    const light = { advanced: [{ torch } as MediaTrackConstraintSet] }
    stream
      .getVideoTracks()[0]
      .applyConstraints(light)
      .catch(() => undefined)
  }, [stream, torch])
  return <video ref={view} muted playsInline style={{ width: '100%', height: '100%', objectFit: 'cover' }} />
}

export const openCameraSettings: ((onReturn: () => void) => void) | undefined = undefined
