import QtQuick
import Vebo

// Shows how much of a long page is seen, and which part.
Rectangle {
    required property Flickable view

    anchors { right: view.right; rightMargin: -8 }
    y: view.y + view.visibleArea.yPosition * view.height
    width: 4
    height: Math.max(view.visibleArea.heightRatio * view.height, 20)
    visible: view.visibleArea.heightRatio < 1
    radius: 2
    color: Colors.white(0.2)
}
