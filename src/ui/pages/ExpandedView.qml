import QtQuick
import Vebo

// The content of the open notch: a header beside the camera housing, the page, and a footer.
Item {
    id: root

    required property AppModel model
    required property size notch

    // How much taller the open notch is than its page.
    readonly property double heightAround: notch.height + 8 + footer.height + 12

    ExpandedViewModel {
        id: view
        model: root.model
    }

    // The footer goes with the notch when the next page has another height.
    SpringValue {
        id: bottom
        target: root.height
        spring: NotchMotion.page
    }

    PageRouter {
        objectName: "page"
        x: 18
        y: root.notch.height + 8
        width: parent.width - 36
        height: footer.y - y
        pageHeight: root.height - root.heightAround
        model: root.model
        onContentMeasured: (page, height) => root.model.notch.fit(page, height + root.heightAround)
    }

    PageHeader {
        objectName: "header"
        width: parent.width
        height: root.notch.height
        model: root.model
        view: view
        notchWidth: root.notch.width
    }

    PageFooter {
        id: footer
        objectName: "footer"
        x: 14
        y: bottom.value - height - 12
        width: parent.width - 28
        model: root.model
        view: view
    }
    MouseArea {
        objectName: "settling"
        anchors { fill: parent; topMargin: root.notch.height }
        enabled: root.model.notch.isSettling
    }
    Chip {
        objectName: "copySelection"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: footer.top; bottomMargin: 4 }
        visible: TextSelection.isReady
        symbol: "doc.on.doc"
        text: TextSelection.copyLabel
        filled: true
        onTapped: TextSelection.copy()
    }
}
