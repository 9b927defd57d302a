import QtQuick
import Vebo

// The command or the file that an agent asks for; opened it also shows what it does there.
Rectangle {
    id: box

    required property var content
    required property bool isOpen

    signal toggled

    property bool wasToggled: false // its height moves from then on

    height: wasToggled ? place.value : place.target
    clip: true
    radius: 8
    color: Colors.white(0.06)

    SpringValue {
        id: place
        target: words.height + 16 + (more.showsLabel ? 10 : 0)
    }
    Column {
        id: words
        x: 8
        y: 8
        width: parent.width - 16
        spacing: 6

        SelectableText {
            id: summary
            objectName: "permissionCard.summary"
            width: parent.width
            paragraphs: box.content.summary
            maximumLines: box.isOpen || box.content.isDestructive ? 0 : 3
        }
        LinesView {
            objectName: "permissionCard.detail"
            visible: box.content.detail && box.isOpen
            width: parent.width
            text: visible ? box.content.detail : ""
            font: Type.font(11, Font.Normal, "monospaced")
            color: Colors.white(0.75)
            isDiff: true
        }
    }

    MoreButton {
        id: more
        visible: box.content.detail || summary.isCut || box.isOpen
        content: box.content
        isOpen: box.isOpen
        showsLabel: summary.isCut
        onTapped: {
            box.wasToggled = true
            box.toggled()
        }
    }
}
