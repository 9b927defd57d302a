import QtQuick
import Vebo

// A field for the answer to what Vebo has asked.
Column {
    id: page

    readonly property bool isAsked: AppModel.notch.replyPrompt // else the user asks

    function send() {
        const text = field.text.trim()
        if (!text)
            return
        if (AppModel.actions) {
            AppModel.notch.collapse()
            AppModel.actions.handleUtterance(text)
        }
        field.text = ""
    }

    spacing: 10

    Row {
        objectName: "reply.prompt"
        visible: page.isAsked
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
            maximumLineCount: 14
        }
    }

    NotchTextField {
        id: field
        objectName: "reply.field"
        takesKeyboard: true
        width: page.width
        placeholder: page.isAsked ? Words.of("Scrivi la tua risposta…", "Type your reply…")
                                  : Words.of("Scrivi una richiesta…", "Type a request…")
        text: AppModel.notch.replyDraft
        onTextChanged: AppModel.notch.replyDraft = text
        onSubmitted: page.send()
    }

    Item {
        width: page.width
        height: stop.height

        Chip {
            id: stop
            objectName: "reply.stopChip"
            visible: page.isAsked
            symbol: "stop.fill"
            text: "Stop"
            tint: Colors.white(0.6)
            onTapped: AppModel.actions?.stopConversation()
        }
        Row {
            anchors.right: parent.right
            spacing: 8

            Chip {
                objectName: "reply.skipChip"
                visible: page.isAsked
                text: Words.of("Salta", "Skip")
                onTapped: AppModel.actions?.skipReply()
            }
            Chip {
                objectName: "reply.sendChip"
                symbol: "arrow.up"
                text: Words.of("Invia", "Send")
                filled: true
                dimmed: !field.text.trim()
                onTapped: page.send()
            }
        }
    }
}
