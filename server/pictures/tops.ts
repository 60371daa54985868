/*
 * Draws upper-body garments as SVG markup around a middle line at x = 400. Each exported function
 * fixes one Cut, derives outlines, folds and highlights from it through the shared helpers, and
 * joins the resulting strings. The order of joining is the order of painting, so whatever lies
 * behind comes first, sleeves come before the body, and trims come last to cover the raw edges.
 * Helpers given the same Cut fit together because they repeat the same anchor points, so a changed
 * offset in one usually needs the same change in its neighbours. Where a style number is taken, it
 * picks a variant such as other sleeves, a print or a second row of buttons.
 */
import { type Board, brightness, type Cloth, darker, flip, lighter, symmetric } from './svg'

/** Measures of a garment: half widths from the middle line, and y coordinates. */
interface Cut {
  shoulder: number
  shoulderY: number
  chest: number
  armpit: number
  hem: number
  /**
   * A y coordinate, not a distance: the hem at the side seam. In bodyOf the middle of the hem
   * hangs 12 lower, so 648 on the tee gives 660 at x = 400.
   */
  length: number
  neck: number
  /**
   * The one relative measure: how far the front neckline drops below neckY, not a y coordinate.
   * Open garments use large values, such as 214 on the blazer, to place the point where the fronts
   * meet.
   */
  depth: number
}

/**
 * Turns an offset from the middle line into an x coordinate; a negative offset lands on the left
 * half, so right(-72) is 328.
 */
const right = (x: number) => 400 + x

/**
 * The neck point sits 38 above the shoulder tip, which gives the shoulder line its slope. Collars,
 * labels and buttons are placed from this value, so moving shoulderY moves them along.
 */
const neckY = (cut: Cut) => cut.shoulderY - 38

/**
 * Traces only the right half, from the neckline at x = 400 over shoulder, armpit and hem back to x
 * = 400, and leaves the left half to symmetric. Both ends must stay on the middle line, or the
 * halves would not meet.
 */
function bodyOf(cut: Cut, pointed = false) {
  const top = neckY(cut)
  // The pointed form runs straight from the middle to the neck point, matching the V of openFront;
  // the other form is a round scoop.
  const neckline = pointed
    ? `M400 ${top + cut.depth}L${right(cut.neck)} ${top}`
    : `M400 ${top + cut.depth}C${right(cut.neck * 0.52)} ${top + cut.depth} ${right(cut.neck * 0.9)} ${top + cut.depth * 0.6} ${right(cut.neck)} ${top}`
  return symmetric(
    `${neckline}L${right(cut.shoulder)} ${cut.shoulderY}` +
      `C${right(cut.shoulder - 10)} ${cut.shoulderY + 46} ${right(cut.chest - 8)} ${cut.armpit - 46} ${right(cut.chest)} ${cut.armpit}` +
      `C${right(cut.chest + 3)} ${cut.armpit + 90} ${right(cut.hem - 3)} ${cut.length - 130} ${right(cut.hem)} ${cut.length}` +
      `C${right(cut.hem * 0.62)} ${cut.length + 9} ${right(cut.hem * 0.3)} ${cut.length + 12} 400 ${cut.length + 12}`,
  )
}

/** The inside of the back with the label, visible through the neck opening. */
function nape(board: Board, cloth: Cloth, cut: Cut, rise = 8) {
  const top = neckY(cut)
  // The lower tip reaches 10 below the neckline of the body. The body is painted later and covers
  // that surplus, so no gap shows along the neckline.
  const opening =
    `M${right(-cut.neck)} ${top}C${right(-cut.neck * 0.5)} ${top + rise} ${right(cut.neck * 0.5)} ${top + rise} ${right(cut.neck)} ${top}` +
    `L${right(cut.neck)} ${top + 8}L400 ${top + cut.depth + 10}L${right(-cut.neck)} ${top + 8}Z`
  return (
    board.piece(opening, { ...cloth, pattern: 'plain' }, { depth: -0.3 }) +
    `<rect x="384" y="${top + rise + 4}" width="32" height="17" rx="2" fill="#fbfaf7"/>` +
    `<path d="M390 ${top + rise + 10}h20M393 ${top + rise + 15}h14" stroke="#9a9490" stroke-width="2"/>`
  )
}

/**
 * Builds the right sleeve and mirrors it with flip. It has to be painted before the body, which
 * then hides the inner edge of the sleeve.
 */
