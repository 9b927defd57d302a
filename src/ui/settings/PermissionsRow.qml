import QtQuick
import Vebo

// The system permissions that Vebo needs, each with its state. Nobody tells when one comes or goes, so
// the page looks again while they are on show.
Column {
    id: list

    required property var row

    spacing: 6

    Timer {
        interval: 1500
        repeat: true
        running: list.visible
        onTriggered: list.row.act("look")
    }
    Repeater {
        model: list.row.shows.permissions.length

        Item {
            id: permission

            required property int index
            readonly property var shows: list.row.shows.permissions[index]

            objectName: "permission"
            width: list.width
            height: Math.max(title.height, grant.height)

            Row {
                anchors.verticalCenter: parent.verticalCenter
                spacing: 6

                Dot {
                    objectName: "dot"
                    anchors.verticalCenter: parent.verticalCenter
                    width: 7
                    height: 7
                    color: permission.shows.color
                }
                PlainText {
                    id: title
                    text: permission.shows.title
                    size: 12.5
                    Accessible.name: text + ", " + permission.shows.state
                }
                PlainText {
                    anchors.verticalCenter: parent.verticalCenter
                    text: permission.shows.tag
                    size: 10
                    color: Colors.white(0.35)
                }
            }
            Chip {
                id: grant
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                visible: text
                text: permission.shows.grant
                onTapped: list.row.act("grant", permission.index)
            }
        }
    }
}
