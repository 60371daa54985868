import { webPage } from './page'

/** An invented map with the stall in the middle. Name and coordinates are the query after "#" in the address. */
export const mapPage = webPage(
  '档口定位',
  `<style>
  .plan { position: fixed; inset: 0; background:
    linear-gradient(62deg, transparent 76%, #b5d8f3 76% 83%, transparent 83%),
    linear-gradient(90deg, transparent 62%, #ffe3a1 62% 66%, transparent 66%),
    repeating-linear-gradient(0deg, transparent 0 104px, #fff 104px 114px),
    repeating-linear-gradient(90deg, transparent 0 76px, #fff 76px 84px) #ecebe6 }
  .pin { position: fixed; top: 40%; left: calc(50% - 16px); width: 32px; height: 32px; border: 10px solid #dc1e1e;
    border-radius: 50% 50% 50% 0; background: #fff; transform: rotate(-45deg) }
  .place { position: fixed; inset: auto 12px 24px; padding: 14px 16px; border-radius: 10px; background: #fff;
    box-shadow: 0 2px 12px #0002; overflow-wrap: anywhere }
</style>
<div class="plan"></div><div class="pin"></div>
<div class="place"><h1 id="name"></h1><p id="address"></p><small id="position"></small><br>
<small>这里是测试服务器，地图仅为示意。</small></div>
<script>
  const query = new URLSearchParams(location.hash.split('?')[1])
  document.getElementById('name').textContent = query.get('shop_name')
  document.getElementById('address').textContent = query.get('address')
  document.getElementById('position').textContent = '纬度 ' + query.get('lat') + '，经度 ' + query.get('lng')
</script>`,
)
