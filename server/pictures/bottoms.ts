/*
 * Draws dresses, skirts and trousers as SVG text, centred on x = 400. Most shapes are written for
 * the right half and completed by `symmetric` or `flip`; the Board turns each path into a piece of
 * cloth, a seam or a button. The functions return these joined from back to front, so the order of
 * the parts decides what covers what. `style` picks the cut, and hem and width derived from it
 * place folds, seams and trimmings.
 */
import { type Board, brightness, type Cloth, darker, flip, lighter, symmetric } from './svg'

/**
 * Turns a distance from the centre line into an x coordinate. Negative distances lie to the left:
 * `right(-60)` is 340.
 */
const right = (x: number) => 400 + x
/**
 * The same cloth without its pattern, for small parts such as bands and linings.
 */
const plain = (cloth: Cloth): Cloth => ({ ...cloth, pattern: 'plain' })

/** Folds from the waist down, spreading towards the hem. */
const falling = (from: number, to: number, spread: number, places: number[]) =>
  places
    .map((x) => `M${right(x)} ${from}Q${right(x * 1.2)} ${(from + to) / 2} ${right(x * spread)} ${to}`)
    .join('')

/**
 * `half` is the distance from the centre to the end of the belt. The buckle is 36 wide from x 382,
 * so its middle is at 400.
 */
const belt = (board: Board, colour: string, half: number, y: number) =>
  board.piece(symmetric(`M400 ${y}L${right(half)} ${y - 4}L${right(half + 1)} ${y + 20}L400 ${y + 25}`), {
    colour,
    accent: colour,
    pattern: 'plain',
  }) +
  `<rect x="382" y="${y - 5}" width="36" height="35" rx="6" fill="none" stroke="#d8b56a" stroke-width="6"/>`

export function dress(board: Board, cloth: Cloth, style: number) {
  const hem = style === 1 ? 690 : 706
  const wide = style === 3 ? 196 : 172
  // Each path starts at the neck on the centre line and ends there at the waist, as `symmetric`
  // needs half an outline. They all end at 352, below the top of the skirt at 344, so no gap opens
  // between the two pieces.
  const bodice = {
    // straps
    0: `M400 218C${right(34)} 216 ${right(58)} 200 ${right(70)} 184L${right(74)} 108L${right(86)} 108L${right(92)} 206C${right(90)} 260 ${right(84)} 300 ${right(76)} 346L400 352`,
    // round neck, short sleeves
    1: `M400 172C${right(36)} 172 ${right(54)} 154 ${right(62)} 122L${right(118)} 142C${right(110)} 176 ${right(106)} 210 ${right(104)} 238C${right(100)} 280 ${right(88)} 310 ${right(82)} 346L400 352`,
    // pointed neck, long sleeves
    2: `M400 232L${right(58)} 116L${right(118)} 140C${right(110)} 176 ${right(106)} 210 ${right(106)} 240C${right(102)} 280 ${right(90)} 310 ${right(84)} 346L400 352`,
    // square neck, puffed sleeves
    3: `M400 186L${right(62)} 182L${right(66)} 118L${right(108)} 132C${right(104)} 170 ${right(104)} 206 ${right(104)} 238C${right(100)} 280 ${right(88)} 310 ${right(82)} 346L400 352`,
  }[style % 4] as string
  // `hem` is a guide, not the lowest point: with 706 the side ends at 692 and the middle at 718.
  // Changing it moves the folds too.
  const skirt = symmetric(
    `M400 344L${right(83)} 340C${right(104)} 420 ${right(wide - 26)} 560 ${right(wide)} ${hem - 14}C${right(wide * 0.62)} ${hem + 8} ${right(wide * 0.3)} ${hem + 12} 400 ${hem + 12}`,
  )
  // The offset grows on the way down. For 58 with a spread of 2.1 a fold starts at x 458, bends
  // near 470 and ends near 522.
  const folds = falling(356, hem - 4, 2.1, [-66, -38, -8, 24, 58])
  const lights = falling(380, hem - 20, 2.1, [-52, -22, 42])
  // The first style has straps, so it gets undefined here and no sleeves below.
  const sleeve = ([undefined, 'short', 'long', 'puff'] as const)[style % 4]
  const sleeves = sleeve ? sleeveOf(board, cloth, sleeve) : ''
  // The inside of the back, seen through the neck opening. It is painted first, so that the bodice
  // covers the rest of it. The dress with straps has none.
  const back =
    style === 0
      ? ''
      : board.piece(
          style === 2
            ? `M${right(-58)} 116Q400 128 ${right(58)} 116L400 240Z`
            : `M${right(-63)} 120Q400 134 ${right(63)} 120L${right(60)} 190L${right(-60)} 190Z`,
          plain(cloth),
          { depth: -0.28 },
        )
  const tiers =
    style === 3
      ? [452, 572]
          .map((y, index) => {
            // The lower tier is wider, 144 against 108, because the skirt spreads. The step of
            // `half / 7.4` grows with it, so the 15 short strokes reach across both tiers.
            const half = 108 + index * 36
            return (
              board.seam(`M${right(-half)} ${y}Q400 ${y + 18} ${right(half)} ${y}`, cloth.colour, {
                width: 3,
              }) +
              board.seam(
                Array.from(
                  { length: 15 },
                  (_, at) => `M${right(-half + 12 + at * (half / 7.4))} ${y + 10}l0 16`,
                ).join(''),
                cloth.colour,
                { strength: 0.25 },
              )
            )
          })
          .join('')
      : ''
  // Seven buttons run from y 200 to 620, above the hem of 690 that this style uses. The third, at
  // 340, disappears under the belt, which is painted later.
  const placket =
    style === 1
      ? board.seam('M400 172V700', cloth.colour, { width: 2.5 }) +
        [0, 1, 2, 3, 4, 5, 6]
          .map((row) => board.button(400, 200 + row * 70, 6, lighter(cloth.accent, 0.4)))
          .join('')
      : ''
  // The skirt comes before the bodice, and the belt or waist seam last, because it hides the joint
  // of the two. Sleeves lie under the bodice, so its edge forms the armhole.
  return (
    back +
    sleeves +
    board.piece(skirt, cloth, { folds, lights }) +
    tiers +
    board.piece(symmetric(bodice), cloth, {
      folds: `M${right(-88)} 262Q${right(-52)} 270 ${right(-44)} 340M${right(88)} 262Q${right(52)} 270 ${right(44)} 340`,
      lights: `M${right(-58)} 212L${right(-56)} 320`,
    }) +
    placket +
    (style === 3
      ? board.seam(`M${right(-84)} 344Q400 356 ${right(84)} 344`, cloth.colour, { width: 4 })
      : belt(board, style === 0 ? lighter(cloth.accent, 0.1) : darker(cloth.colour, 0.3), 83, 338))
  )
}

