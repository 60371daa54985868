/** A video's first frame as a data address. It never comes for a video that can't be played or read. */
export function drawPoster(address: string, drawn: (poster: string) => void): () => void {
  const video = Object.assign(document.createElement('video'), {
    crossOrigin: 'anonymous',
    preload: 'auto',
    muted: true,
    playsInline: true,
  })

  function stop(): void {
    video.onloadeddata = null
    // Or the phone would go on fetching it.
    video.src = ''
  }

  video.onloadeddata = () => {
    const canvas = Object.assign(document.createElement('canvas'), {
      width: video.videoWidth,
      height: video.videoHeight,
    })
    canvas.getContext('2d')?.drawImage(video, 0, 0)
    if (canvas.width > 0) drawn(canvas.toDataURL('image/jpeg'))
    stop()
  }
  video.src = address
  return stop
}
