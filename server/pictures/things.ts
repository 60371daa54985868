/*
 * Draws bags, shoes, phone cases, small accessories and gifts as SVG fragments. A style number
 * selects the shape, and the fragment is a string of layers in which later parts cover earlier
 * ones, so the order of concatenation is the order of depth. Cloth pieces and seams come from the
 * board passed in, which also collects their gradients, clips and prints. A fragment therefore has
 * to end up in the SVG finished by that same board.
 */
import { type Board, brightness, type Cloth, darker, flip, lighter, mix, symmetric } from './svg'

/**
 * Turns a distance from the middle line into an x coordinate; negative values lie to the left, so
 * right(-92) is 308.
 */
const right = (x: number) => 400 + x
const metal = '#d3ae67'
/**
 * Three strokes on one path: a dark one 3 units wider that leaves an edge of 1.5 on both sides,
 * the colour itself, and a thin shine moved to the left. A width of 20 gives strokes of 23, 20 and
 * 6 with the shine 4 units off centre. The colour must be six-digit hex, because darker parses it.
 */
const strap = (d: string, colour: string, width: number) =>
  `<path d="${d}" fill="none" stroke="${darker(colour, 0.5)}" stroke-width="${width + 3}" stroke-linecap="round"/>` +
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"/>` +
  `<path d="${d}" fill="none" stroke="#fff" stroke-opacity=".25" stroke-width="${width * 0.3}" stroke-linecap="round" transform="translate(-${width * 0.2} 0)"/>`
/**
 * A rounded rectangle as path data, because piece and clip take a path. The radius may be at most
 * half the shorter side, or the straight edges would run backwards: 320 by 300 with radius 110
 * leaves edges of 100 and 80.
 */
const round = (x: number, y: number, width: number, height: number, radius: number) =>
  `M${x + radius} ${y}L${x + width - radius} ${y}Q${x + width} ${y} ${x + width} ${y + radius}L${x + width} ${y + height - radius}Q${x + width} ${y + height} ${x + width - radius} ${y + height}` +
  `L${x + radius} ${y + height}Q${x} ${y + height} ${x} ${y + height - radius}L${x} ${y + radius}Q${x} ${y} ${x + radius} ${y}Z`

/**
 * The remainder lets higher style numbers repeat the shapes, so style 6 draws the same bag as
 * style 2.
 */
