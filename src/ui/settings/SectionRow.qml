import QtQuick
import Vebo

NotchSection {
    id: section

    required property var row

    title: row.shows.title

    RowColumn {
        list: section.row.rows
        spacing: 2
    }
}
