import QtQuick
import Vebo

// All that the notch shows, on the fixed canvas of its window.
Item {
    required property AppModel model
    required property Settings settings
    required property size notch

    Rectangle {
        objectName: "body"
        anchors.horizontalCenter: parent.horizontalCenter
        y: -radius
        width: parent.notch.width
        height: parent.notch.height + radius
        radius: 10
        color: "black"
    }
}