export function bag(board: Board, cloth: Cloth, style: number) {
  const trim = darker(cloth.colour, 0.25)
  const stitched = { stitched: true, width: 2.6 }
  switch (style % 4) {
    case 0: {
      // tote
      const body = symmetric(
        `M400 300L${right(176)} 296L${right(212)} 652Q${right(210)} 672 ${right(186)} 672L400 674`,
      )
      // Its ends at 92 to either side match the two metal rivets below, which are painted over
      // them; move both together.
      const handle = `M${right(-92)} 316C${right(-88)} 130 ${right(88)} 130 ${right(92)} 316`
      // The rear handle comes first, so the body hides its ends, and it is darker and lower to
      // look further away. The front handle follows the body and its seams and lies on top of
      // them.
      return (
        strap(
          `M${right(-84)} 306C${right(-74)} 166 ${right(74)} 166 ${right(84)} 306`,
          darker(cloth.colour, 0.34),
          15,
        ) +
        board.piece(body, cloth, {
          folds: `M${right(-150)} 620Q400 590 ${right(160)} 628`,
          lights: `M${right(-140)} 330L${right(-164)} 620`,
        }) +
        board.seam(
          `M${right(-172)} 320L${right(172)} 320M${right(-196)} 652L${right(196)} 652`,
          cloth.colour,
          stitched,
        ) +
        strap(handle, trim, 17) +
        [-92, 92].map((x) => `<circle cx="${right(x)}" cy="330" r="9" fill="${metal}"/>`).join('') +
        `<rect x="352" y="452" width="96" height="34" rx="5" fill="${lighter(cloth.colour, 0.24)}"/><path d="M368 469h64" stroke="${trim}" stroke-width="5" stroke-linecap="round"/>`
      )
    }
    case 1: {
      // flap bag on a chain
      const body = round(196, 330, 408, 296, 42)
      // Shares the upper corners and sides of the body, x from 196 to 604 and y from 330, so that
      // the flap closes flush with it.
      const flap = `M196 372Q196 330 238 330L562 330Q604 330 604 372L604 446C604 500 520 530 400 530C280 530 196 500 196 446Z`
      // Two sets of 16 diagonals, 48 units apart. Many overrun the bag, so they are drawn only
      // inside the clip of the body or the flap. Both use the same lines, which makes the quilting
      // run on across the edge of the flap.
      const quilt = Array.from(
        { length: 16 },
        (_, at) => `M${60 + at * 48} 320L${360 + at * 48} 620M${740 - at * 48} 320L${440 - at * 48} 620`,
      ).join('')
      // Drawn twice with dashes of equal period, 17 + 7 and 15 + 9, so the gold links stay in step
      // with their dark rims along the whole chain.
      const chain = 'M214 352C190 90 610 90 586 352'
      // The body gets its quilting before the flap is painted. Otherwise the body's lines would
      // also run over the flap and add to the flap's own, stronger ones.
      return (
        `<path d="${chain}" fill="none" stroke="${darker(metal, 0.3)}" stroke-width="15" stroke-dasharray="17 7" stroke-linecap="round"/><path d="${chain}" fill="none" stroke="${metal}" stroke-width="10" stroke-dasharray="15 9" stroke-linecap="round"/>` +
        board.piece(body, cloth, { folds: 'M220 596Q400 620 580 596' }) +
        `<g clip-path="${board.clip(body)}">${board.seam(quilt, cloth.colour, { width: 3, strength: 0.3 })}</g>` +
        board.piece(flap, cloth, { lights: 'M236 366Q400 352 540 366', folds: 'M220 500Q400 548 580 500' }) +
        `<g clip-path="${board.clip(flap)}">${board.seam(quilt, cloth.colour, { width: 3, strength: 0.4 })}</g>` +
        `<rect x="366" y="484" width="68" height="52" rx="12" fill="${metal}"/><rect x="378" y="495" width="44" height="30" rx="7" fill="${lighter(metal, 0.4)}"/>`
      )
    }
    case 2: {
      // backpack
      const body = symmetric(
        `M400 184C${right(110)} 184 ${right(164)} 240 ${right(168)} 340L${right(178)} 622Q${right(176)} 668 ${right(130)} 670L400 674`,
      )
      const front = round(262, 452, 276, 186, 34)
      // The loop and both shoulder straps come before the body, which covers their inner ends. The
      // front pocket follows the body, and its zip and puller come after it to stay visible.
      return (
        strap('M352 190C352 120 448 120 448 190', trim, 16) +
        strap(`M${right(172)} 372C${right(226)} 420 ${right(226)} 560 ${right(182)} 610`, trim, 22) +
        strap(`M${right(-172)} 372C${right(-226)} 420 ${right(-226)} 560 ${right(-182)} 610`, trim, 22) +
        board.piece(body, cloth, {
          lights: `M${right(-128)} 280L${right(-140)} 600`,
          folds: `M${right(150)} 300L${right(156)} 640`,
        }) +
        board.seam(
          `M${right(-150)} 372C${right(-140)} 236 ${right(140)} 236 ${right(150)} 372`,
          cloth.colour,
          { width: 9, strength: 0.5 },
        ) +
        board.piece(front, cloth, { folds: 'M282 620Q400 606 520 622' }) +
        board.seam('M274 500H526', cloth.colour, { width: 8, strength: 0.55 }) +
        `<rect x="506" y="494" width="14" height="42" rx="6" fill="${metal}"/>` +
        `<rect x="362" y="330" width="76" height="52" rx="8" fill="${lighter(cloth.colour, 0.2)}"/><path d="M380 348h40M380 362h26" stroke="${trim}" stroke-width="5" stroke-linecap="round"/>`
      )
    }
    default: {
      // half-moon shoulder bag
      const body = symmetric(
        `M400 392C${right(90)} 392 ${right(160)} 376 ${right(214)} 346C${right(240)} 470 ${right(170)} 640 400 642`,
      )
      // The strap is painted first and the metal rings last, so the rings sit over the places
      // where the strap meets the bag.
      return (
        strap(`M${right(-206)} 356C${right(-160)} 110 ${right(160)} 110 ${right(206)} 356`, trim, 24) +
        board.piece(body, cloth, {
          folds: `M${right(-160)} 470Q${right(-60)} 600 ${right(40)} 616M${right(30)} 420L${right(70)} 560`,
          lights: `M${right(-176)} 400Q${right(-130)} 540 ${right(-40)} 590`,
        }) +
        board.seam(`M${right(-206)} 374Q400 424 ${right(206)} 374`, cloth.colour, {
          width: 8,
          strength: 0.5,
        }) +
        `<rect x="${right(150)}" y="376" width="13" height="44" rx="6" fill="${metal}" transform="rotate(-16 556 390)"/>` +
        [-206, 206]
          .map(
            (x) =>
              `<circle cx="${right(x)}" cy="352" r="15" fill="none" stroke="${metal}" stroke-width="7"/>`,
          )
          .join('')
      )
    }
  }
}

