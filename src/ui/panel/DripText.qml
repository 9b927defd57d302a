import QtQuick
import Vebo

// The line or two on the drip. They have their place from the start: while the drip grows it only
// uncovers them.
Item {
    id: drip

    required property string words
    required property bool grows // words being heard take each other's place without a transition

    clip: true
    onWordsChanged: {
        if (grows)
            label.text = words
        else
            change.restart()
    }

    PlainText {
        id: label
        objectName: "dripText"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        anchors.bottomMargin: lineCount > 1 ? 4 : 9
        width: 492 // the widest drip's
        size: 13
        weight: Font.Medium
        color: Colors.white(0.92)
        wrapMode: Text.Wrap
        maximumLineCount: 2
        horizontalAlignment: Text.AlignHCenter
        Component.onCompleted: text = drip.words
    }

    SequentialAnimation {
        id: change
        NumberAnimation { target: label; property: "opacity"; to: 0; duration: 80; easing.type: Easing.InQuad }
        ScriptAction { script: label.text = drip.words }
        PauseAnimation { duration: 40 }
        NumberAnimation { target: label; property: "opacity"; to: 1; duration: 180; easing.type: Easing.OutQuad }
    }
}
