import QtQuick
import Vebo

// The long form of a live answer, under the question and the short one.
Item {
    id: view

    readonly property var details: AppModel.stealth.details
    property bool isMade: false

    opacity: isMade && details ? 1 : 0
    Component.onCompleted: isMade = true

    Behavior on opacity {
        NumberAnimation { duration: view.details ? 180 : 120 }
    }

    Rectangle {
        anchors.fill: parent
        radius: 26
        color: "black"
    }

    Item {
        anchors { fill: parent; leftMargin: 24; rightMargin: 24; topMargin: 18; bottomMargin: 18 }
        visible: view.details !== undefined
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
                    mood: view.details?.done ? "idle" : "thinking"
                }
                PlainText {
                    objectName: "details.title"
                    anchors { left: mascot.right; leftMargin: 8; right: shortcut.left; rightMargin: 8 }
                    anchors.verticalCenter: parent.verticalCenter
                    text: view.details?.topic ?? Words.of("Dettagli", "Details")
                    size: 11.5
                    weight: Font.DemiBold
                    color: Colors.white(0.4)
                }
                PlainText {
                    id: shortcut
                    objectName: "details.shortcut"
                    anchors { right: close.left; rightMargin: 8; verticalCenter: parent.verticalCenter }
                    text: AppModel.stealth.detailsKey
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
                    label: Words.of("Chiudi", "Close")
                    onTapped: AppModel.actions?.toggleDetails()
                }
            }

            PlainText {
                objectName: "details.question"
                width: parent.width
                text: view.details?.question ?? ""
                size: 13
                color: Colors.secondary
                wrapMode: Text.Wrap
            }
            PlainText {
                objectName: "details.answer"
                width: parent.width
                text: view.details?.answer ?? ""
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
                    text: view.details?.text ?? ""
                }
                AIDust {
                    objectName: "details.dust"
                    visible: !view.details?.done
                    width: parent.width
                    height: 18
                    density: 70
                }
            }
        }

        ScrollFade { view: scroll }
    }
}
