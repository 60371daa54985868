/** "李四[0678]": some platforms write the extension of a virtual phone number behind the name. */
const NAME_WITH_EXTENSION = /^(.*?) ?(?:\[(\d+)\]|[(（【](\d{4})[)）】])$/

export function splitName(text: string): { name: string; extension: string } {
  const [, name = text, inSquare = '', inOther = ''] = NAME_WITH_EXTENSION.exec(text) ?? []
  return { name, extension: inSquare || inOther }
}

export const SURNAMES =
  '王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖萧田董袁潘于蒋蔡余杜叶程苏魏吕丁任沈姚卢姜崔钟谭陆汪范金石廖贾夏韦付傅方白邹孟熊秦邱江尹薛闫阎段雷侯龙史陶黎贺顾毛郝龚邵万钱严覃武戴莫孔向汤温康施文牛樊葛邢安齐易乔伍庞颜倪庄聂章鲁岳翟殷詹申欧耿关兰焦俞左柳甘祝包宁尚符舒阮柯纪梅童凌毕单季裴霍涂成苗谷盛曲翁冉骆蓝游辛靳管柴蒙鲍华喻祁蒲滕屈饶解牟艾尤阳时穆农司卓古吉缪简车项连芦麦褚娄窦戚岑景党宫费卜冷晏席卫米柏宗瞿桂全佟应臧闵苟邬边卞姬师和仇栾隋商刁沙荣巫寇桑郎甄丛仲虞敖巩明佘池查麻苑迟邝官封谈匡鞠惠荆乐冀郁胥南班储原栗燕楚鄢劳谌奚皮粟冼蔺仝郜阚屠廉禹漆卿狄敬扈晁芮阙邸雍辜裘亓洪常尧钮郦蔚占邰逯茹亢嵇湛戎茅於尉冶檀昝闻厉伊况练鹿衡房郗綦逄闾'
const PERSON = new RegExp(
  `^(?:[${SURNAMES}]\\p{Script=Han}{1,2}|(?:欧阳|上官|司马|诸葛|司徒|皇甫|尉迟|慕容|令狐|夏侯|公孙)\\p{Script=Han}{1,2})$`,
  'u',
)
/** "小雨", "老王", "张姐", "小明妈妈", "Lucy" */
const NICKNAME =
  /^[小阿老]\p{Script=Han}{1,2}$|^\S{1,4}[姐哥叔嫂姨总]$|^\S{1,4}(?:先生|女士|小姐|老师|老板|师傅|妈妈?|爸爸?|阿姨)$|^[A-Z][a-z]{2,}(?: [A-Z][a-z]+)*$/u
/** For the courier: "周末收", "门卫", "勿放驿站", but not the names 周一鸣 and 白天宇 */
const NOTE =
  /^(?:白天|晚上|[上下中]午|周末|下班|周[一二三四五六日]|工作日|节假日|家里|有人|本人|同事|邻居|家人|家属|老人|孕妇|司机|保姆|宿管|我[妈爸]|楼[上下])(?:$|.*[收签送派打放取接在有不])|^(?:门卫|保安|前台|物业|婴儿|易碎|急用|[放别请送赠换需])|没人|勿|不(?:$|[收要在接放送])/
/** Where people live, work or fetch parcels. */
const BUILDINGS =
  '单元|小吃|国际|物业|公司|前台|宿舍|[村居]委会|广场|中心|大学|[中小]学|附中|医院|花园|小区|超市|驿站|银行|药房|快递|丰巢|菜鸟|集团|新天地|美凯龙|富士康|万达|万科'
/** "小白鞋" and "连衣裙" look like names. */
export const CLOTHES = /(?:[裙裤衫袜靴鞋]子?|夹克|马甲|(?:[卫毛内外上棉大睡]|羽绒)衣|T恤|毛呢|外套|套装)$/i
/** What only an address has: "3栋", "A座", "东湖花园12", "文一西路恒生电子". */
const HOUSE = [
  // A phone number or a label that wasn't recognised
  /\d{7}|电话|手机|号码|地址|姓名|收[货件]人|联系/,
  /\d ?(?:号|栋|幢|楼|层|室|单元|弄|巷|座|期|组|队|米|户|门|-|#)|[A-Z一二三四五六七八九十][座栋]|负[一二]/,
  /^[A-Za-z]{0,2}-?\d[\d-]*[A-Za-z]?[\d-]*$|\p{Script=Han}[A-Z]\d{3,}$|[路街道巷弄村镇园苑城]\d+$/u,
  /^\S{2,}(?:路|街|道|巷|弄|镇|乡|村)\S{3,}$/,
  // "白色 L", "金色年华"
  /^[浅深米]?[黑白红蓝绿灰黄粉紫杏棕咖橙米金银]色/,
  CLOTHES,
  /(?:代收|自提|驿站|菜鸟|对面|附近|[天末日午]送|顺丰|到付)$/,
  NOTE,
]
const PLACE = new RegExp(
  `(?:[路街道巷弄里村庄镇乡区县市城园苑庭居寓墅府院楼厦塔座幢层室号组队社场店铺馆吧厅部厂司所站处口旁边侧门面校班库港湾湖桥岛期头柜仓点局栈屯沟坡坝寨坪堡圩冲峪洼营坑墩塘岭庙寺郡岗房]|[支分商]行|${BUILDINGS})\\d*$`,
)

/** "中心小学李老师" */
const WITH_BUILDING = new RegExp(`\\S(?:${BUILDINGS})\\S`)
/** "世纪华联李四", but not "阿依古丽·买买提" */
const LONG = /^\p{Script=Han}{7}|.{13}/u

/** How much a word looks like a name. */
enum Likeness {
  house,
  place,
  /** "爱吃鱼的猫", but also "周村" and "高层". */
  possible,
  usual,
}

/** "小熊（女）", "飞扬大厦【东门】" */
const withoutRemark = (word: string): string =>
  splitName(word).name.replace(/(.)(?:[(（【][^()（）【】]*[)）】])+$/, '$1')

export function likenessOf(word: string): Likeness {
  const name = withoutRemark(word)
  if (!name || HOUSE.some((pattern) => pattern.test(name))) return Likeness.house
  if (WITH_BUILDING.test(name)) return Likeness.place
  if (PERSON.test(name) || NICKNAME.test(name)) return PLACE.test(name) ? Likeness.possible : Likeness.usual
  return PLACE.test(name) || LONG.test(name) ? Likeness.place : Likeness.possible
}

export const isHouse = (word: string): boolean => likenessOf(word) === Likeness.house
export const isPlace = (word: string): boolean => likenessOf(word) <= Likeness.place
/** Also "陈家镇", which could be a person. */
export const mayBePlace = (word: string): boolean => isPlace(word) || PLACE.test(withoutRemark(word))
/** Also "周村", which could be a place. */
export const mayBePerson = (word: string): boolean => PERSON.test(word) || NICKNAME.test(word)
export const isUsualName = (word: string): boolean => likenessOf(word) === Likeness.usual
