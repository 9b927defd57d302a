import QtQuick
import Vebo

// The current track on the home page. A tap opens the music page.
Item {
    implicitHeight: 46

    MusicViewModel { id: music }

    PressableButton {
        objectName: "nowPlayingRow"
        anchors.fill: parent
        label: music.track.line
        ground: Colors.white(0.05)
        corner: 12
        onTapped: AppModel.notch.navigate("music")

        AlbumArt {
            x: 6
            y: 6
            image: AppModel.music.nowPlayingArt
            size: 34
            corner: 8
        }
        Column {
            x: 50
            anchors.verticalCenter: parent.verticalCenter
            width: transport.x - x - 8
            spacing: 1

            PlainText {
                width: parent.width
                text: music.track.title
                size: 13
                weight: Font.DemiBold
            }
            PlainText {
                width: parent.width
                text: music.track.artist
                size: 11
                color: Colors.secondary
            }
        }
    }
    MiniTransport {
        id: transport
        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        view: music
        size: 14
    }
}
