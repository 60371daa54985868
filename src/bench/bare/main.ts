import { createApp, h } from 'vue'
import GoodsCell from '@/components/goods/GoodsCell.vue'
import type { GoodsRow } from '@/project/records/goods'
import '@/styles/tokens.css'
import '@/styles/base.css'

/** The least that can show a goods card: Vue, the card, and the request that the home tab fills its list with. */
async function start(): Promise<void> {
  const reply = await fetch('/api/platform/v1/getTjGoodsList?page=1&limit=60', { headers: { site: 'www' } })
  const { data } = (await reply.json()) as { data: GoodsRow[] }
  createApp(() => h(GoodsCell, { dataItem: data[0], left: true })).mount('#app')
}

void start()
