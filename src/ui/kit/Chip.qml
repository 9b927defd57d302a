import QtQuick
import Vebo

// A small button of a few words, filled when it is the main answer.
PressableButton {
    id: chip

    property string symbol
    required property string text
    property color tint: "white"
    property bool filled: false
    property bool dimmed: false // a tap would lead to nothing yet

    readonly property color ink: filled ? "black" : tint

    label: text
    implicitWidth: Math.ceil(face.width) + 18
    implicitHeight: words.height + 10

    Rectangle {
        anchors.fill: parent
        radius: height / 2
        color: chip.filled ? chip.tint : Colors.white(0.08)
        opacity: chip.dimmed ? 0.5 : 1
    }

    Row {
        id: face
        anchors.centerIn: parent
        spacing: 4

        Symbol {
            anchors.verticalCenter: parent.verticalCenter
            visible: name
            name: chip.symbol
            size: 9
            weight: Font.Bold
            color: chip.ink
        }
        PlainText {
            id: words
            text: chip.text
            size: 11
            weight: Font.DemiBold
            color: chip.ink

            Accessible.ignored: true // the button tells it
        }
    }
}
