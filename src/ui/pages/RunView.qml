import QtQuick
import Vebo

// One run of an agent.
Item {
    id: view

    required property RunViewModel run
    required property NotchActions actions

    PlainText {
        objectName: "run.prompt"
        width: parent.width
        text: view.run.prompt
        weight: Font.Medium
        color: Colors.white(0.45)
        elide: Text.ElideRight
    }
}
