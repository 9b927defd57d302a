import QtQuick
import Vebo

// Rows below each other. Each row's view gets its Loader as `row`: it reads `row.shows` and tells
// `row.act` what the user does.
Column {
    id: column

    required property RowList list

    width: parent.width

    Repeater {
        model: column.list

        Loader {
            id: loader

            required property string view
            required property string name
            required property var shows
            required property RowList rows

            function act(action, value) { column.list.act(name, action, value) }

            width: column.width
            Component.onCompleted: setSource(view + "Row.qml", { row: loader, objectName: name })
        }
    }
}
