/** The same values as the style variables, for scripts and inline styles. Sizes are texts in rpx: 750 make the screen's width. */
export const color = {
  main: '#dc1e1e',
  primary: '#3c9cff',
  base: '#909399',
  default: '#909399',
  warning: '#f9ae3d',
  error: '#dd524d',
  success: '#44c35a',
  price: '#F63030',
  backgroundColor: '#F3F4F5',
  borderColor: '#e4e7ed',
  textColor: '#333333',
  grayTextColor: '#999999',
  placeholderColor: '#808080',
  disableColor: '#c0c0c0',
}

export const font = {
  mini: '24rpx',
  sm: '26rpx',
  base: '28rpx',
  lg: '32rpx',
  title: '36rpx',
  subtitle: '26rpx',
  paragraph: '30rpx',
}

export const margin = { base: '24rpx', large: '40rpx' }

export const spacing = {
  col_small: '8rpx',
  col_base: '16rpx',
  col_large: '24rpx',
  row_small: '12rpx',
  row_base: '20rpx',
  row_large: '30rpx',
}

/** The line under the chosen site tab, 20 × 3 px, drawn three times as fine. */
export const image = {
  tabsLineWhite:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAADwAAAAJBAMAAACcZVJfAAAALVBMVEX///////////9MaXH///////////////////////////////////////////8YjFQFAAAADnRSTlMJ/NwAxtsKgvmBgH/H2l7EfeUAAAAJcEhZcwAACxMAAAsTAQCanBgAAAA7SURBVBjTYzArknuHAzzUZGbIeYcHODDU4ZN+xaCHT/opQx8+6Rf4db9lmIdP+jUDC36XGyzF7e9oZgCyVu5jGZUzZwAAAABJRU5ErkJggg==',
  tabsLineMain:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAADwAAAAJBAMAAACcZVJfAAAALVBMVEXiHBzbHh7cHh5MaXHcHR3cHh7lGRnbHR3cHR3bHR3bHR3cHh7cHR3bHh7cHh6b9m8nAAAADnRSTlMJ/NwAxtsKgvmAgX/H2tsYMzAAAAAJcEhZcwAACxMAAAsTAQCanBgAAAA7SURBVBjTYzArknuHAzzUYmbIeYcHODDU4ZN+yaCHT/opQx8+6Rf4db9lWIdP+jUDC36XG0zF7e9oZgC2he5jSurqQgAAAABJRU5ErkJggg==',
}
