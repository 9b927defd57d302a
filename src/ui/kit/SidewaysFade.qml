import QtQuick
import Vebo

// Content that goes on beyond the left or right edge of a view fades into the black.
Item {
    id: fade

    required property Flickable view

    component Edge: Rectangle {
        required property bool hidesMore

        width: 30
        height: parent.height
        visible: hidesMore
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: Colors.black(0) }
            GradientStop { position: 0.85; color: "black" }
        }
    }

    parent: view
    anchors.fill: parent
    z: 1

    Edge {
        objectName: "sidewaysFade.before"
        rotation: 180
        hidesMore: fade.view.contentX > 2
    }
    Edge {
        objectName: "sidewaysFade.after"
        x: parent.width - width
        hidesMore: fade.view.contentX + fade.view.width < fade.view.contentWidth - 2
    }
}