function sleeveOf(board: Board, cloth: Cloth, kind: 'short' | 'long' | 'puff') {
  // Outlines for the right sleeve. Their inner edge lies inside the widest part of the bodice,
  // which is painted over it.
  const path = {
    short: `M${right(112)} 140C${right(144)} 152 ${right(168)} 186 ${right(186)} 236C${right(166)} 252 ${right(136)} 260 ${right(112)} 260L${right(102)} 240C${right(104)} 200 ${right(106)} 170 ${right(112)} 140Z`,
    long: `M${right(112)} 138C${right(146)} 150 ${right(160)} 200 ${right(172)} 280C${right(184)} 350 ${right(196)} 410 ${right(204)} 452C${right(190)} 462 ${right(172)} 466 ${right(158)} 464C${right(148)} 390 ${right(122)} 300 ${right(103)} 242C${right(104)} 200 ${right(106)} 170 ${right(112)} 138Z`,
    puff: `M${right(104)} 130C${right(160)} 118 ${right(206)} 164 ${right(200)} 216C${right(196)} 244 ${right(176)} 258 ${right(158)} 264L${right(108)} 252C${right(102)} 210 ${right(102)} 166 ${right(104)} 130Z`,
  }[kind]
  const folds =
    kind === 'long'
      ? `M${right(120)} 232L${right(158)} 246M${right(140)} 330L${right(172)} 320`
      : `M${right(116)} 214L${right(160)} 196M${right(120)} 160Q${right(150)} 170 ${right(160)} 240`
  const cuff =
    kind === 'puff' ? board.seam(`M${right(108)} 246L${right(162)} 258`, cloth.colour, { width: 4 }) : ''
  // The left sleeve is the flipped path with the opposite `turn`. Without a puffed sleeve `cuff`
  // is an empty string, so the last term is empty as well and adds nothing to the text.
  return (
    board.piece(path, cloth, { folds, turn: -14, depth: -0.05 }) +
    cuff +
    board.piece(flip(path), cloth, { folds: flip(folds), turn: 14 }) +
    (cuff && board.seam(flip(`M${right(108)} 246L${right(162)} 258`), cloth.colour, { width: 4 }))
  )
}

