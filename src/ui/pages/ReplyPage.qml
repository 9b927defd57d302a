import QtQuick
import Vebo

// A field for the answer to what Vebo has asked.
Column {
    id: page

    function send() {
        if (view.send(field.text))
            field.text = ""
    }

    spacing: 10

    ReplyViewModel { id: view }

    Row {
        objectName: "reply.prompt"
        visible: AppModel.notch.replyPrompt
        spacing: 8

        NotchMascot {
            width: 20
            height: 20
            mood: "speaking"
        }
        PlainText {
            width: page.width - 28
            text: AppModel.notch.replyPrompt
            color: Colors.secondary
            wrapMode: Text.Wrap
            maximumLineCount: 3
            elide: Text.ElideRight
        }
    }

    NotchTextField {
        id: field
        objectName: "reply.field"
        width: page.width
        placeholder: view.placeholder
        text: AppModel.notch.replyDraft
        onTextChanged: AppModel.notch.replyDraft = text
        onSubmitted: page.send()

        Timer {
            running: true
            interval: 150
            onTriggered: field.focusInput()
        }
    }

    Item {
        width: page.width
        height: stop.height

        Chip {
            id: stop
            objectName: "reply.stopChip"
            visible: view.isAsked
            symbol: "stop.fill"
            text: "Stop"
            tint: Colors.white(0.6)
            onTapped: view.stop()
        }
        Row {
            anchors.right: parent.right
            spacing: 8

            Chip {
                objectName: "reply.skipChip"
                visible: view.isAsked
                text: view.skipLabel
                onTapped: view.skip()
            }
            Chip {
                objectName: "reply.sendChip"
                symbol: "arrow.up"
                text: view.sendLabel
                filled: true
                dimmed: !field.text.trim()
                onTapped: page.send()
            }
        }
    }
}
