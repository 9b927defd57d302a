import QtQuick
import Vebo

// A round button with a symbol.
PressableButton {
    id: button

    required property string symbol
    property double size: 11 // of the symbol
    property int weight: Font.Bold
    property color ink: Colors.white(0.7)

    implicitWidth: 24
    implicitHeight: 24
    ground: Colors.white(0.08)
    corner: height / 2

    Symbol {
        anchors.centerIn: parent
        name: button.symbol
        size: button.size
        weight: button.weight
        color: button.ink
    }
}