/**
 * The shapes are built by a local function that draws one shoe at a given depth. It runs twice,
 * and a negative depth darkens the shoe further back. Both shoes have the same outlines, so the
 * board stores each clip once, while the gradients differ with the colour.
 */
export function shoe(board: Board, cloth: Cloth, style: number) {
  // Puts the rear shoe first in the markup, so the front one covers it. A point at (400, 600) of
  // the shoe lands at (386, 640) in front and, scaled by 0.9, at (416, 422) behind.
  const pair = (drawing: string, back: string) =>
    `<g transform="translate(56 -118) scale(.9)">${back}</g><g transform="translate(-14 40)">${drawing}</g>`
  switch (style % 4) {
    case 0: {
      // sneaker, seen from the side
      const one = (depth: number) => {
        const upper =
          'M150 520C150 440 168 388 208 372C232 362 250 380 262 402C300 412 330 396 352 366C380 352 396 358 410 378C456 442 540 468 612 486C654 498 668 526 664 556L150 562Z'
        const sole =
          'M140 548C240 560 560 556 672 544C682 568 676 604 650 610C520 622 280 622 168 612C142 606 134 576 140 548Z'
        const toe = 'M560 474C620 484 672 500 666 556L552 560C540 524 544 494 560 474Z'
        // Starts with the same curve as the upper, from (150, 520) to (208, 372), so that the two
        // share the back edge. A change to one must be repeated in the other.
        const heel = 'M150 520C150 440 168 388 208 372C226 392 236 470 232 560L150 562Z'
        const swoosh = 'M262 520C330 530 420 500 470 456C440 520 350 566 262 552Z'
        // Toe, heel and laces lie on the upper, and the sole comes after them to cover their lower
        // edges. The laces step down along the tongue: row 0 runs from (362, 388) to (330, 420),
        // row 4 from (482, 456) to (458, 484).
        return (
          board.piece(upper, cloth, {
            depth,
            lights: 'M300 440Q420 470 540 500',
            folds: 'M430 420Q440 500 520 556',
          }) +
          board.piece(toe, { ...cloth, colour: mix(cloth.colour, cloth.accent, 0.2) }, { depth }) +
          board.piece(heel, { ...cloth, colour: cloth.accent }, { depth }) +
          `<path d="${swoosh}" fill="${cloth.accent}" fill-opacity=".9"/>` +
          [0, 1, 2, 3, 4]
            .map((row) =>
              strap(`M${362 + row * 30} ${388 + row * 17}L${330 + row * 32} ${420 + row * 16}`, '#f7f4ee', 9),
            )
            .join('') +
          board.piece(sole, { colour: '#f5f2ec', accent: '#fff', pattern: 'plain' }, { depth }) +
          board.seam('M146 580C280 592 540 590 668 576', '#cfc8bd', { width: 4 })
        )
      }
      return pair(one(0), one(-0.1))
    }
    case 1: {
      // high heels
      const one = (depth: number) => {
        const upper =
          'M196 420C206 396 236 392 262 404C330 470 420 520 520 536C590 546 640 560 652 590C640 606 560 612 490 604C390 592 300 540 240 500C214 482 190 452 196 420Z'
        const inside =
          'M214 420C236 400 262 412 280 426C340 480 420 524 500 540C440 556 330 520 262 474C232 454 212 440 214 420Z'
        const heel =
          'M194 430C204 474 232 500 256 508C240 550 232 600 230 654L214 654C212 580 196 500 194 430Z'
        // The heel comes first and is darkest, so the upper overlaps its top and it seems to stand
        // further back. The inside of the shoe is the cloth colour mixed three quarters with a
        // pale skin-like tone, and the dark line along the lower edge serves as a thin sole.
        return (
          board.piece(heel, cloth, { depth: depth - 0.16 }) +
          board.piece(upper, cloth, { depth, lights: 'M300 520Q440 596 600 584' }) +
          board.piece(
            inside,
            { ...cloth, colour: mix(cloth.colour, '#ecdcc8', 0.75) },
            { depth: depth - 0.06 },
          ) +
          `<path d="M240 506C300 546 390 596 490 608C560 616 640 610 652 594" fill="none" stroke="${darker(cloth.colour, 0.6)}" stroke-width="7" stroke-linecap="round"/>`
        )
      }
      return pair(one(0), one(-0.1))
    }
    case 2: {
      // ankle boots
      const one = (depth: number) => {
        const upper =
          'M236 214L420 206C416 300 424 380 446 424C500 456 600 468 634 520C646 540 646 560 644 576L232 580C228 470 244 330 236 214Z'
        const elastic = 'M318 250L390 248C388 320 380 380 366 430C346 420 322 350 318 250Z'
        // The elastic keeps the colour of the boot but always has the rib pattern, whatever the
        // cloth. The sole depends on brightness: above 0.6 it is brown, otherwise nearly black.
        // The pull loop is painted last, above the shaft.
        return (
          board.piece(upper, cloth, {
            depth,
            folds: 'M410 400Q380 450 300 456M452 440Q440 500 480 560',
            lights: 'M272 250L270 540',
          }) +
          board.piece(elastic, { ...cloth, pattern: 'rib' }, { depth: depth - 0.2 }) +
          board.piece(
            'M226 572L648 568Q654 600 632 606L380 610L372 636L228 638Z',
            {
              colour: brightness(cloth.colour) > 0.6 ? '#a98f74' : '#2b2624',
              accent: '#000',
              pattern: 'plain',
            },
            { depth },
          ) +
          strap('M246 206C246 176 274 176 274 206', darker(cloth.colour, 0.2), 8)
        )
      }
      // Boots are placed by hand instead of with pair, because they are taller and stand side by
      // side; the rear one again comes first and slightly smaller.
      return `<g transform="translate(118 -34) scale(.94)">${one(-0.1)}</g><g transform="translate(-92 16)">${one(0)}</g>`
    }
    default: {
      // loafers from above
      const one = (depth: number) => {
        const sole =
          'M214 238C232 150 352 150 370 238C384 330 380 420 372 520C366 620 340 676 292 676C244 676 218 620 212 520C204 420 200 330 214 238Z'
        const opening =
          'M236 252C250 196 334 196 348 252C356 320 352 380 344 420C320 442 264 442 240 420C232 380 228 320 236 252Z'
        // The sole outline serves as the whole shoe in cloth. The opening is laid on it without a
        // pattern, so no print shows inside, and the band with its metal bar comes last because it
        // overlaps the lower end of the opening.
        return (
          board.piece(sole, cloth, {
            depth,
            lights: 'M244 560Q252 640 292 656',
            folds: 'M350 470Q356 580 330 640',
          }) +
          board.piece(
            opening,
            { ...cloth, colour: mix(cloth.colour, '#e8d5bb', 0.7), pattern: 'plain' },
            { depth: depth - 0.08 },
          ) +
          board.piece('M232 432C262 456 322 456 352 432L356 486C322 504 262 504 228 486Z', cloth, {
            depth: depth - 0.1,
          }) +
          `<path d="M262 470H322" stroke="${metal}" stroke-width="10" stroke-linecap="round"/><circle cx="262" cy="470" r="10" fill="none" stroke="${metal}" stroke-width="5"/><circle cx="322" cy="470" r="10" fill="none" stroke="${metal}" stroke-width="5"/>`
        )
      }
      // The second shoe is the same drawing moved 218 to the right. Turning one by -7 and the
      // other by 7 degrees about a point near their middle makes the upper ends lean apart.
      return `<g transform="rotate(-7 300 430) translate(0 -10)">${one(0)}</g><g transform="translate(218 0) rotate(7 300 430) translate(0 -10)">${one(-0.03)}</g>`
    }
  }
}

