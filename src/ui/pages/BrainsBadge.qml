import QtQuick
import Vebo

// The brains that can answer.
PressableButton {
    id: badge

    objectName: "home.brains"
    label: AppModel.brains.brainBadge
    visible: label
    implicitWidth: Math.ceil(words.implicitWidth) + 29
    implicitHeight: words.height + 8
    ground: Colors.white(0.07)
    corner: height / 2

    Dot {
        x: 9
        anchors.verticalCenter: parent.verticalCenter
        width: 6
        height: 6
        color: AppModel.brains.hasUpperBrain ? Colors.green : Colors.orange
    }
    PlainText {
        id: words
        anchors.verticalCenter: parent.verticalCenter
        x: 20
        text: badge.label
        size: 11
        weight: Font.DemiBold
    }
}
