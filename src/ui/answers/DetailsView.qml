import QtQuick
import Vebo

// The long form of a live answer, under the question and the short one.
Item {
    DetailsViewModel { id: view }

    Rectangle {
        anchors.fill: parent
        radius: 26
        color: "black"
    }

    Item {
        anchors { fill: parent; leftMargin: 24; rightMargin: 24; topMargin: 18; bottomMargin: 18 }
        visible: view.isThere
        clip: true

        Column {
            id: head
            width: parent.width
            spacing: 10

            Item {
                width: parent.width
                height: close.height

                NotchMascot {
                    id: mascot
                    anchors.verticalCenter: parent.verticalCenter
                    width: 22
                    height: 22
                    mood: view.isDone ? "idle" : "thinking"
                }
                PlainText {
                    objectName: "details.title"
                    anchors { left: mascot.right; leftMargin: 8; right: shortcut.left; rightMargin: 8 }
                    anchors.verticalCenter: parent.verticalCenter
                    text: view.title
                    size: 11.5
                    weight: Font.DemiBold
                    color: Colors.white(0.4)
                    elide: Text.ElideRight
                }
                PlainText {
                    id: shortcut
                    objectName: "details.shortcut"
                    anchors { right: close.left; rightMargin: 8; verticalCenter: parent.verticalCenter }
                    text: view.shortcut
                    size: 10.5
                    weight: Font.Medium
                    design: "rounded"
                    color: Colors.white(0.4)
                }
                IconButton {
                    id: close
                    objectName: "details.close"
                    anchors.right: parent.right
                    symbol: "xmark"
                    label: view.closeLabel
                    onTapped: view.close()
                }
            }

            PlainText {
                objectName: "details.question"
                width: parent.width
                text: view.question
                size: 13
                color: Colors.secondary
                wrapMode: Text.Wrap
            }
            PlainText {
                objectName: "details.answer"
                width: parent.width
                text: view.answer
                size: 15
                weight: Font.Medium
                wrapMode: Text.Wrap
            }
        }

        Rectangle {
            id: divider
            anchors { top: head.bottom; topMargin: 12 }
            width: parent.width
            height: 1
            color: Colors.white(0.08)
        }

        Flickable {
            id: scroll
            anchors { top: divider.bottom; topMargin: 12; bottom: parent.bottom }
            width: parent.width
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            contentHeight: explanation.height

            Column {
                id: explanation
                width: scroll.width
                spacing: 8

                MarkdownView {
                    objectName: "details.text"
                    width: parent.width
                    text: view.text
                }
                AIDust {
                    objectName: "details.dust"
                    visible: !view.isDone
                    width: parent.width
                    height: 18
                    density: 70
                }
            }
        }

        ScrollFade { view: scroll }
    }
}