/**
 * Print for the back of a case, placed in the 800-unit space and not clipped here. A remainder of
 * 4 gives no print at all.
 */
const motif = (cloth: Cloth, style: number) => {
  const ink = cloth.accent
  const pale = lighter(ink, 0.5)
  switch (style % 5) {
    case 0:
      return `<g><path d="M250 560Q330 470 410 540T560 500V700H250Z" fill="${ink}" opacity=".85"/><path d="M250 610Q340 540 430 600T560 570V700H250Z" fill="${pale}"/><circle cx="466" cy="420" r="34" fill="${pale}"/></g>`
    case 1:
      // The rings fade outwards: the opacity is about 0.82 at radius 40 and 0.27 at 160. A radius
      // of 220 or more would bring it to zero or below.
      return `<g fill="none" stroke="${ink}" stroke-width="10">${[40, 80, 120, 160].map((size) => `<circle cx="440" cy="560" r="${size}" opacity="${1 - size / 220}"/>`).join('')}</g>`
    case 2:
      return `<g><ellipse cx="400" cy="540" rx="74" ry="66" fill="${ink}"/><circle cx="344" cy="484" r="26" fill="${ink}"/><circle cx="456" cy="484" r="26" fill="${ink}"/><ellipse cx="400" cy="562" rx="32" ry="25" fill="${pale}"/><circle cx="374" cy="528" r="7" fill="#2a2526"/><circle cx="426" cy="528" r="7" fill="#2a2526"/><ellipse cx="400" cy="552" rx="10" ry="7" fill="#2a2526"/></g>`
    case 3:
      // Two rows of four bars. Bars 0, 3 and 6 are pale and the rest in the accent, while the
      // opacity rises from 0.5 in the left column to 0.92 in the right one.
      return `<g opacity=".9">${[0, 1, 2, 3, 4, 5, 6, 7].map((at) => `<rect x="${262 + (at % 4) * 70}" y="${400 + Math.floor(at / 4) * 130}" width="56" height="112" rx="10" fill="${at % 3 ? ink : pale}" opacity="${0.5 + (at % 4) * 0.14}"/>`).join('')}</g>`
    default:
      return ''
  }
}

