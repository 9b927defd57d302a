import QtQuick
import Vebo

// The ways to go on with a past session: by voice, by typing here, and in a terminal.
Item {
    id: footer

    required property ConversationViewModel view
    required property bool isTyping

    implicitHeight: isTyping ? typing.height : ways.height

    Row {
        id: ways
        visible: !footer.isTyping
        spacing: 6

        Chip {
            objectName: "conversation.voiceChip"
            symbol: "mic.fill"
            text: Words.of("Continua a voce", "Continue by voice")
            filled: true
            onTapped: footer.view.continueByVoice()
        }
        Chip {
            objectName: "conversation.typeChip"
            symbol: "keyboard"
            text: Words.of("Scrivi", "Type")
            onTapped: footer.view.startTyping()
        }
    }
    Chip {
        objectName: "conversation.terminalChip"
        anchors.right: parent.right
        visible: !footer.isTyping
        symbol: "terminal"
        text: Words.of("Terminale", "Terminal")
        onTapped: footer.view.openTerminal()
    }

    Loader {
        id: typing
        width: parent.width
        active: footer.isTyping
        sourceComponent: Row {
            spacing: 8

            NotchTextField {
                id: field
                objectName: "conversation.field"
                takesKeyboard: true
                width: parent.width - close.width - send.width - 16
                placeholder: Words.of("Continua questa conversazione…", "Continue this conversation…")
                size: 13
                inset: 10
                inner: 7
                radius: 9
                onSubmitted: footer.view.send(text)
            }
            IconButton {
                id: close
                objectName: "conversation.closeField"
                anchors.verticalCenter: parent.verticalCenter
                symbol: "xmark"
                label: Words.of("Chiudi", "Close")
                onTapped: footer.view.stopTyping()
            }
            Chip {
                id: send
                objectName: "conversation.sendChip"
                anchors.verticalCenter: parent.verticalCenter
                symbol: "arrow.up"
                text: Words.of("Invia", "Send")
                filled: true
                dimmed: !field.text.trim()
                onTapped: footer.view.send(field.text)
            }
        }
    }
}
