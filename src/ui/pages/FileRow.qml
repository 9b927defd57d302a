import QtQuick
import Vebo

// A file with its number, by which the user can also ask for it.
PressableButton {
    id: row

    required property int index
    required property var file

    objectName: "file"
    label: index + 1 + ", " + file.name
    width: ListView.view ? ListView.view.width : 0
    height: words.height + 12
    ground: Colors.white(0.05)

    PlainText {
        id: number
        x: 10
        anchors.verticalCenter: parent.verticalCenter
        width: 12
        text: row.index + 1
        size: 10
        weight: Font.Bold
        design: "rounded"
        color: Colors.white(0.5)
    }
    FileIcon {
        id: icon
        anchors { left: number.right; leftMargin: 8; verticalCenter: parent.verticalCenter }
        width: 18
        height: 18
        path: row.file.path
    }
    Column {
        id: words
        anchors { left: icon.right; leftMargin: 8; right: time.left; rightMargin: 8 }
        anchors.verticalCenter: parent.verticalCenter
        spacing: 1

        PlainText {
            width: parent.width
            text: row.file.name
            weight: Font.DemiBold
            color: Colors.white(0.92)
            elide: Text.ElideMiddle
        }
        PlainText {
            width: parent.width
            text: row.file.path.split("/").slice(-2)[0]
            size: 10
            color: Colors.white(0.45)
        }
    }
    Loader {
        id: time
        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        active: row.file.lastUsed !== undefined
        sourceComponent: PlainText {
            text: age.text
            size: 10
            color: Colors.white(0.45)

            TimeText {
                id: age
                date: row.file.lastUsed
            }
        }
    }
}
