import QtQuick
import Vebo

// The brains that can answer.
PressableButton {
    id: badge

    required property var title

    objectName: "home.brains"
    label: title.brains
    visible: title.brains
    implicitWidth: Math.ceil(words.implicitWidth) + 29
    implicitHeight: words.height + 8

    Rectangle {
        anchors.fill: parent
        radius: height / 2
        color: Colors.white(0.07)
    }
    Dot {
        x: 9
        anchors.verticalCenter: parent.verticalCenter
        width: 6
        height: 6
        color: badge.title.brainsColor
    }
    PlainText {
        id: words
        anchors.verticalCenter: parent.verticalCenter
        x: 20
        text: badge.title.brains
        size: 11
        weight: Font.DemiBold
    }
}
