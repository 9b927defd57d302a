import QtQuick
import Vebo

// A row that leads to another page.
PressableButton {
    id: link

    required property var row
    readonly property var shows: row.shows

    label: shows.title
    onTapped: row.act("tap")
    height: 36
    ground: Colors.white(0.05)
    corner: 11

    SymbolTile {
        id: icon
        anchors { left: parent.left; leftMargin: 10; verticalCenter: parent.verticalCenter }
        width: 24
        height: 24
        color: link.shows.tint

        Symbol {
            anchors.centerIn: parent
            name: link.shows.symbol
            size: 11
            weight: Font.Bold
        }
    }

    PlainText {
        id: words
        anchors { left: icon.right; leftMargin: 10 }
        anchors.verticalCenter: parent.verticalCenter
        text: link.shows.title
        size: 12.5
        weight: Font.Medium
        color: Colors.white(0.92)
    }

    PlainText {
        anchors { left: words.right; leftMargin: 28; right: arrow.left; rightMargin: 10 }
        anchors.verticalCenter: parent.verticalCenter
        horizontalAlignment: Text.AlignRight
        text: link.shows.value
        size: 11.5
        color: Colors.white(0.45)
    }

    Symbol {
        id: arrow
        anchors { right: parent.right; rightMargin: 10 }
        anchors.verticalCenter: parent.verticalCenter
        name: "chevron.right"
        size: 10
        weight: Font.Bold
        color: Colors.white(0.35)
    }
}
