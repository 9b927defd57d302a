import QtQuick
import Vebo

// A round button with a symbol.
PressableButton {
    id: button

    required property string symbol

    implicitWidth: 24
    implicitHeight: 24

    Rectangle {
        anchors.fill: parent
        radius: height / 2
        color: Colors.white(0.08)
    }
    Symbol {
        anchors.centerIn: parent
        name: button.symbol
        size: 11
        weight: Font.Bold
        color: Colors.white(0.7)
    }
}
