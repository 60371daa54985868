/* Replaces the captcha service's script: a popup in which the user slides a piece into its gap. */
window.initAliyunCaptcha = function (options) {
  const { success, fail, onClose, getInstance, button, slideStyle = {} } = options
  const width = slideStyle.width || 320
  const bar = slideStyle.height || 40
  // In pixels to either side: for a gap at 187, the piece may be dropped from 181 to 193.
  const TOLERANCE = 6
  const PIECE = 44
  // Counts openings of the popup, not drags. It sets the gap's position and is part of the result.
  let tries = 0
  // Defined only while the popup is open, so `show` can ignore further calls.
  let popup

  const style = (element, rules) => Object.assign(element.style, rules)
  const make = (rules, parent, text = '') => {
    const element = document.createElement('div')
    element.textContent = text
    style(element, rules)
    parent.append(element)
    return element
  }

  function hide() {
    popup?.remove()
    popup = undefined
  }

  function show() {
    if (popup) return
    tries += 1
    // Differs between openings but is repeatable. At width 320 the remainder is taken by 130: the
    // first gap is at 120 + 67 = 187, the second at 120 + 4 = 124. The piece's right edge stays
    // inside the picture. Needs a width above 190.
    const gap = 120 + ((tries * 67) % (width - 190))
    const centre = { display: 'flex', alignItems: 'center', justifyContent: 'center' }
    popup = make(
      { position: 'fixed', inset: 0, background: 'rgba(0,0,0,.45)', zIndex: 999, ...centre },
      document.body,
    )
    const box = make(
      { background: '#fff', borderRadius: '12px', padding: '16px', font: '15px sans-serif' },
      popup,
    )
    const head = make({ display: 'flex', justifyContent: 'space-between', marginBottom: '12px' }, box)
    make({ color: '#333' }, head, '拖动滑块完成拼图')
    const cross = make({ color: '#999', padding: '0 8px', cursor: 'pointer' }, head, '✕')
    cross.dataset.captcha = 'close'

    const ground = 'linear-gradient(135deg, #f6d3c8, #c9dcf2 55%, #d7ecd9)'
    const picture = make(
      { position: 'relative', width: `${width}px`, height: '150px', background: ground, borderRadius: '8px' },
      box,
    )
    const tile = {
      position: 'absolute',
      top: '53px',
      width: `${PIECE}px`,
      height: `${PIECE}px`,
      borderRadius: '8px',
    }
    make({ ...tile, left: `${gap}px`, background: 'rgba(0,0,0,.35)' }, picture)
    const piece = make(
      { ...tile, left: 0, background: '#fff', boxShadow: '0 2px 8px rgba(0,0,0,.3)' },
      picture,
    )

    const track = make(
      {
        position: 'relative',
        height: `${bar}px`,
        marginTop: '12px',
        background: '#f3f4f5',
        borderRadius: `${bar / 2}px`,
      },
      box,
    )
    const knob = make(
      {
        position: 'absolute',
        left: 0,
        width: `${PIECE}px`,
        height: '100%',
        color: '#fff',
        background: '#dc1e1e',
        borderRadius: `${bar / 2}px`,
        touchAction: 'none',
        cursor: 'grab',
        ...centre,
      },
      track,
      '→',
    )
    knob.dataset.captcha = 'knob'
    // This script doesn't read the attribute; it makes the distance to drag readable from the
    // page.
    knob.dataset.gap = String(gap)

    // Pointer position at the start of a drag. `undefined` means no drag, so mere hovering moves
    // nothing.
    let from
    // Keeps the offset between 0 and `width - PIECE`, which is 276 at the default width.
    const place = (event) => Math.min(width - PIECE, Math.max(0, event.clientX - from))
    knob.onpointerdown = (event) => {
      from = event.clientX
      // Without capture, move and release events would go elsewhere once the pointer leaves the
      // knob.
      knob.setPointerCapture(event.pointerId)
    }
    knob.onpointermove = (event) => {
      if (from !== undefined) knob.style.left = piece.style.left = `${place(event)}px`
    }
    knob.onpointerup = (event) => {
      // Has to be computed before `from` is cleared, since `place` subtracts it.
      const isRight = Math.abs(place(event) - gap) <= TOLERANCE
      from = undefined
      if (isRight) {
        // The popup closes before the callback runs, so `success` may open a new one. After a miss
        // it stays open with the same gap.
        hide()
        success?.(btoa(JSON.stringify({ sceneId: options.SceneId, certifyId: `standin-${tries}` })))
      } else {
        knob.style.left = piece.style.left = 0
        fail?.({ code: 'F001', msg: '拼图位置不正确' })
      }
    }
    // `onClose` runs for the cross only, not after a solved puzzle.
    cross.onclick = () => {
      hide()
      onClose?.()
    }
  }

  // `button` is a CSS selector. A page can also open the popup itself with the `show` passed to
  // `getInstance`.
  if (button) document.querySelector(button)?.addEventListener('click', show)
  getInstance?.({ show, hide })
}
