/** "李四[0678]": some platforms write the extension of a virtual phone number behind the name. */
const NAME_WITH_EXTENSION = /^(.*?) ?(?:\[(\d+)\]|[(（【](\d{4})[)）】])$/

export function splitName(text: string): { name: string; extension: string } {
  const [, name = text, inSquare = '', inOther = ''] = NAME_WITH_EXTENSION.exec(text) ?? []
  return { name, extension: inSquare || inOther }
}

export const SURNAMES =
  '王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖萧田董袁潘于蒋蔡余杜叶程苏魏吕丁任沈姚卢姜崔钟谭陆汪范金石廖贾夏韦付傅方白邹孟熊秦邱江尹薛闫阎段雷侯龙史陶黎贺顾毛郝龚邵万钱严覃武戴莫孔向汤温康施文牛樊葛邢安齐易乔伍庞颜倪庄聂章鲁岳翟殷詹申欧耿关兰焦俞左柳甘祝包宁尚符舒阮柯纪梅童凌毕单季裴霍涂成苗谷盛曲翁冉骆蓝游辛靳管柴蒙鲍华喻祁蒲滕屈饶解牟艾尤阳时穆农司卓古吉缪简车项连芦麦褚娄窦戚岑景党宫费卜冷晏席卫米柏宗瞿桂全佟应臧闵苟邬边卞姬师和仇栾隋商刁沙荣巫寇桑郎甄丛仲虞敖巩明佘池查麻苑迟邝官封谈匡鞠惠荆乐冀郁胥南班储原栗燕楚鄢劳谌奚皮粟冼蔺仝郜阚屠廉禹漆卿狄敬扈晁芮阙邸雍辜裘亓邰逯茹亢嵇湛戎茅於尉冶檀昝闻厉伊况练鹿衡'
const PERSON = new RegExp(
  `^(?:[${SURNAMES}]\\p{Script=Han}{1,2}|(?:欧阳|上官|司马|诸葛|司徒|皇甫|尉迟|慕容|令狐|东方|夏侯|公孙)\\p{Script=Han}{1,2})$`,
  'u',
)
/** "小雨", "老王", "张姐", "小明妈妈", "Lucy" */
const NICKNAME =
  /^[小阿老]\p{Script=Han}{1,2}$|[姐哥叔嫂姨总]$|(?:先生|女士|小姐|老师|老板|妈妈|爸爸|阿姨)$|^[A-Z][a-z]{2,}(?: [A-Z][a-z]+)*$/u
/** What only an address has: "3栋", "A座", "东湖花园12", "文一西路恒生电子", and notes for the courier. */
const HOUSE = [
  /\d ?(?:号|栋|幢|楼|层|室|单元|弄|巷|座|期|组|队|米|户|门|-|#)|[A-Z]座|负[一二]/,
  /^[A-Za-z]?[\d-]+[A-Za-z]?$|\p{Script=Han}[A-Z]\d{3,}$|[路街道巷弄村镇园苑城]\d+$/u,
  /^\S{2,}(?:路|街|道|巷|弄|小区|镇|乡|村)\S{3,}$/,
  /(?:代收|自提|驿站|菜鸟|对面|附近|[天末日午]送|顺丰|到付)$/,
]
const PLACE =
  /(?:[路街道巷弄里村庄镇乡区县市城园苑庭居寓墅府院楼厦塔座栋幢层室号组队社场店铺馆吧厅部厂司所站处口旁边侧门面校班库港湾湖桥岛期头柜仓点]|单元|小吃|国际|物业|公司|前台|宿舍|村委会|广场|中心|大学|中学|小学|银行)\d*$/

/** How much a word looks like a name. */
enum Likeness {
  house,
  place,
  /** "爱吃鱼的猫", but also "周村" and "高层". */
  possible,
  usual,
}

export function likenessOf(word: string): Likeness {
  // "小熊（女）", "飞扬大厦【东门】"
  const name = splitName(word).name.replace(/(.)[(（【][^()（）【】]*[)）】]$/, '$1')
  if (!name || HOUSE.some((pattern) => pattern.test(name))) return Likeness.house
  if (PERSON.test(name) || NICKNAME.test(name)) return PLACE.test(name) ? Likeness.possible : Likeness.usual
  return PLACE.test(name) || name.length > 12 ? Likeness.place : Likeness.possible
}

export const isHouse = (word: string): boolean => likenessOf(word) === Likeness.house
export const isPlace = (word: string): boolean => likenessOf(word) <= Likeness.place
/** Also "陈家镇", which could be a person. */
export const mayBePlace = (word: string): boolean => isPlace(word) || PLACE.test(word)
export const isUsualName = (word: string): boolean => likenessOf(word) === Likeness.usual
