import QtQuick

// Loads its view while it is shown: it fades in after a moment, and out at once.
Loader {
    id: loader

    required property bool shown
    property int delay: 0
    property int fadeIn: 200
    property int fadeOut: 120

    active: shown || opacity > 0
    opacity: 0

    states: State {
        name: "shown"
        when: loader.shown
        PropertyChanges { loader.opacity: 1 }
    }
    transitions: [
        Transition {
            to: "shown"
            SequentialAnimation {
                PauseAnimation { duration: loader.delay }
                NumberAnimation { property: "opacity"; duration: loader.fadeIn; easing.type: Easing.OutQuad }
            }
        },
        Transition {
            from: "shown"
            NumberAnimation { property: "opacity"; duration: loader.fadeOut; easing.type: Easing.InQuad }
        }
    ]
}
