import QtQuick
import Vebo

// Previous, play or pause, next.
Row {
    id: transport

    required property MusicViewModel view
    property double size: 12 // of the symbols

    component Key: IconButton {
        anchors.verticalCenter: parent.verticalCenter
        width: Math.round(1.9 * size)
        height: Math.round(1.6 * size)
        weight: Font.Normal
        ink: Colors.white(0.92)
        ground: "transparent"
    }

    Key {
        objectName: "music.previous"
        symbol: "backward.fill"
        size: transport.size
        label: Words.of("Precedente", "Previous")
        onTapped: transport.view.previous()
    }
    Key {
        objectName: "music.playPause"
        symbol: transport.view.track.playing ? "pause.fill" : "play.fill"
        size: 1.2 * transport.size
        label: transport.view.track.playing ? Words.of("Pausa", "Pause") : Words.of("Riproduci", "Play")
        onTapped: transport.view.playPause()
    }
    Key {
        objectName: "music.next"
        symbol: "forward.fill"
        size: transport.size
        label: Words.of("Prossima", "Next")
        onTapped: transport.view.next()
    }
}