function shortSleeve(board: Board, cloth: Cloth, cut: Cut, reach = 1) {
  // Only the tip scales with reach; the curve over the shoulder stays fixed. With shoulder 162,
  // shoulderY 196 and reach 1 the tip is at 658, 354.
  const tip = [right(cut.shoulder + 96 * reach), cut.shoulderY + 158 * reach]
  // The last curve runs back up the armhole of bodyOf, set 2 to 4 units further in, so that sleeve
  // and body overlap instead of leaving a slit.
  const path =
    `M${right(cut.shoulder - 4)} ${cut.shoulderY - 2}C${right(cut.shoulder + 22)} ${cut.shoulderY + 8} ${right(cut.shoulder + 42)} ${cut.shoulderY + 32} ${right(cut.shoulder + 58)} ${cut.shoulderY + 70}` +
    `L${tip[0]} ${tip[1]}C${tip[0] - 26} ${tip[1] + 22} ${tip[0] - 66} ${tip[1] + 36} ${tip[0] - 92} ${tip[1] + 38}` +
    `L${right(cut.chest - 2)} ${cut.armpit}C${right(cut.chest - 10)} ${cut.armpit - 46} ${right(cut.shoulder - 14)} ${cut.shoulderY + 46} ${right(cut.shoulder - 4)} ${cut.shoulderY - 2}Z`
  // Follows the sleeve's lower edge 12 units higher up, so the stitching lies inside the cloth.
  const hem = `M${tip[0] - 4} ${tip[1] - 12}C${tip[0] - 30} ${tip[1] + 10} ${tip[0] - 70} ${tip[1] + 24} ${tip[0] - 96} ${tip[1] + 26}`
  const folds = `M${right(cut.chest + 14)} ${cut.armpit - 34}L${right(cut.shoulder + 44)} ${cut.armpit - 12}`
  return (
    board.piece(path, cloth, { folds, turn: 18, depth: -0.04 }) +
    board.seam(hem, cloth.colour, { stitched: true }) +
    board.piece(flip(path), cloth, { folds: flip(folds), turn: -18 }) +
    board.seam(flip(hem), cloth.colour, { stitched: true })
  )
}

interface Sleeve {
  /**
   * Path data for quilting lines, given in right sleeve coordinates; longSleeve mirrors them for
   * the left arm and clips them to the sleeve.
   */
  quilted?: string
  cuff?: 'rib' | 'shirt' | 'plain'
  /**
   * Width at the wrist only. It moves the inner edge, while the outer edge depends on the shoulder
   * alone.
   */
  width?: number
  /** y coordinate of the cuff's upper edge. */
  end?: number
}

/**
 * Builds paths for the right arm once and renders them twice, the second time mirrored. The
 * default for quilted must be an empty string, because the result of the && below is joined into
 * the markup and undefined would appear there as text.
 */
function longSleeve(
  board: Board,
  cloth: Cloth,
  cut: Cut,
  { cuff = 'plain', width = 62, end = 600, quilted = '' }: Sleeve = {},
) {
  // The wrist's outer edge lies 104 beyond the shoulder. For the hoodie that is 400 + 168 + 104 =
  // 672, and a width of 72 puts the inner edge at 600.
  const outer = right(cut.shoulder + 104)
  const inner = outer - width
  const path =
    `M${right(cut.shoulder - 4)} ${cut.shoulderY - 2}C${right(cut.shoulder + 22)} ${cut.shoulderY + 8} ${right(cut.shoulder + 46)} ${cut.shoulderY + 46} ${right(cut.shoulder + 62)} ${cut.shoulderY + 116}` +
    `C${right(cut.shoulder + 82)} ${cut.shoulderY + 200} ${outer + 2} ${end - 120} ${outer} ${end}` +
    `C${outer - 16} ${end + 8} ${inner + 14} ${end + 12} ${inner} ${end + 10}` +
    `C${inner - 4} ${end - 100} ${right(cut.chest + 22)} ${cut.armpit + 90} ${right(cut.chest - 2)} ${cut.armpit}` +
    `C${right(cut.chest - 10)} ${cut.armpit - 46} ${right(cut.shoulder - 14)} ${cut.shoulderY + 46} ${right(cut.shoulder - 4)} ${cut.shoulderY - 2}Z`
  const folds =
    `M${right(cut.chest + 10)} ${cut.armpit - 26}L${right(cut.shoulder + 52)} ${cut.armpit + 8}` +
    `M${right(cut.chest + 34)} ${cut.armpit + 92}L${right(cut.shoulder + 74)} ${cut.armpit + 74}M${inner + 6} ${end - 70}L${outer - 14} ${end - 96}`
  const lights = `M${right(cut.shoulder + 46)} ${cut.shoulderY + 70}L${outer - 22} ${end - 130}`
  // Starts 2 above the sleeve's outer end and 2 above its inner end, and is painted after the
  // sleeve, so the cuff covers the seam between them.
  const band =
    `M${outer + 1} ${end - 2}L${outer - 5} ${end + 40}C${outer - 20} ${end + 48} ${inner + 18} ${end + 51} ${inner + 5} ${end + 49}` +
    `L${inner - 1} ${end + 8}C${inner + 14} ${end + 10} ${outer - 16} ${end + 6} ${outer + 1} ${end - 2}Z`
  const trim: Cloth = cuff === 'rib' ? { ...cloth, pattern: 'rib' } : cloth
  // Renders one arm. Paths are mirrored through flip, but turn and depth are chosen by hand so
  // that the two arms are shaded differently.
  const side = (mirror: boolean) => {
    const turned = (d: string) => (mirror ? flip(d) : d)
    // The button has a plain x coordinate, which flip cannot handle, so it is mirrored as 800 - x.
    // On the shirt inner is 602, which puts the buttons at 620 and 180.
    return (
      board.piece(turned(path), cloth, {
        folds: turned(folds),
        lights: turned(lights),
        turn: mirror ? 8 : -8,
        depth: mirror ? 0 : -0.05,
      }) +
      (quilted &&
        `<g clip-path="${board.clip(turned(path))}">${board.seam(turned(quilted), cloth.colour, { width: 4, strength: 0.5 })}</g>`) +
      (cuff === 'plain'
        ? ''
        : board.piece(turned(band), trim, { turn: mirror ? 8 : -8, depth: mirror ? 0 : -0.08 })) +
      (cuff === 'shirt' ? board.button(mirror ? 800 - (inner + 18) : inner + 18, end + 30, 5, '#f4efe6') : '')
    )
  }
  return side(false) + side(true)
}

