import QtQuick
import Vebo

// Nobody tells when a permission comes or goes, so the row looks while it is on show.
PermissionRows {
    id: permissions

    required property var row

    actions: row.shows.actions

    Timer {
        interval: 1500
        repeat: true
        running: permissions.visible
        onTriggered: ++permissions.tick
    }
}
