import QtQuick
import Vebo

// Whether Vebo waits for its name; a tap changes that.
PressableButton {
    id: pill

    required property var title

    objectName: "home.microphone"
    label: title.microphone
    implicitWidth: symbol.width + 5 + words.implicitWidth
    implicitHeight: words.height

    Symbol {
        id: symbol
        anchors.verticalCenter: parent.verticalCenter
        name: pill.title.microphoneSymbol
        size: 10
        weight: Font.Bold
        color: pill.title.microphoneColor
    }
    PlainText {
        id: words
        anchors { left: symbol.right; leftMargin: 5; right: parent.right }
        text: pill.title.microphone
        color: Colors.white(0.55)
    }
}
