import QtQuick
import Vebo

// One page on its way in, on show, or on its way out, after which it destroys itself.
Flickable {
    id: frame

    required property string page
    // How far to the side it begins; 0 for a page that is there at once.
    required property double origin
    required property double heightAround // of the notch

    // All others are made of rows.
    readonly property var views: ({
        home: "HomePage.qml",
        jobs: "JobsPage.qml",
        files: "FilesPage.qml",
        diff: "DiffPage.qml",
        reply: "ReplyPage.qml",
        result: "ResultPage.qml",
        music: "../music/MusicPage.qml",
        history: "../sessions/HistoryPage.qml",
        conversation: "../sessions/ConversationPage.qml"
    })
    // These are as high as they like to be.
    readonly property bool scrolls: ["home", "permissions", "reply", "setup"].includes(page)
    readonly property double endRoom: 10
    property bool isLeaving: false

    function leave(side) {
        isLeaving = true
        height = height // stays as it was
        place.target = side
        presence.target = 0
    }

    interactive: scrolls
    flickableDirection: Flickable.VerticalFlick
    contentHeight: scrolls ? content.height + endRoom : height
    enabled: !isLeaving
    transformOrigin: Item.Top
    x: place.value
    opacity: presence.value
    scale: 0.98 + 0.02 * presence.value

    SpringValue {
        id: place
        target: frame.origin
        spring: NotchMotion.page
    }
    SpringValue {
        id: presence
        target: frame.origin === 0 ? 1 : 0
        spring: NotchMotion.page
        onMovingChanged: {
            if (!moving && frame.isLeaving)
                frame.destroy()
        }
    }

    Loader {
        id: content
        width: frame.width
        height: frame.scrolls && item ? item.implicitHeight : frame.height
        onHeightChanged: {
            if (frame.scrolls && item)
                AppModel.notch.fit(frame.page, height + frame.endRoom + frame.heightAround)
        }
    }
    ScrollFade { view: frame }

    Component.onCompleted: {
        content.source = views[page] ?? "../settings/RowsPage.qml"
        place.target = 0
        presence.target = 1
    }
}
