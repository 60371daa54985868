import { expect, test } from 'vitest'
import { parse } from './address'

const PHONE = '13900001111'
const REGION = '浙江省杭州市余杭区'
const PLACE = `${REGION}文一西路969号`
const READ_PLACE = '浙江省 杭州市 余杭区 文一西路969号'
const READ = `李四 ${PHONE} ${READ_PLACE}`

async function read(text: string): Promise<string> {
  const { name, mobile, province, city, area, details, extension } = await parse(text)
  return [name, mobile, province, city, area, details, extension].filter(Boolean).join(' ')
}

test.each([
  [`姓名：李四\n手机：${PHONE}\n地区：${REGION}\n详细地址：文一西路969号`, READ],
  [`收件人 李四 电话 ${PHONE} 地址 ${PLACE}`, READ],
  [`联系人：李四 联系电话：+86 139-0000-1111 收货地址：${PLACE}`, READ],
  [`姓名李四 手机号${PHONE} 地址${PLACE}`, READ],
  [`名字李四\n电话${PHONE}\n地址${PLACE}`, READ],
  [`配送地址：${PLACE} 收货人：李四 ${PHONE}`, READ],
  [`李四 ${PHONE} ${REGION}\n详细地址：上海城3栋`, `李四 ${PHONE} 浙江省 杭州市 余杭区 上海城3栋`],
  [`收货地址：李四，${PHONE}，${PLACE}`, READ],
  [`收货人\n李四\n手机号码\n${PHONE}\n所在地区\n${REGION}\n详细地址\n文一西路969号`, READ],
  [`姓名\t电话\t地址\n李四\t${PHONE}\t${PLACE}`, READ],
  [`地址 姓名 电话\n${PLACE} 李四 ${PHONE}`, READ],
  [`订单编号：1380000222233334444 李四 ${PHONE} ${PLACE}`, READ],
  [`收件人：李四\n电话：${PHONE}\n地址：${PLACE}\n备注：请打13800002222`, READ],
  [
    `收 件 人：爱吃鱼的猫\n电\u3000\u3000话：${PHONE}\n地\u3000\u3000址：${PLACE}`,
    `爱吃鱼的猫 ${PHONE} ${READ_PLACE}`,
  ],
  [`收货人(必填)：李四\n手机号(必填)：${PHONE}\n街道地址：${PLACE}`, READ],
  [`姓名/电话：李四/${PHONE}\n地址：${PLACE}`, READ],
  [`你好，收件人是李四，电话是${PHONE}，地址是${PLACE}`, READ],
  [`收货人：李四\n电话：${PHONE}\n地址：${PLACE}\n恒生电子\n120302\n赠品：袜子`, `${READ} 恒生电子 120302`],
  [`地址：${PLACE}\n恒生电子\n李四 ${PHONE}`, `${READ} 恒生电子`],
  [
    `姓名：李四\n电话：${PHONE}\n详细地址：3栋502\n所在地区：${REGION}五常街道`,
    `李四 ${PHONE} 浙江省 杭州市 余杭区 五常街道 3栋502`,
  ],
  [`收货信息\n李四 ${PHONE} 复制\n${PLACE}\n查看物流 联系买家`, READ],
  [`寄件人：王五 13800002222 广东省广州市天河区体育西路1号\n收件人：李四 ${PHONE} ${PLACE}`, READ],
  // A labelled value may look like another.
  [
    `收货人：小雨520\n手机号码：${PHONE}\n所在地区：${REGION}\n详细地址：万达广场 3栋1单元`,
    `小雨520 ${PHONE} 浙江省 杭州市 余杭区 万达广场 3栋1单元`,
  ],
  [
    `收货人：万达广场\n电话：${PHONE}\n地址：${REGION}小雨520`,
    `万达广场 ${PHONE} 浙江省 杭州市 余杭区 小雨520`,
  ],
  [`收货人：腾达公司李四\n电话：${PHONE}\n地址：${PLACE}`, `腾达公司李四 ${PHONE} ${READ_PLACE}`],
  [`收货人：好好\n电话：${PHONE}\n地址：${PLACE}`, `好好 ${PHONE} ${READ_PLACE}`],
  [`收货人：毛衣哥\n电话：${PHONE}\n地址：${PLACE}`, `毛衣哥 ${PHONE} ${READ_PLACE}`],
  [
    `收货人：李四\n电话：${PHONE}\n所在地区：${REGION}\n详细地址: 寄园新村3栋`,
    `李四 ${PHONE} 浙江省 杭州市 余杭区 寄园新村3栋`,
  ],
  [`收货人：杭州市小李\n电话：${PHONE}\n地址：${PLACE}`, `杭州市小李 ${PHONE} ${READ_PLACE}`],
  [`姓名：李四\n电话：+852 9123 4567\n地址：${PLACE}`, `李四 +852 9123 4567 ${READ_PLACE}`],
  [`姓名：李四\n电话：139****1111\n地址：${PLACE}`, `李四 ${READ_PLACE}`],
  ['姓名：李四', '李四'],
])('the labels of %j name its values', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each([
  [`李四-${PHONE}-${PLACE}`, READ],
  [`${PHONE}，${PLACE}，李四`, READ],
  [`${PLACE} (李四 收) ${PHONE}`, READ],
  [`${PLACE}李四${PHONE}`, READ],
  [`${PLACE}，楼南星，${PHONE}`, `楼南星 ${PHONE} ${READ_PLACE}`],
  [`${PLACE}（李四收，${PHONE}）`, READ],
  [`${PLACE}（诸葛青 ${PHONE}）`, `诸葛青 ${PHONE} ${READ_PLACE}`],
  [`${PLACE}，Mary Ann，${PHONE}`, `Mary Ann ${PHONE} ${READ_PLACE}`],
  [`买家：李四 ${PHONE} ${PLACE}`, READ],
  [`tb123456:\n李四：${PHONE} ${PLACE}`, READ],
  [
    `李四 ${PHONE}\n文化路 恒生电子 85\n${REGION}五常街道`,
    `李四 ${PHONE} 浙江省 杭州市 余杭区 五常街道 文化路 恒生电子 85`,
  ],
  [`共1件商品\n李四 ${PHONE}\n${PLACE}`, READ],
  [`爱吃鱼的猫\n${PHONE} 白天打\n${PLACE}`, `爱吃鱼的猫 ${PHONE} ${READ_PLACE} 白天打`],
  [`${REGION} 飞扬大厦【东门】${PHONE}`, `${PHONE} 浙江省 杭州市 余杭区 飞扬大厦【东门】`],
  [`1.李四\n2.86-${PHONE}\n3.${PLACE}`, READ],
  [`李四*${PHONE}*${PLACE}`, READ],
  [`【${PLACE}】李四 ${PHONE}`, READ],
  [`241127-583920113351\t李四\t${PHONE}\t${PLACE}`, READ],
  [`${PLACE} 海创园 李四 ${PHONE}`, `${READ} 海创园`],
  [`${PLACE}（驿站代收） 张丰收 ${PHONE}`, `张丰收 ${PHONE} ${READ_PLACE}（驿站代收）`],
  [`A3小雨，${PHONE}，${REGION} 阳光花园 3栋`, `A3小雨 ${PHONE} 浙江省 杭州市 余杭区 阳光花园 3栋`],
  [`海宁 ${PHONE} ${PLACE}`, `海宁 ${PHONE} ${READ_PLACE}`],
  [`李朝阳 ${PHONE}`, `李朝阳 ${PHONE}`],
  [`杭州小李 ${PHONE}`, `杭州小李 ${PHONE}`],
  ['黄山', '黄山'],
  ['李四 杭州', '李四 浙江省 杭州市'],
  ['', ''],
  [`【收】李四 ${PHONE} ${PLACE}`, READ],
  [`收件人写李四，电话${PHONE}，地址${PLACE}`, READ],
  [`买家昵称：小鱼 李四 ${PHONE} ${PLACE}`, READ],
  [`${PLACE}驿站李四${PHONE}`, `李四 ${PHONE} ${READ_PLACE}驿站`],
  [`${PLACE}李四（收）${PHONE}`, READ],
  // Two words could be the name, or none.
  [`${REGION}北京大学深圳医院李小姐${PHONE}`, `${PHONE} 浙江省 杭州市 余杭区 北京大学深圳医院李小姐`],
  [`${PHONE} ${PLACE} 港汇`, `${PHONE} ${READ_PLACE} 港汇`],
  [`李四 王五 ${PHONE} ${PLACE}`, `${PHONE} ${READ_PLACE} 李四 王五`],
  [`永新袜业\n果子 ${PHONE}\n${PLACE}`, `${PHONE} ${READ_PLACE} 永新袜业 果子`],
  [`${PLACE} 李四 ${PHONE} 王五`, `${PHONE} ${READ_PLACE} 李四 王五`],
  [`${PLACE} 高层 ${PHONE}`, `${PHONE} ${READ_PLACE} 高层`],
  [`${PLACE} ${PHONE} 老王五金店`, `${PHONE} ${READ_PLACE} 老王五金店`],
  [`白天打 ${PHONE}，胖虎，${PLACE}`, `胖虎 ${PHONE} ${READ_PLACE} 白天打`],
  [`果子，${PLACE}，胖虎，${PHONE}`, `${PHONE} ${READ_PLACE}，胖虎， 果子`],
  [`${REGION}东湖花园3栋1单元 ${PHONE} 李四`, `李四 ${PHONE} 浙江省 杭州市 余杭区 东湖花园3栋1单元`],
  [`恒大名都 E座 ${REGION} ${PHONE} 小鱼`, `小鱼 ${PHONE} 浙江省 杭州市 余杭区 恒大名都 E座`],
  [`${PHONE} ${REGION}文一西路18号万达`, `${PHONE} 浙江省 杭州市 余杭区 文一西路18号万达`],
  [`${REGION}王家村(工作日不收) ${PHONE}`, `${PHONE} 浙江省 杭州市 余杭区 王家村(工作日不收)`],
  [`周一鸣 ${PHONE} ${PLACE}`, `周一鸣 ${PHONE} ${READ_PLACE}`],
  [`娜娜 ${PLACE} 万达茂 ${PHONE}`, `${PHONE} ${READ_PLACE} 万达茂 娜娜`],
  [`白色 L 李四 ${PHONE} ${PLACE}`, `${READ} 白色 L`],
  [`李四 ${PHONE} ${PLACE} [西区] 3栋`, `${READ}[西区] 3栋`],
  [`李四 ${PHONE} ${PLACE} **急**`, `${READ} **急**`],
  [`李四 （女士） ${PHONE} ${PLACE}`, `李四（女士） ${PHONE} ${READ_PLACE}`],
  [`${PLACE}，李四 [0678]，${PHONE}`, `${READ} 0678`],
])('the name in %j is found without a label', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each(['仓库：3号楼201', '档口：3A032', '店名：小雅服饰', '永新袜业', '万达茂', '12:30后送 @东门'])(
  '"%s" behind the street belongs to it',
  async (part) => {
    for (const text of [
      `李四 ${PHONE} ${PLACE}\n${part}`,
      `${PLACE} ${part} 李四 ${PHONE}`,
      `收货人：李四\n电话：${PHONE}\n地址：${PLACE}\n${part}`,
      `收货人：李四 ${PHONE}\n${part}\n地址：${PLACE}`,
    ])
      expect(await read(text)).toBe(`${READ} ${part}`)
  },
)

test.each([
  [`李四，${PHONE}，${PLACE}（门卫室收）`, `${READ}（门卫室收）`],
  [`李四[0678] ${PHONE} ${PLACE}（周末不收）`, `${READ}（周末不收） 0678`],
  [`${PLACE}（前台收）${PHONE} 李四`, `${READ}（前台收）`],
  [`李四 ${PHONE} ${PLACE}（王五代收）`, `${READ}（王五代收）`],
  [`果子 ${PHONE} ${PLACE}（老人收）`, `果子 ${PHONE} ${READ_PLACE}（老人收）`],
  [`${PLACE}「需本人签收」，${PHONE}`, `${PHONE} ${READ_PLACE}（需本人签收）`],
  [`${PLACE}（备注：放门口），李四，${PHONE}`, READ],
  [`${PLACE}，李四收，电话${PHONE}`, READ],
  [`${PLACE} 李四代收 ${PHONE}`, READ],
  [`李四（微信） ${PHONE} ${PLACE}`, READ],
])('the note in %j is no name', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each([
  [`帮我寄到${PLACE}，李四，${PHONE}，谢谢`, READ],
  [`寄给李四，${PHONE}，${PLACE}`, READ],
  [`亲，换个地址：李四代收 ${PHONE} ${PLACE}`, READ],
  [`老板娘，这件帮我发给李四 ${PHONE} ${PLACE} 麻烦今天发出`, READ],
  [`这单寄到都江堰市幸福路1号 李四 ${PHONE}`, `李四 ${PHONE} 四川省 成都市 都江堰市 幸福路1号`],
  [`小美 2026/12/25 14:03:22\n李四 ${PHONE} ${PLACE}`, READ],
  [`小美服饰旗舰店: 亲核对下地址\n李四 ${PHONE} ${PLACE}`, READ],
  [`陈老板：\n${PLACE}\n陈老板：\n李四 ${PHONE}`, READ],
  [`3栋：\n李四 ${PHONE} ${PLACE}`, `${READ} 3栋`],
  [`哈喽～李四 ${PHONE} ${PLACE}`, READ],
  [`【补发】李四 ${PHONE} ${PLACE}`, READ],
  [`${PLACE}，李四，${PHONE} 【补发】`, READ],
  [`换L码 ${PLACE} 李四 ${PHONE}`, `${READ} 换L码`],
  [`订单信息\n收货人：李四\n电话：${PHONE}\n地址：${PLACE}\n订单状态：待发货\n发票：不开`, READ],
  [`手机号错了，是${PHONE}`, PHONE],
  // Tables
  [`连衣裙 红色 M\t2\t李四\t${PHONE}\t${PLACE}`, READ],
  [`小白鞋\t${PHONE}\t${PLACE}\t李四`, `${READ} 小白鞋`],
  [`订单号\t买家电话\t收件人\t手机\t地址\t备注\n26011\t13800002222\t李四\t${PHONE}\t${PLACE}\t急`, READ],
])('only the receiver is read from the chat or table %j', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

const OTHER = '13800002222'
test.each([
  [`买家手机：${OTHER}\n收货人：李四\n收货人手机：${PHONE}\n地址：${PLACE}`, READ],
  [`联系电话：${OTHER}\n收货人：李四\n地址：${PLACE}\n收件人电话：${PHONE}`, READ],
  [`供货商电话：${OTHER}\n李四 ${PHONE} ${PLACE}`, READ],
  [`李四 ${PHONE} ${PLACE}\n客服电话 ${OTHER}`, READ],
  [`买家手机：${PHONE}\n收货人：李四\n地址：${PLACE}`, READ],
  // Of two others, either could be the receiver's.
  [`买家手机：${OTHER}\n下单人手机：13700002222\n收货人：李四\n地址：${PLACE}`, `李四 ${READ_PLACE}`],
  [`联系电话：${OTHER}\n收货人：李四\n地址：${PLACE}\n手机：${PHONE}`, `李四 ${READ_PLACE}`],
  [`发件人：小美服饰\n李四 ${PHONE} ${PLACE}`, READ],
  [`发件人：小美服饰 李四 ${PHONE} ${PLACE}`, READ],
  [`李四 ${PHONE} ${PLACE}\n发货人：小美，${OTHER}`, READ],
  [`李四 ${PHONE} ${PLACE} 0571-88888888`, READ],
  [`李四 ${PHONE} ${PLACE} 备用${OTHER}`, READ],
  [`李四 ${PHONE} ${PLACE}（打不通打${OTHER}）`, READ],
  [`李四 ${PHONE} 或 ${OTHER} ${PLACE}`, READ],
  [`${REGION}第二小学 李四 ${PHONE}`, `李四 ${PHONE} 浙江省 杭州市 余杭区 第二小学`],
  [`李四 ${PHONE}（家属${OTHER}） ${PLACE}`, READ],
  [`买家电话：${OTHER}/13700002222\n收货人：李四 ${PHONE} ${PLACE}`, READ],
  [`收货人：李四\n地址：${PLACE}\n手机：${PHONE}/${OTHER}`, READ],
  [`李四 ${PLACE} 售后${OTHER}`, `李四 ${READ_PLACE}`],
  [`李四 ${PLACE} 到了打电话${PHONE}`, READ],
  [`李四 ${PHONE} ${PLACE} 到了打${OTHER}`, READ],
  [`收件人：李四 ${PLACE}\n寄件人：小美 ${OTHER}`, `李四 ${READ_PLACE}`],
  // People without an address
  [`小美 ${OTHER}\n娜娜 ${PHONE} ${PLACE}`, `娜娜 ${PHONE} ${READ_PLACE}`],
  [`周婷${OTHER}\n${PLACE}李四${PHONE}`, READ],
  [`周婷 ${OTHER}\n收：李四 ${PHONE} ${PLACE}`, READ],
  [`周婷 ${OTHER}\n收货人：李四\n地址：${PLACE}\n电话：${PHONE}`, READ],
  [`寄 广州沙河档口 ${OTHER}\n收 李四 ${PHONE} ${PLACE}`, READ],
  [`李四 ${PHONE} ${PLACE} 备用${OTHER} 3栋`, `${READ} 3栋`],
  [`寄件人：小美 ${OTHER}\n李四 ${PLACE}`, `李四 ${READ_PLACE}`],
  [`寄方 小美 ${OTHER} 广州沙河\n收方 李四 ${PHONE} ${PLACE}`, READ],
  [`收件 ${PHONE} ${PLACE} 李四\n寄件 小美 ${OTHER}`, READ],
  // A digit too few, or too many
  [`寄件人：小美 ${OTHER}\n收件人：李四 1390000111 ${PLACE}`, `李四 ${READ_PLACE}`],
  [`收货人：李四\n手机：1390000111\n联系电话：${OTHER}\n地址：${PLACE}`, `李四 ${READ_PLACE}`],
  [`李四 1390000111 ${PLACE}`, `李四 ${READ_PLACE}`],
  [`姓名：李四\n电话：139000011112\n地址：${PLACE}`, `李四 ${READ_PLACE}`],
])("the number in %j is the receiver's", async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each([
  [`李四 ${PHONE}/13800002222 ${PLACE}`, READ],
  [`李四 ${PHONE}_0678 ${PLACE}`, `${READ} 0678`],
  [`李四 ${PHONE}转分机0678 ${PLACE}`, `${READ} 0678`],
  [`李四 0571-88886666 ${PHONE} ${PLACE}`, READ],
  [`李四 ${PHONE} 转 0678 ${PLACE}`, `${READ} 0678`],
  [`李四,${PHONE},0678,${PLACE}`, `${READ} 0678`],
  [`李四[0678] ${PHONE} ${PLACE}[0678]`, `${READ} 0678`],
  [`[0678]李四 ${PHONE} ${PLACE}`, `${READ} 0678`],
  [`李四 虚拟号${PHONE}（请转0678） ${PLACE}`, `${READ} 0678`],
  [`李四 0678，${PHONE}，${PLACE}`, `${READ} 0678`],
  [`李四/${PHONE},0678/${PLACE}`, `${READ} 0678`],
  [`（李四[0678]）（${PHONE}）（${PLACE}）`, `${READ} 0678`],
  [`小雨520:${PHONE}:${PLACE}`, `小雨520 ${PHONE} ${READ_PLACE}`],
  [`电话：${PHONE}\n分机号：0678`, `${PHONE} 0678`],
  // "86" and six digits can be the number of a house.
  [`${PLACE} 李四 86 ${PHONE}`, READ],
  [`${REGION}文一西路86 ${PHONE} 李四`, `李四 ${PHONE} 浙江省 杭州市 余杭区 文一西路86`],
  [`${REGION}文一西路 86 ${PHONE} 李四`, `李四 ${PHONE} 浙江省 杭州市 余杭区`],
  [`${REGION}东湖花园 120302 李四 ${PHONE}`, `李四 ${PHONE} 浙江省 杭州市 余杭区 东湖花园 120302`],
  [`${PLACE} 311121 李四 ${PHONE}`, READ],
  [`李四 ${PHONE} ${PLACE}(311121)`, READ],
  [`李四 ${PHONE} ${REGION}东湖花园 297200`, `李四 ${PHONE} 浙江省 杭州市 余杭区 东湖花园 297200`],
  [`实付款 ￥59.00 李四 ${PHONE} ${PLACE}`, READ],
  [`李四 ${PHONE} ${PLACE} 3栋501 ￥59.00`, `${READ} 3栋501`],
  [`${REGION}五常街道 李四 ${PHONE} 86`, `李四 ${PHONE} 浙江省 杭州市 余杭区 五常街道 86`],
  [`李四，86-${PHONE}，${PLACE} ，000000`, READ],
])('the numbers in %j are told apart', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each([
  // Streets and houses that are called after a region.
  ['广东省 中山路1号', '广东省 中山路1号'],
  ['杭州市滨江大道1号', '浙江省 杭州市 滨江大道1号'],
  ['北京市建国路88号 朝阳门', '北京市 北京市 建国路88号 朝阳门'],
  ['北京路1号', '北京路1号'],
  ['成都市武侯祠大街231号', '四川省 成都市 武侯祠大街231号'],
  ['昆明市官渡街道1号', '云南省 昆明市 官渡街道1号'],
  ['无锡市梁溪区\n寄畅园3号', '江苏省 无锡市 梁溪区 寄畅园3号'],
  ['北京市朝阳区朝阳公园路6号\n蓝色港湾B12', '北京市 北京市 朝阳区 朝阳公园路6号 蓝色港湾B12'],
  ['南京市场街1号', '南京市场街1号'],
  ['东营市东营港开发区1号', '山东省 东营市 东营港开发区1号'],
  ['山东省临沂市兰山区南京市场3排', '山东省 临沂市 兰山区 南京市场3排'],
  ['福建三明沙县县医院', '福建省 三明市 沙县 县医院'],
  ['福建省三明市沙县乡村大道1号', '福建省 三明市 沙县 乡村大道1号'],
  // Four cities have a 鼓楼区, but only one county is called 昆山.
  ['鼓楼区中山路1号', '鼓楼区中山路1号'],
  ['昆山市前进路1号', '江苏省 苏州市 昆山市 前进路1号'],
  ['湖北恩施州恩施市1号', '湖北省 恩施土家族苗族自治州 恩施市 1号'],
  ['吉林市昌邑区1号', '吉林省 吉林市 昌邑区 1号'],
  ['山东青岛市南区香港中路1号', '山东省 青岛市 市南区 香港中路1号'],
  ['重庆市市辖区渝北区1号', '重庆市 重庆市 渝北区 1号'],
  ['重庆 重庆市 石柱县 1号', '重庆市 县 石柱土家族自治县 1号'],
  ['湖北省 仙桃市 仙桃市 沔阳大道1号', '湖北省 省直辖县 仙桃市 沔阳大道1号'],
  ['广东东莞虎门富民路1号', '广东省 东莞市 虎门镇 富民路1号'],
  ['浙江省杭州市 浙江省杭州市余杭区文一西路1号', '浙江省 杭州市 余杭区 文一西路1号'],
  ['浙江省 杭州市 余杭区 五常街道 浙江省杭州市余杭区五常街道1号', '浙江省 杭州市 余杭区 五常街道1号'],
  ['浙江省杭州市余杭区五常街道杭州市余杭区文一西路1号', '浙江省 杭州市 余杭区 五常街道 文一西路1号'],
  ['浙江省杭州市余杭区（文一西路1号）', '浙江省 杭州市 余杭区 文一西路1号'],
  ['四川省成都市武侯区成都高新区天府大道1号', '四川省 成都市 武侯区 成都高新区天府大道1号'],
  ['新疆维吾尔自治区-喀什地区-喀什市 1号', '新疆维吾尔自治区 喀什地区 喀什市 1号'],
  // Former names
  ['广西省南宁市青秀区1号', '广西壮族自治区 南宁市 青秀区 1号'],
  ['浙江省杭州市富阳市江滨路1号', '浙江省 杭州市 富阳区 江滨路1号'],
  ['福建省三明市沙县区府前路1号', '福建省 三明市 沙县区 府前路1号'],
  // Order pages hide the house.
  ['浙江省 杭州市 余杭区 五常街道****', '浙江省 杭州市 余杭区'],
])('the region in %j is found', async (text, expected) => {
  expect(await read(`李四 ${PHONE} ${text}`)).toBe(`李四 ${PHONE} ${expected}`)
})

test.each([
  `李四 ${PHONE} 上海浦东张江镇1号\n王五 13800002222 广东省广州市天河区体育西路1号`,
  `李四 ${PHONE} ${PLACE} 王五 13800002222 体育西路1号`,
  `李四 ${PHONE} ${REGION}五常街道 浙江省杭州市西湖区1号\n王五 13800002222 广东省广州市天河区1号`,
  `李四 ${PHONE}\n${REGION}五常街道 ${PLACE} 王五 13800002222 广东省广州市天河区1号`,
  `王五 13800002222\n李四 1390000111 ${PLACE}`,
  `王五 13800002222\n\n娜娜\n${PHONE}\n${PLACE}`,
  `王五 13800002222\n${PHONE}\n娜娜\n${PLACE}`,
  `李四 ${PHONE}\n${PLACE}\n王五\n13800002222`,
  `李四 ${PHONE} ${PLACE}\n换成 王五 13800002222`,
  `买家：李四 ${PHONE} ${PLACE}\n王五 13800002222`,
  `小美 13800002222 广州沙河\n收货人：李四 ${PHONE}`,
  `收货人：李四\n电话：${PHONE}\n地址：${PLACE}\n收货人：王五\n电话：13800002222\n地址：广东省广州市天河区1号`,
])('nothing is read from %j, which has two receivers', async (text) => {
  expect(await parse(text)).toMatchObject({
    name: '',
    mobile: '',
    province: '',
    details: '',
    isSeveral: true,
  })
})

test.each([
  [`李四 ${PHONE} ${PLACE}\n李四 ${PHONE} ${PLACE}`, READ],
  [`收货人：李四\n电话：${PHONE}\n地址：${PLACE}\n李四，${PHONE}，${PLACE}`, READ],
  [`原地址：${PLACE}\n新地址：${REGION}文二西路1号\n李四 ${PHONE}`, `李四 ${PHONE}`],
  [
    `收货人：李四\n手机：${PHONE}\n所在地区：${REGION}\n详细地址：浙江省杭州市西湖区文三路1号`,
    `李四 ${PHONE} 浙江省杭州市西湖区文三路1号`,
  ],
])('%j has one receiver, but two addresses', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each([
  '1',
  ' ',
  '李四 ',
  '收',
  '在吗',
  '你好的',
  '寄',
  '收货人：',
  'a：\n',
  '李四\t',
  '市辖区',
  '(有效',
])('a long text of %j is read quickly, and a longer one refused', async (piece) => {
  const start = performance.now()
  const text = piece.repeat(2000)
  await parse(text.slice(0, 2000))
  await parse(`${text.slice(0, 1980)} ${PHONE}`)
  expect(await parse(`李四 ${PHONE} ${piece.repeat(100_000)}`)).toMatchObject({ name: '', mobile: '' })
  expect(performance.now() - start).toBeLessThan(2000)
})
