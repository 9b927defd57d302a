import QtQuick
import Vebo

// The user's mascot in the assistant's mood.
Item {
    id: root
    // In place of the assistant's own mood, unless it is empty.
    property string mood

    readonly property string shownMood: mood || AppModel.notch.mascotMood

    objectName: "mascot"
    visible: opacity > 0 // a hidden mascot stands still

    VeboMascot {
        anchors.fill: parent
        kind: Settings.mascot
        mood: root.shownMood
        tint: MascotTint.of(root.shownMood, AppModel.brains.activeBrain)
    }
}
