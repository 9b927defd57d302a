import QtQuick
import Vebo

// A project that agents have worked on lately.
PressableButton {
    id: row

    required property var project

    objectName: "projectRow"
    label: project.name
    width: parent.width
    height: name.height + 12
    ground: Colors.white(row.project.isFocused ? 0.12 : 0.05)

    TimeText {
        id: age
        date: row.project.lastActivity
    }

    Row {
        id: agents
        x: 10
        anchors.verticalCenter: parent.verticalCenter
        width: Math.max(implicitWidth, 14)
        spacing: 4

        Repeater {
            model: row.project.agents

            ProviderMark {
                required property string modelData

                name: modelData
                side: 12
            }
        }
    }
    PlainText {
        id: name
        anchors { left: agents.right; leftMargin: 8; right: focus.left; rightMargin: 8 }
        anchors.verticalCenter: parent.verticalCenter
        text: row.project.name
        weight: Font.DemiBold
        color: Colors.white(0.92)
    }
    Symbol {
        id: focus
        anchors { right: time.left; rightMargin: 8; verticalCenter: parent.verticalCenter }
        visible: row.project.isFocused
        name: "scope"
        size: 10
        weight: Font.Bold
    }
    PlainText {
        id: time
        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        text: age.text
        size: 10
        color: Colors.white(0.45)
    }
}
