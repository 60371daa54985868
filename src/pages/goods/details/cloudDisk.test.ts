import { expect, test } from 'vitest'
import { cloudDiskAddress } from './cloudDisk'

test.each([
  ['https://pan.example.com/s/1k', '8x2k', 'https://pan.example.com/s/1k?pwd=8x2k'],
  ['https://pan.example.com/s/1k', '', 'https://pan.example.com/s/1k?pwd='],
  ['https://pan.example.com/init?surl=7p', '8x2k', 'https://pan.example.com/init?surl=7p&pwd=8x2k'],
  ['https://pan.example.com/s/1k?pwd=ab12', '8x2k', 'https://pan.example.com/s/1k?pwd=ab12'],
  ['https://pan.example.com/s/1k#list', 'a&b', 'https://pan.example.com/s/1k?pwd=a%26b#list'],
])('%s with the code "%s"', (cloud_disk, cd_code, address) => {
  expect(cloudDiskAddress({ cloud_disk, cd_code })).toBe(address)
})