export function phoneCase(board: Board, cloth: Cloth, style: number) {
  const body = round(252, 110, 296, 590, 56)
  // Compares the style itself and not a remainder: style 9 also has no motif, but just style 4
  // gets the pale grey rim.
  const clear = style === 4
  const lens = (x: number, y: number) =>
    `<circle cx="${x}" cy="${y}" r="29" fill="#17181c"/><circle cx="${x}" cy="${y}" r="17" fill="#2f3542"/><circle cx="${x - 6}" cy="${y - 7}" r="6" fill="#8ea2c4"/>`
  // The first piece is 8 units larger on every side, with a radius larger by 8 too, so it shows as
  // an even rim around the case. The motif is left out on patterned cloth, where two prints would
  // clash, and it needs the clip: the largest ring reaches x = 600, while the case ends at 548.
  return (
    board.piece(round(244, 102, 312, 606, 64), {
      ...cloth,
      colour: clear ? '#dfe6ea' : darker(cloth.colour, 0.12),
      pattern: 'plain',
    }) +
    board.piece(body, cloth, { lights: 'M288 250V640' }) +
    `<g clip-path="${board.clip(body)}">${cloth.pattern === 'plain' ? motif(cloth, style) : ''}<path d="M252 110H420L252 420Z" fill="#fff" opacity=".14"/></g>` +
    board.piece(round(272, 130, 148, 154, 40), {
      colour: darker(cloth.colour, 0.18),
      accent: '#000',
      pattern: 'plain',
    }) +
    lens(312, 172) +
    lens(312, 242) +
    lens(380, 207) +
    '<circle cx="380" cy="156" r="8" fill="#f3ead2"/><rect x="556" y="250" width="7" height="74" rx="3" fill="#9a948c"/><rect x="237" y="230" width="7" height="46" rx="3" fill="#9a948c"/><rect x="237" y="292" width="7" height="46" rx="3" fill="#9a948c"/>'
  )
}

