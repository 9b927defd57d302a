import QtQuick

// The view of one of FadingRows.
Item {
    id: row

    required property QtObject rows
    required property int index
    required property var content
    required property bool isLeaving

    NumberAnimation on opacity {
        running: row.isLeaving
        to: 0
        duration: 600
        easing.type: Easing.OutQuad
        onFinished: row.rows.drop(row.index)
    }
}
