import QtQuick
import Vebo

// The line or two on the drip. They have their place from the start: while the drip grows it only
// uncovers them.
Item {
    id: drip

    required property string words
    required property bool grows // words being heard take each other's place without a transition
    required property real room  // between the wings; wider text stands lower, to keep clear of them

    clip: true
    onWordsChanged: {
        if (grows)
            label.text = words
        else
            change.restart()
    }

    Text {
        id: label
        objectName: "dripText"
        anchors.centerIn: parent
        anchors.verticalCenterOffset: contentWidth > drip.room ? (drip.height - height) / 2 - 3 : 0
        width: 492 // the widest drip's
        font: Type.font(13, Font.Medium)
        color: Colors.white(0.92)
        textFormat: Text.PlainText
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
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
