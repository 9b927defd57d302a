import QtQuick
import Vebo

// The user's words in a bubble on the right. A double click shows a long message whole.
Item {
    id: message

    required property string text
    required property var paragraphs
    required property bool isOpen

    signal toggled

    readonly property double longestLine: width - 48 - 20 // beside the bubble, and within

    implicitHeight: bubble.height

    Rectangle {
        id: bubble
        anchors.right: parent.right
        width: words.width + 20
        height: words.height + 14
        radius: 12
        color: Colors.white(0.11)
    }
    Loader {
        id: words
        x: bubble.x + 10
        y: 7
        sourceComponent: message.isOpen ? whole : start
    }

    readonly property Component start: Item {
        implicitWidth: shown.implicitWidth
        implicitHeight: shown.implicitHeight

        SelectableText {
            id: shown
            objectName: "entry.message"
            width: message.longestLine
            paragraphs: message.paragraphs
            maximumLines: 10
            Accessible.name: message.text

            TapHandler {
                enabled: shown.isCut
                onDoubleTapped: message.toggled()
            }
        }
    }
    readonly property Component whole: Item {
        implicitWidth: message.longestLine
        implicitHeight: lines.height

        LinesView {
            id: lines
            objectName: "entry.message"
            width: message.longestLine
            text: message.text
            font: Type.font(13)
            color: Colors.white(0.95)
        }
        TapHandler { onDoubleTapped: message.toggled() }
    }
}
