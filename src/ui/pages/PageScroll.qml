import QtQuick
import Vebo

// A page's content; where `scrolls` is set, as high as it likes to be.
Flickable {
    id: scroll

    required property bool scrolls

    readonly property double endRoom: 10
    readonly property bool moreBelow: scrolls && contentY + height < contentHeight - 2

    signal contentMeasured(double height)

    function load(source, properties) { view.setSource(source, properties) }

    interactive: scrolls
    flickableDirection: Flickable.VerticalFlick
    contentHeight: scrolls ? view.height + endRoom : height

    Loader {
        id: view
        width: scroll.width
        height: scroll.scrolls && item ? item.implicitHeight : scroll.height
        onHeightChanged: {
            if (scroll.scrolls && item)
                scroll.contentMeasured(height + scroll.endRoom)
        }
    }

    // Content that goes on fades into the black.
    Rectangle {
        parent: scroll
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: 26
        opacity: scroll.moreBelow ? 1 : 0
        visible: opacity > 0
        gradient: Gradient {
            GradientStop { position: 0; color: Colors.black(0) }
            GradientStop { position: 1; color: "black" }
        }

        Behavior on opacity {
            NumberAnimation { duration: 200; easing.type: Easing.OutQuad }
        }
    }
}
