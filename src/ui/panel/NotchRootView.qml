import QtQuick
import Vebo

// All that the notch shows, on the fixed canvas of its window. Pages and the music are named by their
// files, so that the program starts without reading them.
Item {
    id: root

    readonly property real middle: width / 2

    NotchContentModel {
        id: shows
        canvas: Qt.size(root.width, root.height)
    }
    SprungLayout {
        id: sprung
        target: shows.layout
    }
    LiquidSilhouette {
        objectName: "silhouette"
        anchors.fill: parent
        layout: sprung.current
    }

    // The closed notch is one button.
    MouseArea {
        objectName: "tapArea"
        visible: shows.phase !== "expanded"
        x: root.middle - width / 2
        width: shows.layout.bodySize.width
        height: Math.max(shows.layout.bodySize.height, AppModel.notch.size.height) // its reach
        Accessible.role: Accessible.Button
        Accessible.name: "Vebo"
        Accessible.ignored: !visible
        Accessible.onPressAction: AppModel.notch.tapNotch()
        onClicked: AppModel.notch.tapNotch()
    }

    Wing {
        objectName: "leftWing"
        x: root.middle - sprung.current.wingSpread - width / 2
        y: (AppModel.notch.size.height - height) / 2
        width: 24
        height: 24
        content: shows.leftWing
        visible: opacity > 0
        SpringValue on opacity { target: AppModel.notch.petSeat < 0 ? 0 : 1 }
    }

    Wing {
        objectName: "rightWing"
        x: root.middle + sprung.current.wingSpread - width / 2
        y: (AppModel.notch.size.height - height) / 2
        width: shows.phase !== "music" ? 30 : AppModel.notch.isHovering ? 128 : 70
        height: 22
        content: shows.rightWing
        visible: opacity > 0
        SpringValue on opacity { target: AppModel.notch.petSeat > 0 ? 0 : 1 }

        JobBadge {
            objectName: "jobBadge"
            anchors.centerIn: parent
            anchors.horizontalCenterOffset: 10
            anchors.verticalCenterOffset: -7
            count: shows.badge
            opacity: presence.value
            scale: presence.value
            SpringValue { id: presence; target: shows.hasBadge ? 1 : 0 }
        }
    }

    FadingLoader {
        objectName: "musicProgress"
        x: root.middle - width / 2
        y: AppModel.notch.size.height + 5 - height / 2
        width: Math.max(sprung.current.bodySize.width - 2 * sprung.current.bottomRadius, 1)
        height: 2.5
        shown: shows.phase === "music" && !shows.dripText // which lies across it
        source: "../music/MusicProgressLine.qml"
    }

    DripText {
        objectName: "drip"
        x: root.middle - width / 2
        y: sprung.current.dripTop
        width: sprung.current.dripSize.width
        height: sprung.current.dripSize.height
        words: shows.dripText
        grows: shows.dripGrows
        MouseArea {
            anchors.fill: parent
            enabled: shows.phase !== "expanded"
            onClicked: AppModel.notch.tapNotch()
        }
    }

    // What lies on the body is cut off where the body ends, and a little before that, so that
    // nothing shows beyond its round corners.
    Item {
        objectName: "body"
        readonly property real inset: 0.3 * sprung.current.bottomRadius
        x: root.middle - width / 2
        width: sprung.current.bodySize.width - 2 * inset
        height: sprung.current.bodySize.height - inset
        clip: true

        FadingLoader {
            objectName: "expandedPage"
            x: root.middle - width / 2 - parent.x
            width: Math.min(root.width - 40, 620)
            height: Math.min(root.height - 40, AppModel.notch.pageHeight)
            shown: shows.phase === "expanded"
            delay: 50
            source: "../pages/ExpandedView.qml"
        }

        FadingLoader {
            objectName: "band"
            x: root.middle - width / 2 - parent.x
            width: Math.min(root.width - 40, 680) // its lines stay as they are while it fades
            shown: shows.phase === "band"
            delay: 80
            fadeIn: 220
            sourceComponent: BandView {
                band: shows.band
                onTapped: shows.tapBand()
            }
        }
    }
}
