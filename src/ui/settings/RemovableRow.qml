import QtQuick
import Vebo

Rectangle {
    id: entry

    required property var row

    height: words.height + 14
    radius: 9
    color: Colors.white(0.05)

    PlainText {
        id: words
        objectName: "removable.text"
        x: 10
        y: 7
        width: remove.x - x
        text: entry.row.shows.text
        color: Colors.white(0.9)
        wrapMode: Text.Wrap
    }
    IconButton {
        id: remove
        objectName: "removable.remove"
        anchors.right: parent.right
        width: 30
        height: 29
        label: entry.row.shows.remove
        symbol: "xmark"
        size: 9
        ink: Colors.white(0.5)
        ground: "transparent"
        onTapped: entry.row.act("remove")
    }
}
