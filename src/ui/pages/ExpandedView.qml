import QtQuick
import Vebo

// The content of the open notch: a header beside the camera housing, the page, and a footer.
Item {
    id: root

    required property AppModel model
    required property Settings settings
    required property size notch

    ExpandedViewModel {
        id: view
        model: root.model
    }

    PageRouter {
        objectName: "page"
        anchors {
            fill: parent
            topMargin: root.notch.height + 8
            bottomMargin: footer.height + 12
            leftMargin: 18
            rightMargin: 18
        }
        model: root.model
        settings: root.settings
        heightAround: root.notch.height + 50
    }

    PageHeader {
        objectName: "header"
        width: parent.width
        height: root.notch.height
        model: root.model
        view: view
        settings: root.settings
        notchWidth: root.notch.width
    }

    PageFooter {
        id: footer
        objectName: "footer"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        anchors { leftMargin: 14; rightMargin: 14; bottomMargin: 12 }
        model: root.model
        view: view
        settings: root.settings
    }
}
