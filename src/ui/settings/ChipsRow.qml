import QtQuick
import Vebo

Item {
    id: line

    required property var row

    height: Math.max(first.height, last.height)

    RowChips {
        id: first
        row: line.row
        chips: line.row.shows.left
    }
    RowChips {
        id: last
        anchors.right: parent.right
        row: line.row
        chips: line.row.shows.right
    }
}
