import QtQuick
import Vebo

// All that the notch shows, on the fixed canvas of its window.
Item {
    id: root

    required property AppModel model
    required property size notch

    NotchContentModel {
        id: content
        model: root.model
        notch: root.notch
        canvas: Qt.size(root.width, root.height)
    }

    SprungLayout {
        id: sprung
        target: content.layout
    }

    LiquidSilhouette {
        objectName: "silhouette"
        anchors.fill: parent
        layout: sprung.current
    }

    NotchContent {
        anchors.fill: parent
        model: root.model
        notch: root.notch
        content: content
        moving: sprung.current
    }
}
