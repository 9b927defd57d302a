import QtQuick
import Vebo

// A row with a switch. The whole row flips it.
PlainButton {
    id: toggle

    required property var row
    readonly property var shows: row.shows
    readonly property bool isOn: shows.value

    label: shows.title
    onTapped: row.act("edit", !isOn)
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isOn
    height: Math.max(words.height, track.height) + 8

    SpringValue {
        id: flip
        target: toggle.isOn ? 1 : 0
    }

    Column {
        id: words
        anchors { left: parent.left; leftMargin: 4; right: track.left; rightMargin: 18 }
        anchors.verticalCenter: parent.verticalCenter
        spacing: 2

        PlainText {
            width: parent.width
            text: toggle.shows.title
            size: 12.5
            weight: Font.Medium
            color: Colors.white(0.92)
            wrapMode: Text.Wrap
        }
        PlainText {
            width: parent.width
            text: toggle.shows.subtitle
            size: 10.5
            color: toggle.shows.subtitleColor
            wrapMode: Text.Wrap
        }
    }

    Item {
        id: track
        anchors { right: parent.right; rightMargin: 4 }
        anchors.verticalCenter: parent.verticalCenter
        width: 36
        height: 21

        Rectangle {
            anchors.fill: parent
            radius: height / 2
            color: Colors.white(0.16)
            opacity: 1 - flip.value
        }
        Rectangle {
            anchors.fill: parent
            radius: height / 2
            color: toggle.shows.tint
            opacity: flip.value
        }
        Knob {
            x: 2 + 15 * flip.value
            y: 2
            size: 17
        }
    }
}
