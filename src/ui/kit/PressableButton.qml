import QtQuick
import Vebo

// A button that gives way under the finger.
PlainButton {
    id: button

    property color ground: "transparent" // that it stands on
    property double corner: 9

    scale: 1 - 0.03 * press.value
    opacity: 1 - 0.2 * press.value

    SpringValue {
        id: press
        target: button.pressed ? 1 : 0
    }

    Rectangle {
        anchors.fill: parent
        radius: button.corner
        color: button.ground
    }
}
