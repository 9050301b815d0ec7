import type { ReactNode } from 'react'
import { CodeMaker } from '../../components/CodeMaker'
import { InfoRow } from '../../components/kit'
import { writeCode, type Code, type CodeName } from '../../records/codes'
import type { ScreenProps } from '../../services/navigation'

/** A row with what the code is about or, in red, with what is missing. */
const GivenRow = ({ label, missing, children }: { label: string; missing?: string; children: ReactNode }) =>
  children || children === 0 ? (
    <InfoRow label={label}>{children}</InfoRow>
  ) : (
    <InfoRow label={label} tone="red">
      {missing}
    </InfoRow>
  )

const stores: Record<number, { code: CodeName; name: string } | undefined> = {
  2: { code: 'finishedGoods', name: '成品库位二维码' },
  3: { code: 'semiFinished', name: '半成品库位二维码' },
  4: { code: 'rawMaterial', name: '原料库位二维码' },
  5: { code: 'consumables', name: '易耗品库位二维码' },
  6: { code: 'lineSide', name: '线边库位二维码' },
  7: { code: 'returnedGoods', name: '退回品库位二维码' },
  12: { code: 'tool', name: '工装夹具库位二维码' },
}

export function GenQRCodeStock({ params }: ScreenProps<'GenQRCodeStock'>) {
  const given = params?.locationNb && params.materialNb ? params : undefined
  const { lineId = null, locationNb, materialNb, materialName, maxInventory, qrcodeType } = given ?? {}
  const store = stores[qrcodeType ?? 0]
  const location: Code<'tool'> = { lineId, locationNb, materialNb }
  // a loan takes the tool's name from here
  if (store?.code === 'tool') location.materailName = materialName
  return (
    <CodeMaker
      text={given && store && writeCode(store.code, location)}
      form="label"
      caption={[
        `库位编号：${locationNb}`,
        ...(maxInventory ? [`最大库存：${maxInventory}`] : []),
        `物料名称：${materialName ?? ''}`,
        `物料编号：${materialNb}`,
      ]}
    >
      <GivenRow label="代码类别：" missing="库位编号不存在，二维码无效">
        {store?.name}
      </GivenRow>
      <GivenRow label="库位编号：" missing="库位编号不存在，二维码无效">
        {locationNb}
      </GivenRow>
      <GivenRow label="物料名称：" missing="物料名称不存在">
        {materialName}
      </GivenRow>
      <GivenRow label="物料编号：" missing="物料编号不存在，二维码无效">
        {materialNb}
      </GivenRow>
      <GivenRow label="最大库存：" missing="最大库存不存在">
        {maxInventory}
      </GivenRow>
    </CodeMaker>
  )
}

export function GenQRCodeEqu({ params }: ScreenProps<'GenQRCodeEqu'>) {
  const given = params?.equipmentId && params.equipmentName ? params : undefined
  const { equipmentId, equipmentName, manufacturer } = given ?? {}
  return (
    <CodeMaker
      text={given && writeCode('equipment', { equipmentId, equipmentName })}
      form="card"
      caption={[`设备名称：${equipmentName}`, `制造商：${manufacturer ?? ''}`]}
    >
      <InfoRow label="代码类别：">设备二维码</InfoRow>
      <GivenRow label="设备名称：" missing="设备编号不存在，二维码无效">
        {equipmentName}
      </GivenRow>
      <GivenRow label="制造商：">{manufacturer}</GivenRow>
    </CodeMaker>
  )
}

export function GenQRCodeEc({ params }: ScreenProps<'GenQRCodeEc'>) {
  const given = params?.id && params.checkPoint ? params : undefined
  const { id, lineName, opStation, equipmentName, checkPoint } = given ?? {}
  return (
    <CodeMaker
      text={given && writeCode('carePoint', { ecListId: id })}
      form="label"
      caption={[
        `目标区域：${lineName ?? ''}`,
        `目标工位：${opStation ?? ''}`,
        `工位设备：${equipmentName ?? ''}`,
        `检查点位：${checkPoint}`,
      ]}
    >
      <InfoRow label="代码类别：">设备维护二维码</InfoRow>
      <GivenRow label="目标区域：" missing="目标区域不存在，二维码无效">
        {lineName}
      </GivenRow>
      <GivenRow label="目标工位：" missing="目标工位不存在">
        {opStation}
      </GivenRow>
      <GivenRow label="目标设备：" missing="目标设备不存在，二维码无效">
        {equipmentName}
      </GivenRow>
      <GivenRow label="检查点位：" missing="检查点位不存在">
        {checkPoint}
      </GivenRow>
    </CodeMaker>
  )
}

export function GenQRCodeMr({ params }: ScreenProps<'GenQRCodeMr'>) {
  const given = params?.roomId && params.cname ? params : undefined
  const { roomId, cname, seats } = given ?? {}
  return (
    <CodeMaker
      text={given && writeCode('meetingRoom', { roomId, roomName: cname })}
      form="card"
      caption={[`会议室：${cname}`, `座位数 ${seats ?? ''}`]}
    >
      <InfoRow label="代码类别：">会议室二维码</InfoRow>
      <GivenRow label="会议室名称：" missing="会议室不存在，二维码无效">
        {cname}
      </GivenRow>
      <GivenRow label="最大座位数：">{seats}</GivenRow>
    </CodeMaker>
  )
}
