import QtQuick
import Vebo

// Anything that can be tapped, without a look of its own.
MouseArea {
    id: button

    // What a screen reader says.
    required property string label

    signal tapped

    onClicked: tapped()
    activeFocusOnTab: true
    Keys.onReturnPressed: tapped()
    Keys.onEnterPressed: tapped()
    Keys.onSpacePressed: tapped()
    Accessible.role: Accessible.Button
    Accessible.name: label
    Accessible.ignored: !visible
    Accessible.onPressAction: {
        if (enabled && visible)
            tapped()
    }
    Accessible.onToggleAction: Accessible.pressAction()

    FocusRing { owner: button }
}
