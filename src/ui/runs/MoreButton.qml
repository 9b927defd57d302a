import QtQuick
import Vebo

// Opens a part of a card whole, and closes it again.
PressableButton {
    id: button

    required property var content
    required property bool isOpen
    // Where something is cut off, a sign alone is too easy to miss.
    required property bool showsLabel

    objectName: "permissionCard.more"
    anchors { right: parent.right; bottom: parent.bottom }
    width: 20 + (showsLabel ? words.width + 6 : 0)
    height: 18
    label: isOpen ? Words.of("Mostra di meno", "Show less") : Words.of("Mostra di più", "Show more")

    PlainText {
        id: words
        x: 6
        anchors.verticalCenter: parent.verticalCenter
        visible: button.showsLabel
        text: button.label
        size: 10
        weight: Font.DemiBold
        color: button.content.tint
        Accessible.ignored: true
    }
    Symbol {
        x: parent.width - 10 - width / 2
        anchors.verticalCenter: parent.verticalCenter
        name: button.isOpen ? "chevron.up" : "chevron.down"
        size: 9
        weight: Font.Bold
        color: button.showsLabel ? button.content.tint : Colors.white(0.5)
    }
}
