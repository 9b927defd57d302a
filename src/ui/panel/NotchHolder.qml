import QtQuick
import Vebo

// What the notch shows, in the middle of a window that may be smaller than its canvas.
Item {
    property size canvas

    NotchRootView {
        anchors.horizontalCenter: parent.horizontalCenter
        width: parent.canvas.width
        height: parent.canvas.height
    }
}
