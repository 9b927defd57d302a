import QtQuick
import Vebo

// A row with a switch. The whole row flips it.
PlainButton {
    id: row

    required property string title
    property string subtitle
    property color subtitleColor: Colors.white(0.45)
    property color tint: Colors.accent
    required property bool isOn

    signal edited(bool isOn)

    label: title
    onTapped: edited(!isOn)
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isOn
    width: parent.width
    height: Math.max(words.height, track.height) + 8

    SpringValue {
        id: flip
        target: row.isOn ? 1 : 0
        spring: NotchMotion.control
    }

    Column {
        id: words
        anchors { left: parent.left; leftMargin: 4; right: track.left; rightMargin: 18 }
        anchors.verticalCenter: parent.verticalCenter
        spacing: 2

        PlainText {
            width: parent.width
            text: row.title
            size: 12.5
            weight: Font.Medium
            color: Colors.white(0.92)
            wrapMode: Text.Wrap
        }
        PlainText {
            width: parent.width
            visible: text
            text: row.subtitle
            size: 10.5
            color: row.subtitleColor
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
            color: row.tint
            opacity: flip.value
        }
        Knob {
            x: 2 + 15 * flip.value
            y: 2
            size: 17
        }
    }
}
