import QtQuick
import Vebo

// The content of the open notch: a header beside the camera housing, the page, and a footer.
Item {
    id: root

    // How much taller the open notch is than its page.
    readonly property double heightAround: AppModel.notch.size.height + 8 + footer.height + 12

    ExpandedViewModel { id: view }

    // The footer goes with the notch when the next page has another height.
    SpringValue {
        id: bottom
        target: root.height
        spring: NotchMotion.page
    }

    PageRouter {
        objectName: "page"
        x: 18
        y: AppModel.notch.size.height + 8
        width: parent.width - 36
        height: footer.y - y
        pageHeight: root.height - root.heightAround
        heightAround: root.heightAround
    }

    PageHeader {
        objectName: "header"
        width: parent.width
        height: AppModel.notch.size.height
        view: view
    }

    PageFooter {
        id: footer
        objectName: "footer"
        x: 14
        y: bottom.value - height - 12
        width: parent.width - 28
        view: view
    }
    MouseArea {
        objectName: "settling"
        anchors { fill: parent; topMargin: AppModel.notch.size.height }
        enabled: AppModel.notch.isSettling
    }
    Chip {
        objectName: "copySelection"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: footer.top; bottomMargin: 4 }
        visible: TextSelection.isReady
        symbol: "doc.on.doc"
        text: Words.of("Copia", "Copy")
        filled: true
        onTapped: TextSelection.copy()
    }
}
