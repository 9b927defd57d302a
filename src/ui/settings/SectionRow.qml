import QtQuick
import Vebo

// A card with a title above it.
Column {
    id: section

    required property var row

    spacing: 6

    PlainText {
        leftPadding: 4
        text: section.row.shows.title.toUpperCase()
        size: 9.5
        weight: Font.Bold
        tracking: 0.6
        color: Colors.white(0.4)
        Accessible.role: Accessible.Heading
    }

    Rectangle {
        width: section.width
        height: rows.height + 16
        radius: 13
        color: Colors.white(0.05)

        RowColumn {
            id: rows
            x: 8
            y: 8
            width: parent.width - 16
            list: section.row.rows
            spacing: 2
        }
    }
}
