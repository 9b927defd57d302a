import QtQuick
import Vebo

// The system permissions that the assistant needs, each with its state.
Column {
    id: list

    required property NotchActions actions
    // A new value reads the states afresh.
    property int tick: 0

    spacing: 6
    onTickChanged: permissions.refresh()

    PermissionRowsModel {
        id: permissions
        actions: list.actions
    }

    Repeater {
        model: permissions.rows

        Item {
            id: row

            required property var modelData
            required property int index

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
                    color: row.modelData.color
                }
                PlainText {
                    id: title
                    text: row.modelData.title
                    size: 12.5
                }
                PlainText {
                    anchors.verticalCenter: parent.verticalCenter
                    text: row.modelData.tag
                    size: 10
                    color: Colors.white(0.35)
                }
            }

            Chip {
                id: grant
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                visible: text
                text: row.modelData.grant
                onTapped: permissions.grant(row.index)
            }
        }
    }
}
