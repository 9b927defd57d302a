import QtQuick
import Vebo

// A table, which scrolls sideways when it is wider than the page.
Rectangle {
    id: table

    required property var paragraphs
    required property int columns

    implicitHeight: grid.height + 20
    radius: 9
    color: Colors.white(0.04)

    SidewaysScroll {
        anchors.fill: parent
        contentWidth: grid.width + 20

        SelectableText {
            id: grid
            objectName: "table"
            x: 10
            y: 10
            wraps: false
            columns: table.columns
            paragraphs: table.paragraphs
        }
    }
}
