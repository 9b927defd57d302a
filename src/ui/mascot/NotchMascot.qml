import QtQuick
import Vebo

// The user's mascot in the assistant's mood.
Item {
    id: root
    required property AppModel model
    // In place of the assistant's own mood, unless it is empty.
    property string mood

    readonly property string shownMood: mood || model.notch.mascotMood

    objectName: "mascot"
    visible: opacity > 0 // a hidden mascot stands still

    VeboMascot {
        anchors.fill: parent
        kind: Settings.mascot
        mood: root.shownMood
        tint: MascotTint.of(root.shownMood, root.model.brains.activeBrain)
    }
}
