import QtQuick
import Vebo

// A past session: its agent, what it was about and when it was.
PressableButton {
    id: row

    required property var session

    objectName: "session"
    label: session.title
    width: ListView.view ? ListView.view.width : 0
    height: words.height + 14
    ground: Colors.white(0.05)

    TimeText {
        id: age
        date: row.session.updatedAt
    }

    ProviderMark {
        id: agent
        x: 10
        anchors.verticalCenter: parent.verticalCenter
        name: row.session.agent
        side: 13
    }
    Column {
        id: words
        anchors { left: agent.right; leftMargin: 9; right: sign.left; rightMargin: 8 }
        anchors.verticalCenter: parent.verticalCenter
        spacing: 1

        PlainText {
            objectName: "session.title"
            width: parent.width
            text: row.session.title
            weight: Font.DemiBold
            color: Colors.white(0.92)
        }
        Row {
            spacing: 4

            PlainText {
                objectName: "session.project"
                width: Math.min(implicitWidth, words.width / 2)
                text: row.session.project
                size: 10
                color: Colors.white(0.6)
            }
            PlainText {
                visible: row.session.project
                text: "·"
                size: 10
                color: Colors.white(0.4)
            }
            PlainText {
                objectName: "session.age"
                text: age.text
                size: 10
                color: Colors.white(0.4)
            }
        }
    }
    Symbol {
        id: sign
        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        name: "chevron.right"
        size: 9
        weight: Font.Bold
        color: Colors.white(0.3)
    }
}
