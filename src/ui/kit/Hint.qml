import QtQuick
import Vebo

// Explains the item that it stands in when the pointer rests there.
Rectangle {
    id: hint

    required property string text
    required property Item stage // the hint stays within its sides
    property bool above: false

    function place() {
        const left = parent.mapToItem(stage, 0, 0).x
        const wanted = left + (parent.width - width) / 2
        x = Math.round(Math.max(12, Math.min(wanted, stage.width - width - 12)) - left)
    }

    y: above ? -height - 6 : parent.height + 6
    width: words.width + 16
    height: words.height + 8
    radius: 7
    color: "#2c2c2e"
    border.color: Colors.white(0.1)
    opacity: 0
    visible: opacity > 0

    HoverHandler {
        id: pointer
        parent: hint.parent
        onHoveredChanged: {
            if (!hovered)
                hint.opacity = 0
        }
    }
    Timer {
        running: pointer.hovered
        interval: 800
        onTriggered: {
            hint.place()
            hint.opacity = 1
        }
    }
    Behavior on opacity {
        NumberAnimation { duration: 150 }
    }

    PlainText {
        id: words
        anchors.centerIn: parent
        width: Math.min(implicitWidth, hint.stage.width - 40)
        text: hint.text
        size: 11
        color: Colors.white(0.85)
        wrapMode: Text.Wrap
    }
}
