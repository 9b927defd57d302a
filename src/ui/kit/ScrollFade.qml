import QtQuick
import Vebo

// Content that goes on below the edge of a view fades into the black.
Rectangle {
    required property Flickable view
    readonly property bool moreBelow: view.contentY - view.originY + view.height < view.contentHeight - 2

    objectName: "scrollFade"
    parent: view
    y: view.height - height
    width: view.width
    height: Math.min(26, view.height)
    opacity: moreBelow ? 1 : 0
    visible: opacity > 0
    gradient: Gradient {
        GradientStop { position: 0; color: Colors.black(0) }
        GradientStop { position: 1; color: "black" }
    }

    Behavior on opacity {
        NumberAnimation { duration: 200; easing.type: Easing.OutQuad }
    }
}