function ribHem(board: Board, cloth: Cloth, cut: Cut, height = 42) {
  // Places the band slightly above the body's lower edge: 6 units of overlap in the middle, where
  // the body ends at length + 12, and 4 at the sides. It therefore has to be painted after the
  // body.
  const y = cut.length + 6
  const band = symmetric(
    `M400 ${y}C${right(cut.hem * 0.4)} ${y} ${right(cut.hem * 0.7)} ${y - 3} ${right(cut.hem + 1)} ${y - 10}` +
      `L${right(cut.hem - 12)} ${y + height - 8}C${right(cut.hem * 0.6)} ${y + height} ${right(cut.hem * 0.3)} ${y + height + 2} 400 ${y + height + 2}`,
  )
  return board.piece(band, { ...cloth, pattern: 'rib' }, { depth: -0.05 })
}

/**
 * Draws the neckband as thick strokes instead of a filled shape. Only the colour of the cloth is
 * used, so its pattern has no effect here.
 */
function crew(board: Board, cloth: Cloth, cut: Cut, width = 17) {
  const top = neckY(cut)
  // Runs 4 below the neckline at the middle, so that the stroke straddles the raw edge. On the tee
  // the edge is at 208, and a stroke 17 wide centred on 212 covers about 203 to 220.
  const front =
    `M${right(-cut.neck - 3)} ${top - 1}C${right(-cut.neck * 0.9)} ${top + cut.depth * 0.62} ${right(-cut.neck * 0.52)} ${top + cut.depth + 4} 400 ${top + cut.depth + 4}` +
    `C${right(cut.neck * 0.52)} ${top + cut.depth + 4} ${right(cut.neck * 0.9)} ${top + cut.depth * 0.62} ${right(cut.neck + 3)} ${top - 1}`
  const back = `M${right(-cut.neck - 2)} ${top}C${right(-cut.neck * 0.5)} ${top + 8} ${right(cut.neck * 0.5)} ${top + 8} ${right(cut.neck + 2)} ${top}`
  // The dash argument is raw attribute text placed straight after a closing quote, so it must
  // begin with a space.
  const line = (d: string, colour: string, size: number, dash = '') =>
    `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${size}"${dash}/>`
  // Very dark cloth gets a lighter band, since darkening it further would hardly show.
  const trim = brightness(cloth.colour) < 0.3 ? lighter(cloth.colour, 0.1) : darker(cloth.colour, 0.07)
  // The front path is stroked three times, each narrower than the last: 20, 17 and 14 for the
  // default width. What remains visible is a dark rim of 1.5 on either side and a dashed rib
  // texture inside the band.
  return (
    line(back, darker(cloth.colour, 0.2), width * 0.8) +
    line(front, darker(cloth.colour, 0.4), width + 3) +
    line(front, trim, width) +
    line(front, darker(cloth.colour, 0.35), width - 3, ' stroke-dasharray="2 5" stroke-opacity=".35"')
  )
}

/**
 * Folds and highlights are written out for both sides instead of being mirrored, so the creases
 * differ from left to right. They hang from chest, armpit and length and so follow a changed cut.
 */
const bodyFolds = (cut: Cut) =>
  `M${right(-cut.chest + 26)} ${cut.armpit + 20}C${right(-cut.chest + 70)} ${cut.armpit + 80} ${right(-70)} ${cut.armpit + 130} ${right(-64)} ${cut.length - 90}` +
  `M${right(cut.chest - 24)} ${cut.armpit + 8}C${right(cut.chest - 70)} ${cut.armpit + 60} ${right(74)} ${cut.armpit + 150} ${right(88)} ${cut.length - 40}` +
  `M${right(14)} ${cut.length - 150}L${right(4)} ${cut.length - 10}`
const bodyLights = (cut: Cut) =>
  `M${right(-cut.chest + 56)} ${cut.armpit - 40}C${right(-cut.chest + 60)} ${cut.armpit + 90} ${right(-104)} ${cut.length - 160} ${right(-106)} ${cut.length - 50}` +
  `M${right(42)} ${cut.armpit + 60}L${right(48)} ${cut.length - 60}`

