import QtQuick
import Vebo

// Content that goes on beyond an edge of a view fades into the ground there. What the keyboard
// reaches comes out of it.
Item {
    id: fade

    required property Flickable view
    property color ground: "black"
    // As literals, since scripts are slow to find the values of enums.
    property int direction: Qt.Vertical
    readonly property int sideways: Qt.Horizontal
    readonly property bool isSideways: direction === sideways
    readonly property double before: isSideways ? view.contentX : view.contentY - view.originY
    readonly property double after: isSideways ? view.contentWidth - view.width - before
                                               : view.contentHeight - view.height - before

    component Edge: Rectangle {
        required property double hidden

        width: fade.isSideways ? Math.min(26, parent.width) : parent.width
        height: fade.isSideways ? parent.height : Math.min(26, parent.height)
        opacity: hidden > 2 ? 1 : 0
        visible: opacity > 0
        gradient: Gradient {
            orientation: fade.direction
            GradientStop { position: 0; color: Qt.alpha(fade.ground, 0) }
            GradientStop { position: 0.85; color: fade.ground }
        }

        Behavior on opacity {
            NumberAnimation { duration: 200; easing.type: Easing.OutQuad }
        }
    }

    objectName: "scrollFade"
    parent: view
    anchors.fill: parent
    z: 1

    FocusInView { view: fade.view }
    Edge {
        objectName: "scrollFade.before"
        rotation: 180
        hidden: fade.before
    }
    Edge {
        objectName: "scrollFade.after"
        x: parent.width - width
        y: parent.height - height
        hidden: fade.after
    }
}
