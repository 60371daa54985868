export * from './controls'
export * from './device'
export * from './feedback'
export * from './pages'
