/** For scripts and inline styles; style sheets use `styles/tokens.css`. Sizes are in rpx: 1/750 of the screen's width. */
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

/** The line under the chosen site tab: a picture of 20 × 7 px at triple resolution, with a line of 3 px in its middle. */
export const image = {
  tabsLineWhite:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAADwAAAAVBAMAAADocZC/AAAAJ1BMVEVMaXH////////////////////////////////////////////////c+C/6AAAADHRSTlMACYHG3Pzbf/kKgtoum4sqAAAACXBIWXMAAAsTAAALEwEAmpwYAAAARUlEQVQokWNgGLKAc0nMGRzgqJMAw+QzeIAhwxp80ocYfPBJH2PowSd9Ar/u0ww6+KSPMwjjkzZkYFTD7e90gYGOFfIBAFX1zTYKi9hRAAAAAElFTkSuQmCC',
  tabsLineMain:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAADwAAAAVBAMAAADocZC/AAAAJ1BMVEVMaXHiHBzcHh7bHh7cHh7cHR3cHR3lGRnbHR3bHR3cHR3cHR3cHh4O/OEHAAAADHRSTlMACdv83IDGCoKB+cdgkwxaAAAACXBIWXMAAAsTAAALEwEAmpwYAAAAQUlEQVQokWNgGLKAvcXmDA5w2FOAofoMHpDI0INP+iiDDz7pQwxr8EmfIqR7Dn67xfBJJzIwBuH2t6rAQMcK+QAAdfHNclees6UAAAAASUVORK5CYII=',
}
