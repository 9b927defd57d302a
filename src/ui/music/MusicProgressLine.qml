import QtQuick
import Vebo

// How far the track has come. One without an end has no line.
Rectangle {
    id: line

    visible: music.track.duration > 0
    radius: height / 2
    color: Colors.white(0.14)

    MusicViewModel { id: music }

    Rectangle {
        objectName: "musicProgress.done"
        width: Math.max(music.progress.fraction * line.width, height)
        height: line.height
        radius: height / 2
        color: AppModel.music.nowPlayingColor
    }
}
