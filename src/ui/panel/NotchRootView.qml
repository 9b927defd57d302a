import QtQuick

// All that the notch shows, on the fixed canvas of its window.
Item {
    Rectangle {
        objectName: "body"
        anchors.horizontalCenter: parent.horizontalCenter
        y: -radius
        width: 190
        height: 32 + radius
        radius: 10
        color: "black"
    }
}
