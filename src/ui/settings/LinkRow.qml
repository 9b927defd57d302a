import QtQuick
import Vebo

PressableButton {
    id: link

    required property var row

    label: row.shows.title
    height: title.height + 10
    onTapped: row.act("tap")

    PlainText {
        id: title
        anchors { left: parent.left; leftMargin: 4; verticalCenter: parent.verticalCenter }
        text: link.label
        weight: Font.Medium
        color: Colors.secondary
    }
    Symbol {
        anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
        name: "arrow.up.forward"
        size: 10
        weight: Font.Bold
        color: Colors.secondary
    }
}
