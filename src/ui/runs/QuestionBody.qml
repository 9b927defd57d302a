import QtQuick
import Vebo

// A question of an agent, with its options or a field for the answer.
Column {
    id: form

    required property PermissionCardModel request

    readonly property var question: request.question
    readonly property color tint: request.content.tint

    onQuestionChanged: field.text = "" // what was typed there was for another one

    spacing: 6

    PlainText {
        objectName: "question.header"
        width: parent.width
        text: form.question.header
        size: 9.5
        weight: Font.Bold
        tracking: 0.6
        color: Qt.alpha(form.tint, 0.9)
    }
    SelectableText {
        objectName: "question.text"
        width: parent.width
        paragraphs: form.question.text
    }
    Column {
        width: parent.width
        visible: form.question.options.length > 0
        spacing: 4

        Repeater {
            model: form.question.options

            OptionRow {
                required property var modelData

                option: modelData
                tint: form.tint
                severalMayBe: form.question.isMultiSelect
                isPicked: form.request.picked.includes(index)
                onTapped: form.request.choose(index)
            }
        }
    }
    NotchTextField {
        id: field
        objectName: "question.field"
        width: parent.width
        visible: form.question.options.length === 0
        placeholder: Words.of("Scrivi o di' la risposta…", "Type or say your answer…")
        size: 13
        inset: 10
        inner: 7
        radius: 9
        onSubmitted: form.request.send(text)
        onTouched: form.request.startTyping()
        onHasFocusChanged: {
            if (!hasFocus)
                form.request.stopTyping()
        }
    }
}
