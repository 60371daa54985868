/** Version name and code of the app and of its pages. */
export const version = { name: '2.8.8', code: '202' }