/** A print on the chest. No text, which would need fonts. */
function chestPrint(cloth: Cloth, cut: Cut, style: number) {
  // The motifs are centred 36 below the armpit line; for the tee that is 336 + 36 = 372.
  const y = cut.armpit + 36
  // On darker cloth the accent is lightened so that the print stands out; soft is then a paler
  // tone of whichever ink was chosen.
  const ink = brightness(cloth.colour) < 0.45 ? lighter(cloth.accent, 0.45) : cloth.accent
  const soft = lighter(ink, 0.4)
  // Styles repeat in fives: 6 draws the same print as 1, while 0 and 5 fall to the default and
  // draw nothing.
  switch (style % 5) {
    case 1:
      return (
        `<g opacity=".92"><circle cx="400" cy="${y}" r="56" fill="${soft}"/>` +
        `<path d="M330 ${y + 46}L378 ${y - 14}L408 ${y + 22}L430 ${y - 2}L470 ${y + 46}Z" fill="${ink}"/><circle cx="424" cy="${y - 26}" r="11" fill="#fff6df"/></g>`
      )
    case 2:
      return (
        `<g fill="none" stroke="${ink}" stroke-width="9" stroke-linecap="round" opacity=".9">` +
        `<path d="M322 ${y - 20}H478M340 ${y + 4}H460M322 ${y + 28}H478"/></g><rect x="372" y="${y - 62}" width="56" height="22" rx="4" fill="${soft}"/>`
      )
    case 3:
      return `<g opacity=".94"><path d="M400 ${y + 48}C322 ${y} 336 ${y - 56} 372 ${y - 52}C390 ${y - 50} 398 ${y - 36} 400 ${y - 26}C402 ${y - 36} 410 ${y - 50} 428 ${y - 52}C464 ${y - 56} 478 ${y} 400 ${y + 48}Z" fill="${ink}"/><path d="M352 ${y - 20}Q356 ${y - 36} 370 ${y - 38}" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="6" stroke-linecap="round"/></g>`
    case 4:
      return `<g opacity=".92"><rect x="330" y="${y - 52}" width="140" height="104" rx="6" fill="${soft}"/><path d="M330 ${y + 20}Q365 ${y - 24} 400 ${y + 12}T470 ${y - 2}V${y + 46}Q470 ${y + 52} 464 ${y + 52}H336Q330 ${y + 52} 330 ${y + 46}Z" fill="${ink}"/><circle cx="438" cy="${y - 24}" r="14" fill="#fff3cf"/></g>`
    default:
      return ''
  }
}

/**
 * Here x and y are the upper left corner, not offsets from the middle line. The point at the
 * bottom reaches 1.1 times the size, so a pocket of 66 is 72.6 high.
 */
const pocket = (board: Board, cloth: Cloth, x: number, y: number, size = 66) => {
  const path = `M${x} ${y}H${x + size}V${y + size * 0.9}L${x + size / 2} ${y + size * 1.1}L${x} ${y + size * 0.9}Z`
  return (
    board.piece(path, cloth) +
    board.seam(`M${x + 4} ${y + 12}H${x + size - 4}`, cloth.colour, { stitched: true })
  )
}

