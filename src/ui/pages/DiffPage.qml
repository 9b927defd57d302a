import QtQuick
import Vebo

// The changes of a job, line by line.
Item {
    DiffViewModel { id: view }

    FadingList {
        id: lines
        anchors { fill: parent; bottomMargin: 8 }
        model: view.lines

        delegate: Rectangle {
            id: line

            required property var modelData

            objectName: "diffLine"
            width: lines.width
            height: words.height + 1
            color: modelData.background

            PlainText {
                id: words
                x: 6
                y: 0.5
                width: parent.width - 12
                text: line.modelData.text
                size: 10.5
                weight: line.modelData.isHeader ? Font.DemiBold : Font.Normal
                design: "monospaced"
                color: line.modelData.color
                wrapMode: Text.WrapAtWordBoundaryOrAnywhere
            }
        }
    }

    ScrollMark { view: lines }
}