/** By `style`: earphone case, tablet cover, watch band, phone stand, beads. */
export function gadget(board: Board, cloth: Cloth, style: number) {
  // Remainders 0 to 4 follow the order in the comment above, so style 7 draws a watch band again.
  switch (style % 5) {
    case 0: {
      const body = round(240, 250, 320, 300, 110)
      // The cord and its ring come before the body, which covers the cord's start. The motif is
      // fixed to the animal face whatever the style, and the transform moves its centre from (400,
      // 540) to about (398, 513), below the seam of the lid.
      return (
        strap('M560 330C640 330 650 420 600 460', cloth.accent, 14) +
        `<circle cx="594" cy="468" r="26" fill="none" stroke="${metal}" stroke-width="9"/>` +
        board.piece(body, cloth, { lights: 'M276 330Q290 282 350 276', folds: 'M520 470Q480 530 380 532' }) +
        board.seam('M240 372Q400 386 560 372', cloth.colour, { width: 5 }) +
        `<circle cx="400" cy="420" r="8" fill="#9fd6a8"/>` +
        `<g transform="translate(70 70) scale(.82)">${motif(cloth, 2)}</g>`
      )
    }
    case 1: {
      const cover = round(196, 130, 408, 540, 30)
      // The same outline, moved 18 right and 10 down and darkened, forms the back of the cover and
      // shows as a strip along the right and lower edges. The fixed ring motif is raised by 60
      // units to sit nearer the middle.
      return (
        board.piece(round(214, 140, 408, 540, 30), {
          ...cloth,
          colour: darker(cloth.colour, 0.2),
          pattern: 'plain',
        }) +
        board.piece(cover, cloth, { lights: 'M236 170V630' }) +
        board.seam('M332 130V670M468 130V670', cloth.colour, { width: 4 }) +
        board.seam('M206 146H594M206 654H594', cloth.colour, { stitched: true }) +
        `<g transform="translate(0 -60)">${motif(cloth, 1)}</g>`
      )
    }
    case 2:
      // Both halves of the band are drawn before the watch case, which spans y from 276 to 524 and
      // so hides their ends at 300 and 500. The four holes lie below it. The coloured arc starts
      // at the top of the dial and runs clockwise for about 249 of 360 degrees over the grey ring.
      return (
        board.piece('M332 120L468 120L478 300L322 300Z', cloth, { lights: 'M360 130L352 290' }) +
        board.piece('M322 500L478 500L466 690Q400 706 334 690Z', cloth, { lights: 'M352 510L362 680' }) +
        [540, 574, 608, 642]
          .map((y) => `<ellipse cx="400" cy="${y}" rx="9" ry="7" fill="${darker(cloth.colour, 0.6)}"/>`)
          .join('') +
        board.piece(round(298, 276, 204, 248, 56), { colour: '#c9cbd0', accent: '#fff', pattern: 'plain' }) +
        `<path d="${round(314, 292, 172, 216, 44)}" fill="#14161b"/>` +
        `<g fill="none" stroke-width="11" stroke-linecap="round"><circle cx="400" cy="400" r="56" stroke="#3a3f4b"/><path d="M400 344A56 56 0 1 1 348 420" stroke="${lighter(cloth.accent, 0.2)}"/></g><path d="M400 400L424 372M400 400L382 384" stroke="#fff" stroke-width="6" stroke-linecap="round"/>` +
        '<rect x="502" y="352" width="13" height="42" rx="6" fill="#9b9da3"/>'
      )
    case 3:
      // Painted from back to front: base, post, ledge, phone. The phone ends at y = 414 and the
      // ledge begins at 400, so the phone overlaps it and seems to rest there.
      return (
        board.piece('M250 610Q400 570 550 610L560 640Q400 684 240 640Z', cloth, {}) +
        board.piece('M378 360L422 360L430 622L370 622Z', { ...cloth, pattern: 'plain' }, { depth: -0.1 }) +
        board.piece('M268 400L532 400L548 436L252 436Z', { ...cloth, pattern: 'plain' }, { depth: -0.05 }) +
        `<g transform="rotate(0 400 300)">${board.piece(round(312, 128, 176, 286, 26), { colour: '#22252c', accent: '#000', pattern: 'plain' })}<path d="${round(322, 140, 156, 262, 18)}" fill="${lighter(cloth.accent, 0.55)}"/><path d="M322 330Q370 270 420 320T478 300V384Q478 402 460 402H340Q322 402 322 384Z" fill="${cloth.accent}" opacity=".7"/></g>`
      )
    default: {
      // Subtracting a quarter turn puts bead 0 at the top, and the rest follow clockwise on an
      // oval 190 wide and 176 high from its centre. Bead 5 is at (590, 410) and bead 10 at (400,
      // 586), where the pendant hangs. Every fifth bead is metal and smaller; the others alternate
      // between the cloth colour and a lighter one.
      const beads = Array.from({ length: 20 }, (_, at) => {
        const angle = (at / 20) * Math.PI * 2 - Math.PI / 2
        const x = 400 + Math.cos(angle) * 190
        const y = 410 + Math.sin(angle) * 176
        const colour = at % 5 === 0 ? metal : at % 2 ? cloth.colour : lighter(cloth.colour, 0.35)
        // Beads of one colour produce the same definition, so the board stores at most three
        // gradients for all 20 beads.
        const face = board.glow(
          [
            [0, lighter(colour, 0.75)],
            [0.5, colour],
            [1, darker(colour, 0.35)],
          ],
          'cx=".35" cy=".3" r=".8"',
        )
        const size = at % 5 === 0 ? 20 : 28
        return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${size}" fill="${face}"/>`
      }).join('')
      return (
        beads +
        strap('M400 600V636', metal, 5) +
        `<path d="M400 630L420 664L400 698L380 664Z" fill="${cloth.accent}" stroke="${darker(cloth.accent, 0.4)}" stroke-width="3"/>`
      )
    }
  }
}

