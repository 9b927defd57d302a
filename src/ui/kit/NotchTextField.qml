import QtQuick
import Vebo

// One line to type into. Return, or a call of `submit`, hands over what was typed.
Rectangle {
    id: field

    property alias text: input.text
    required property string placeholder
    property double size: 14
    property double inset: 12 // on the left and right
    property double inner: 9 // above and below
    property bool takesKeyboard: false // once it is there
    readonly property bool hasFocus: input.activeFocus

    signal submitted
    signal touched

    function touch() {
        input.forceActiveFocus()
        touched()
    }

    implicitHeight: input.height + 2 * inner
    radius: 12
    color: Colors.white(0.08)

    Timer {
        running: field.takesKeyboard
        interval: 150
        onTriggered: input.forceActiveFocus()
    }
    TapHandler { onTapped: field.touch() }
    TextInput {
        id: input
        objectName: field.objectName + ".input"
        anchors { left: parent.left; right: parent.right; margins: field.inset }
        anchors.verticalCenter: parent.verticalCenter
        clip: true
        font: Type.font(field.size)
        color: "white"
        activeFocusOnTab: true
        selectionColor: Colors.accent
        selectedTextColor: "white"
        onAccepted: field.submitted()
        Accessible.role: Accessible.EditableText
        Accessible.name: field.placeholder

        // The input itself would tell the desktop what is marked in it. Then nothing is marked any
        // more in the program that the request is about.
        MouseArea {
            anchors.fill: parent
            cursorShape: Qt.IBeamCursor
            onPressed: event => {
                field.touch()
                input.cursorPosition = input.positionAt(event.x)
            }
            onPositionChanged: event => input.moveCursorSelection(input.positionAt(event.x))
            onDoubleClicked: input.selectWord()
        }
    }
    PlainText {
        anchors.fill: input
        visible: !input.text && !input.preeditText
        text: field.placeholder
        size: field.size
        color: Colors.white(0.3)
        Accessible.ignored: true
    }
}