export function skirt(board: Board, cloth: Cloth, style: number) {
  const hem = style === 1 ? 520 : 646
  const wide = style === 2 ? 150 : style === 1 ? 176 : 216
  const path = symmetric(
    `M400 196L${right(98)} 190C${right(124)} 300 ${right(wide - 16)} ${hem - 140} ${right(wide)} ${hem - 16}C${right(wide * 0.6)} ${hem + 8} ${right(wide * 0.3)} ${hem + 12} 400 ${hem + 12}`,
  )
  // Distances of the pleats at the waist. Their seams end at `x * wide / 98`, in proportion to the
  // half width of 98 at the top: 78 ends at about 172 when `wide` is 216, so the pleats fan out
  // with the cloth.
  const pleats = [-78, -52, -26, 0, 26, 52, 78]
  // Reaches down to 202 at the centre, past the top of the skirt at 196, and is painted after it
  // to cover that edge.
  const band = symmetric(`M400 156L${right(94)} 150L${right(99)} 194L400 202`)
  // Highlights lie 12 to the left of each pleat, so they must move with `pleats`. The style with
  // stitched pockets has five buttons from y 232 to 528. The band keeps a denim pattern but drops
  // others.
  return (
    board.piece(path, cloth, {
      folds:
        style === 0 ? falling(210, hem, wide / 100, pleats) : falling(230, hem, wide / 100, [-60, 12, 66]),
      lights: falling(220, hem - 20, wide / 100, style === 0 ? pleats.map((x) => x - 12) : [-36, 40]),
    }) +
    (style === 0
      ? board.seam(
          pleats.map((x) => `M${right(x)} 200L${right((x * wide) / 98)} ${hem + 8}`).join(''),
          cloth.colour,
          { width: 2.4 },
        )
      : '') +
    (style === 2
      ? board.seam(
          `M400 202V${hem}M${right(-60)} 230Q${right(-80)} 270 ${right(-116)} 262M${right(60)} 230Q${right(80)} 270 ${right(116)} 262`,
          cloth.colour,
          { stitched: true, width: 2.6 },
        ) + [0, 1, 2, 3, 4].map((row) => board.button(400, 232 + row * 74, 8, '#b98b52')).join('')
      : '') +
    board.piece(band, cloth.pattern === 'denim' ? cloth : plain(cloth), { depth: -0.05 }) +
    (style === 1 ? board.button(400, 176, 9, lighter(cloth.accent, 0.2)) : '')
  )
}

