import QtQuick
import Vebo

// What stands on one wing of the closed notch. New content comes while the old leaves; the mascot
// stays and changes its mood.
Item {
    id: wing

    required property wingContent content
    property Item current: null

    onContentChanged: {
        if (current && current.content.key === content.key) {
            current.content = content
            return
        }
        if (current)
            current.present = false
        current = content.key ? place.createObject(wing, { content: content }) : null
    }

    readonly property Component place: Item {
        id: self

        property wingContent content
        property bool present: false

        anchors.fill: parent
        opacity: presence.value
        scale: 0.3 + 0.7 * presence.value
        Component.onCompleted: present = true

        SpringValue {
            id: presence
            target: self.present ? 1 : 0
            spring: NotchMotion.body
            onMovingChanged: {
                if (!moving && !self.present)
                    self.destroy()
            }
        }

        WingView {
            anchors.centerIn: parent
            content: self.content
        }
    }
}
