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
  [`爱吃鱼的猫\n${PHONE} 白天打\n${PLACE}`, `${PHONE} ${READ_PLACE}`],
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
  // Two words could be the name, or none.
  [`李四 王五 ${PHONE} ${PLACE}`, `${PHONE} ${READ_PLACE}`],
  [`${PLACE} 李四 ${PHONE} 王五`, `${PHONE} ${READ_PLACE} 李四 王五`],
  [`${PLACE} 高层 ${PHONE}`, `${PHONE} ${READ_PLACE} 高层`],
  [`白天打 ${PHONE}，胖虎，${PLACE}`, `${PHONE} ${READ_PLACE}`],
  [`老板，${PLACE}，胖虎，${PHONE}`, `${PHONE} ${READ_PLACE}，胖虎`],
  [`${REGION}东湖花园3栋1单元 ${PHONE} 李四`, `李四 ${PHONE} 浙江省 杭州市 余杭区 东湖花园3栋1单元`],
  [`恒大名都 E座 ${REGION} ${PHONE} 小鱼`, `${PHONE} 浙江省 杭州市 余杭区 小鱼 恒大名都 E座`],
])('the name in %j is found without a label', async (text, expected) => {
  expect(await read(text)).toBe(expected)
})

test.each([
  [`李四 ${PHONE}/13800002222 ${PLACE}`, READ],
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
  ['浙江省杭州市余杭区（文一西路1号）', '浙江省 杭州市 余杭区 文一西路1号'],
  ['四川省成都市武侯区成都高新区天府大道1号', '四川省 成都市 武侯区 成都高新区天府大道1号'],
  // Former names
  ['广西省南宁市青秀区1号', '广西壮族自治区 南宁市 青秀区 1号'],
  ['浙江省杭州市富阳市江滨路1号', '浙江省 杭州市 富阳区 江滨路1号'],
  ['福建省三明市沙县区府前路1号', '福建省 三明市 沙县区 府前路1号'],
])('the region in %j is found', async (text, expected) => {
  expect(await read(`李四 ${PHONE} ${text}`)).toBe(`李四 ${PHONE} ${expected}`)
})

test.each([
  `李四 ${PHONE} 上海浦东张江镇1号\n王五 13800002222 广东省广州市天河区体育西路1号`,
  `李四 ${PHONE} ${PLACE} 王五 13800002222 体育西路1号`,
  `收货人：李四\n电话：${PHONE}\n地址：${PLACE}\n收货人：王五\n电话：13800002222\n地址：广东省广州市天河区1号`,
  `原地址：${PLACE}\n新地址：${REGION}文二西路1号\n李四 ${PHONE}`,
])('nothing is read from %j, which has two receivers', async (text) => {
  expect(await parse(text)).toMatchObject({
    name: '',
    mobile: '',
    province: '',
    details: '',
    isSeveral: true,
  })
})
