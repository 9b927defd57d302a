import QtQuick
import Vebo

// Content that goes on beyond the upper or lower edge of a view fades into the ground. What the
// keyboard reaches comes out of it.
Item {
    id: fade

    required property Flickable view
    property color ground: "black"
    readonly property double scrolled: view.contentY - view.originY
    readonly property bool moreBelow: scrolled + view.height < view.contentHeight - 2

    component Edge: Rectangle {
        required property bool hidesMore

        width: parent.width
        height: Math.min(26, parent.height)
        opacity: hidesMore ? 1 : 0
        visible: opacity > 0
        gradient: Gradient {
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

    FocusInView { view: fade.view }
    Edge {
        objectName: "scrollFade.top"
        rotation: 180
        hidesMore: fade.scrolled > 2
    }
    Edge {
        objectName: "scrollFade.bottom"
        y: parent.height - height
        hidesMore: fade.moreBelow
    }
}
