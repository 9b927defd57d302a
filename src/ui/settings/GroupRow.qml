import QtQuick
import Vebo

Item {
    id: group

    required property var row
    readonly property int around: row.shows.around

    height: rows.height + 2 * around

    RowColumn {
        id: rows
        x: group.around
        y: group.around
        width: group.width - 2 * group.around
        list: group.row.rows
        spacing: group.row.shows.between
    }
}
