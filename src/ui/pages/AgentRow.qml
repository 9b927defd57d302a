import QtQuick
import Vebo

// A job that an agent is doing.
PressableButton {
    id: row

    required property var job

    objectName: "agentRow"
    label: job.name + ", " + job.detail
    width: parent.width
    height: name.height + 14
    ground: Colors.white(0.06)

    ProviderMark {
        id: mark
        x: 10
        anchors.verticalCenter: parent.verticalCenter
        name: row.job.mark
        side: 12
    }
    PlainText {
        id: name
        anchors { left: mark.right; leftMargin: 8; verticalCenter: parent.verticalCenter }
        width: Math.min(implicitWidth, parent.width / 2)
        text: row.job.name
        weight: Font.DemiBold
        color: Colors.white(0.92)
    }
    PlainText {
        anchors { left: name.right; leftMargin: 8; right: parent.right; rightMargin: 32 }
        anchors.verticalCenter: parent.verticalCenter
        text: row.job.detail
        size: 11.5
        color: Colors.white(0.5)
    }
    Dot {
        objectName: "agentRow.waiting"
        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        visible: row.job.isWaiting
        width: 7
        height: 7
        color: row.job.color
    }
    Spinner {
        objectName: "agentRow.spinner"
        anchors { horizontalCenter: parent.right; horizontalCenterOffset: -15 }
        anchors.verticalCenter: parent.verticalCenter
        visible: row.job.isRunning
        width: 12
        height: 12
    }
}
