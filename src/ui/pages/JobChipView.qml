import QtQuick
import Vebo

// An agent's job, its project and how it stands.
PressableButton {
    id: chip

    required property var job

    readonly property color ink: Colors.white(0.7 + 0.3 * focus.value)

    objectName: "jobChip"
    label: job.name + ", " + job.detail
    implicitWidth: face.width + 18
    implicitHeight: name.height + 10
    Accessible.role: Accessible.RadioButton
    Accessible.checked: job.isFocused

    SpringValue {
        id: focus
        target: chip.job.isFocused ? 1 : 0
    }

    Rectangle {
        anchors.fill: parent
        radius: height / 2
        color: Colors.white(0.06 + 0.1 * focus.value)
        border.color: Colors.white(0.5 * focus.value)
        border.width: focus.value > 0 ? 1 : 0
    }
    Row {
        id: face
        anchors.centerIn: parent
        spacing: 5

        ProviderMark {
            anchors.verticalCenter: parent.verticalCenter
            name: chip.job.mark
            side: 11
            color: chip.ink
        }
        PlainText {
            id: name
            width: Math.min(implicitWidth, 200)
            text: chip.job.name
            size: 11
            weight: Font.DemiBold
            color: chip.ink
        }
        Symbol {
            objectName: "jobChip.terminal"
            anchors.verticalCenter: parent.verticalCenter
            visible: chip.job.isExternal
            name: "terminal"
            size: 8
            weight: Font.Bold
            color: Colors.white(0.5)
        }
        Dot {
            objectName: "jobChip.dot"
            anchors.verticalCenter: parent.verticalCenter
            visible: !chip.job.isRunning
            width: 6
            height: 6
            color: chip.job.color
        }
        Spinner {
            objectName: "jobChip.spinner"
            anchors.verticalCenter: parent.verticalCenter
            visible: chip.job.isRunning
            width: 10
            height: 10
        }
    }
}