export function trousers(board: Board, cloth: Cloth, style: number) {
  // 0 straight jeans, 1 wide, 2 joggers, 3 shorts
  const hem = [702, 708, 676, 430][style % 4]
  // `outer` and `inner` are the distances of the two hem corners from the centre, so their
  // difference is the width of a leg: 102 for straight jeans, 168 for wide ones.
  const outer = [142, 190, 116, 166][style % 4]
  const inner = [40, 22, 44, 20][style % 4]
  // Outline of the right leg. It crosses the centre line by 2, from 398 to 402, so the two legs
  // overlap without a gap. `Math.min` keeps the knee above a short hem: at 430 it lies at 390
  // instead of 420.
  const leg =
    `M398 130L${right(100)} 124C${right(118)} 200 ${right(130)} 270 ${right((outer + 134) / 2)} ${Math.min(420, hem - 40)}L${right(outer)} ${hem}` +
    `C${right(outer - 20)} ${hem + 8} ${right(inner + 20)} ${hem + 10} ${right(inner)} ${hem + 8}C${right(inner - 8)} ${hem - 130} ${right(12)} 380 402 306Z`
  // Ends at the middle of the hem, for straight jeans at (142 + 40) / 2 = 91 from the centre. It
  // serves as a highlight, and wide trousers get it as a seam too.
  const crease = `M${right(72)} 190C${right(84)} 320 ${right((outer + inner) / 2)} 480 ${right((outer + inner) / 2)} ${hem - 10}`
  const folds =
    `M${right(8)} 296Q${right(50)} 290 ${right(84)} 262M${right(10)} 318Q${right(50)} 330 ${right(96)} 318` +
    (style === 3
      ? ''
      : `M${right(inner + 8)} ${hem - 60}L${right(outer - 20)} ${hem - 76}M${right(26)} 440L${right(96)} 428`)
  const waist = symmetric(
    `M400 92C${right(50)} 92 ${right(80)} 90 ${right(97)} 86L${right(101)} 126C${right(70)} 132 ${right(40)} 134 400 134`,
  )
  // The inside of the back waist. It is painted before the waistband, which covers its lower part
  // and leaves a strip visible above.
  const inside = symmetric(
    `M400 82C${right(50)} 82 ${right(80)} 80 ${right(95)} 84L${right(90)} 94C${right(60)} 98 ${right(30)} 100 400 100`,
  )
  // Only joggers have cuffs. They start slightly above the hem and end 42 below it, at 718.
  // Elsewhere the empty string also switches off both cuff pieces below.
  const cuff =
    style === 2
      ? `M${right(outer + 1)} ${hem - 4}L${right(outer - 8)} ${hem + 36}L${right(inner + 8)} ${hem + 42}L${right(inner - 1)} ${hem + 4}Z`
      : ''
  const jeans = style === 0 || style === 3
  // Denim gets a fixed thread colour; other cloth gets a darker shade of its own, so the stitches
  // stay visible.
  const stitch = (d: string) =>
    `<path d="${d}" fill="none" stroke="${cloth.pattern === 'denim' ? '#d9a35b' : darker(cloth.colour, 0.4)}" stroke-opacity=".75" stroke-width="2.4" stroke-dasharray="7 4"/>`
  const pocketLine = `M${right(46)} 136C${right(52)} 172 ${right(76)} 190 ${right(110)} 190`
  // Legs come first, then cuffs, inside, waistband and trimmings. The belt loops follow the
  // waistband because they cross it from 84 to 138. The cords of the joggers turn grey on cloth
  // brighter than 0.7 and nearly white on the rest, to stand out from it, and the second hangs 10
  // lower.
  return (
    board.piece(leg, cloth, { folds, lights: crease, depth: -0.04 }) +
    board.piece(flip(leg), cloth, { folds: flip(folds), lights: flip(crease) }) +
    (cuff &&
      board.piece(cuff, { ...cloth, pattern: 'rib' }, { depth: -0.08 }) +
        board.piece(flip(cuff), { ...cloth, pattern: 'rib' }, { depth: -0.05 })) +
    board.piece(inside, plain(cloth), { depth: -0.35 }) +
    board.piece(waist, style === 2 ? { ...cloth, pattern: 'rib' } : cloth, { depth: -0.03 }) +
    board.seam(pocketLine, cloth.colour, { width: 3 }) +
    board.seam(flip(pocketLine), cloth.colour, { width: 3 }) +
    (jeans
      ? stitch(`M${right(40)} 136C${right(47)} 180 ${right(74)} 198 ${right(112)} 198`) +
        stitch(flip(`M${right(40)} 136C${right(47)} 180 ${right(74)} 198 ${right(112)} 198`)) +
        stitch(`M${right(22)} 136V236Q${right(20)} 266 400 280`) +
        board.seam('M400 134V306', cloth.colour, { width: 3 }) +
        board.button(400, 112, 9, '#c9a46a') +
        [-72, -38, 42, 76]
          .map((x) =>
            board.piece(
              `M${right(x - 5)} 84L${right(x + 5)} 84L${right(x + 6)} 138L${right(x - 4)} 138Z`,
              cloth,
            ),
          )
          .join('')
      : '') +
    (style === 1
      ? board.seam('M400 134V306', cloth.colour, { width: 3 }) +
        board.seam(`${crease}${flip(crease)}`, cloth.colour, { width: 2.4, strength: 0.35 })
      : '') +
    (style === 2
      ? [-8, 10]
          .map(
            (x, index) =>
              `<path d="M${right(x)} 118C${right(x * 2)} 150 ${right(x * 3)} 170 ${right(x * 2.4)} ${204 + index * 10}" fill="none" stroke="${brightness(cloth.colour) > 0.7 ? '#8b857d' : '#efeae2'}" stroke-width="7" stroke-linecap="round"/>`,
          )
          .join('')
      : '')
  )
}
