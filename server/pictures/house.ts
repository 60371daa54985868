/*
 * Draws toys and household goods as SVG markup, one function for each remainder of `style`. Each
 * function joins pieces from the caller's board, and a later piece covers an earlier one, so the
 * order of the calls decides what lies in front. The shapes use the field of 800 by 800 with its
 * middle at x 400. The goods' cloth colours the main parts, while details such as glass, tyres and
 * the drink have fixed colours.
 */
import { type Board, type Cloth, darker, flip, lighter, symmetric } from './svg'

/**
 * Measures x from the middle line, so that `flip` can supply the other side of a pair.
 */
const right = (x: number) => 400 + x
/**
 * An ellipse of four curves, where 0.55 is the usual approximation of a quarter circle. `width`
 * and `height` are half axes: 400, 520, 140, 148 spans x 260 to 540 and y 372 to 668. It is a path
 * because `board.piece` and `flip` take path strings.
 */
const ball = (x: number, y: number, width: number, height = width) =>
  `M${x - width} ${y}C${x - width} ${y - height * 0.55} ${x - width * 0.55} ${y - height} ${x} ${y - height}C${x + width * 0.55} ${y - height} ${x + width} ${y - height * 0.55} ${x + width} ${y}` +
  `C${x + width} ${y + height * 0.55} ${x + width * 0.55} ${y + height} ${x} ${y + height}C${x - width * 0.55} ${y + height} ${x - width} ${y + height * 0.55} ${x - width} ${y}Z`

function bear(board: Board, fur: Cloth) {
  // Copies the fur with its pattern and accent and changes only the colour.
  const inner = { ...fur, colour: lighter(fur.colour, 0.45) }
  const both = (path: string, cloth = fur, depth = 0) =>
    board.piece(path, cloth, { depth }) + board.piece(flip(path), cloth, { depth })
  // Ears come before the head and arms before the body, so their inner ends are hidden. The bow
  // comes last, because it lies over both head and body.
  return (
    both(ball(right(88), 208, 42)) +
    both(ball(right(90), 212, 22), inner) +
    both(ball(right(128), 470, 48, 84), fur, -0.06) +
    board.piece(ball(400, 520, 140, 148), fur) +
    board.piece(ball(400, 540, 84, 96), inner) +
    both(ball(right(92), 640, 62, 54)) +
    both(ball(right(98), 646, 30, 27), inner) +
    board.piece(ball(400, 286, 138, 118), fur, { lights: 'M310 240Q340 194 390 186' }) +
    board.piece(ball(400, 330, 58, 44), inner) +
    '<g fill="#2a2325"><circle cx="346" cy="276" r="12"/><circle cx="454" cy="276" r="12"/><ellipse cx="400" cy="312" rx="18" ry="12"/></g><path d="M400 324V340Q384 356 372 346M400 340Q416 356 428 346" fill="none" stroke="#2a2325" stroke-width="5" stroke-linecap="round"/>' +
    board.piece(`M400 414L${right(74)} 386L${right(74)} 444Z`, { ...fur, colour: fur.accent }) +
    board.piece(flip(`M400 414L${right(74)} 386L${right(74)} 444Z`), { ...fur, colour: fur.accent }) +
    board.piece(ball(400, 414, 17), { ...fur, colour: fur.accent })
  )
}

function car(board: Board, paint: Cloth) {
  const body =
    'M130 500C126 440 160 424 214 416L286 322C300 304 316 298 340 298L490 298C516 298 530 306 546 324L612 410C660 418 682 440 680 500L676 556L134 556Z'
  // The object has no declared type, so `as const` keeps "plain" from widening to string, which
  // `Cloth` wouldn't accept.
  const glass = { colour: '#bcd3df', accent: '#fff', pattern: 'plain' as const }
  // Three circles around y 556, the lower edge of the body. The wheels have to follow the body so
  // that their upper halves cover it.
  const wheel = (x: number) =>
    board.piece(ball(x, 556, 58), { colour: '#34343a', accent: '#000', pattern: 'plain' }) +
    board.piece(ball(x, 556, 28), { colour: '#d8d9dc', accent: '#000', pattern: 'plain' }) +
    `<circle cx="${x}" cy="556" r="8" fill="#85868c"/>`
  // The windows end at 404 and start again at 424, which leaves a post where the seam at 414 runs.
  return (
    board.piece(body, paint, { lights: 'M190 446H620' }) +
    board.piece('M300 332L404 326L404 412L244 412Z', glass) +
    board.piece('M424 326L500 326Q514 328 524 340L576 412L424 412Z', glass) +
    board.seam('M414 320V540M150 476H660', paint.colour, { width: 4 }) +
    `<rect x="434" y="438" width="40" height="10" rx="5" fill="${darker(paint.colour, 0.4)}"/>` +
    '<ellipse cx="664" cy="462" rx="14" ry="20" fill="#fdf1c4"/><ellipse cx="142" cy="466" rx="10" ry="18" fill="#c6413b"/>' +
    wheel(246) +
    wheel(562)
  )
}

