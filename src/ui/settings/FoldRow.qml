import QtQuick
import Vebo

Rectangle {
    id: fold

    required property var row
    readonly property var shows: row.shows

    height: header.height + Math.max(unfolded.value, 0)
    clip: unfolded.moving
    radius: 10
    color: Colors.white(shows.isOpen ? 0.06 : 0)

    SpringValue {
        id: unfolded
        target: fold.shows.isOpen ? details.height + 8 : 0
    }

    PlainButton {
        id: header
        objectName: fold.objectName + ".header"
        width: parent.width
        height: title.height + 10
        label: fold.shows.title
        onTapped: fold.row.act("tap")

        Symbol {
            id: sign
            anchors { left: parent.left; leftMargin: 6; verticalCenter: parent.verticalCenter }
            name: fold.shows.symbol
            size: 12
            color: fold.shows.color
        }
        PlainText {
            id: title
            anchors { left: sign.right; leftMargin: 8; verticalCenter: parent.verticalCenter }
            text: fold.shows.title
            size: 12.5
            weight: Font.Medium
            color: Colors.white(0.9)
        }
        PlainText {
            anchors { left: title.right; leftMargin: 8; right: arrow.left; rightMargin: 8 }
            anchors.baseline: title.baseline
            text: fold.shows.aside
            size: 10.5
            color: Colors.white(0.45)
        }
        Symbol {
            id: arrow
            anchors { right: parent.right; rightMargin: 6; verticalCenter: parent.verticalCenter }
            name: fold.shows.isOpen ? "chevron.up" : "chevron.down"
            size: 10
            color: Colors.white(0.4)
        }
    }

    RowColumn {
        id: details
        x: 6
        y: header.height
        width: parent.width - 12
        list: fold.row.rows
        spacing: 6
    }
}
