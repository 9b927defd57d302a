import QtQuick
import Vebo

// The mascot on a dark halo, or the voice's level while it listens.
Item {
    id: orb

    required property BuddyViewModel buddy

    readonly property bool isListening: buddy.phase === "listening"
    property bool isMade: false
    property real presence: isMade && buddy.phase !== "hidden" ? 1 : 0

    objectName: "buddy.orb"
    x: buddy.position.x - width / 2
    y: buddy.position.y - height / 2
    width: 28
    height: 28
    visible: buddy.hasOrb && presence > 0
    opacity: presence
    scale: buddy.scale * (0.4 + 0.6 * presence)
    transform: Scale {
        origin.x: orb.width / 2
        origin.y: orb.height / 2
        xScale: 1 / squash.value
        yScale: squash.value
    }

    Behavior on presence {
        NumberAnimation { duration: 200; easing.type: Easing.OutQuad }
    }
    Component.onCompleted: isMade = true

    SpringValue {
        id: squash
        target: orb.buddy.squash
        spring: NotchMotion.squash
    }

    CapsuleShadow {
        anchors.fill: parent
        anchors.margins: -reach
        color: Colors.white(0.35)
        radius: 6
    }

    CapsuleShadow {
        anchors.fill: parent
        anchors.margins: -reach - 2
        color: Colors.black(0.8)
        radius: 3
    }

    VeboMascot {
        anchors.centerIn: parent
        width: 26
        height: 26
        visible: !orb.isListening
        kind: Settings.mascot
        mood: orb.buddy.phase === "thinking" ? "thinking" : "idle"
    }

    Waveform {
        anchors.centerIn: parent
        visible: orb.isListening
        scale: 0.7
        meter: AppModel.voice.meter
    }
}
