import QtQuick
import Vebo

// A round button with a symbol.
PressableButton {
    id: button

    required property string symbol

    implicitWidth: 24
    implicitHeight: 24
    ground: Colors.white(0.08)
    corner: height / 2

    Symbol {
        anchors.centerIn: parent
        name: button.symbol
        size: 11
        weight: Font.Bold
        color: Colors.white(0.7)
    }
}
