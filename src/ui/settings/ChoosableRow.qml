import QtQuick
import Vebo

// One of a list to choose from, such as a voice, which can be heard first.
Item {
    id: entry

    required property var row
    readonly property var shows: row.shows

    height: Math.max(words.height, mark.height) + 6

    PlainButton {
        anchors { fill: parent; leftMargin: 4; rightMargin: entry.shows.preview ? 32 : 4 }
        label: entry.shows.title
        onTapped: entry.row.act("choose")
        Accessible.role: Accessible.RadioButton
        Accessible.checked: entry.shows.isChosen

        Symbol {
            id: mark
            anchors.verticalCenter: parent.verticalCenter
            name: entry.shows.isChosen ? "checkmark.circle.fill" : "circle"
            size: 14
            color: entry.shows.isChosen ? "white" : Colors.white(0.3)
        }
        Column {
            id: words
            anchors { left: mark.right; leftMargin: 8; right: parent.right }
            anchors.verticalCenter: parent.verticalCenter
            spacing: 1

            PlainText {
                width: parent.width
                text: entry.shows.title
                size: 12.5
                weight: Font.Medium
                color: Colors.white(0.92)
            }
            PlainText {
                width: parent.width
                text: entry.shows.subtitle
                size: 10
                color: Colors.white(0.4)
            }
        }
    }

    PressableButton {
        visible: entry.shows.preview
        anchors { right: parent.right; rightMargin: 4 }
        anchors.verticalCenter: parent.verticalCenter
        width: preview.width
        height: preview.height
        label: entry.shows.preview
        onTapped: entry.row.act("preview")

        Symbol {
            id: preview
            name: "play.circle.fill"
            size: 16
            color: Colors.white(0.6)
        }
    }
}
