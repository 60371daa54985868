/** A picture as a data URL, so that it needs no server. */
const samplePicture = (colour: string): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path fill="${colour}" opacity=".15" d="M0 0h24v24H0z"/><path fill="${colour}" d="M9 5l-5 3 2 3 2-1v9h8v-9l2 1 2-3-5-3a3 3 0 0 1-6 0z"/></svg>`,
  )}`

export const samplePictures = ['#6aa874', '#e0a04c', '#5b7fd0', '#d9737c', '#7a6aa8'].map(samplePicture)
