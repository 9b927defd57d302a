import QtQuick
import Vebo

// How far the track has come. One without an end has no line.
Rectangle {
    id: line

    required property AppModel model

    visible: music.track.duration > 0
    radius: height / 2
    color: Colors.white(0.14)

    MusicViewModel {
        id: music
        model: line.model
    }

    Rectangle {
        objectName: "musicProgress.done"
        width: Math.max(music.progress.fraction * line.width, height)
        height: line.height
        radius: height / 2
        color: line.model.music.nowPlayingColor
    }
}
