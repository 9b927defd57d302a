import QtQuick
import Vebo

// The track with its cover, its place in time and the controls.
Item {
    MusicViewModel { id: music }

    AlbumArt {
        id: art
        objectName: "music.art"
        y: 6
        image: AppModel.music.nowPlayingArt
        size: 96
        corner: 16
    }

    Column {
        anchors { left: art.right; leftMargin: 16; verticalCenter: art.verticalCenter }
        width: transport.x - x - 12
        spacing: 3

        PlainText {
            objectName: "music.title"
            width: parent.width
            text: music.track.title
            size: 18
            weight: Font.Bold
            color: AppModel.music.nowPlaying ? "white" : Colors.secondary
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        PlainText {
            objectName: "music.artist"
            width: parent.width
            text: music.track.artist
            size: 14
            weight: Font.Medium
            color: Colors.white(0.75)
        }
        PlainText {
            objectName: "music.album"
            width: parent.width
            text: music.track.album
            color: Colors.secondary
        }
    }

    MiniTransport {
        id: transport
        anchors { right: parent.right; verticalCenter: art.verticalCenter }
        visible: AppModel.music.nowPlaying !== undefined
        view: music
        size: 24
    }

    NotchSlider {
        id: slider
        objectName: "music.slider"
        anchors { top: art.bottom; topMargin: 12 }
        visible: music.track.duration > 0
        label: Words.of("Posizione nel brano", "Position in the song")
        from: 0
        to: Math.max(music.track.duration, 1)
        value: music.progress.position
        onEdited: value => {
            music.drag(value)
            if (!pressed) // by a screen reader
                music.release()
        }
        onReleased: music.release()
        onCanceled: music.release()
    }
    PlainText {
        objectName: "music.elapsed"
        anchors.top: slider.bottom
        visible: slider.visible
        text: music.progress.elapsed
        size: 11
        color: Colors.secondary
    }
    PlainText {
        objectName: "music.remaining"
        anchors { top: slider.bottom; right: parent.right }
        visible: slider.visible
        text: music.progress.remaining
        size: 11
        color: Colors.secondary
    }
}
