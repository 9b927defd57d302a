import QtQuick
import Vebo

// A text of a row, in the style that comes with it.
PlainText {
    required property var words

    text: words.text
    size: words.size
    weight: words.weight
    design: words.design
    color: words.color
    Accessible.name: words.spoken || text
    wrapMode: Text.Wrap
    maximumLineCount: words.lines || undefined
}
