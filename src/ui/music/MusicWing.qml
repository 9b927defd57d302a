import QtQuick
import Vebo

// The right wing while music plays: bars, or the controls under the pointer, and the time left.
Row {
    spacing: 6

    MusicViewModel { id: music }

    EqualizerBars {
        objectName: "equalizer"
        anchors.verticalCenter: parent.verticalCenter
        visible: !AppModel.notch.isHovering
        scale: 0.85
        color: AppModel.music.nowPlayingColor
        playing: music.track.playing
    }
    MiniTransport {
        objectName: "miniTransport"
        anchors.verticalCenter: parent.verticalCenter
        visible: AppModel.notch.isHovering
        view: music
        SpringValue on opacity { target: AppModel.notch.isHovering ? 1 : 0 }
    }
    PlainText {
        objectName: "timeLeft"
        anchors.verticalCenter: parent.verticalCenter
        text: music.progress.minutesLeft
        size: 11
        weight: Font.DemiBold
        color: Colors.white(0.6)
    }
}
