/** Version name and code of the app, for the packages and for the pages in them. */
export const version = { name: '2.8.8', code: '202' }
