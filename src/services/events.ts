/** The lists that a save or delete elsewhere asks to load again. */
export type RefreshEvent = `refresh${
  | 'Ac'
  | 'Acc'
  | 'AndonM'
  | 'Ar'
  | 'Check'
  | 'Comment'
  | 'CompetencyDemand'
  | 'Cr'
  | 'Cs'
  | 'CsWh'
  | 'Curriculum'
  | 'CusComplaint'
  | 'Customer'
  | 'Deposit'
  | 'EcList'
  | 'EcPlan'
  | 'Employee'
  | 'EmployeeCompetency'
  | 'EquList'
  | 'EquPart'
  | 'EquSys'
  | 'FgInv'
  | 'FpWh'
  | 'Finding'
  | 'Freight'
  | 'Gr'
  | 'IIS'
  | 'InsList'
  | 'InsType'
  | 'InvDev'
  | 'Kc'
  | 'Kmrs'
  | 'KpiSelfAss'
  | 'Krs'
  | 'Ks'
  | 'Kz'
  | 'Ldr'
  | 'LeaveApplication'
  | 'LmWh'
  | 'Ls'
  | 'Meeting'
  | 'Mps'
  | 'Mr'
  | 'MyCents'
  | 'MyKaizen'
  | 'OrderMgn'
  | 'Org'
  | 'Pay'
  | 'Pc'
  | 'PerformanceWage'
  | 'Pick'
  | 'Pl'
  | 'Pli'
  | 'PrdBom'
  | 'PrdTeam'
  | 'PreSetKpi'
  | 'PromotionApplication'
  | 'PurDemand'
  | 'PurMgn'
  | 'Qcccd'
  | 'RDC'
  | 'Rb'
  | 'RbWh'
  | 'Recieve'
  | 'Return'
  | 'RmWh'
  | 'Role'
  | 'SalWel'
  | 'SpWh'
  | 'StartCheck'
  | 'SubAss'
  | 'SubKpi'
  | 'Supplier'
  | 'SurfaceFlaw'
  | 'Task'
  | 'Teamd'
  | 'Tj'
  | 'TjWh'
  | 'Tp'
  | 'TrainingPlan'
  | 'Wi'
  | 'Wrt'
  | 'Ycq'}`

/** `settled` says that any list may be old: something was stored long after it was sent, or by somebody else. */
type Events = { loading: boolean; settled: true } & Record<RefreshEvent, 'true'>

const listeners = new Map<string, Set<(payload: never) => void>>()

/** Returns what takes the listener away again. */
export const listen = <N extends keyof Events>(name: N, listener: (payload: Events[N]) => void) => {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener))
  return () => void all.delete(listener)
}

export const emit = <N extends keyof Events>(name: N, payload: Events[N]) =>
  listeners.get(name)?.forEach(listener => listener(payload as never))

/** Tells a list that its records have changed. */
export const refresh = (name: RefreshEvent) => emit(name, 'true')
