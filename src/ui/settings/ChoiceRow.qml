import QtQuick
import Vebo

NotchSegmented {
    required property var row

    options: row.shows.options
    selection: row.shows.value
    onEdited: value => row.act("edit", value)
}
