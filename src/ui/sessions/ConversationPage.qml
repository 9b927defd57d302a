import QtQuick
import Vebo

// A past session, from its end on, and the ways to go on with it.
Item {
    id: page

    visible: !view.isEmpty

    ConversationViewModel { id: view }
    TimeText {
        id: age
        date: view.content.updatedAt
    }

    Row {
        id: header
        spacing: 5

        ProviderMark {
            anchors.verticalCenter: parent.verticalCenter
            name: view.content.agent
            side: 11
        }
        PlainText {
            objectName: "conversation.project"
            width: Math.min(implicitWidth, page.width / 2)
            text: view.content.project
            size: 11
            weight: Font.DemiBold
            color: Colors.white(0.7)
        }
        PlainText {
            text: "·"
            size: 11
            color: Colors.white(0.3)
        }
        PlainText {
            objectName: "conversation.age"
            text: age.text
            size: 11
            color: Colors.white(0.4)
        }
    }

    // The last entry is its first row, at the bottom; a few entries stand at the top.
    FadingList {
        id: entries
        objectName: "conversation.entries"

        readonly property double room: footer.y - header.height - 16

        y: header.height + 8
        width: parent.width - 6
        height: Math.min(contentHeight, room)
        spacing: 10
        verticalLayoutDirection: ListView.BottomToTop
        cacheBuffer: 500
        model: view.entries

        delegate: EntryRow {
            width: entries.width
            agent: view.content.agent
            onToggled: view.entries.toggle(index)
            Component.onCompleted: view.sort(this)
        }
        footer: Column {
            width: entries.width
            bottomPadding: view.content.status || view.content.earlier ? 10 : 0

            Row {
                visible: view.content.status
                spacing: 7

                Spinner {
                    anchors.verticalCenter: parent.verticalCenter
                    width: 12
                    height: 12
                    visible: view.content.isLoading
                }
                PlainText {
                    objectName: "conversation.status"
                    text: view.content.status
                    size: 12
                    color: Colors.white(0.5)
                }
            }
            Chip {
                objectName: "conversation.earlier"
                anchors.horizontalCenter: parent.horizontalCenter
                visible: text
                symbol: "arrow.up"
                text: view.content.earlier
                onTapped: view.showAll()
            }
        }
    }

    ConversationFooter {
        id: footer
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; bottomMargin: 8 }
        view: view
        isTyping: AppModel.notch.composing
    }
}
