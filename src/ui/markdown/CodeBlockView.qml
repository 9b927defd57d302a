import QtQuick
import Vebo

// Code with its language and a button that copies it. Long lines scroll sideways.
Rectangle {
    id: block

    required property string language
    required property string code
    property double size: 13

    implicitHeight: lines.y + lines.height + 9 + area.y
    radius: 9
    color: Colors.white(0.06)
    border.color: Colors.white(0.08)
    border.width: 0.5

    PlainText {
        objectName: "codeBlock.language"
        x: 10
        y: 4 + (18 - height) / 2
        width: copy.x - 16
        text: block.language || "code"
        size: 10
        weight: Font.DemiBold
        design: "monospaced"
        color: Colors.white(0.4)
    }

    IconButton {
        id: copy
        objectName: "codeBlock.copy"
        anchors { right: parent.right; rightMargin: 6 }
        y: 4
        z: 1 // its hint lies over the code
        width: 18
        height: 18
        label: Words.of("Copia", "Copy")
        symbol: copied.running ? "checkmark" : "doc.on.doc"
        size: 10
        weight: Font.DemiBold
        ink: copied.running ? Colors.green : Colors.white(0.55)
        ground: "transparent"
        onTapped: {
            TextSelection.copy(block.code)
            if (!copied.running)
                copied.start()
        }

        Hint {
            text: copy.label
            stage: block
        }
        Timer {
            id: copied
            interval: 1400
        }
    }

    SidewaysScroll {
        id: area
        y: 22
        width: parent.width
        height: parent.height - y
        contentWidth: lines.width + 20

        LinesView {
            id: lines
            objectName: "codeBlock.code"
            x: 10
            y: 2
            text: block.code
            font: Type.font(block.size - 1.5, Font.Normal, "monospaced")
            color: Colors.white(0.88)
            wraps: false
            isCode: true
            language: block.language
        }
    }
}
