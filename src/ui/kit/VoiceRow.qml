import QtQuick
import Vebo

// A voice to choose, and to hear first.
Item {
    id: row

    required property string title
    property string subtitle
    required property bool selected
    property bool hasPreview: true
    property string previewLabel // what a screen reader says

    signal chosen
    signal previewed

    width: parent.width
    height: Math.max(words.height, mark.height) + 6

    PlainButton {
        anchors { fill: parent; leftMargin: 4; rightMargin: row.hasPreview ? 32 : 4 }
        label: row.title
        onTapped: row.chosen()
        Accessible.role: Accessible.RadioButton
        Accessible.checked: row.selected

        Symbol {
            id: mark
            anchors.verticalCenter: parent.verticalCenter
            name: row.selected ? "checkmark.circle.fill" : "circle"
            size: 14
            color: row.selected ? "white" : Colors.white(0.3)
        }
        Column {
            id: words
            anchors { left: mark.right; leftMargin: 8; right: parent.right }
            anchors.verticalCenter: parent.verticalCenter
            spacing: 1

            PlainText {
                width: parent.width
                text: row.title
                size: 12.5
                weight: Font.Medium
                color: Colors.white(0.92)
                elide: Text.ElideRight
            }
            PlainText {
                width: parent.width
                visible: text
                text: row.subtitle
                size: 10
                color: Colors.white(0.4)
                elide: Text.ElideRight
            }
        }
    }

    PressableButton {
        visible: row.hasPreview
        anchors { right: parent.right; rightMargin: 4 }
        anchors.verticalCenter: parent.verticalCenter
        width: preview.width
        height: preview.height
        label: row.previewLabel
        onTapped: row.previewed()

        Symbol {
            id: preview
            name: "play.circle.fill"
            size: 16
            color: Colors.white(0.6)
        }
    }
}
