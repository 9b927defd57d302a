import QtQuick
import Vebo

// Everything on the notch that is not black.
Item {
    id: root

    required property AppModel model
    required property size notch
    required property NotchContentModel content
    required property notchLayout moving // the layout at this moment

    readonly property real middle: width / 2

    // The closed notch is one button.
    MouseArea {
        objectName: "tapArea"
        visible: root.content.phase !== "expanded"
        x: root.middle - width / 2
        width: root.content.layout.bodySize.width
        height: Math.max(root.content.layout.bodySize.height, root.notch.height) // as far as it's reached
        Accessible.role: Accessible.Button
        Accessible.name: "Vebo"
        Accessible.ignored: !visible
        Accessible.onPressAction: root.model.notch.tapNotch()
        onClicked: root.model.notch.tapNotch()
    }

    Wing {
        objectName: "leftWing"
        x: root.middle - root.moving.wingSpread - width / 2
        y: (root.notch.height - height) / 2
        width: 24
        height: 24
        model: root.model
        content: root.content.leftWing
        visible: opacity > 0
        SpringValue on opacity { target: root.model.notch.petSeat < 0 ? 0 : 1 }
    }

    Wing {
        objectName: "rightWing"
        x: root.middle + root.moving.wingSpread - width / 2
        y: (root.notch.height - height) / 2
        width: root.content.phase !== "music" ? 30 : root.model.notch.isHovering ? 128 : 70
        height: 22
        model: root.model
        content: root.content.rightWing
        visible: opacity > 0
        SpringValue on opacity { target: root.model.notch.petSeat > 0 ? 0 : 1 }

        JobBadge {
            objectName: "jobBadge"
            anchors.centerIn: parent
            anchors.horizontalCenterOffset: 10
            anchors.verticalCenterOffset: -7
            count: root.content.badge
            opacity: presence.value
            scale: presence.value
            SpringValue { id: presence; target: root.content.hasBadge ? 1 : 0 }
        }
    }

    FadingLoader {
        objectName: "musicProgress"
        x: root.middle - width / 2
        y: root.notch.height + 5 - height / 2
        width: Math.max(root.moving.bodySize.width - 2 * root.moving.bottomRadius, 1)
        height: 2.5
        shown: root.content.phase === "music" && !root.content.dripText // which lies across it
        Component.onCompleted: setSource(Qt.resolvedUrl("../music/MusicProgressLine.qml"),
                                         { model: root.model })
    }

    DripText {
        objectName: "drip"
        x: root.middle - width / 2
        y: root.moving.dripTop
        width: root.moving.dripSize.width
        height: root.moving.dripSize.height
        words: root.content.dripText
        grows: root.content.dripGrows
        MouseArea {
            anchors.fill: parent
            enabled: root.content.phase !== "expanded"
            onClicked: root.model.notch.tapNotch()
        }
    }

    // What lies on the body is cut off where the body ends, and a little before that, so that
    // nothing shows beyond its round corners.
    Item {
        objectName: "body"
        readonly property real inset: 0.3 * root.moving.bottomRadius
        x: root.middle - width / 2
        width: root.moving.bodySize.width - 2 * inset
        height: root.moving.bodySize.height - inset
        clip: true

        FadingLoader {
            objectName: "expandedPage"
            x: root.middle - width / 2 - parent.x
            width: Math.min(root.width - 40, 620)
            height: Math.min(root.height - 40, root.model.notch.pageHeight)
            shown: root.content.phase === "expanded"
            delay: 50

            // Named by its file, so that the program starts without reading its pages.
            readonly property size notch: root.notch
            onNotchChanged: setSource(Qt.resolvedUrl("../pages/ExpandedView.qml"),
                                      { model: root.model, notch: notch })
        }

        FadingLoader {
            objectName: "band"
            x: root.middle - width / 2 - parent.x
            width: Math.min(root.width - 40, 680) // its lines stay as they are while it fades
            shown: root.content.phase === "band"
            delay: 80
            fadeIn: 220
            sourceComponent: BandView {
                band: root.content.band
                notch: root.notch
                onTapped: root.content.tapBand()
            }
        }
    }
}
