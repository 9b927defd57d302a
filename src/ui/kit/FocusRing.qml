import QtQuick
import Vebo

// Shows where the keyboard is.
Loader {
    required property Item owner

    anchors.fill: owner
    active: owner.activeFocus
    z: 1
    sourceComponent: Rectangle {
        color: "transparent"
        border { width: 1.5; color: Colors.accent }
        radius: Math.min(height / 2, 12)
    }
}