function blocks(board: Board, plastic: Cloth) {
  // The first two colours come from the goods and the others are fixed. The pattern of the goods
  // isn't used, since each brick gets a plain cloth.
  const shades = [plastic.colour, plastic.accent, '#e7b94f', '#7fa7c6', '#8fb58a', '#d98b80']
  // Here `x` and `y` are the top left corner of the brick without its studs, which rise another 18
  // above it.
  const brick = (x: number, y: number, studs: number, colour: string) => {
    const cloth: Cloth = { colour, accent: colour, pattern: 'plain' }
    // Each stud takes 64 units: 36 for itself and 14 on either side. A brick of 3 is therefore 192
    // wide.
    const width = studs * 64
    const tops = Array.from({ length: studs }, (_, at) =>
      board.piece(
        `M${x + 14 + at * 64} ${y}L${x + 14 + at * 64} ${y - 18}L${x + 50 + at * 64} ${y - 18}L${x + 50 + at * 64} ${y}Z`,
        cloth,
      ),
    ).join('')
    return (
      tops +
      board.piece(`M${x} ${y}L${x + width} ${y}L${x + width} ${y + 78}L${x} ${y + 78}Z`, cloth, {
        lights: `M${x + 12} ${y + 14}H${x + width - 40}`,
      })
    )
  }
  // Rows are 78 apart, the height of a brick, and each brick starts where its neighbour ends: 144
  // + 2 * 64 = 272, then 272 + 3 * 64 = 464. Changing a stud count means moving the bricks to its
  // right.
  return (
    brick(336, 236, 2, shades[0]) +
    brick(272, 314, 2, shades[1]) +
    brick(400, 314, 3, shades[2]) +
    brick(208, 392, 3, shades[3]) +
    brick(400, 392, 2, shades[0]) +
    brick(528, 392, 1, shades[4]) +
    brick(144, 470, 2, shades[5]) +
    brick(272, 470, 3, shades[1]) +
    brick(464, 470, 3, shades[3]) +
    brick(144, 548, 4, shades[4]) +
    brick(400, 548, 4, shades[2])
  )
}

function cushion(board: Board, cloth: Cloth) {
  // The path describes only the right half, from the top middle to the bottom middle; `symmetric`
  // completes it.
  const pillow = symmetric(
    'M400 176C500 184 580 168 622 156C640 200 626 300 626 400C626 500 640 600 622 646C580 632 500 618 400 626',
  )
  // The seam follows the same outline once more, after the piece, so that the filling doesn't
  // cover it.
  return (
    board.piece(pillow, cloth, {
      folds:
        'M206 184Q260 240 300 250M598 190Q540 240 506 256M204 620Q270 560 300 556M600 622Q540 570 500 560',
      lights: 'M250 280Q240 400 260 520',
    }) + board.seam(pillow, cloth.colour, { width: 5, strength: 0.4 })
  )
}

function quilt(board: Board, cloth: Cloth) {
  // A layer is 78 high but the next one starts 70 higher, so they overlap by 8 and leave no gap.
  const layer = (y: number, depth: number) =>
    board.piece(
      `M176 ${y}C150 ${y} 146 ${y + 74} 176 ${y + 78}L612 ${y + 78}C660 ${y + 74} 660 ${y} 612 ${y}Z`,
      cloth,
      { depth, folds: `M190 ${y + 66}H600`, lights: `M200 ${y + 18}H580` },
    )
  // Layers go from the bottom up, each covering the upper edge of the one below. The band in the
  // accent colour comes last because it wraps the whole stack.
  return (
    layer(520, -0.1) +
    layer(450, -0.06) +
    layer(380, -0.03) +
    board.piece('M176 380C150 330 190 250 250 240L566 240C620 246 652 330 612 386Z', cloth, {
      folds: 'M230 300Q400 330 580 296M300 250L280 370M500 250L530 372',
      lights: 'M250 268H540',
    }) +
    board.piece(
      'M364 236L430 236L446 604L356 604Z',
      { colour: cloth.accent, accent: cloth.accent, pattern: 'plain' },
      { depth: -0.04 },
    )
  )
}

function mug(board: Board, glaze: Cloth) {
  // Stroked twice, 41 wide and then 37, which leaves a darker outline of 2 on each side. Both
  // strokes come before the body, which hides their ends.
  const handle = 'M560 300C660 290 676 380 652 440C632 494 590 510 552 506'
  return (
    `<path d="${handle}" fill="none" stroke="${darker(glaze.colour, 0.45)}" stroke-width="41" stroke-linecap="round"/><path d="${handle}" fill="none" stroke="${darker(glaze.colour, 0.05)}" stroke-width="37" stroke-linecap="round"/>` +
    board.piece(
      'M196 226L572 226C576 360 572 500 552 574C540 620 500 634 384 634C268 634 228 620 216 574C196 500 192 360 196 226Z',
      glaze,
      { lights: 'M246 280L256 560' },
    ) +
    board.piece(ball(384, 226, 188, 36), glaze, { depth: -0.08 }) +
    board.piece(ball(384, 230, 166, 27), { colour: '#7a5138', accent: '#000', pattern: 'plain' }) +
    `<path d="M384 492C312 448 326 388 358 390C374 392 382 404 384 414C386 404 394 392 410 390C442 388 456 448 384 492Z" fill="${glaze.accent}"/>`
  )
}

/** Toys and household goods, by `style`. */
export const house = (board: Board, cloth: Cloth, style: number) =>
  [bear, car, blocks, cushion, quilt, mug][style % 6](board, cloth)
