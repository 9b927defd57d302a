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
        target: words.height + 16
        spring: NotchMotion.control
    }
    Column {
        id: words
        x: 8
        y: 8
        width: parent.width - 16
        spacing: 6

        SelectableText {
            objectName: "permissionCard.summary"
            width: parent.width
            paragraphs: box.content.summary
            maximumLines: box.isOpen ? 12 : 3
        }
        Flickable {
            id: detail
            objectName: "permissionCard.detail"
            visible: box.content.detail && box.isOpen
            width: parent.width
            height: Math.min(contentHeight, 120)
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            contentHeight: lines.height

            LinesView {
                id: lines
                width: parent.width
                text: box.content.detail
                font: Type.font(11, Font.Normal, "monospaced")
                color: Colors.white(0.75)
                isDiff: true
            }
        }
    }

    PressableButton {
        objectName: "permissionCard.more"
        anchors { right: parent.right; bottom: parent.bottom }
        visible: box.content.detail
        width: 20
        height: 18
        label: box.isOpen ? box.content.less : box.content.more
        onTapped: {
            box.wasToggled = true
            box.toggled()
        }

        Symbol {
            anchors.centerIn: parent
            name: box.isOpen ? "chevron.up" : "chevron.down"
            size: 9
            weight: Font.Bold
            color: Colors.white(0.5)
        }
    }
}
