import QtQuick
import Vebo

// A long text without marks, of which words can be selected.
SectionColumn {
    id: view

    required property string text
    required property font font
    required property color color
    // Code has colours for some of its lines.
    property bool isCode: false
    property string language
    property bool isDiff: false

    sections: LineSections {
        text: view.text
        font: view.font
        color: view.color
        isCode: view.isCode
        language: view.language
        isDiff: view.isDiff
    }
    textItem: SelectableText { wraps: view.wraps }
}
