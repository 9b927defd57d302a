import QtQuick
import Vebo

// The user's mascot in the assistant's mood.
VeboMascot {
    objectName: "mascot"
    visible: opacity > 0 // a hidden mascot stands still
    kind: Settings.mascot
    mood: AppModel.notch.mascotMood
    brain: AppModel.brains.activeBrain
}
