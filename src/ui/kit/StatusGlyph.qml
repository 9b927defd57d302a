import QtQuick
import Vebo

// How something ended, or with `pulsing` that it waits for the user.
Symbol {
    id: glyph

    required property bool pulsing

    size: 12
    weight: Font.Bold

    SequentialAnimation on opacity {
        running: glyph.pulsing && glyph.visible
        loops: Animation.Infinite
        NumberAnimation { from: 1; to: 0.35; duration: 700; easing.type: Easing.InOutQuad }
        NumberAnimation { from: 0.35; to: 1; duration: 700; easing.type: Easing.InOutQuad }
    }
}
