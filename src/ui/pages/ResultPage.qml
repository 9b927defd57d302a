import QtQuick
import Vebo

// A text that Vebo has written for the user, to copy or to take over.
Item {
    Flickable {
        id: scroll
        anchors { left: parent.left; right: parent.right; top: parent.top }
        anchors { bottom: controls.top; bottomMargin: 10 }
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        contentHeight: answer.active ? answer.height : text.height

        LinesView {
            id: text
            objectName: "result.text"
            visible: !answer.active
            width: parent.width
            text: visible ? AppModel.everyday.resultText : ""
            font: Type.font(13)
            color: Colors.white(0.92)
        }
        Loader {
            id: answer
            width: parent.width
            active: AppModel.everyday.resultIsMarkdown
            sourceComponent: MarkdownView {
                objectName: "result.answer"
                text: AppModel.everyday.resultText
            }
        }
    }

    ScrollFade { view: scroll }

    // The open notch shows no toast, so the page tells what came of Copy.
    PlainText {
        objectName: "result.notice"
        anchors { left: parent.left; right: controls.left; rightMargin: 10 }
        anchors.verticalCenter: controls.verticalCenter
        text: AppModel.notch.toast?.text ?? ""
        size: 11
        weight: Font.Medium
        color: AppModel.notch.toast?.isError ? Colors.orange : Colors.green
        horizontalAlignment: Text.AlignRight
    }

    Row {
        id: controls
        anchors { right: parent.right; bottom: parent.bottom }
        spacing: 8

        Chip {
            objectName: "result.copyChip"
            symbol: "doc.on.doc"
            text: Words.of("Copia", "Copy")
            onTapped: AppModel.actions?.copyResult()
        }
        Chip {
            objectName: "result.replaceChip"
            visible: AppModel.everyday.resultCanInsert
            symbol: "text.insert"
            text: Words.of("Sostituisci", "Replace")
            filled: true
            onTapped: AppModel.actions?.insertResult()
        }
    }
}
