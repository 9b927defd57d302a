import QtQuick
import Vebo

// What Vebo has answered last, to be read again or copied.
Rectangle {
    id: root

    readonly property string text: AppModel.voice.lastAnswer

    objectName: "home.answer"
    implicitHeight: answer.height + copy.height + 26
    radius: 11
    color: Colors.white(0.05)

    MarkdownView {
        id: answer
        x: 12
        y: 10
        width: parent.width - 24
        text: root.text
        size: 12.5
    }
    Chip {
        id: copy
        objectName: "home.copyAnswer"
        anchors { right: parent.right; rightMargin: 10; bottom: parent.bottom; bottomMargin: 8 }
        symbol: copied.running ? "checkmark" : "doc.on.doc"
        text: Words.of("Copia", "Copy")
        onTapped: {
            TextSelection.copy(root.text)
            copied.restart()
        }

        Timer {
            id: copied
            interval: 1400
        }
    }
}