export function gift(board: Board, cloth: Cloth, style: number) {
  // The remainder chooses between socks for 1, cards for 2 and a gift box for 0.
  if (style % 3 === 1) {
    const sock =
      'M300 150L430 150L434 400C440 440 520 470 560 510C596 550 580 620 520 626C440 632 330 590 306 520C292 470 306 300 300 150Z'
    // Four units wider than the leg on both sides and ten units above its top, so it hides the
    // upper edge of the sock and looks thicker.
    const cuff = 'M296 140L434 140L436 206L296 206Z'
    const one = (depth: number) =>
      board.piece(sock, cloth, { depth, lights: 'M336 230L342 480', folds: 'M420 430Q380 460 320 470' }) +
      board.piece(cuff, { ...cloth, colour: cloth.accent, pattern: 'rib' }, { depth }) +
      board.piece(
        'M500 492C560 500 596 560 570 606C550 630 520 626 500 624C480 580 480 530 500 492Z',
        { ...cloth, colour: cloth.accent, pattern: 'plain' },
        { depth },
      )
    return `<g transform="translate(96 -26)">${one(-0.1)}</g><g transform="translate(-72 34)">${one(0)}</g>`
  }
  if (style % 3 === 2) {
    const card = round(212, 250, 376, 260, 20)
    // The card behind has a paler tone of the accent and leans the other way. The heart belongs to
    // the group of the front card, which is closed only after it, so it turns and moves with that
    // card.
    return (
      `<g transform="rotate(-8 400 400)">${board.piece(card, { ...cloth, colour: lighter(cloth.accent, 0.5), pattern: 'plain' })}</g><g transform="rotate(5 400 400) translate(14 40)">${board.piece(card, cloth, {})}` +
      `<path d="M400 452C330 410 342 352 372 356C388 358 398 372 400 382C402 372 412 358 428 356C458 352 470 410 400 452Z" fill="${cloth.accent}"/></g>`
    )
  }
  const box = 'M216 360L584 360L570 650Q400 666 230 650Z'
  const lid = 'M196 296L604 296L600 368L200 368Z'
  // Just the right loop, starting and ending at the middle line. The left one comes from flip, so
  // this path has to stay with the absolute commands that flip can read.
  const bow = `M400 292C${right(40)} 200 ${right(140)} 190 ${right(132)} 244C${right(126)} 284 ${right(50)} 300 400 292Z`
  // The const assertion keeps the pattern's type as the literal; widened to string, the object
  // would no longer be accepted as a Cloth.
  const ribbon = { ...cloth, colour: cloth.accent, pattern: 'plain' as const }
  // The ribbon comes in two parts, one after the box and one after the lid, since the lid would
  // cover a single strip laid before it. The loops meet at x = 400, and the knot from 376 to 424
  // is painted last to hide the joint. The light on the left loop is given separately because flip
  // is applied to the outline alone.
  return (
    board.piece(box, cloth, { folds: 'M230 384Q400 396 570 384' }) +
    board.piece('M368 362L432 362L430 660L370 660Z', ribbon) +
    board.piece(lid, cloth, {}) +
    board.piece('M366 296L434 296L433 368L367 368Z', ribbon) +
    board.piece(bow, ribbon, { lights: 'M430 262Q470 220 500 226' }) +
    board.piece(flip(bow), ribbon, { lights: 'M340 262Q310 220 290 232' }) +
    board.piece(round(376, 266, 48, 42, 14), ribbon, { depth: -0.08 })
  )
}
