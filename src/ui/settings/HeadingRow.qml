import QtQuick
import Vebo

Item {
    id: heading

    required property var row

    height: title.height

    PlainText {
        id: title
        objectName: heading.objectName + ".title"
        text: heading.row.shows.title
        size: heading.row.shows.size
        weight: Font.Bold
        design: "rounded"
        Accessible.role: Accessible.Heading
    }
    PlainText {
        objectName: heading.objectName + ".aside"
        anchors { left: title.right; leftMargin: 8; baseline: title.baseline }
        text: heading.row.shows.aside
        size: 11
        weight: Font.DemiBold
        color: Colors.white(0.45)
    }
}
