/**
 * Builds the app's icon font: `npx tsx scripts/icons.ts`. Each row of the table has code point, name and drawing. The
 * drawing is an icon of the open icon set, or after "own/" a file in `assets/icons`. Icons are outlines, unless their
 * name or use needs a filled shape.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { Readable } from 'node:stream'
import { icons as openSet } from '@iconify-json/ri'
import svg2ttf from 'svg2ttf'
import { SVGIcons2SVGFontStream } from 'svgicons2svgfont'

const table = `
100B shaixuan2          filter-line
E601 lipin              gift-line
E602 chakangengduo      arrow-right-circle-line
E603 tuihuo             own/return-box
E604 zhaozu             key-2-line
E606 youji              mail-send-line
E607 zanbukexuan1       indeterminate-circle-fill
E608 weibiaoti-1-07     file-line
E609 cunhuocangku       own/warehouse
E60C bukexuan           checkbox-blank-circle-fill
E60D qipao              chat-4-line
E60F yunshangpinku      folder-cloud-line
E610 shipin             video-line
E611 xinzengshangpin    function-add-line
E612 dianpuzhekou       discount-percent-line
E613 shangpin           shopping-bag-3-line
E614 chukushenqing      inbox-unarchive-line
E615 daifahuo2          box-3-line
E616 wodeziliao         profile-line
E617 link               link
E618 xiazai             download-cloud-2-line
E61B shuaxin            refresh-line
E61E diaopaiguanli      price-tag-3-line
E621 wuliu              truck-line
E622 yijiandaifa2       send-plane-2-line
E623 arrow-             arrow-right-line
E624 bianji             edit-line
E626 quxiaozhiding5     unpin-line
E627 peizhi             equalizer-line
E628 xiajia3            arrow-down-circle-line
E629 xinzeng            add-line
E62B zhiding7           pushpin-line
E62C danchuang-yunduo   cloud-fill
E632 htmal5icon12       image-line
E633 mima-browser       eye-line
E634 mima-nobrowser     eye-off-line
E636 liulanjilu         footprint-line
E638 rukushenqing       inbox-archive-line
E641 shangchuanjilu     file-upload-line
E642 wenti3             question-line
E647 lipei1             hand-coin-line
E649 banbengengxin2     rocket-2-fill
E64A appxiazai1         mobile-download-line
E650 shezhi             settings-3-line
E658 arrow-up           arrow-up-s-line
E659 arrow-down         arrow-down-s-line
E65A arrow-right        arrow-right-s-line
E65B duanquehuochaxun   file-search-line
E661 yuncang-menu       cloud-line
E665 tongji             bar-chart-box-line
E667 camera             camera-line
E66F error              error-warning-line
E67B cuowufankui1       feedback-line
E683 weixin             wechat-fill
E685 zanbukexuan        own/square-partly
E686 upload             upload-2-line
E689 delete-filling     delete-bin-fill
E68A arrow-down-filling arrow-down-s-fill
E68B tuihuodizhi        own/return-address
E690 shangpinliebiao    list-view
E69D kucun1             stack-line
E6A4 shangchuan         upload-cloud-2-line
E6AE a-shouhou3x        refund-line
E6AF list-check-3       list-check-3
E6B0 quan               coupon-3-line
E6B1 qipaojianjiao      triangle-fill
E6BD erweima            qr-code-line
E6BE ruanjianxiazai     download-2-line
E6BF tupianxiazai       image-download-line
E6C1 daifahuo3          box-1-line
E6D2 dianpushoucang     home-heart-line
E6E3 youhuiquan         coupon-line
E6EE vipcard            vip-line
E6FC banbengengxin1     arrow-up-circle-fill
E703 fanhui             arrow-go-back-line
E709 yaoqingmasvg       user-add-line
E720 fangxingweixuanzhong   own/square
E721 fangxingxuanzhongfill  own/square-checked
E72F yuanxingweixuanzhong   checkbox-blank-circle-line
E730 yuanxingxuanzhongfill  checkbox-circle-fill
E732 fuwu               shield-check-line
E73A gengduo            more-2-line
E74B qq                 qq-fill
E750 bukexuan2          own/square-full
E786 transaction        exchange-cny-line
E789 reloadtime         history-line
E791 a-ziyuan626        apps-line
E7DC xinjianhuiyi-zhixiang  arrow-right-s-fill
E826 cart-full          shopping-cart-2-line
E834 time               time-line
E835 add-btn-fill       add-circle-fill
E83B close              close-line
E83C delete             delete-bin-line
E83D copy               file-copy-line
E83E gallery            layout-grid-line
E83F follow             star-line
E840 follow-fill        star-fill
E842 left               arrow-left-s-line
E843 list               list-unordered
E844 mima               lock-line
E845 selected           check-line
E846 search             search-line
E848 help-fill          question-fill
E849 info               information-line
E84A more               more-line
E84C location           map-pin-line
E84D category           apps-2-line
E84E settings           settings-4-line
E84F check-circle-fill  checkbox-circle-fill
E850 close-circle-fill  close-circle-fill
E851 warning-circle-fill error-warning-fill
E852 reduce-btn-fill    indeterminate-circle-fill
E853 sorting            arrow-up-down-line
E856 email              mail-line
E858 home               home-5-line
E85C mobile-phone       smartphone-line
E860 phone              phone-line
E86B store              store-2-line
E87C rengongkefu        customer-service-2-line
E87D shiligongchang     own/factory
E930 tongkuanfenxi      search-eye-line
`

const glyphs = table
  .trim()
  .split('\n')
  .map((row) => row.split(/ +/) as [code: string, name: string, drawing: string])

function draw(drawing: string): string {
  if (drawing.startsWith('own/')) return readFileSync(`assets/icons/${drawing.slice(4)}.svg`, 'utf8')
  const icon = openSet.icons[drawing]
  if (!icon) throw new Error(`No drawing named ${drawing}`)
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${icon.body}</svg>`
}

const font = new SVGIcons2SVGFontStream({
  fontName: 'iconfont',
  fontHeight: 960,
  descent: 120,
  normalize: true,
  round: 1,
})
const parts: string[] = []
font.on('data', (part: unknown) => parts.push(String(part)))
font.on('end', () => {
  const { buffer } = svg2ttf(parts.join(''), { ts: 0, description: 'Icons', url: '' })
  writeFileSync('public/static/iconfont/iconfont.ttf', buffer)
  console.log(`${glyphs.length} glyphs, ${(buffer.length / 1024).toFixed(1)} KB`)
})
for (const [code, name, drawing] of glyphs) {
  const metadata = { name, unicode: [String.fromCodePoint(parseInt(code, 16))] }
  font.write(Object.assign(Readable.from([draw(drawing)]), { metadata }))
}
font.end()
