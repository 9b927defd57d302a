import QtQuick
import Vebo

// The plan that an agent proposes. Of a long one it shows the beginning, until it is opened.
Rectangle {
    id: box

    required property var content
    required property bool isOpen

    signal toggled

    readonly property bool isLong: words.height + 20 > 210

    height: !isLong ? words.height + 20 : isOpen ? words.height + 20 + more.height : 210
    radius: 8
    color: Colors.white(0.05)

    Item {
        anchors { fill: parent; bottomMargin: box.isLong ? more.height + 2 : 0 }
        clip: true

        MarkdownView {
            id: words
            objectName: "permissionCard.plan"
            x: 10
            y: 10
            width: parent.width - 20
            text: box.content.plan
            size: 12
        }
    }
    MoreButton {
        id: more
        visible: box.isLong
        content: box.content
        isOpen: box.isOpen
        showsLabel: true
        onTapped: box.toggled()
    }
}