export function tee(board: Board, cloth: Cloth, style: number) {
  const cut: Cut = {
    shoulder: 162,
    shoulderY: 196,
    chest: 156,
    armpit: 336,
    hem: 160,
    length: 648,
    neck: 72,
    depth: 50,
  }
  // Style 2 is a shorter, narrower tee. The cut must change before bodyOf and the other helpers
  // read it, as they take their numbers at the time of the call. The armpit stays the same, so the
  // print keeps its height.
  if (style === 2) Object.assign(cut, { hem: 142, length: 560, chest: 146, shoulder: 146 })
  const body = bodyOf(cut)
  // Patterned cloth passes style 0 to chestPrint and so gets no print. The neckband follows the
  // body because it has to cover the neckline.
  return (
    nape(board, cloth, cut) +
    shortSleeve(board, cloth, cut) +
    board.piece(body, cloth, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    chestPrint(cloth, cut, cloth.pattern === 'plain' ? style : 0) +
    crew(board, cloth, cut) +
    board.seam(
      `M${right(-cut.hem + 4)} ${cut.length - 14}Q400 ${cut.length + 12} ${right(cut.hem - 4)} ${cut.length - 14}`,
      cloth.colour,
      { stitched: true },
    )
  )
}

/** The collar of a shirt or polo shirt. */
function shirtCollar(board: Board, cloth: Cloth, cut: Cut, open = 30) {
  const top = neckY(cut)
  const stand = `M${right(-cut.neck + 4)} ${top + 4}C${right(-40)} ${top - 26} ${right(40)} ${top - 26} ${right(cut.neck - 4)} ${top + 4}L${right(cut.neck - 10)} ${top + 22}Q400 ${top + 2} ${right(-cut.neck + 10)} ${top + 22}Z`
  // The right collar leaf, with its tip 52 from the middle. The value of open moves the inner
  // corner and the tip down together but leaves the part around the neck in place.
  const leaf = `M${right(4)} ${top + open + 8}C${right(24)} ${top + open - 6} ${right(cut.neck - 16)} ${top + 18} ${right(cut.neck - 8)} ${top - 8}C${right(cut.neck + 4)} ${top - 6} ${right(cut.neck + 20)} ${top + 6} ${right(cut.neck + 24)} ${top + 16}L${right(52)} ${top + open + 62}Z`
  // The stand goes first so that the two leaves fold over it. The stitching is drawn after them
  // and turns 8 above the tip of the leaf.
  return (
    board.piece(stand, cloth, { depth: -0.16 }) +
    board.piece(leaf, cloth, { turn: 30, depth: -0.04 }) +
    board.piece(flip(leaf), cloth, { turn: -30 }) +
    board.seam(
      `M${right(12)} ${top + open + 12}L${right(51)} ${top + open + 54}L${right(cut.neck + 16)} ${top + 17}`,
      cloth.colour,
      { stitched: true },
    ) +
    board.seam(
      flip(
        `M${right(12)} ${top + open + 12}L${right(51)} ${top + open + 54}L${right(cut.neck + 16)} ${top + 17}`,
      ),
      cloth.colour,
      { stitched: true },
    )
  )
}

export function polo(board: Board, cloth: Cloth) {
  const cut: Cut = {
    shoulder: 160,
    shoulderY: 200,
    chest: 154,
    armpit: 336,
    hem: 158,
    length: 640,
    neck: 66,
    depth: 44,
  }
  const top = neckY(cut)
  // The button strip runs from 384 to 418, so its middle is 401, which is why the buttons are not
  // at 400. The collar comes last and covers the top of the strip.
  return (
    nape(board, cloth, cut) +
    shortSleeve(board, cloth, cut) +
    board.piece(bodyOf(cut), cloth, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    board.piece(`M384 ${top + 40}H418V${top + 176}H384Z`, cloth) +
    board.button(401, top + 84, 6, '#f3eee4') +
    board.button(401, top + 124, 6, '#f3eee4') +
    board.button(401, top + 160, 6, '#f3eee4') +
    shirtCollar(board, { ...cloth, pattern: 'rib' }, cut)
  )
}

export function shirt(board: Board, cloth: Cloth, style: number) {
  const cut: Cut = {
    shoulder: 160,
    shoulderY: 204,
    chest: 156,
    armpit: 344,
    hem: 162,
    length: 640,
    neck: 62,
    depth: 46,
  }
  const top = neckY(cut)
  // Replaces bodyOf with a curved shirt tail that ends at length + 26 in the middle and 46 above
  // length at the sides. The armhole curve is the same as in bodyOf and must remain so for the
  // sleeves to fit.
  const tail = symmetric(
    `M400 ${top + cut.depth}L${right(cut.neck)} ${top}L${right(cut.shoulder)} ${cut.shoulderY}C${right(cut.shoulder - 10)} ${cut.shoulderY + 46} ${right(cut.chest - 8)} ${cut.armpit - 46} ${right(cut.chest)} ${cut.armpit}` +
      `L${right(cut.hem)} ${cut.length - 46}C${right(cut.hem - 12)} ${cut.length + 10} ${right(92)} ${cut.length + 26} 400 ${cut.length + 26}`,
  )
  // With top at 166 the first button is at 274 and the others follow every 78 units.
  const buttons = [0, 1, 2, 3, 4, 5]
    .map((row) => board.button(400, top + 108 + row * 78, 6.5, '#f6f1e8'))
    .join('')
  // Style 1 has short sleeves, any other style long ones with buttoned cuffs. Style 2 adds a
  // second pocket at 282, the mirror image of the first: 452 to 518 becomes 282 to 348.
  return (
    nape(board, cloth, cut) +
    (style === 1
      ? shortSleeve(board, cloth, cut, 0.96)
      : longSleeve(board, cloth, cut, { cuff: 'shirt', end: 596 })) +
    board.piece(tail, cloth, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    board.piece(`M382 ${top + 62}H418V${cut.length + 25}H382Z`, cloth) +
    board.seam(`M387 ${top + 64}V${cut.length + 22}M413 ${top + 64}V${cut.length + 22}`, cloth.colour, {
      stitched: true,
    }) +
    buttons +
    pocket(board, cloth, 452, 344) +
    (style === 2 ? pocket(board, cloth, 282, 344) : '') +
    shirtCollar(board, cloth, cut)
  )
}

export function hoodie(board: Board, cloth: Cloth, style: number) {
  const cut: Cut = {
    shoulder: 168,
    shoulderY: 232,
    chest: 164,
    armpit: 372,
    hem: 166,
    length: 624,
    neck: 78,
    depth: 58,
  }
  const top = neckY(cut)
  const hood = symmetric(
    `M400 ${top - 94}C${right(70)} ${top - 92} ${right(116)} ${top - 52} ${right(112)} ${top + 8}C${right(108)} ${top + 34} ${right(60)} ${top + 66} 400 ${top + 72}`,
  )
  // A smaller outline within the hood, painted over it in a darker plain cloth, so that the hood
  // appears hollow. The body later covers the lower part of both.
  const inside = symmetric(
    `M400 ${top - 62}C${right(52)} ${top - 58} ${right(80)} ${top - 28} ${right(76)} ${top + 6}C${right(70)} ${top + 32} ${right(30)} ${top + 50} 400 ${top + 66}`,
  )
  const pouch = symmetric(`M400 474L${right(84)} 474L${right(122)} 566L${right(122)} 618L400 618`)
  // Draws one cord with its shadow and end piece. The shadow is shifted by a transform after
  // mirroring, so it falls to the same side for both cords.
  const string = (mirror: boolean) => {
    const d = `M${right(34)} ${top + 52}C${right(38)} ${top + 90} ${right(28)} ${top + 120} ${right(34)} ${top + 156}`
    const path = mirror ? flip(d) : d
    const x = mirror ? 800 - right(34) : right(34)
    return (
      `<path d="${path}" fill="none" stroke="#1d1620" stroke-opacity=".25" stroke-width="8" stroke-linecap="round" transform="translate(3 4)"/>` +
      `<path d="${path}" fill="none" stroke="${lighter(cloth.colour, 0.72)}" stroke-width="7" stroke-linecap="round"/>` +
      `<rect x="${x - 4.5}" y="${top + 150}" width="9" height="20" rx="4" fill="#b9b3ab"/>`
    )
  }
  const zip = `M400 ${top + 70}V${cut.length + 44}`
  // The hood and its inside take the place of nape, so the label is drawn here. Style 1 gets a
  // zip; other styles may get a print, for which the armpit is overridden with 340. That centres
  // it at 376 instead of 408, further from the pouch that begins at 474.
  return (
    board.piece(hood, cloth, {
      lights: `M${right(-84)} ${top - 30}Q${right(-60)} ${top - 78} ${right(-16)} ${top - 82}`,
      folds: `M${right(92)} ${top - 30}L${right(84)} ${top + 20}`,
    }) +
    board.piece(inside, { ...cloth, pattern: 'plain' }, { depth: -0.34 }) +
    `<rect x="382" y="${top - 18}" width="36" height="19" rx="2" fill="#fbfaf7"/>` +
    longSleeve(board, cloth, cut, { cuff: 'rib', width: 72, end: 596 }) +
    board.piece(bodyOf(cut), cloth, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    board.piece(pouch, cloth, { folds: 'M330 560L470 566' }) +
    board.seam(`M${right(80)} 482L${right(116)} 566M${right(-80)} 482L${right(-116)} 566`, cloth.colour, {
      stitched: true,
    }) +
    (style === 1
      ? `<path d="${zip}" stroke="${darker(cloth.colour, 0.5)}" stroke-width="13"/><path d="${zip}" stroke="#c9c5be" stroke-width="6" stroke-dasharray="3 2.4"/><rect x="395" y="${top + 78}" width="10" height="26" rx="4" fill="#dedad3"/>`
      : chestPrint(cloth, { ...cut, armpit: 340 }, style)) +
    ribHem(board, cloth, cut) +
    string(false) +
    string(true)
  )
}

export function sweater(board: Board, cloth: Cloth, style: number) {
  const cut: Cut = {
    shoulder: 164,
    shoulderY: 206,
    chest: 160,
    armpit: 350,
    hem: 158,
    length: 596,
    neck: 70,
    depth: 42,
  }
  const top = neckY(cut)
  // Plain cloth becomes knitted, while any other pattern is kept. The cloth passed in is copied,
  // not changed.
  const wool: Cloth = cloth.pattern === 'plain' ? { ...cloth, pattern: 'knit' } : cloth
  // Two strands swap sides in every row. Rows start 48 apart and are 46 long, so the seven of them
  // run from 262 to 596, which equals the length of this cut and must be adjusted with it.
  const cable = (x: number) =>
    [0, 1, 2, 3, 4, 5, 6]
      .map((row) => {
        const y = 262 + row * 48
        return `M${x - 11} ${y}C${x - 11} ${y + 20} ${x + 11} ${y + 26} ${x + 11} ${y + 46}M${x + 11} ${y}C${x + 11} ${y + 20} ${x - 11} ${y + 26} ${x - 11} ${y + 46}`
      })
      .join('')
  const cables = `${cable(328)}${cable(400)}${cable(472)}`
  // Built early but joined last, so it still lies on top of the body. Style 1 is a high ribbed
  // collar, other styles get the round neckband with a width of 22.
  const collar =
    style === 1
      ? board.piece(
          symmetric(
            `M400 ${top - 44}C${right(34)} ${top - 44} ${right(58)} ${top - 40} ${right(64)} ${top - 32}L${right(76)} ${top + 18}C${right(56)} ${top + 46} ${right(24)} ${top + 54} 400 ${top + 54}`,
          ),
          { ...wool, pattern: 'rib' },
          { folds: `M${right(-60)} ${top + 4}Q400 ${top + 24} ${right(60)} ${top + 4}` },
        )
      : crew(board, cloth, cut, 22)
  return (
    nape(board, cloth, cut) +
    longSleeve(board, wool, cut, { cuff: 'rib', width: 70, end: 582 }) +
    board.piece(bodyOf(cut), wool, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    (style === 2
      ? `<path d="${cables}" fill="none" stroke="${darker(cloth.colour, 0.5)}" stroke-opacity=".4" stroke-width="9" stroke-linecap="round" transform="translate(3 3)"/>` +
        `<path d="${cables}" fill="none" stroke="${lighter(cloth.colour, 0.16)}" stroke-width="8" stroke-linecap="round"/>`
      : '') +
    ribHem(board, cloth, cut, 52) +
    collar
  )
}

/** The pointed opening at the front of cardigans, blazers and coats, with the lining. */
function openFront(board: Board, cut: Cut, lining: string) {
  const top = neckY(cut)
  // The tip goes 6 below the point of the neckline, so that the body painted afterwards overlaps
  // the lining.
  const inside = `M${right(-cut.neck)} ${top}C${right(-30)} ${top + 10} ${right(30)} ${top + 10} ${right(cut.neck)} ${top}L400 ${top + cut.depth + 6}Z`
  return (
    board.piece(inside, { colour: lining, accent: lining, pattern: 'plain' }, { depth: -0.18 }) +
    `<rect x="380" y="${top + 16}" width="40" height="20" rx="2" fill="#fbfaf7"/>`
  )
}

export function cardigan(board: Board, cloth: Cloth) {
  const cut: Cut = {
    shoulder: 160,
    shoulderY: 206,
    chest: 156,
    armpit: 350,
    hem: 156,
    length: 586,
    neck: 66,
    depth: 150,
  }
  const top = neckY(cut)
  const wool: Cloth = cloth.pattern === 'plain' ? { ...cloth, pattern: 'knit' } : cloth
  // Follows the V of the pointed neckline, then starts again at its tip and runs down the middle
  // to length + 52. That is 2 short of the lower edge of the ribbed hem, which has a height of 46
  // here.
  const edge = `M${right(-cut.neck)} ${top}L400 ${top + cut.depth}L${right(cut.neck)} ${top}M400 ${top + cut.depth}V${cut.length + 52}`
  // The front band is painted after the hem so that it crosses it. Buttons start 26 below the
  // point of the V, at 344, and the fifth, at 608, sits on the ribbed hem.
  return (
    openFront(board, cut, darker(cloth.colour, 0.1)) +
    longSleeve(board, wool, cut, { cuff: 'rib', width: 66, end: 576 }) +
    board.piece(bodyOf(cut, true), wool, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    ribHem(board, cloth, cut, 46) +
    `<path d="${edge}" fill="none" stroke="${darker(cloth.colour, 0.4)}" stroke-width="31" stroke-linejoin="round"/>` +
    `<path d="${edge}" fill="none" stroke="${lighter(cloth.colour, 0.06)}" stroke-width="28" stroke-linejoin="round"/>` +
    `<path d="${edge}" fill="none" stroke="${darker(cloth.colour, 0.4)}" stroke-width="24" stroke-dasharray="2 5" stroke-opacity=".3"/>` +
    [0, 1, 2, 3, 4]
      .map((row) => board.button(400, top + cut.depth + 26 + row * 66, 9, lighter(cloth.accent, 0.2)))
      .join('')
  )
}

function lapels(board: Board, cloth: Cloth, cut: Cut) {
  const top = neckY(cut)
  const leaf = `M400 ${top + cut.depth}L${right(cut.neck - 16)} ${top + 26}L${right(cut.neck + 4)} ${top - 2}L${right(cut.neck + 34)} ${top + 70}L${right(cut.neck + 12)} ${top + 82}L${right(cut.neck + 38)} ${top + 96}Z`
  const collar = `M${right(cut.neck - 20)} ${top + 30}C${right(cut.neck - 12)} ${top + 8} ${right(cut.neck - 8)} ${top - 8} ${right(cut.neck - 6)} ${top - 16}C${right(cut.neck + 8)} ${top - 12} ${right(cut.neck + 24)} ${top + 10} ${right(cut.neck + 36)} ${top + 64}L${right(cut.neck + 8)} ${top + 80}Z`
  // Adds the right piece and then its mirror image, so the left one lies on top where they meet.
  // The right one gets a depth lower by 0.04 to set the two apart.
  const both = (d: string, depth: number) =>
    board.piece(d, cloth, { turn: 24, depth: depth - 0.04 }) +
    board.piece(flip(d), cloth, { turn: -24, depth })
  // The collar has to come after the leaves, because it covers their upper ends.
  return both(leaf, 0) + both(collar, -0.05)
}

export function blazer(board: Board, cloth: Cloth, style: number) {
  const cut: Cut = {
    shoulder: 162,
    shoulderY: 196,
    chest: 152,
    armpit: 340,
    hem: 162,
    length: 638,
    neck: 60,
    depth: 214,
  }
  const top = neckY(cut)
  const flap = `M${right(56)} 528L${right(130)} 528L${right(130)} 550L${right(56)} 550Z`
  // A column has two buttons, the first 26 below the point where the lapels meet: 158 + 214 + 26 =
  // 398, then 480.
  const column = (x: number) =>
    [0, 1]
      .map((row) => board.button(x, top + cut.depth + 26 + row * 82, 10, darker(cloth.colour, 0.35)))
      .join('')
  // Any style other than 0 is double-breasted: two columns 34 to either side of the middle, and a
  // front edge that swings left to 374 at the hem instead of right to 408.
  return (
    openFront(board, cut, '#efe9de') +
    longSleeve(board, cloth, cut, { width: 66, end: 612 }) +
    board.piece(bodyOf(cut, true), cloth, { folds: bodyFolds(cut), lights: bodyLights(cut) }) +
    board.seam(
      `M400 ${top + cut.depth}C404 500 404 580 ${right(style ? -26 : 8)} ${cut.length + 11}`,
      cloth.colour,
      { width: 3 },
    ) +
    board.piece(flap, cloth) +
    board.piece(flip(flap), cloth) +
    lapels(board, cloth, cut) +
    (style ? column(366) + column(434) : column(400))
  )
}

export function coat(board: Board, cloth: Cloth, style: number) {
  const cut: Cut = {
    shoulder: 146,
    shoulderY: 142,
    chest: 140,
    armpit: 270,
    hem: 168,
    length: 706,
    neck: 54,
    depth: 190,
  }
  const top = neckY(cut)
  const column = (x: number) =>
    [0, 1, 2]
      .map((row) => board.button(x, top + cut.depth + 16 + row * 74, 11, darker(cloth.colour, 0.4)))
      .join('')
  // Lies at 402 to 434 in the middle, between the second button at 384 and the third at 458.
  // Moving the buttons or the neckline means checking that this gap still holds.
  const belt = symmetric(
    `M400 402C${right(60)} 402 ${right(110)} 399 ${right(146)} 396L${right(146)} 428C${right(110)} 432 ${right(60)} 434 400 434`,
  )
  const pockets = `M${right(76)} 486L${right(124)} 470L${right(130)} 488L${right(82)} 504Z`
  // Folds, highlights, belt and pocket flaps use fixed y coordinates, so they do not follow a
  // changed cut. Only style 1 has the belt and two columns of buttons; unlike in the blazer, style
  // 2 is single-breasted.
  return (
    openFront(board, cut, '#ece4d6') +
    longSleeve(board, cloth, cut, { width: 66, end: 520 }) +
    board.piece(bodyOf(cut, true), cloth, {
      folds: `M${right(-110)} 300C${right(-84)} 420 ${right(-96)} 560 ${right(-104)} 690M${right(96)} 330C${right(70)} 440 ${right(96)} 580 ${right(102)} 690M${right(-40)} 470L${right(-48)} 690`,
      lights: `M${right(-84)} 240C${right(-62)} 400 ${right(-74)} 560 ${right(-78)} 680M${right(52)} 460L${right(62)} 690`,
    }) +
    board.seam(
      `M400 ${top + cut.depth}C400 460 398 600 ${right(style === 1 ? -22 : 4)} ${cut.length + 11}`,
      cloth.colour,
      { width: 3 },
    ) +
    board.piece(pockets, cloth) +
    board.piece(flip(pockets), cloth) +
    lapels(board, cloth, cut) +
    (style === 1
      ? column(362) +
        column(438) +
        board.piece(belt, cloth, { depth: -0.06 }) +
        `<rect x="378" y="396" width="44" height="44" rx="6" fill="none" stroke="${darker(cloth.colour, 0.5)}" stroke-width="7"/>`
      : column(400))
  )
}

export function puffer(board: Board, cloth: Cloth) {
  const cut: Cut = {
    shoulder: 170,
    shoulderY: 206,
    chest: 172,
    armpit: 352,
    hem: 166,
    length: 628,
    neck: 64,
    depth: 24,
  }
  const top = neckY(cut)
  // Heights of the quilting seams, 60 apart. Body seams, highlights and sleeve seams are all
  // derived from this list, which keeps the rows in step across the garment.
  const rows = [262, 322, 382, 442, 502, 562]
  // A seam runs 176 to either side, past the chest at 172, and therefore has to be clipped to the
  // body. With the control point 16 lower, the line sags by 8 in the middle.
  const quilt = rows.map((y) => `M${right(-176)} ${y}Q400 ${y + 16} ${right(176)} ${y}`).join('')
  // Highlights lie about 26 above each seam, on the bulge between two rows, and are shorter so
  // that they end before the sides.
  const puffs = rows.map((y) => `M${right(-150)} ${y - 26}Q400 ${y - 12} ${right(150)} ${y - 26}`).join('')
  const arm = rows
    .map((y) => `M${right(160)} ${y + 8}Q${right(230)} ${y + 8} ${right(290)} ${y - 22}`)
    .join('')
  const collar = symmetric(
    `M400 ${top - 50}C${right(40)} ${top - 50} ${right(64)} ${top - 46} ${right(70)} ${top - 34}L${right(80)} ${top + 18}C${right(50)} ${top + 40} ${right(24)} ${top + 44} 400 ${top + 44}`,
  )
  const dark = { width: 4, strength: 0.5 }
  const body = bodyOf(cut)
  // No inside of the neck is drawn, because the high collar covers the opening: it reaches 44
  // below the neck line in the middle, the neckline only 24. The zip follows the collar so that it
  // runs up over it.
  return (
    longSleeve(board, cloth, cut, { cuff: 'rib', width: 84, end: 588, quilted: arm }) +
    board.piece(body, cloth, { folds: quilt, lights: puffs }) +
    `<g clip-path="${board.clip(body)}">${board.seam(quilt, cloth.colour, dark)}</g>` +
    board.piece(collar, cloth, {
      folds: `M${right(-70)} ${top + 2}Q400 ${top + 16} ${right(70)} ${top + 2}`,
    }) +
    `<path d="M400 ${top - 46}V${cut.length + 10}" stroke="${darker(cloth.colour, 0.5)}" stroke-width="15"/><path d="M400 ${top - 46}V${cut.length + 10}" stroke="#cfcac2" stroke-width="6" stroke-dasharray="3 2.4"/>` +
    `<rect x="394" y="${top - 34}" width="12" height="30" rx="5" fill="#e3dfd8"/>`
  )
}
