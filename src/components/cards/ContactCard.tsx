/*
 * Draws a company's contact details as one card that can be pressed; all it shows comes in through
 * the props.
 */
import { StyleSheet, Text, View } from 'react-native'
import { Icon } from '../Icon'
import { RecordCard } from '../kit'
import { colors, sizes } from '../theme'

/**
 * Any of the texts may be missing. React draws nothing for null or undefined, but the captions
 * "Mob:" and "E-mail:" and the pin stay.
 */
interface ContactCardProps {
  company: string | null | undefined
  person: string | null | undefined
  mobile: string | null | undefined
  email: string | null | undefined
  address: string | null | undefined
  /**
   * Goes to the card as a whole: number, mail and address have no press of their own.
   */
  onPress: () => void
}

/** A company that the plant deals with, and how to reach it. */
export const ContactCard = ({ company, person, mobile, email, address, onPress }: ContactCardProps) => (
  <RecordCard onPress={onPress}>
    <View style={styles.card}>
      <Text style={styles.name}>{company}</Text>
      <Text style={styles.line}>{person}</Text>
      <Text style={styles.line}>Mob: {mobile}</Text>
      <Text style={styles.line}>E-mail: {email}</Text>
      <View style={styles.address}>
        <Icon name="location-pin" size={16} color={colors.faint} />
        <Text style={[styles.line, styles.rest]}>{address}</Text>
      </View>
    </View>
  </RecordCard>
)

/**
 * `rest` gives the address the width beside the pin, so that a long one wraps there and does not
 * run over the edge.
 */
const styles = StyleSheet.create({
  card: { width: '100%', gap: 2 },
  name: { fontSize: sizes.large, lineHeight: 24, fontWeight: '600', color: colors.text },
  line: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
  address: { flexDirection: 'row', gap: 4 },
  rest: { flex: 1 },
})
