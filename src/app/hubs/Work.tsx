import { ActionBand } from '../../components/ActionBand'
import { useHeader } from '../../components/Header'
import { usePlace } from '../../components/screenContext'
import { useWork } from '../../components/useWork'
import { useSlice } from '../../models'
import { navigate } from '../../services/navigation'
import { work } from './entries'
import { Grid } from './Grid'
import { punch } from './punch'

/** Where everybody's day begins. */
export function Work() {
  const { userId } = useSlice('login')
  const place = usePlace()
  const punching = useWork()
  useHeader({
    height: 120,
    content: (
      <ActionBand
        actions={[
          { glyph: 'scan', label: '扫码', onPress: () => navigate('WorkScanner') },
          { glyph: 'code', label: '扫我', onPress: () => navigate('MyQRCode') },
          {
            glyph: 'clock',
            label: '打卡',
            onPress: () => punching.start(() => punch(userId, () => place.current === 'here')),
          },
          { glyph: 'leave', label: '请假', onPress: () => navigate('LeaveApplication') },
        ]}
      />
    ),
  })
  return <Grid sections={work} />
}
